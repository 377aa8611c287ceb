import type { LatLng, MapCircle, MapMarker, MapPolyline } from '../../../platform/map/mapObjects'
import type { GeofenceRecord } from '../../api/geofences'
import type { ItineraryEntry } from '../../api/itinerary'
import fencePin from '../../assets/images/geo_fence_initinary_icon.svg'
import farFencePin from '../../assets/images/vehicleDetail/geo_fence_zoom_out_pin_marker.svg'
import { SphericalTween } from '../../mapGeometry'
import { positionOf } from '../../positions'
import { TrackingMapHelper } from '../../trackingMapHelper'
import type { LiveVehicleMapController } from './liveVehicleMapController'

/** Radius in metres. */
export type Geofence = { at: LatLng; name: string; type: string | null; radius: number }
export type Stoppage = { at: LatLng; entry: ItineraryEntry; number: number }

export function geofencesOf(records: readonly GeofenceRecord[]): Geofence[] {
  return records.flatMap(({ name, type, radius, centerLocation: [lng, lat] }) => {
    const at = positionOf({ lat, lng })
    return at ? { at, name, type, radius } : []
  })
}

/** The geofence that the truck stands in, unless geofences are hidden. */
export function geofenceAround({
  currentLocation: truck,
  geofencesVisible,
}: Pick<LiveVehicleMapController, 'currentLocation' | 'geofencesVisible'>): Geofence | undefined {
  const at = positionOf({ lat: truck.geofenceLat, lng: truck.geofenceLong })
  if (!geofencesVisible || !truck.insideGeofence || !at) return undefined
  const { geofenceName, geofenceType, geofenceRadius } = truck
  return { at, name: geofenceName ?? '', type: geofenceType, radius: geofenceRadius ?? 500 }
}

/** Shows a geofence with some room around it. */
export function zoomOnto({ radius }: Geofence): number {
  return radius > 0 ? 16 - Math.log2((radius * 1.5) / 500) : 11
}

export function geofenceMarkers(
  fences: readonly Geofence[],
  onTap: (fence: Geofence) => void,
): MapMarker[] {
  const picture = { source: fencePin, width: 32 }
  return fences.map((fence, i) => ({
    id: `geoFenceZoomInMarkerId${i}`,
    position: fence.at,
    picture,
    isLow: true, // it must not hide the number of a stoppage there
    onTap: () => onTap(fence),
  }))
}

/** Seen from afar a geofence is only a small pin. */
export function farGeofenceMarkers(fences: readonly Geofence[]): MapMarker[] {
  const picture = { source: farFencePin, width: 18 }
  return fences.map(({ at }, i) => ({
    id: `geoFenceZoomOutMarkerId${i}`,
    position: at,
    picture,
    isLow: true,
  }))
}

export function geofenceCircles(fences: readonly Geofence[]): MapCircle[] {
  return fences.map(({ at, radius }, i) => ({
    id: `circle${i}`,
    center: at,
    radius,
    fill: 'rgb(0 102 255 / 10%)',
  }))
}

/** The itinerary tells the latest first; the day's first stoppage is number 1. */
export function stoppagesOf(itinerary: readonly ItineraryEntry[]): Stoppage[] {
  const stops = itinerary.filter(({ mode }) => mode === 'STOPPAGE').reverse()
  return stops.flatMap((entry, i) => {
    const at = positionOf({ lat: entry.fromLat, lng: entry.fromLng })
    return at ? { at, entry, number: i + 1 } : []
  })
}

export function stoppageMarkers(
  stops: readonly Stoppage[],
  onTap: (stop: Stoppage) => void,
): MapMarker[] {
  return stops.map(stop => ({
    id: String(stop.number),
    position: stop.at,
    picture: TrackingMapHelper.drawnMarker(stop.number, stop.entry.geoFenceResponse !== null),
    onTap: () => onTap(stop),
  }))
}

export const followedPath = (points: readonly LatLng[]): MapPolyline[] => [
  { id: 'polyline', points, color: '#444444', width: 3 },
]

/** The position of a truck that stands wavers a little. */
export const hasDriven = (path: readonly LatLng[]): boolean =>
  path.some(at => SphericalTween.angularDistance(at, path[0]!) > 3e-5) // some 200 metres
