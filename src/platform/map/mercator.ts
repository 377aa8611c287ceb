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
  const [southWest, northEast] = cornersOf(points).map(corner => worldPoint(corner, 0))
  const { x: west, y: south } = southWest!
  const { x: east, y: north } = northEast!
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

function cornersOf(points: readonly LatLng[]): LatLng[] {
  let [south, west, north, east] = [Infinity, Infinity, -Infinity, -Infinity]
  for (const { lat, lng } of points) {
    if (lat < south) south = lat
    if (lng < west) west = lng
    if (lat > north) north = lat
    if (lng > east) east = lng
  }
  return [
    { lat: south, lng: west },
    { lat: north, lng: east },
  ]
}
