/*
 * Checks which week counts as the latest whole one and how weeks follow each other, under a clock
 * that the tests set.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { defaultWeek, SafetyWeekDates, weekAfter, weekBefore } from './safetyWeekDates'

// defaultWeek reads the current time, so the clock must be faked before each test and given back
// afterwards.
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  ['2024-05-12T00:05', 'a Sunday ends its own week', '06-05-2024', '12-05-2024'],
  ['2024-05-12T23:55', 'until midnight', '06-05-2024', '12-05-2024'],
  ['2024-05-13T00:05', 'a Monday', '06-05-2024', '12-05-2024'],
  ['2024-05-18T12:00', 'a Saturday', '06-05-2024', '12-05-2024'],
  ['2024-01-03T12:00', 'over the turn of the year', '25-12-2023', '31-12-2023'],
])('the latest whole week on %s: %s', (now, _, fromTime, toTime) => {
  // The texts carry no time zone and are read as local time, so the cases around midnight hold in
  // any zone.
  vi.setSystemTime(now)
  expect(defaultWeek()).toEqual({ fromTime, toTime, buttonPressedDeviation: 0 })
})

test('weeks follow each other as the calendar says', () => {
  // Starts on a Thursday on purpose of the sum: a step adds seven days to both ends, whatever the
  // weekday, here across the end of a year.
  const week = { fromTime: '28-12-2023', toTime: '03-01-2024', buttonPressedDeviation: -2 }
  expect(weekAfter(week)).toEqual({
    fromTime: '04-01-2024',
    toTime: '10-01-2024',
    buttonPressedDeviation: -1,
  })
  expect(weekBefore(weekAfter(week))).toEqual(week)
  expect(SafetyWeekDates.dayMonthLabel('04-01-2024')).toBe('4 Jan')
})
