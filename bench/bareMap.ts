import type { FeatureCollection } from 'geojson'
import workerUrl from 'maplibre-gl/dist/maplibre-gl-worker.mjs?url'

/** Draws what the live map shows with nothing but the map library, and answers when it is done. */
async function drawBareMap(services: string, token: string, style: string): Promise<void> {
  const call = async (path: string) => {
    const response = await fetch(services + path, { headers: { token } })
    return (await response.json()).data
  }
  const midnight = new Date().setHours(0, 0, 0, 0) / 1000
  const day = `vehicleId=1001&fromTime=${midnight}&toTime=${midnight + 86_399}`
  const [library, location, path, fences] = await Promise.all([
    import('maplibre-gl'),
    call('/rest/orvane/vehicle/getCurrentLocation?vehicleId=1001'),
    call(`/v2/vehicle/getPathDetail?${day}`),
    call('/rest/orvane/geofences/list?pageNo=0&pageSize=4000'),
  ])
  await import('maplibre-gl/dist/maplibre-gl.css')
  library.setWorkerUrl(workerUrl)
  const { lat, lng } = location.latLngDTO
  const map = new library.Map({
    container: document.body,
    style,
    center: [lng, lat],
    zoom: 9,
    attributionControl: false,
  })
  await map.once('style.load')
  map.addSource('path', { type: 'geojson', data: lineOf(path.followedPolyLine) })
  map.addLayer({ id: 'path', type: 'line', source: 'path' })
  map.addSource('fences', { type: 'geojson', data: pointsOf(fences.geofences) })
  map.addLayer({ id: 'fences', type: 'circle', source: 'fences' })
  new library.Marker().setLngLat([lng, lat]).addTo(map)
  await map.once('idle')
}

function lineOf(encoded: string): FeatureCollection {
  const steps: number[] = []
  for (let at = 0, value = 0, unit = 1; at < encoded.length; at++) {
    const chunk = encoded.charCodeAt(at) - 63
    value += (chunk % 32) * unit
    unit *= 32
    if (chunk >= 32) continue
    steps.push(value % 2 ? -(value + 1) / 2 : value / 2)
    value = 0
    unit = 1
  }
  const coordinates: number[][] = []
  for (let i = 0, lat = 0, lng = 0; i < steps.length; i += 4) {
    lat += steps[i]!
    lng += steps[i + 1]!
    coordinates.push([lng / 1e5, lat / 1e5])
  }
  return {
    type: 'FeatureCollection',
    features: [{ type: 'Feature', properties: {}, geometry: { type: 'LineString', coordinates } }],
  }
}

function pointsOf(fences: { centerLocation: number[] }[]): FeatureCollection {
  return {
    type: 'FeatureCollection',
    features: fences.map(({ centerLocation }) => ({
      type: 'Feature',
      properties: {},
      geometry: { type: 'Point', coordinates: centerLocation },
    })),
  }
}

Object.assign(window, { drawBareMap })
