/*
 * Checks the quick ranges against set clocks and the marking rules against sequences of taps.
 * Dates are built in local time, as the code under test reads the local clock.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { rangeName } from '../entries/rangeNames'
import { LedgerDates } from './ledgerDates'
import { chosenRange, openingDays, type PickedDays, pressDay, tapDay } from './pickedDays'

// The ranges hang on today's date, so each test gets a fake clock that it can set, and the real
// one returns afterwards.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  ['2026-12-26T00:10', 'September 27-30, October 1-31, November 1-30, December 1-26'],
  ['2026-01-15T23:50', 'October 17-31, November 1-30, December 1-31, January 1-15'],
  ['2026-07-30T12:00', 'May 1-31, June 1-30, July 1-30'], // April lies outside of the ninety days
])('the months that can be chosen on %s', (now, months) => {
  vi.setSystemTime(now)
  const [all, today, ...ranges] = LedgerDates.quickRanges()
  // Months come newest first, so they are reversed to read in calendar order.
  const days = ranges.map(({ label, start, end }) => `${label} ${start.getDate()}-${end.getDate()}`)
  expect(days.reverse().join(', ')).toBe(months)
  expect([all!.label, today!.label]).toEqual(['All Time', 'Today'])
  expect([today!.start, today!.end]).toEqual([all!.end, all!.end])
})

test('on the first of a month, today and the month are told apart', () => {
  vi.setSystemTime('2027-01-01T09:00')
  const quickRanges = LedgerDates.quickRanges()
  // On January 1 both ranges span just that day. Only the label tells them apart, and without one
  // the name is that of the month.
  const { start, end } = quickRanges[1]!
  expect(rangeName({ start, end })).toBe('January')
  expect(quickRanges.slice(1, 3).map(rangeName)).toEqual(["Today's", 'January'])
})

test('taps and long presses on the calendar', () => {
  const day = (date: number) => new Date(2026, 2, date)
  // Feeds the taps through tapDay one after another. With 10, 12, 3 the second tap completes 10 to
  // 12 and drops begun, so 3 starts a new range and is both of its ends.
  const after = (picked: PickedDays, ...taps: number[]) => {
    const { start, end } = chosenRange(taps.map(day).reduce(tapDay, picked)) ?? {}
    return [start?.getDate(), end?.getDate()]
  }
  const range = openingDays('a range', { start: day(1), end: day(26) })
  expect(after(range)).toEqual([1, 26])
  expect(after(range, 10)).toEqual([10, 10])
  expect(after(range, 10, 10)).toEqual([10, 10])
  expect(after(range, 10, 5)).toEqual([5, 10])
  expect(after(range, 10, 12, 3)).toEqual([3, 3])
  const single = openingDays('a day', { start: day(4), end: day(4) })
  expect(after(single)).toEqual([4, 4])
  expect(after(single, 7, 9)).toEqual([9, 9])
  expect(after(pressDay(single, day(7)), 9)).toEqual([7, 9])
  expect(after(pressDay(pressDay(single, day(7)), day(8)))).toEqual([8, 8])
})
