/*
 * Fetches a truck's place and its path, fences and stops of today, then paints them as a line,
 * grey pins and a marker. The data and the map library load side by side, and the style has to be
 * ready before sources and layers go in. The promise settles once the map is idle, so a caller can
 * time the whole drawing.
 */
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
  const [library, location, path, fences, itinerary] = await Promise.all([
    import('maplibre-gl'),
    call('/rest/orvane/vehicle/getCurrentLocation?vehicleId=1001'),
    call(`/v2/vehicle/getPathDetail?${day}`),
    call('/rest/orvane/geofences/list?pageNo=0&pageSize=4000'),
    call(`/vehicle/getItinerary?${day}&showGeofenceData=true`),
  ])
  await import('maplibre-gl/dist/maplibre-gl.css')
  // The map starts its workers from this address, so it has to be set before the map is made.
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
  const stops = itinerary.itineraries.filter(({ mode }: { mode: string }) => mode === 'STOPPAGE')
  // Fence centres are passed on as they come, longitude first; the stops are put into that order
  // here.
  const pins = [
    ...fences.geofences.map(({ centerLocation }: { centerLocation: number[] }) => centerLocation),
    ...stops.map(({ fromLat, fromLng }: Record<string, number>) => [fromLng, fromLat]),
  ]
  // Four bytes a pixel, 36 × 44 × 4 = 6336; ImageData throws if the length does not fit the size.
  map.addImage('pin', new ImageData(new Uint8ClampedArray(36 * 44 * 4).fill(160), 36, 44))
  map.addSource('pins', { type: 'geojson', data: pointsOf(pins) })
  map.addLayer({
    id: 'pins',
    type: 'symbol',
    source: 'pins',
    layout: { 'icon-image': 'pin', 'icon-allow-overlap': true },
  })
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
    // The lowest bit is the sign: "_@" gives the chunks 32 and 1, so value is 0 + 1 × 32 = 32 and
    // the step 16, while 33 would give -17.
    steps.push(value % 2 ? -(value + 1) / 2 : value / 2)
    value = 0
    unit = 1
  }
  const coordinates: number[][] = []
  // A point takes four numbers, of which the last two are passed over. The first two are steps
  // from the point before, in units of 1e-5 degrees.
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

function pointsOf(places: number[][]): FeatureCollection {
  return {
    type: 'FeatureCollection',
    features: places.map(coordinates => ({
      type: 'Feature',
      properties: {},
      geometry: { type: 'Point', coordinates },
    })),
  }
}

Object.assign(window, { drawBareMap })
