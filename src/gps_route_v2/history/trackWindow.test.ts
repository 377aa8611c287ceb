/*
 * Checks how quick ranges become whole days, which ranges may go on the map, and how captions and
 * durations read. The clock is faked, since quick windows count back from now. Times are written
 * without an offset and so are local, as are the day bounds they are compared with.
 */
import { format } from 'date-fns'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { launchContext } from '../launchContext'
import { compactDuration, formatDuration, parseDurationSeconds } from './durations'
import { captionOf, isMapAvailable, quickWindow, type TrackWindow } from './trackWindow'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

// 2024 is a leap year, so the day before 1 March is 29 February. MULTI_DAYS goes from seven days
// back to today: eight calendar days.
test.each([
  ['2024-03-01', 'YESTERDAY', '29 Feb 00:00:00', '29 Feb 23:59:59'],
  ['2024-03-15', 'MULTI_DAYS', '8 Mar 00:00:00', '15 Mar 23:59:59'],
  ['2024-03-15', 'TODAY', '15 Mar 00:00:00', '15 Mar 23:59:59'],
] as const)('on %s, %s lasts from %s to %s', (today, kind, from, to) => {
  vi.setSystemTime(`${today}T10:30:00`)
  const shown = quickWindow(kind)
  expect([shown.from, shown.to].map(time => format(time, 'd MMM HH:mm:ss'))).toEqual([from, to])
})

const range = (from: string, to: string): TrackWindow => ({
  kind: 'DATE_RANGE',
  from: new Date(from),
  to: new Date(to),
})

// Ninety days before 15 March 2024 is 16 December 2023. Its first second still counts, the second
// before does not.
test.each([
  [true, '2023-12-16T00:00:00', true],
  [true, '2023-12-15T23:59:59', false],
  [false, '2023-10-01T00:00:00', true],
])('with old days hidden: %s, days from %s on the map: %s', (isMapBlurView, from, available) => {
  Object.assign(launchContext(), { isMapBlurView })
  const today = new Date('2024-03-15T10:30:00')
  expect(isMapAvailable(range(from, '2024-03-15T23:59:59'), today)).toBe(available)
})

test.each([
  ['2024-03-03', '2024-03-09', '3 - 9 Mar'],
  ['2024-01-30', '2024-02-02', '30 Jan - 2 Feb'],
  ['2024-05-05', '2024-05-05', '5 - 5 May'],
])('the days from %s to %s are called %s', (from, to, caption) => {
  expect(captionOf(range(`${from}T00:00`, `${to}T23:59`))).toBe(caption)
})

// 1:50 and 2:20 make 3 hours and 70 minutes, carried over to 4:10.
test('durations add up and get short', () => {
  const seconds = parseDurationSeconds('1 hrs : 50 min') + parseDurationSeconds('2 hrs : 20 min')
  expect(compactDuration(formatDuration(seconds))).toBe('(4h:10min)')
  expect(parseDurationSeconds('')).toBe(0)
  const texts = ['12 hrs : 05 mins', '10 hrs : 0 min', '']
  expect(texts.map(compactDuration)).toEqual(['(12h:5m)', '(10h:0min)', ''])
})
