import { getUnixTime, subDays } from 'date-fns'
import type { DateRange } from '../../core/enums'
import { DateTimeHelper } from '../../widgets/dateTimeHelper'
import { launchContext } from '../launchContext'
import { TrackingMapHelper } from '../trackingMapHelper'

const { startOfDay, endOfDay } = DateTimeHelper

/** The time that the history or the play-back shows. */
export type TrackWindow = { kind: DateRange; from: Date; to: Date }
export type QuickRange = Exclude<DateRange, 'DATE_RANGE'>

/** First and last day, counted back from today. */
const quickDays: Record<QuickRange, [number, number]> = {
  TODAY: [0, 0],
  YESTERDAY: [1, 1],
  MULTI_DAYS: [7, 0],
}

export function quickWindow(kind: QuickRange): TrackWindow {
  const now = new Date()
  const [first, last] = quickDays[kind]
  return { kind, from: startOfDay(subDays(now, first)), to: endOfDay(subDays(now, last)) }
}

/** For the services: whole seconds since the epoch. */
export const secondsOf = ({ from, to }: TrackWindow) => ({
  fromTime: getUnixTime(from),
  toTime: getUnixTime(to),
})

/** What the chip says that opens the calendar. */
export const captionOf = ({ kind, from, to }: TrackWindow): string =>
  kind === 'DATE_RANGE' ? TrackingMapHelper.dateRangeLabel(from, to) : 'Date range'

const MAP_DAYS = 90

/** Some owners see older days only as a list. */
export function isMapAvailable({ from, to }: TrackWindow, today = new Date()): boolean {
  const oldest = startOfDay(subDays(today, MAP_DAYS))
  return !launchContext().isMapBlurView || (from >= oldest && to >= oldest)
}
