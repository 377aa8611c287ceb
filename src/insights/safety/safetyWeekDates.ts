import { addWeeks, startOfWeek, subDays } from 'date-fns'

/** Days travel as texts: "06-05-2024". A week runs from Monday to Sunday. */
export const SafetyWeekDates = {
  /** Today, when it is a Sunday. */
  lastSunday: () => startOfWeek(new Date(), { weekStartsOn: 0 }),
  defaultWeekEnd: () => dayOf(SafetyWeekDates.lastSunday()),
  defaultWeekStart: () => dayOf(subDays(SafetyWeekDates.lastSunday(), 6)),
  nextWeek: (day: string) => dayOf(addWeeks(dateOf(day), 1)),
  previousWeek: (day: string) => dayOf(addWeeks(dateOf(day), -1)),
  dayMonthLabel(day: string) {
    const date = dateOf(day)
    return `${date.getDate()} ${date.toLocaleDateString('en-US', { month: 'short' })}`
  },
}

const dayOf = (date: Date) => date.toLocaleDateString('en-GB').replaceAll('/', '-')

function dateOf(day: string): Date {
  const [date, month, year] = day.split('-').map(Number)
  return new Date(year!, month! - 1, date)
}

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
