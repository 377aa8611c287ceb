import { addWeeks, format, parse, startOfWeek, subDays } from 'date-fns'

const DAY = 'dd-MM-yyyy'

/** Days travel as texts: "06-05-2024". A week runs from Monday to Sunday. */
export const SafetyWeekDates = {
  /** Today, when it is a Sunday. */
  lastSunday: () => startOfWeek(new Date(), { weekStartsOn: 0 }),
  defaultWeekEnd: () => format(SafetyWeekDates.lastSunday(), DAY),
  defaultWeekStart: () => format(subDays(SafetyWeekDates.lastSunday(), 6), DAY),
  nextWeek: (day: string) => format(addWeeks(dateOf(day), 1), DAY),
  previousWeek: (day: string) => format(addWeeks(dateOf(day), -1), DAY),
  dayMonthLabel: (day: string) => format(dateOf(day), 'd MMM'),
}

const dateOf = (day: string) => parse(day, DAY, new Date())

/** The week that is shown. The deviation counts weeks from the default week: 0 down to -6. */
export type SafetyWeek = { fromTime: string; toTime: string; buttonPressedDeviation: number }

export const OLDEST_WEEK = -6

export const defaultWeek = (): SafetyWeek => ({
  fromTime: SafetyWeekDates.defaultWeekStart(),
  toTime: SafetyWeekDates.defaultWeekEnd(),
  buttonPressedDeviation: 0,
})

export const weekAfter = (week: SafetyWeek): SafetyWeek => ({
  fromTime: SafetyWeekDates.nextWeek(week.fromTime),
  toTime: SafetyWeekDates.nextWeek(week.toTime),
  buttonPressedDeviation: week.buttonPressedDeviation + 1,
})

export const weekBefore = (week: SafetyWeek): SafetyWeek => ({
  fromTime: SafetyWeekDates.previousWeek(week.fromTime),
  toTime: SafetyWeekDates.previousWeek(week.toTime),
  buttonPressedDeviation: week.buttonPressedDeviation - 1,
})
