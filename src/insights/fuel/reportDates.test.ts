/*
 * Pins down the periods and month names of the report, with a faked clock where the result depends
 * on today.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { latestMonths, monthName, thisWeek, wholeMonth } from './reportDates'

beforeEach(() => void vi.useFakeTimers())

// Date counts months from 0, so 1 is February. Sunday 1 March still belongs to the week begun on
// 23 February, in the month before.
test.each([
  ['a Wednesday', new Date(2026, 1, 18, 9, 41), new Date(2026, 1, 16)],
  ['a Sunday', new Date(2026, 2, 1, 23, 59), new Date(2026, 1, 23)],
  ['a Monday', new Date(2026, 1, 16, 0, 0, 1), new Date(2026, 1, 16)],
])('the week of %s begins on its Monday', (_, now, monday) => {
  vi.setSystemTime(now)
  expect(thisWeek()).toEqual({ from: monday, to: now })
})

test('a month ends with its last second', () => {
  // A leap year: one second before 1 March is still 29 February.
  expect(wholeMonth(new Date(2024, 1, 10)).to).toEqual(new Date(2024, 1, 29, 23, 59, 59))
  expect(wholeMonth(new Date(2025, 11, 1))).toEqual({
    from: new Date(2025, 11, 1),
    to: new Date(2025, 11, 31, 23, 59, 59),
  })
})

test('the owner chooses among this month and the five before it', () => {
  vi.setSystemTime(new Date(2026, 1, 28, 12))
  expect(latestMonths().map(monthName)).toEqual([
    'February 2026',
    'January 2026',
    'December 2025',
    'November 2025',
    'October 2025',
    'September 2025',
  ])
})
