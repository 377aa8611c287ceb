import { settings } from './settings'

/** Gives the addresses of a product's pictures ("img/…"), animations ("doc/…") and videos ("video/…"). */
export const staticContentOf = (product: 'gps' | 'buysell') => (path: string) =>
  `${settings.staticContentHost}/static-content/new_structure/operator/${product}/${path}`

export const gpsContent = staticContentOf('gps')
