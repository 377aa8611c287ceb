/*
 * Describes what the searches around a truck answer: petrol pumps, police stations and other
 * vehicles, with `NearbyPlacesQuery` as their common input. Pumps nest their position in
 * `latLngDTO`, while the other two carry the coordinates as plain fields.
 */
import * as z from 'zod/mini'
import { nested, page, real, text, whole } from '../../core/rest/kinds'
import type { LatLng } from '../../platform/map/mapObjects'
import { FuelPumpLatLngDetail } from './latLngDetail'

export const NearbyPetrolPump = z.object({
  petrolPumpName: text,
  petrolPrice: real,
  dieselPrice: real,
  latLngDTO: nested(FuelPumpLatLngDetail),
})
export type NearbyPetrolPump = z.infer<typeof NearbyPetrolPump>

export const NearbyPoliceStation = z.object({
  placeId: text,
  placeLat: real,
  placeLng: real,
  placeName: text,
  placeAddress: text,
  phoneNo: text,
  type: text,
  distance: whole,
})
export type NearbyPoliceStation = z.infer<typeof NearbyPoliceStation>

export const SuggestedVehicle = z.object({ vNum: text, lat: real, lng: real, endLocation: text })
export type SuggestedVehicle = z.infer<typeof SuggestedVehicle>

export const SuggestedVehiclePage = page(SuggestedVehicle)
export type SuggestedVehiclePage = z.infer<typeof SuggestedVehiclePage>

/** The truck to look around. */
export type NearbyPlacesQuery = {
  /**
   * Of the searches around a truck, only the one for petrol pumps sends this.
   */
  vehicleId: number | null
  /**
   * The suggested vehicles leave out the truck with this number.
   */
  vehicleNumber: string | null
  position: LatLng
}
