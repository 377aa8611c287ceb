import { set, startOfDay } from 'date-fns'

export const DateTimeHelper = {
  weekdayShortNames: ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'],

  startOfDay: (moment: Date): Date => startOfDay(moment),

  /** The last whole second: host and services count no fractions. */
  endOfDay: (moment: Date): Date =>
    set(moment, { hours: 23, minutes: 59, seconds: 59, milliseconds: 0 }),
}
