import type { Feature } from './featureSet'
import type { LatLng, MapCircle, MapPolyline } from './mapObjects'

const METRES_PER_DEGREE = (Math.PI * 6_371_000) / 180
const CORNERS = 36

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
