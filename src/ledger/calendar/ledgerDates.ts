import {
  endOfMonth,
  isSameDay,
  max,
  min,
  startOfDay,
  startOfMonth,
  startOfToday,
  subDays,
  subMonths,
} from 'date-fns'

export type DayRange = {
  start: Date
  end: Date
  /** The quick range that the owner tapped last. */
  label?: string
}
export type QuickRange = DayRange & { label: string }

/** The owner can choose among the last ninety days. Ask anew whenever a screen opens: today moves on. */
export const LedgerDates = {
  window(today = startOfToday()): DayRange {
    return { start: subDays(today, 90), end: today }
  },

  /** All time, today, and the months of the window, each as far as it lies in there. */
  quickRanges(today = startOfToday()): QuickRange[] {
    const window = LedgerDates.window(today)
    const months = [0, 1, 2, 3].map(ago => {
      const month = subMonths(startOfMonth(today), ago)
      return {
        label: monthName(month),
        start: max([month, window.start]),
        end: min([startOfDay(endOfMonth(month)), today]),
      }
    })
    return [
      { label: 'All Time', ...window },
      { label: 'Today', start: today, end: today },
      ...months.filter(({ start, end }) => start <= end),
    ]
  },

  /** The form in which entries carry their day: 05-03-2026. */
  formatDate: (day: Date): string =>
    `${twoDigits(day.getDate())}-${twoDigits(day.getMonth() + 1)}-${day.getFullYear()}`,

  /** The form of payments: 2026-03-05. */
  formatPaymentDate: (day: Date): string =>
    LedgerDates.formatDate(day).split('-').reverse().join('-'),

  /** Reads both forms; nothing from a text that is no day. */
  parseDate(text: string | null | undefined): Date | undefined {
    const parts = text?.match(/^(\d+)-(\d+)-(\d+)/)?.slice(1)
    if (!parts) return undefined
    if (parts[0]!.length < 4) parts.reverse()
    const [year, month, date] = parts.map(Number)
    const day = new Date(year!, month! - 1, date)
    return day.getMonth() === month! - 1 ? day : undefined
  },
}

export const monthName = (day: Date, length: 'long' | 'short' = 'long'): string =>
  day.toLocaleDateString('en-US', { month: length })

export const twoDigits = (number: number): string => String(number).padStart(2, '0')

export const isSameRange = (a: DayRange, b: DayRange): boolean =>
  isSameDay(a.start, b.start) && isSameDay(a.end, b.end)
