/*
 * Gathers the route families into one app. They are mounted at the root, so each family spells out
 * its full paths, and the order of the list is the order of matching.
 */
import { Hono } from 'hono'
import type { ServiceEnv } from '../services/envelope'
import { driverLinks } from './driverLinks'
import { escalations } from './escalations'
import { geofences } from './geofences'
import { nearby } from './nearby'
import { places } from './places'
import { tracking } from './tracking'
import { vehicleControls } from './vehicleControls'
import { vehicles } from './vehicles'

export const services = new Hono<ServiceEnv>()
for (const family of [
  tracking,
  vehicles,
  vehicleControls,
  geofences,
  places,
  nearby,
  driverLinks,
  escalations,
]) {
  services.route('/', family)
}
