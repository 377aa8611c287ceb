/*
 * Turns ledger date text into the short forms used in rows; one wrapper parses first and gives an
 * empty string for no day.
 */
import { LedgerDates, monthName, twoDigits } from '../calendar/ledgerDates'

/** What is no day is shown as none. */
const shown = (write: (day: Date) => string) => (text: string | null) => {
  const day = LedgerDates.parseDate(text)
  return day ? write(day) : ''
}
const dayAndMonth = (day: Date) => `${twoDigits(day.getDate())} ${monthName(day, 'short')}`

export const formatDay = shown(day => twoDigits(day.getDate()))
export const formatMonth = shown(day => monthName(day, 'short'))
export const formatDayMonth = shown(dayAndMonth)
/**
 * The year loses its first two digits, so 2025 ends as 25.
 */
export const formatShortLedgerDate = shown(
  day => `${dayAndMonth(day)} ${String(day.getFullYear()).slice(2)}`,
)
