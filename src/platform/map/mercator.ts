import type { LatLng } from './mapObjects'

export type Point = { x: number; y: number }
/** Pixels from the map's upper left corner. */
export type Area = { left: number; top: number; right: number; bottom: number }

/** Pixels from the world's upper left corner, on a map whose whole world is 256 pixels wide at zoom 0. */
export function worldPoint({ lat, lng }: LatLng, zoom: number): Point {
  const size = 256 * 2 ** zoom
  const north = Math.asinh(Math.tan((Math.min(85, Math.max(-85, lat)) * Math.PI) / 180))
  return { x: size * (0.5 + lng / 360), y: size * (0.5 - north / (2 * Math.PI)) }
}

export function positionAt({ x, y }: Point, zoom: number): LatLng {
  const size = 256 * 2 ** zoom
  const north = Math.PI * (1 - (2 * y) / size)
  return { lat: (Math.atan(Math.sinh(north)) * 180) / Math.PI, lng: 360 * (x / size - 0.5) }
}

/** The camera, whose target lies at `aim`, that shows all points in an area as large as possible. */
export function cameraOver(points: readonly LatLng[], area: Area, aim: Point, closest: number) {
  const places = points.map(point => worldPoint(point, 0))
  const [west, east] = rangeOf(places.map(({ x }) => x))
  const [north, south] = rangeOf(places.map(({ y }) => y))
  const scale = Math.min(
    Math.max(1, area.right - area.left) / (east - west),
    Math.max(1, area.bottom - area.top) / (south - north),
  )
  const zoom = Math.max(0, Math.min(closest, Math.log2(scale)))
  const target = {
    x: ((west + east) / 2) * 2 ** zoom + aim.x - (area.left + area.right) / 2,
    y: ((north + south) / 2) * 2 ** zoom + aim.y - (area.top + area.bottom) / 2,
  }
  return { target: positionAt(target, zoom), zoom }
}

/** Of thousands of values, too many for `Math.min`. */
function rangeOf(values: readonly number[]): [least: number, most: number] {
  return values.reduce<[number, number]>(
    ([least, most], value) => [Math.min(least, value), Math.max(most, value)],
    [Infinity, -Infinity],
  )
}
