import { MapCompass } from '../../../platform/map/MapCompass'
import { trafficAvailable } from '../../../platform/map/mapSettings'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { VehicleHeaderCard } from '../card/VehicleHeaderCard'
import { ActiveGeofenceToggle } from './ActiveGeofenceToggle'
import { hasGeofenceSwitch, LiveVehicleMapController } from './liveVehicleMapController'
import { MapControlButton } from './MapControlButton'

/** What lies over the live map: the truck's card, and the map's buttons below it. */
export function MapControlsColumn() {
  const live = useHolder(LiveVehicleMapController)
  useHolderState(live)
  const { totalCount } = live.geofences
  return (
    <div className="pointer-events-none absolute inset-0 flex flex-col gap-12 p-12">
      <div className="pointer-events-auto">
        <VehicleHeaderCard />
      </div>
      <div className="flex justify-between gap-12">
        <div className="relative">
          <MapCompass className="pointer-events-auto top-0 left-0" />
        </div>
        <div className="flex shrink-0 flex-col items-end gap-12 *:pointer-events-auto">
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
        </div>
      </div>
    </div>
  )
}
