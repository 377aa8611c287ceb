import { differenceInCalendarDays, isBefore, isEqual, isSameDay, set } from 'date-fns'
import { DateTimeHelper } from './dateTimeHelper'

const { startOfDay, endOfDay } = DateTimeHelper

/** What the owner has chosen so far in a date-time picker. */
export type PickedDates = {
  from: Date
  to: Date
  /** Only the start of a range is chosen; the next day tapped ends it. */
  awaitsEnd?: boolean
  /** Why the last choice was not taken as it was. */
  corrected?: 'range too long' | 'end before start'
}

export function initialPick([from, to = from]: readonly [Date, Date?]): PickedDates {
  return { from, to: isEqual(from, to) ? endOfDay(from) : to }
}

export function pickDay(picked: PickedDates, day: Date): PickedDates {
  if (isSameDay(day, picked.from)) return picked
  return { from: endOfDay(day), to: endOfDay(day) }
}

/** Days are counted with the first and the last one. A range that is too long keeps its start only. */
export function pickRangeDay(
  picked: PickedDates,
  day: Date,
  maxDays = Number.POSITIVE_INFINITY,
): PickedDates {
  if (!picked.awaitsEnd) return startingAt(day)
  const [start, end] = isBefore(day, picked.from) ? [day, picked.from] : [picked.from, day]
  if (differenceInCalendarDays(end, start) + 1 > maxDays) {
    return { ...startingAt(start), corrected: 'range too long' }
  }
  return { from: startOfDay(start), to: endOfDay(end) }
}

function startingAt(day: Date): PickedDates {
  return { from: startOfDay(day), to: endOfDay(day), awaitsEnd: true }
}

/** Sets the time of day of one end. */
export function pickTime(picked: PickedDates, end: 'from' | 'to', time: Date): PickedDates {
  const moment = set(picked[end], {
    hours: time.getHours(),
    minutes: time.getMinutes(),
    seconds: time.getSeconds(),
    milliseconds: 0,
  })
  const next: PickedDates = { ...picked, [end]: moment, corrected: undefined }
  if (!isBefore(next.to, next.from)) return next
  return { ...next, to: next.from, corrected: 'end before start' }
}
