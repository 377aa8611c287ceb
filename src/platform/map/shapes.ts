import type { Feature } from './featureSet'
import type { LatLng, MapCircle, MapPolyline } from './mapObjects'

const METRES_PER_DEGREE = (Math.PI * 6_371_000) / 180
const CORNERS = 36

const POINTS_OF_PIECE = 4000

/** A long line goes to the map in pieces. They overlap by a whole stretch, so that bends stay round. */
export function piecesOf(line: MapPolyline): MapPolyline[] {
  const count = Math.max(1, Math.ceil((line.points.length - 2) / POINTS_OF_PIECE))
  return Array.from({ length: count }, (_, i) => ({
    ...line,
    id: `${line.id} ${i}`,
    points: line.points.slice(i * POINTS_OF_PIECE, (i + 1) * POINTS_OF_PIECE + 2),
  }))
}

export function polylineFeature({ id, points, color, width, dash }: MapPolyline): Feature {
  return {
    type: 'Feature',
    properties: { id, color, width, ...(dash && { dash: dash.map(length => length / width) }) },
    geometry: { type: 'LineString', coordinates: points.map(({ lat, lng }) => [lng, lat]) },
  }
}

export function circleFeature({ id, center, radius, fill, stroke }: MapCircle): Feature {
  return {
    type: 'Feature',
    properties: { id, fill, ...stroke },
    geometry: { type: 'Polygon', coordinates: [ring(center, radius)] },
  }
}

function ring({ lat, lng }: LatLng, radius: number): number[][] {
  const north = radius / METRES_PER_DEGREE
  const east = north / Math.cos((lat * Math.PI) / 180)
  return Array.from({ length: CORNERS + 1 }, (_, i) => {
    const angle = ((i % CORNERS) / CORNERS) * 2 * Math.PI
    return [lng + east * Math.cos(angle), lat + north * Math.sin(angle)]
  })
}
