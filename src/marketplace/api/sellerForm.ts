import * as z from 'zod/mini'
import { text, untyped, whole } from '../../core/rest/kinds'

// What the form of a new listing offers and checks.

export const VehicleBrand = z.object({ brand_id: whole, brand_logo_url: text, brand_name: text })
export type VehicleBrand = z.infer<typeof VehicleBrand>

export const VehicleModel = z.object({
  model_id: whole,
  model_name: text,
  brand_id: whole,
  brand_name: text,
})
export type VehicleModel = z.infer<typeof VehicleModel>

/** An address that the service found for a position. */
export const PlaceAddress = z.object({
  detailAddress: text,
  subLocality: text,
  city: untyped,
  district: text,
  state: text,
  country: text,
  postalCode: text,
  lang: untyped,
  streetAddress: untyped,
  streetNo: untyped,
  route: untyped,
  intersection: untyped,
  premise: text,
  subPremise: untyped,
  subLocalityLevel2: text,
  subLocalityLevel3: untyped,
  aareaLevel2: untyped,
})
export type PlaceAddress = z.infer<typeof PlaceAddress>

/** A city, with its state. */
export const PlaceSearchResult = z.object({
  id: whole,
  name: text,
  stateId: whole,
  stateName: text,
})
export type PlaceSearchResult = z.infer<typeof PlaceSearchResult>
