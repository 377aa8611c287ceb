import * as z from 'zod/mini'
import type { LatLng } from '../../../platform/map/mapObjects'

/** Of the maps that show an event. */
export const EVENT_ZOOM = 12

const MapPosition = z.object({ lat: z.number(), lng: z.number() })

/** A place as the service gives it, brought onto the map. */
export function positionOf(value: unknown): LatLng | undefined {
  const { data } = MapPosition.safeParse(value)
  return data && { lat: Math.max(-90, Math.min(90, data.lat)), lng: wrapped(data.lng) }
}

/** From -180 up to 180. */
const wrapped = (lng: number) => ((((lng + 180) % 360) + 360) % 360) - 180
