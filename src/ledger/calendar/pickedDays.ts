import { isAfter, isSameDay } from 'date-fns'
import type { DayRange } from './ledgerDates'

/** What the owner has marked in the month calendar. */
export type PickedDays = {
  picks: 'a day' | 'a range'
  selected?: Date
  start?: Date
  end?: Date
  /** The first day of a range that has no second one yet. */
  begun?: Date
}

export const openingDays = (picks: PickedDays['picks'], { start, end }: DayRange): PickedDays =>
  isSameDay(start, end) ? { picks, selected: start } : { picks, start, end }

export function tapDay(picked: PickedDays, day: Date): PickedDays {
  const { picks, begun } = picked
  if (picks === 'a day') return { picks, selected: day }
  if (!begun) return { picks, start: day, begun: day }
  if (isSameDay(day, begun)) return picked
  const [start, end] = isAfter(day, begun) ? [begun, day] : [day, begun]
  return { picks, start, end }
}

/** A long press changes between a day and a range. */
export const pressDay = ({ picks }: PickedDays, day: Date): PickedDays =>
  picks === 'a day'
    ? { picks: 'a range', start: day, begun: day }
    : { picks: 'a day', selected: day }

/** A single day is both ends. */
export function chosenRange({ selected, start = selected, end = start }: PickedDays) {
  return start && end && { start, end }
}
