import { GpsHostBridge } from '../core/gpsHostBridge'
import { StateHolder } from '../toolkit/stateHolder'
import { launchContext } from './launchContext'

type Memory = {
  /** Whether the window over the truck shows its whole address. */
  infoWindowExpanded: boolean
  /** How many more times the history opens with its panel expanded. */
  playRouteOpenCount: number
  /** The history and the play-back show satellite imagery. */
  satelliteView: boolean
  /** The owner has seen what the play-route button says. */
  playRouteButtonCollapsed: boolean
}

/** What the screens remember of the owner's earlier visits. An event holds what has changed. */
export class ScreenMemory extends StateHolder<Partial<Memory>, Memory> {
  constructor() {
    const { infoWindowExpanded, playRouteOpenCount, satelliteView } = launchContext()
    super({
      infoWindowExpanded,
      playRouteOpenCount,
      satelliteView,
      playRouteButtonCollapsed: false,
    })
  }

  protected onEvent(changes: Partial<Memory>) {
    this.emit({ ...this.state, ...changes })
    for (const [name, value] of Object.entries(changes)) {
      const key = keptByHost.get(name)
      if (key) GpsHostBridge.setHostPreference(key, String(value))
    }
  }
}

/** For the next start of the module. */
const keptByHost = new Map([
  ['infoWindowExpanded', 'flutter_vd_info_window_state'],
  ['playRouteOpenCount', 'flutter_play_route_open_count'],
])
