import { answerOf } from '../../core/rest/apiResult'
import { loads } from '../../toolkit/requestHolder'
import { FetchAlertSettingsUseCase, FetchGeofencePageUseCase } from '../api/useCases'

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
  const [page, settings] = await Promise.all([
    FetchGeofencePageUseCase.call(0, closed).then(answerOf),
    FetchAlertSettingsUseCase.call(closed).then(answerOf),
  ])
  if (page?.totalCount == null) throw new Error('The answer holds no count of geofences')
  const alerts = settings?.find(({ name }) => name === 'GEOFENCE')
  return {
    savedCount: page.totalCount,
    alertsOn: alerts ? alerts.notificationEnabled === true : null,
  }
}
