/** What a build sets through its environment (see the README). */
const set = import.meta.env

/** The map's looks: addresses of MapLibre styles, and of raster tiles for the traffic. */
export const mapSettings = {
  style: set.VITE_MAP_STYLE || 'https://tiles.openfreemap.org/styles/liberty',
  satelliteStyle: set.VITE_MAP_SATELLITE_STYLE ?? '',
  trafficTiles: set.VITE_MAP_TRAFFIC_TILES ?? '',
}

export const trafficAvailable = mapSettings.trafficTiles !== ''
