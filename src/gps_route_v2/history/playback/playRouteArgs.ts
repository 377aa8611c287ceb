import type { TrackWindow } from '../trackWindow'

/** The play-back opens with today unless it gets other days. */
export type PlayRouteArgs = {
  window: TrackWindow
  /** Shows days as a list that can't be played. */
  onRangePicked: (window: TrackWindow) => void
}
