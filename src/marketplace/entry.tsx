import { clearStatusBar } from '../platform/statusBar'
import type { Navigator } from '../toolkit/navigator'
import { registerMarketplaceServices } from './api/repositories'
import { MarketplaceApp } from './MarketplaceApp'
import { loadMarketplaceSession } from './marketplaceSession'

/** Opens the marketplace on what the host, or one of its notifications, has called it for. */
export default async function marketplaceMain({ closed }: Navigator) {
  import('./buy/BuyLandingScreen').catch(() => {}) // comes while host and service answer
  void clearStatusBar()
  registerMarketplaceServices(await loadMarketplaceSession(closed))
  return <MarketplaceApp />
}
