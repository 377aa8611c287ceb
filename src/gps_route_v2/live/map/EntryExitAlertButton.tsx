import { ChevronRight } from 'lucide-react'
import { AppButton } from '../../../widgets/AppButton'
import type { RecommendedLocation } from '../../api/currentLocation'
import type { GeofenceMapArgs } from '../../launchContext'
import { useTrackingRoutes } from '../../routes'
import { TrackingAnalytics } from '../../trackingAnalytics'

/** Leads to the geofence map, to save a place there and be told when a truck enters or leaves it. */
export function EntryExitAlertButton({
  location,
  onSaved,
}: {
  location: RecommendedLocation
  onSaved?: GeofenceMapArgs['onSaved']
}) {
  const { open } = useTrackingRoutes()
  return (
    <AppButton
      className="medium-14 min-h-32 w-full"
      onTap={() => {
        TrackingAnalytics.trackClick('map_view', 'add_geofence_btn', {
          screen: 'vehicle_details_history',
          vehicleId: null,
        })
        open('geofencemapscreen', {
          mode: 'asEdit',
          requestKind: 'createPost',
          address: location.addr ?? '',
          fenceName: '',
          radius: 500,
          latitude: location.lat,
          longitude: location.lng,
          onSaved,
        })
      }}
    >
      <span className="flex items-center justify-center gap-4">
        SET ENTRY/EXIT ALERT
        <ChevronRight size={18} aria-hidden />
      </span>
    </AppButton>
  )
}
