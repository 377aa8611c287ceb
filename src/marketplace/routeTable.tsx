import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { buyingPages } from './buy/pages'
import type { MarketplaceRoutes } from './routes'
import { sellingPages } from './sell/pages'
import { MarketplaceShell } from './shell/MarketplaceShell'

/** The page of a route name, matched exactly. */
export const generateMarketplaceRoute = routeTable<MarketplaceRoutes>(
  {
    buynsell_landing: landing => <MarketplaceShell {...landing} />,
    ...buyingPages,
    ...sellingPages,
  },
  buildUndefinedRoutePage,
)
