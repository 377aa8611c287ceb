import { trafficAvailable } from '../../../platform/map/mapSettings'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { ActiveGeofenceToggle } from './ActiveGeofenceToggle'
import { hasGeofenceSwitch, LiveVehicleMapController } from './liveVehicleMapController'
import { MapControlButton } from './MapControlButton'

/** The buttons of the live map. */
export function MapControls() {
  const live = useHolder(LiveVehicleMapController)
  useHolderState(live)
  const { totalCount } = live.geofences
  return (
    <>
      {hasGeofenceSwitch(totalCount) && (
        <ActiveGeofenceToggle
          showLabel={live.firstGeofencePrompt}
          count={totalCount}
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
