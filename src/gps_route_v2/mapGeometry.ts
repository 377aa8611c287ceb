import type { MapController } from '../platform/map/mapController'
import type { LatLng } from '../platform/map/mapObjects'
import { decodePlaybackPath } from './api/playbackPath'
import { normalised } from './positions'

const EARTH_METRES = 6_371_000
const radians = (degrees: number) => (degrees * Math.PI) / 180
const degrees = (radians: number) => (radians * 180) / Math.PI

/** `angle` counts in degrees from east towards north. */
export function offsetLatLng({ lat, lng }: LatLng, metres: number, angle: number): LatLng {
  const north = degrees(metres / EARTH_METRES) * Math.sin(radians(angle))
  const east = degrees(metres / (EARTH_METRES * Math.cos(radians(lat)))) * Math.cos(radians(angle))
  return normalised(lat + north, lng + east)
}

/** A circle as 360 points, from due east on: map circles can't be dashed. */
export function circleOutline(centre: LatLng, metres: number): LatLng[] {
  return Array.from({ length: 360 }, (_, angle) => offsetLatLng(centre, metres, angle))
}

export const MapGeometry = {
  indiaCentre: { lat: 20.5937, lng: 78.9629 },

  /** The positions of an encoded path; none when it is broken. */
  decodePolyline(text: string): LatLng[] {
    try {
      return decodePlaybackPath(text).positions
    } catch (error) {
      reportError(error)
      return []
    }
  },

  /**
   * The opposite of a move's compass direction, taking the map as flat; of `fallback` when nothing
   * moved. A marker's rotation is this plus 180.
   */
  bearingBetween(to: LatLng, from: LatLng, fallback: number): number {
    if (to.lat === from.lat && to.lng === from.lng) return fallback + 180
    return (degrees(Math.atan2(to.lng - from.lng, to.lat - from.lat)) + 540) % 360
  },

  centerCameraOn(position: LatLng, map: MapController): void {
    map.moveCamera({ target: position, zoom: 10, bearing: 0, tilt: 0 })
  },
}

export const MapFitHelper = {
  /** `padding` in pixels, on every side. */
  fitToPoints(
    map: MapController,
    points: readonly LatLng[],
    padding = 130,
    windowHeight?: number,
  ): void {
    map.fitToPoints(points, padding, windowHeight)
  },
}

/** The way along the great circle between two positions. */
export const SphericalTween = {
  interpolate(fraction: number, from: LatLng, to: LatLng): LatLng {
    const distance = this.angularDistance(from, to)
    const sine = Math.sin(distance)
    if (sine < 1e-6) return from // some six metres
    const a = Math.sin((1 - fraction) * distance) / sine
    const b = Math.sin(fraction * distance) / sine
    const [x1, y1, z1] = unitVector(from)
    const [x2, y2, z2] = unitVector(to)
    const [x, y, z] = [a * x1 + b * x2, a * y1 + b * y2, a * z1 + b * z2]
    return normalised(degrees(Math.atan2(z, Math.hypot(x, y))), degrees(Math.atan2(y, x)))
  },

  /** Radians. */
  angularDistance(from: LatLng, to: LatLng): number {
    const [lat1, lat2] = [radians(from.lat), radians(to.lat)]
    const halfLat = Math.sin((lat1 - lat2) / 2)
    const halfLng = Math.sin(radians(from.lng - to.lng) / 2)
    const haversine = halfLat ** 2 + Math.cos(lat1) * Math.cos(lat2) * halfLng ** 2
    return 2 * Math.asin(Math.sqrt(haversine))
  },
}

function unitVector({ lat, lng }: LatLng): [number, number, number] {
  const [phi, lambda] = [radians(lat), radians(lng)]
  return [Math.cos(phi) * Math.cos(lambda), Math.cos(phi) * Math.sin(lambda), Math.sin(phi)]
}
