import type { LatLng } from '../platform/map/mapObjects'

/** Keeps the latitude in [-90, 90] and wraps the longitude into [-180, 180). */
export function normalised(lat: number, lng: number): LatLng {
  const wrapped = lng >= -180 && lng < 180 ? lng : ((((lng + 180) % 360) + 360) % 360) - 180
  return { lat: Math.min(90, Math.max(-90, lat)), lng: wrapped }
}

/** The position of a record, or none where a coordinate is missing. */
export function positionOf(
  place: { lat?: number | null; lng?: number | null } | null | undefined,
): LatLng | null {
  if (place?.lat == null || place.lng == null) return null
  return normalised(place.lat, place.lng)
}
