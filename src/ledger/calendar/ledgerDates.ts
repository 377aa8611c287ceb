import {
  endOfMonth,
  format,
  isSameDay,
  isValid,
  max,
  min,
  parse,
  startOfDay,
  startOfMonth,
  startOfToday,
  subDays,
  subMonths,
} from 'date-fns'

export type DayRange = { start: Date; end: Date }
export type QuickRange = DayRange & { label: string }

const ENTRY_DAY = 'dd-MM-yyyy'

/** The owner can choose among the last ninety days. Ask anew whenever a screen opens: today moves on. */
export const LedgerDates = {
  window(today = startOfToday()): DayRange {
    return { start: subDays(today, 90), end: today }
  },

  /** All time, today, and the months of the window, each as far as it lies in there. */
  quickRanges(today = startOfToday()): QuickRange[] {
    const window = LedgerDates.window(today)
    const months = [0, 1, 2, 3].map(ago => {
      const month = subMonths(startOfMonth(today), ago)
      return {
        label: format(month, 'MMMM'),
        start: max([month, window.start]),
        end: min([startOfDay(endOfMonth(month)), today]),
      }
    })
    return [
      { label: 'All Time', ...window },
      { label: 'Today', start: today, end: today },
      ...months.filter(({ start, end }) => start <= end),
    ]
  },

  /** The form in which entries carry their day: 05-03-2026. */
  formatDate: (day: Date): string => format(day, ENTRY_DAY),

  /** Nothing for a text that is no such day. */
  parseDate(text: string | null | undefined): Date | undefined {
    const day = parse(text ?? '', ENTRY_DAY, new Date(0))
    return isValid(day) ? day : undefined
  },
}

export const isSameRange = (a: DayRange, b: DayRange): boolean =>
  isSameDay(a.start, b.start) && isSameDay(a.end, b.end)
