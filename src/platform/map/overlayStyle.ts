import type {
  FilterSpecification,
  Map as GlMap,
  LayerSpecification,
  SourceSpecification,
  StyleSpecification,
} from 'maplibre-gl'
import { mapSettings } from './mapSettings'

const objects: SourceSpecification = {
  type: 'geojson',
  promoteId: 'id',
  data: { type: 'FeatureCollection', features: [] },
}

const traffic: LayerSpecification = {
  id: 'overlay-traffic',
  type: 'raster',
  source: 'overlay-traffic',
  layout: { visibility: 'none' },
}

/** Everything that lies above the map itself, lowest first. The map starts with it and never drops it. */
export const overlayStyle: StyleSpecification = {
  version: 8,
  sources: {
    'overlay-traffic': { type: 'raster', tileSize: 256, tiles: [mapSettings.trafficTiles] },
    'overlay-circles': objects,
    'overlay-polylines': objects,
    'overlay-markers': objects,
  },
  layers: [
    traffic,
    {
      id: 'overlay-circles',
      type: 'fill',
      source: 'overlay-circles',
      paint: { 'fill-color': ['get', 'fill'] },
    },
    {
      id: 'overlay-circle-strokes',
      type: 'line',
      source: 'overlay-circles',
      filter: ['has', 'width'],
      paint: { 'line-color': ['get', 'color'], 'line-width': ['get', 'width'] },
    },
    {
      id: 'overlay-polyline-outlines',
      type: 'line',
      source: 'overlay-polylines',
      filter: ['!', ['has', 'dash']],
      paint: { 'line-color': 'rgb(255 255 255 / 80%)', 'line-width': ['+', ['get', 'width'], 3] },
    },
    {
      id: 'overlay-polylines',
      type: 'line',
      source: 'overlay-polylines',
      filter: ['!', ['has', 'dash']],
      paint: { 'line-color': ['get', 'color'], 'line-width': ['get', 'width'] },
    },
    {
      id: 'overlay-dashed-polylines',
      type: 'line',
      source: 'overlay-polylines',
      filter: ['has', 'dash'],
      paint: {
        'line-color': ['get', 'color'],
        'line-width': ['get', 'width'],
        'line-dasharray': ['array', 'number', ['get', 'dash']],
      },
    },
    markers('overlay-low-markers', ['get', 'isLow']),
    markers('overlay-markers', ['!', ['get', 'isLow']]),
  ],
}

function markers(id: string, filter: FilterSpecification): LayerSpecification {
  return {
    id,
    type: 'symbol',
    source: 'overlay-markers',
    filter,
    layout: {
      'icon-image': ['get', 'picture'],
      'icon-anchor': ['get', 'anchor'],
      'icon-offset': ['array', 'number', 2, ['get', 'offset']],
      'icon-rotate': ['get', 'rotation'],
      'icon-rotation-alignment': ['get', 'alignment'],
      'icon-allow-overlap': true,
      'icon-ignore-placement': true,
      'symbol-z-order': 'viewport-y', // a sort key would draw each marker on its own
    },
  }
}

/** The lowest of the overlays; the base map ends below it. */
export const trafficLayer = traffic.id

/** A map has no style before its first one, while its GL context is lost, and after its end. */
export function hasStyle(map: GlMap): boolean {
  return map.getLayersOrder().length > 0
}
