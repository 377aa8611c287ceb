/*
 * Makes the static content kept under 'gps' available to importers.
 */
import { staticContentOf } from '../core/staticContent'

export const gpsContent = staticContentOf('gps')
