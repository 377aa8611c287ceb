import type { ReactNode } from 'react'
import type { ScreenNameEnum } from '../core/enums'
import { useRoutes } from '../toolkit/routes'
import type { BuyingRoutes } from './buy/routes'
import type { SellingRoutes } from './sell/routes'

export type MarketplaceLandingArgs = { tab?: ScreenNameEnum }

/** The module's pages by name, with what they need to open. */
export type MarketplaceRoutes = BuyingRoutes &
  SellingRoutes & {
    buynsell_landing: MarketplaceLandingArgs | undefined
  }

/** Opens the module's pages by name. */
export const useMarketplaceRoutes = () => useRoutes<MarketplaceRoutes>()

export type RoutePages<Routes> = { [Name in keyof Routes]: (args: Routes[Name]) => ReactNode }

/** What the page of a tab gets from the shell. */
export type TabPageProps = {
  /** Lies below the page's content. */
  bottomBar: ReactNode
  onSelectTab: (tab: ScreenNameEnum) => void
}
