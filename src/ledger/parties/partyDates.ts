import { formatDateText } from '../../core/formats'

/** Days of parties and payments are written yyyy-MM-dd. What is no day is shown as none. */
const written = (pattern: string) => (day: string | null) =>
  formatDateText(day, 'yyyy-MM-dd', pattern)

export const formatDay = written('dd')
export const formatMonth = written('MMM')
export const formatDayMonth = written('dd MMM')
export const formatShortLedgerDate = written('dd MMM yy')
