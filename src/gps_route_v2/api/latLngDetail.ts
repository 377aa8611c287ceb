/*
 * Describes a located point in three layouts that share the fields of `place`. `place` is spread
 * first, so in written JSON its five keys come before `time` and `displayTime`.
 */
import * as z from 'zod/mini'
import { real, text, whole } from '../../core/rest/kinds'

const place = { lat: real, lng: real, addr: text, city: text, state: text }

/** A located point. Each kind of answer has its own layout. */
export const LiveLatLngDetail = z.object({ ...place, time: whole })
export type LiveLatLngDetail = z.infer<typeof LiveLatLngDetail>

export const VehicleListLatLngDetail = z.object({ ...place, time: whole, displayTime: text })
export type VehicleListLatLngDetail = z.infer<typeof VehicleListLatLngDetail>

export const FuelPumpLatLngDetail = z.object(place)
export type FuelPumpLatLngDetail = z.infer<typeof FuelPumpLatLngDetail>
