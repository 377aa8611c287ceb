/*
 * Shows a loading view while GeofenceScreenController fetches how many places are saved and
 * whether the alerts are on, then replaces itself with the page that fits. The alert setting is
 * passed on to its own controller, which outlives this page. A failed load stays here and offers a
 * retry.
 */
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { ToastService } from '../../widgets/toastService'
import { launchContext } from '../launchContext'
import { useTrackingRoutes } from '../routes'
import { GeofenceAlertSwitchController } from './geofenceAlertSwitchController'
import { newFence } from './geofenceFlow'
import { GeofenceScreenController } from './geofenceScreenController'

/** Gives way to the owner's places, or to the first step of adding one. */
export function GeofenceListPage() {
  const geofences = useHolder(GeofenceScreenController)
  const alerts = useHolder(GeofenceAlertSwitchController)
  const state = useHolderState(geofences)
  const { replace } = useTrackingRoutes()
  const load = () => geofences.send(undefined)
  useOpened(load)
  useHolderListener(geofences, next => {
    if (next.kind !== 'GeofenceScreenLoaded') return
    const { savedCount, alertsOn } = next.data
    // Without a known setting the alert controller keeps the value it has, and the owner goes on
    // to the next page all the same.
    if (alertsOn === null) ToastService.show('Some error occurred!')
    else alerts.add({ kind: 'GeofenceAlertsLoaded', enabled: alertsOn })
    if (savedCount > 0) return void replace('geofencelistscreen')
    // An owner with no places gets the alerts turned on. This has to follow GeofenceAlertsLoaded,
    // because the controller ignores a loaded value while it is saving.
    alerts.add({ kind: 'GeofenceAlertSaveRequested', enabled: true })
    const flow = launchContext().isGeoFlow
    if (flow === 'DEFAULT') replace('geofenceonboardingscreen', true)
    else if (flow === 'GEOFENCE_WITH_OLD_SEARCH') replace('geofencemapscreen', newFence)
    else replace('geofencescreenlocationsearchnewscreen', { isFlowEntry: true })
  })
  return (
    <PageFrame appBar={<AppBar />}>
      {state.kind === 'GeofenceScreenFailed' ? (
        <LoadView failure={state.error} onRetry={load} />
      ) : (
        <LoadView />
      )}
    </PageFrame>
  )
}
