import { dataOf } from '../../core/rest/apiResult'
import { loads } from '../../toolkit/requestHolder'
import { FetchGeofencePageUseCase } from '../api/useCases'
import { fetchAlertsOn } from './geofenceAlertSwitchController'

/** How many places the owner has saved, and whether he is told when a truck enters or leaves one. */
export class GeofenceScreenController extends loads('GeofenceScreen', loadGeofences) {
  get savedCount(): number {
    return this.state.kind === 'GeofenceScreenLoaded' ? this.state.data.savedCount : 0
  }
}

type Geofences = {
  savedCount: number
  /** Null where the service doesn't know the setting. */
  alertsOn: boolean | null
}

async function loadGeofences(_: undefined, closed: AbortSignal): Promise<Geofences> {
  const [page, alertsOn] = await Promise.all([
    FetchGeofencePageUseCase.call(0, { signal: closed }).then(dataOf),
    fetchAlertsOn(closed),
  ])
  if (page?.totalCount == null) throw new Error('The answer holds no count of geofences')
  return { savedCount: page.totalCount, alertsOn }
}
