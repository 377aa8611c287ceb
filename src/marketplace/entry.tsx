import type { Navigator } from '../toolkit/navigator'
import { sayFailuresAs } from '../widgets/failureWords'
import { registerMarketplaceServices } from './api/repositories'
import { hindiFailures } from './hindiFailures'
import { MarketplaceApp } from './MarketplaceApp'
import { loadMarketplaceSession } from './marketplaceSession'

/** Opens the marketplace on what the host, or one of its notifications, has called it for. */
export default async function marketplaceMain({ closed }: Navigator) {
  import('./buy/BuyLandingScreen').catch(() => {}) // comes while host and service answer
  sayFailuresAs(hindiFailures, closed)
  registerMarketplaceServices(await loadMarketplaceSession(closed))
  return <MarketplaceApp />
}
