import { settings } from '../core/settings'

/** The address of a picture ("img/…") or animation ("doc/…") on the static-content host. */
export const gpsContent = (path: string) =>
  `${settings.staticContentHost}/static-content/new_structure/operator/gps/${path}`
