import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { UnbuiltPage } from '../widgets/UnbuiltPage'
import type { MarketplaceRoutes } from './routes'
import { MarketplaceShell } from './shell/MarketplaceShell'

/** The page of a route name, matched exactly. */
export const generateMarketplaceRoute = routeTable<MarketplaceRoutes>(
  {
    buynsell_landing: landing => <MarketplaceShell {...landing} />,
    buynsell_incomplete_listing_screen: () => <UnbuiltPage />,
    seller_contact: () => <UnbuiltPage />,
  },
  buildUndefinedRoutePage,
)
