import type { ReactNode } from 'react'
import type { ScreenNameEnum } from '../core/enums'
import { useRoutes } from '../toolkit/routes'

export type MarketplaceLandingArgs = { tab?: ScreenNameEnum }

/** The module's screens by name, with what they need to open. */
export type MarketplaceRoutes = {
  buynsell_landing: MarketplaceLandingArgs | undefined
  buynsell_incomplete_listing_screen: undefined
  /** A listing's order id; the host may name none. */
  seller_contact: string | undefined
}

/** Opens the module's screens by name. */
export const useMarketplaceRoutes = () => useRoutes<MarketplaceRoutes>()

/** What the page of a tab gets from the shell. */
export type TabPageProps = {
  /** Lies below the page's content. */
  bottomBar: ReactNode
  onSelectTab: (tab: ScreenNameEnum) => void
}
