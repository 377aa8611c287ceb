import { GpsHostBridge } from '../../core/gpsHostBridge'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { useHolder } from '../../toolkit/scope'
import { OverlayToast } from '../../widgets/OverlayToast'
import { type GeofenceMapArgs, launchContext } from '../launchContext'
import { useTrackingRoutes } from '../routes'
import { GeofenceScreenController } from './geofenceScreenController'

/** By then the list has come. */
const LIST_MS = 300

/** A place that is still to be picked on the map. */
export const newFence: GeofenceMapArgs = {
  mode: 'asEntry',
  requestKind: 'createPost',
  interactive: true,
}

/** The owner searches for a place first, and the map comes with a form. */
export const isNewSearchFlow = () => launchContext().isGeoFlow === 'GEOFENCE_WITH_NEW_SEARCH'

/** Starts adding a place, as the host has chosen. */
export function useAddGeofence(): () => void {
  const { open } = useTrackingRoutes()
  return () => {
    if (isNewSearchFlow()) open('geofencescreenlocationsearchnewscreen', { isFlowEntry: true })
    else open('geofencemapscreen', newFence)
  }
}

/** The ways out of the map on which a place is added or edited. */
export function useMapExits() {
  const page = usePage()
  const navigator = useNavigator()
  const routes = useTrackingRoutes()
  const geofences = useHolder(GeofenceScreenController)
  const { isGeofence, geofenceProposal } = launchContext()
  return {
    leave() {
      if (!isGeofence) page.close()
      else if (geofenceProposal) navigator.leaveModule()
      else if (!routes.backTo('geofencelistscreen')) routes.openAlone('geofencelistscreen')
    },

    /** An owner who has left the map before the answer came stays where he is. */
    leaveSaved(isUpdate: boolean, isOpen: boolean) {
      const message = isUpdate ? 'Place updated successfully!' : 'Location alert set successfully!'
      if (geofenceProposal) return navigator.leaveModule()
      if (isGeofence && geofences.savedCount === 0) GpsHostBridge.refreshGeofenceSettings()
      if (!isGeofence || !isOpen) {
        tell(message)
        return page.close()
      }
      routes.openAlone('geofencescreen')
      setTimeout(tell, LIST_MS, message)
    },
  }
}

const tell = (message: string) =>
  new OverlayToast().show(message, { fullWidth: true, brandIcon: false })
