import { format } from 'date-fns'
import type { VisitDaySlot, VisitTimeSlot } from '../api/escalations'

/** "3rd Jan"; nothing for a day without a date. */
export function dateLabel(epochSeconds: number | null): string {
  return epochSeconds ? format(epochSeconds * 1000, 'do MMM') : ''
}

/** "9 AM - 12 PM" */
export const timeLabel = ({ s, e }: VisitTimeSlot): string => `${hour(s ?? 0)} - ${hour(e ?? 0)}`

const hour = (hour: number) => `${hour % 12 || 12} ${hour < 12 ? 'AM' : 'PM'}`

/** The window of the visit, in epoch seconds. */
export function chosenTimes(day?: VisitDaySlot, time?: VisitTimeSlot) {
  const start = day?.dt ?? 0
  return {
    availableTime: start + (time?.s ?? 0) * 3600,
    availableToTime: start + (time?.e ?? 0) * 3600,
  }
}
