import { isSameDay } from 'date-fns'
import { type DayRange, isSameRange, LedgerDates, monthName } from '../calendar/ledgerDates'

/** 5 Mar, 26 for a day; 1 Mar to 26 Mar for more. */
export const rangeLabel = ({ start, end }: DayRange): string =>
  isSameDay(start, end) ? dayLabel(start) : `${dayAndMonth(start)} to ${dayAndMonth(end)}`

export const dayLabel = (day: Date): string =>
  `${dayAndMonth(day)}, ${String(day.getFullYear()).slice(2)}`

const dayAndMonth = (day: Date) => `${day.getDate()} ${monthName(day, 'short')}`

/** What the summary of a time is called. */
export function rangeName(range: DayRange): string {
  const known = LedgerDates.quickRanges().find(quick => isSameRange(quick, range))?.label
  return known === 'Today' ? "Today's" : (known ?? rangeLabel(range))
}
