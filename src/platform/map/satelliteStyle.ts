import type { StyleSpecification } from 'maplibre-gl'

/** Imagery without a key, with names and main roads over it. */
export const satelliteStyle: StyleSpecification = {
  version: 8,
  glyphs: 'https://tiles.openfreemap.org/fonts/{fontstack}/{range}.pbf',
  sources: {
    imagery: {
      type: 'raster',
      tiles: ['https://tiles.maps.eox.at/wmts/1.0.0/s2cloudless_3857/default/g/{z}/{y}/{x}.jpg'],
      tileSize: 256,
      maxzoom: 14,
      attribution:
        '<a href="https://s2maps.eu">Sentinel-2 cloudless</a> by EOX IT Services GmbH (contains modified Copernicus Sentinel data 2016 &amp; 2017)',
    },
    streets: { type: 'vector', url: 'https://tiles.openfreemap.org/planet' },
  },
  layers: [
    { id: 'imagery', type: 'raster', source: 'imagery' },
    {
      id: 'roads',
      type: 'line',
      source: 'streets',
      'source-layer': 'transportation',
      filter: [
        'match',
        ['get', 'class'],
        ['motorway', 'trunk', 'primary', 'secondary'],
        true,
        false,
      ],
      paint: {
        'line-color': 'rgb(255 255 255 / 55%)',
        'line-width': ['interpolate', ['exponential', 1.4], ['zoom'], 5, 0.5, 18, 12],
      },
    },
    {
      id: 'places',
      type: 'symbol',
      source: 'streets',
      'source-layer': 'place',
      filter: [
        'match',
        ['get', 'class'],
        ['state', 'city', 'town', 'village', 'suburb'],
        true,
        false,
      ],
      layout: {
        'text-field': ['coalesce', ['get', 'name_en'], ['get', 'name']],
        'text-font': ['Noto Sans Bold'],
        'text-size': ['match', ['get', 'class'], 'city', 15, 'state', 14, 12],
        'symbol-sort-key': ['get', 'rank'],
      },
      paint: {
        'text-color': 'white',
        'text-halo-color': 'rgb(0 0 0 / 70%)',
        'text-halo-width': 1.5,
      },
    },
  ],
}
