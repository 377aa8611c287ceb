import { startOfMonth, startOfWeek, subMonths } from 'date-fns'

export type ReportPeriod = { from: Date; to: Date }

/** From Monday on. */
export function thisWeek(): ReportPeriod {
  const now = new Date()
  return { from: startOfWeek(now, { weekStartsOn: 1 }), to: now }
}

export function thisMonth(): ReportPeriod {
  const now = new Date()
  return { from: startOfMonth(now), to: now }
}

/** Of any of its days, up to its last second. */
export function wholeMonth(day: Date): ReportPeriod {
  const [year, month] = [day.getFullYear(), day.getMonth()]
  return { from: new Date(year, month), to: new Date(year, month + 1, 1, 0, 0, -1) }
}

/** The first days of the last six months, this one first. */
export function latestMonths(): Date[] {
  const { from } = thisMonth()
  return [0, 1, 2, 3, 4, 5].map(ago => subMonths(from, ago))
}

export const monthName = (day: Date): string =>
  day.toLocaleDateString('en-US', { month: 'long', year: 'numeric' })
