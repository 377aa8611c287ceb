import { trafficAvailable } from '../../../platform/map/mapSettings'
import { useWatchedHolder } from '../../../toolkit/scope'
import { ActiveGeofenceToggle } from './ActiveGeofenceToggle'
import { LiveVehicleMapController } from './liveVehicleMapController'
import { MapControlButton } from './MapControlButton'

/** The buttons of the live map. Owners with few geofences need no switch for them. */
export function MapControls({ hasGeofenceSwitch }: { hasGeofenceSwitch: boolean }) {
  const live = useWatchedHolder(LiveVehicleMapController)
  return (
    <>
      {hasGeofenceSwitch && (
        <ActiveGeofenceToggle
          visible={live.geofencesVisible}
          onToggle={() => live.add({ kind: 'ToggleGeofenceVisibility' })}
        />
      )}
      <MapControlButton
        kind="mapType"
        trackAnalytics
        onTap={() => live.add({ kind: 'MapTypeTapped' })}
      />
      <MapControlButton
        kind="trafficView"
        trackAnalytics
        switches={trafficAvailable}
        onTap={() => live.add({ kind: 'TrafficViewTapped' })}
      />
      <MapControlButton
        kind="zoomType"
        trackAnalytics
        onTap={() => live.add({ kind: 'ZoomTypeTapped' })}
      />
    </>
  )
}
