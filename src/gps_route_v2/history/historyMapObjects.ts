import type { LatLng, MapMarker, MapPolyline } from '../../platform/map/mapObjects'
import type { ItineraryEntry } from '../api/itinerary'
import { positionOf } from '../positions'
import { TrackingMapHelper } from '../trackingMapHelper'

/** A stoppage whose place is not known still has its number. */
export type Stop = { entry: ItineraryEntry; number: number; at: LatLng | null }

export const isStoppage = ({ mode }: ItineraryEntry) => mode === 'STOPPAGE'

/** Data that comes anew tells of the same stops again, and of later ones. */
export const isSameStay = (one: ItineraryEntry, other: ItineraryEntry) =>
  one.fromTime === other.fromTime && one.fromLat === other.fromLat && one.fromLng === other.fromLng

/** Numbered in the order given. */
export function stopsOf(itinerary: readonly ItineraryEntry[]): Stop[] {
  return itinerary.filter(isStoppage).map((entry, i) => ({
    entry,
    number: i + 1,
    at: positionOf({ lat: entry.fromLat, lng: entry.fromLng }),
  }))
}

export const placesOf = (stops: readonly Stop[]): LatLng[] => stops.flatMap(({ at }) => at ?? [])

export function stopMarkers(stops: readonly Stop[], onTap: (stop: Stop) => void): MapMarker[] {
  return stops.flatMap(stop => {
    if (!stop.at) return []
    const picture = TrackingMapHelper.numberedStopMarker(stop.number)
    return { id: String(stop.number), position: stop.at, picture, onTap: () => onTap(stop) }
  })
}

export const routeLine = (points: readonly LatLng[], width: number): MapPolyline[] => [
  { id: 'route', points, color: '#0066ff', width },
]
