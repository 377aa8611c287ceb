/*
 * Holds the chosen days in React state and turns each choice into a load by the shared history
 * controller. A choice sets window, chip and map availability together, then loads and tells the
 * caller. A regular check moves quick ranges on after midnight and offers the controller a silent
 * renewal, which it may decline.
 */
import { isEqual } from 'date-fns'
import { useState } from 'react'
import type { DateRange } from '../../core/enums'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder } from '../../toolkit/scope'
import { useRefreshing } from '../../widgets/useRefreshing'
import { historyEvents } from './historyEvents'
import { openRangeCalendar } from './openRangeCalendar'
import {
  captionOf,
  isMapAvailable,
  type QuickRange,
  quickWindow,
  secondsOf,
  type TrackWindow,
} from './trackWindow'
import { VehicleHistoryController } from './vehicleHistoryController'

/** So often it is looked whether the days are old. */
const CHECK_MS = 10_000

/** The days that the history shows, and how the owner chooses others. */
export function useShownDays(onChosen: (isOnMap: boolean) => void) {
  const history = useHolder(VehicleHistoryController)
  const navigator = useNavigator()
  const [window, setWindow] = useState(() => quickWindow('TODAY'))
  const [isOnMap, setOnMap] = useState(true)
  // Apart from the window, because opening the calendar marks its chip before a range is picked.
  // Until then the window, its caption and its renewal stay with the old days.
  const [chip, setChip] = useState<DateRange>('TODAY')

  const load = (next = window) => history.add({ kind: 'LoadVehicleHistory', ...secondsOf(next) })
  const choose = (next: TrackWindow, today?: Date) => {
    const available = isMapAvailable(next, today)
    setWindow(next)
    setChip(next.kind)
    setOnMap(available)
    historyEvents.shown(available)
    load(next)
    onChosen(available)
  }
  useRefreshing(() => {
    const now = window.kind === 'DATE_RANGE' ? window : quickWindow(window.kind)
    const areSame = isEqual(now.from, window.from)
    // Yesterday or a past range can't change any more. Today's window ends at 23:59:59, so it
    // passes on.
    if (areSame && now.to < new Date()) return // they are over
    if (!areSame) setWindow(now) // it is past midnight
    // Offered at each check; the controller drops it while the same days were asked for less than
    // five minutes ago.
    history.add({ kind: 'RenewDays', ...secondsOf(now) })
  }, CHECK_MS)
  return {
    window,
    isOnMap,
    chip,
    caption: captionOf(window),
    load,
    chooseRange: choose,
    chooseQuickRange(kind: QuickRange, filter: string) {
      const next = quickWindow(kind)
      // After midnight the same chip means other days.
      if (kind === chip && isEqual(next.from, window.from)) return historyEvents.shown(true)
      historyEvents.chosen(filter)
      choose(next)
    },
    openCalendar() {
      setChip('DATE_RANGE')
      openRangeCalendar(navigator, 'vehicle_details_history', (picked, today) => {
        choose(picked, today)
        historyEvents.chosen(captionOf(picked))
      })
    },
  }
}

export type ShownDays = ReturnType<typeof useShownDays>
