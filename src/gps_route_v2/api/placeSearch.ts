/*
 * Describes the answers of place search, place detail and reverse geocoding. All three share
 * `PlaceLookupResult`, filled with `PlaceCandidate` when a location is expected and with
 * `PlaceAddress` when the address is enough.
 */
import * as z from 'zod/mini'
import { list, nested, text, whole } from '../../core/rest/kinds'

export const PlaceApiError = z.object({ code: whole, description: text })
export type PlaceApiError = z.infer<typeof PlaceApiError>

/**
 * For Jaipur-like places the list reads [longitude, latitude], so index 1 is the latitude, the
 * reverse of `LatLng`.
 */
export const PlacePoint = z.object({
  /** Longitude first. */
  coordinates: list(z.number()),
})
export type PlacePoint = z.infer<typeof PlacePoint>

export const PlaceLocation = z.object({ type: text, point: nested(PlacePoint) })
export type PlaceLocation = z.infer<typeof PlaceLocation>

export const PlaceAddress = z.object({
  id: text,
  address: text,
  country: text,
  state: text,
  district: text,
  subDistrict: text,
  village: text,
  locality: text,
  premise: text,
  pincode: text,
  streetAddress: text,
  name: text,
  addressType: list(z.unknown()),
})
export type PlaceAddress = z.infer<typeof PlaceAddress>

export const PlaceCandidate = z.extend(PlaceAddress, { location: nested(PlaceLocation) })
export type PlaceCandidate = z.infer<typeof PlaceCandidate>

/**
 * A function rather than a schema, since the kind of place differs by call. That is why the type
 * below is written by hand and must be changed together with it.
 */
export const PlaceLookupResult = <Place extends z.ZodMiniType>(place: Place) =>
  z.object({ response: text, error: nested(PlaceApiError), list: list(place) })
export type PlaceLookupResult<Place> = {
  response: string | null
  error: PlaceApiError | null
  list: Place[]
}
