/*
 * Starts the banner module in a fixed order: the host's answers, the store, the services and then
 * the first screen, as later steps use what earlier ones set.
 */
import { requestConnection } from '../core/hostMethods'
import { ModulePages } from '../toolkit/ModulePages'
import type { Navigator } from '../toolkit/navigator'
import { registerBannerServices } from './api/pagesService'
import { fetchBanner, HomeBannerStore } from './homeBannerStore'
import { routePrefix } from './routes'
import { generateHomeRoute } from './routeTable'

/** Opens the banner that the host hands over: as a pop-up, or its stories at once. */
export default async function startBannerModule(navigator: Navigator) {
  const [connection, banner] = await Promise.all([requestConnection(), fetchBanner()])
  if (navigator.closed.aborted) return null
  HomeBannerStore.page = banner ?? null
  const isSmall = banner?.type === 'smallView'
  // storyComponents reads the page stored just above. Only a small view needs stories; a full view
  // opens without them.
  if (!banner || (isSmall && HomeBannerStore.storyComponents.length === 0)) {
    navigator.leave()
    return null
  }
  registerBannerServices(connection)
  const first = generateHomeRoute(routePrefix + (isSmall ? 'statusScreen' : 'homeScreen'))
  return <ModulePages first={first} routes={generateHomeRoute} />
}
