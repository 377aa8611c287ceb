/*
 * Serves a vector map of the region from data held in the program. A style request picks one of
 * two colour sets, and the style it gets points back to region.json at the same origin, whose
 * features are built once when the module loads. The kind of a feature ties the two together: each
 * layer drawn from the region filters on it, so a kind that is renamed in one place only vanishes
 * from the map. Traffic comes separately, as PNG tiles drawn for each request.
 */
import { Hono } from 'hono'
import type { LayerSpecification, StyleSpecification } from 'maplibre-gl'
import { awayFrom, type Position, towns } from '../tracking/roads'
import { coordinates, highways, places } from './highways'
import { india, largeTowns, mainland, type Point, sriLanka, stateBorders } from './region'
import { trafficTile } from './traffic'

/** A small map of the region, so that the maps show without a network. */
export const mapServer = new Hono()
  .get('/map/style.json', c => c.json(style(new URL(c.req.url).origin, streetColors)))
  .get('/map/satellite.json', c => c.json(style(new URL(c.req.url).origin, satelliteColors)))
  .get('/map/region.json', c => c.json(region))
  .get('/map/traffic/:z/:x/:y', c => {
    const { z, x, y } = c.req.param()
    // Number.parseInt stops at the first character that is no digit, so a last part such as 27.png
    // gives 27, where Number would give NaN.
    const tile = trafficTile(Number(z), Number(x), Number.parseInt(y, 10))
    return c.body(tile, 200, { 'content-type': 'image/png' })
  })

const streetColors = {
  sea: '#a5d5ea',
  abroad: '#ece9e2',
  land: '#f7f5ef',
  border: '#b9b4c4',
  casing: '#e0a23c',
  road: '#ffd884',
  street: '#ffffff',
  text: '#3c4043',
  halo: '#ffffff',
}

/**
 * Typed after the street colours, so that a colour added there must be given here too.
 */
const satelliteColors: typeof streetColors = {
  sea: '#0c2440',
  abroad: '#57563c',
  land: '#3f5230',
  border: '#c9cfae',
  casing: '#2b3320',
  road: '#d9c98f',
  street: '#7d8560',
  text: '#ffffff',
  halo: '#10190c',
}

/** Without an address for glyphs the labels are drawn with the device's own fonts. */
function style(origin: string, colors: typeof streetColors): StyleSpecification {
  // Several layers may draw the same kind: the india polygon is filled by one and outlined by
  // another. The look is spread last and can add a minzoom.
  const layer = (id: string, kind: string, look: object) =>
    ({
      id,
      source: 'region',
      filter: ['==', ['get', 'kind'], kind],
      ...look,
    }) as unknown as LayerSpecification
  // Each pair is a zoom and a width in pixels, with zooms ascending, and flat turns them into the
  // stops that the expression expects. The base of 1.5 keeps lines thin until late: from [4, 1] to
  // [17, 22] the width at zoom 10 is only about 2.1.
  const line = (color: string, ...widths: [zoom: number, width: number][]) => ({
    type: 'line',
    layout: { 'line-cap': 'round', 'line-join': 'round' },
    paint: {
      'line-color': color,
      'line-width': ['interpolate', ['exponential', 1.5], ['zoom'], ...widths.flat()],
    },
  })
  const label = (size: number, minzoom: number) => ({
    type: 'symbol',
    minzoom,
    layout: { 'text-field': ['get', 'name'], 'text-font': ['sans-serif'], 'text-size': size },
    paint: { 'text-color': colors.text, 'text-halo-color': colors.halo, 'text-halo-width': 1.5 },
  })
  // Layers are painted in the order listed. India has to follow the land abroad, whose polygon
  // runs beneath it, and each road has to follow its wider casing: at zoom 17 a highway of 18
  // pixels on a casing of 22 leaves an edge of 2 on either side.
  return {
    version: 8,
    sources: {
      region: {
        type: 'geojson',
        data: `${origin}/map/region.json`,
        attribution: `<a href="${origin}/map/style.json">Simulated map</a>`,
      },
    },
    layers: [
      { id: 'sea', type: 'background', paint: { 'background-color': colors.sea } },
      layer('abroad', 'abroad', { type: 'fill', paint: { 'fill-color': colors.abroad } }),
      layer('india', 'india', { type: 'fill', paint: { 'fill-color': colors.land } }),
      layer('country border', 'india', line(colors.border, [3, 1], [12, 4])),
      layer('state borders', 'state border', {
        type: 'line',
        paint: { 'line-color': colors.border, 'line-dasharray': [4, 3] },
      }),
      layer('street casings', 'street', {
        minzoom: 9,
        ...line(colors.border, [10, 1], [13, 4], [17, 15]),
      }),
      layer('streets', 'street', {
        minzoom: 10,
        ...line(colors.street, [11, 0.6], [13, 2.5], [17, 12]),
      }),
      layer('highway casings', 'highway', line(colors.casing, [4, 1], [17, 22])),
      layer('highways', 'highway', line(colors.road, [4, 0.5], [17, 18])),
      layer('town names', 'town', label(12, 7)),
      layer('city names', 'city', label(13, 3)),
    ],
  }
}

const region = {
  type: 'FeatureCollection',
  features: [
    feature('abroad', 'Polygon', [mainland]),
    feature('abroad', 'Polygon', [sriLanka]),
    feature('india', 'Polygon', [india]),
    feature('state border', 'MultiLineString', stateBorders),
    feature('highway', 'MultiLineString', highways),
    feature('street', 'MultiLineString', places.flatMap(streets)),
    ...places.map(place => {
      // A town on the sample roads is labelled from zoom 7 only, unless largeTowns names it; the
      // other places count as cities and show from zoom 3.
      const isTown = towns.some(town => town.name === place.name) && !largeTowns.has(place.name)
      return feature(isTown ? 'town' : 'city', 'Point', coordinates(place), place.name)
    }),
  ],
}

/**
 * Without a name the property is undefined, and JSON leaves it out.
 */
function feature(kind: string, type: string, coordinates: unknown, name?: string) {
  return { type: 'Feature', properties: { kind, name }, geometry: { type, coordinates } }
}

/** A grid of uneven blocks, turned differently in each town, so that a truck there is seen to move. */
function streets(town: Position): Point[][] {
  // A square grid looks the same after a quarter turn, so angles below 90 are enough. A latitude
  // of 26.85 gives 26850 % 90, a turn of 30 degrees.
  const turned = (town.lat * 1000) % 90
  const at = (east: number, north: number) => {
    // With east as the first argument the angle is a compass heading, clockwise from north: a
    // point due east has 90.
    const heading = (Math.atan2(east, north) * 180) / Math.PI
    return coordinates(awayFrom(town, Math.hypot(east, north), heading + turned))
  }
  return [-4, -2.9, -2, -1.3, -0.8, -0.35, 0, 0.3, 0.65, 1.2, 1.9, 2.7, 4].flatMap(km => {
    // Half the chord of a circle with radius √20, about 4.47, which gives the town a round
    // outline: the street through the centre reaches 4.47 each way, those at 4 only 2. An offset
    // beyond the radius would make this NaN.
    const end = Math.sqrt(20 - km * km)
    return [
      [at(km, -end), at(km, end)],
      [at(-end, km), at(end, km)],
    ]
  })
}
