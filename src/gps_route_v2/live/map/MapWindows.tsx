import { InfoWindow } from '../../../platform/map/InfoWindow'
import { useHolder } from '../../../toolkit/scope'
import type { ItineraryEntry } from '../../api/itinerary'
import { isSameStay } from '../../history/historyMapObjects'
import { positionOf } from '../../positions'
import { GeofenceInfoWindow } from './GeofenceInfoWindow'
import { type Geofence, geofenceAround, type Stoppage } from './liveMapObjects'
import { LiveVehicleMapController } from './liveVehicleMapController'
import { StopGeofenceCard } from './StopGeofenceCard'
import { TRUCK } from './useTruckMarker'
import { VehicleInfoWindow } from './VehicleInfoWindow'

/** What the owner tapped. Until then the truck has its window. Nothing covers the whole route. */
export type Tapped =
  | { kind: 'truck' | 'route' }
  | ({ kind: 'geofence' } & Geofence)
  | ({ kind: 'stoppage' } & Stoppage)

/** The windows of the live map. They are out of the way while a finger moves it. */
export function MapWindows({ tapped }: { tapped?: Tapped }) {
  const live = useHolder(LiveVehicleMapController)
  const { latLngDTO, speed, recommendationDTO } = live.currentLocation

  /** As it is by now: its place may be saved meanwhile. */
  const latest = (stop: ItineraryEntry) =>
    live.itinerary.itineraries?.find(entry => isSameStay(entry, stop)) ?? stop

  return (
    <>
      {tapped?.kind === 'geofence' && (
        <InfoWindow at={tapped.at} gap={50} opensByTap hiddenByTouch>
          <GeofenceInfoWindow name={tapped.name} geofenceType={tapped.type} />
        </InfoWindow>
      )}
      {tapped?.kind === 'stoppage' && (
        <InfoWindow at={tapped.at} gap={50} opensByTap hiddenByTouch>
          <StopGeofenceCard entry={latest(tapped.entry)} index={tapped.number} />
        </InfoWindow>
      )}
      {(!tapped || tapped.kind === 'truck') && (
        <InfoWindow at={TRUCK} gap={30} hiddenByTouch>
          <VehicleInfoWindow
            address={latLngDTO?.addr ?? ''}
            speed={speed ?? '0'}
            state={latLngDTO?.state ?? ''}
            city={latLngDTO?.city ?? ''}
            recommendation={positionOf(recommendationDTO) ? recommendationDTO! : undefined}
            geofence={tapped ? undefined : geofenceAround(live)}
          />
        </InfoWindow>
      )}
    </>
  )
}
