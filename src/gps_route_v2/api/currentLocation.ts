/*
 * Describes where a vehicle is and what its device reports, and tells whether two such readings
 * are the same.
 */
import * as z from 'zod/mini'
import { flag, nested, real, text } from '../../core/rest/kinds'
import { sameFields } from '../../core/rest/sameFields'
import { LiveLatLngDetail } from './latLngDetail'

export const RecommendedLocation = z.object({ lat: real, lng: real, addr: text })
export type RecommendedLocation = z.infer<typeof RecommendedLocation>

export const CurrentLocation = z.object({
  latLngDTO: nested(LiveLatLngDetail),
  recommendationDTO: nested(RecommendedLocation),
  /** km/h, as the service writes it. */
  speed: text,
  ignState: text,
  volt: text,
  gsm: text,
  mode: text,
  /** Heading in degrees. */
  angle: real,
  offlineLocation: flag,
  fuelOn: flag,
  vehicleEngineLockOn: flag,
  vehicleSirenOn: flag,
  vehicleServiceOn: flag,
  insideGeofence: flag,
  geofenceName: text,
  geofenceType: text,
  geofenceLong: real,
  geofenceLat: real,
  isBle: flag,
  macId: text,
  geofenceRadius: real,
})
export type CurrentLocation = z.infer<typeof CurrentLocation>

/** The radius of the geofence does not count. */
export function sameCurrentLocation(a: CurrentLocation, b: CurrentLocation): boolean {
  // sameFields compares values with Object.is, under which two equal positions parsed separately
  // would differ as objects. So their fields are compared here first.
  if (!sameFields(a.latLngDTO, b.latLngDTO)) return false
  // Null on both sides takes a field out of the comparison: radii of 50 and 100 still count as the
  // same.
  return sameFields(
    { ...a, latLngDTO: null, geofenceRadius: null },
    { ...b, latLngDTO: null, geofenceRadius: null },
  )
}
