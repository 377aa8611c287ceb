import { isSameDay } from 'date-fns'
import { type DayRange, isSameRange, LedgerDates, monthName } from '../calendar/ledgerDates'

/** 5 Mar, 26 for a day; 1 Mar to 26 Mar for more. */
export const rangeLabel = ({ start, end }: DayRange): string =>
  isSameDay(start, end) ? dayLabel(start) : `${dayAndMonth(start)} to ${dayAndMonth(end)}`

export const dayLabel = (day: Date): string =>
  `${dayAndMonth(day)}, ${String(day.getFullYear()).slice(2)}`

const dayAndMonth = (day: Date) => `${day.getDate()} ${monthName(day, 'short')}`

/** What the summary of a time is called. On the first of a month, today is all of that month so far. */
export function rangeName(range: DayRange): string {
  const names = LedgerDates.quickRanges()
    .filter(quick => isSameRange(quick, range))
    .map(({ label }) => label)
  const name = names.find(name => name === range.label) ?? names.at(-1)
  return name === 'Today' ? "Today's" : (name ?? rangeLabel(range))
}
