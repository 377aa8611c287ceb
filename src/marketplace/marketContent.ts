import { settings } from '../core/settings'

/** The address of a picture on the static-content host. */
export const marketContent = (name: string) =>
  `${settings.staticContentHost}/static-content/new_structure/operator/buysell/img/${name}`
