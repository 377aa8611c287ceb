/*
 * Wraps the marketplace's pages in the stores they share and chooses which page opens first. The
 * choice reads `MarketplaceSession` while rendering, so the session has to be filled before that.
 * `generateMarketplaceRoute` makes the first route and is also handed to `ModulePages` for its
 * routes.
 */
import { ModulePages } from '../toolkit/ModulePages'
import type { Route } from '../toolkit/navigator'
import { Provide } from '../toolkit/scope'
import { BuyerFilterStore } from './buy/filters/buyerFilterStore'
import { WishlistStore } from './buy/wishlistStore'
import { notificationTarget } from './deepLinks'
import { MarketplaceSession } from './marketplaceSession'
import { generateMarketplaceRoute } from './routeTable'
import { SellerListingsController } from './sell/sellerListingsController'
import { VideoMediaConfigStore } from './sell/videoMediaConfigStore'
import { MarketplaceTabsStore } from './shell/marketplaceTabsStore'

/** The module's pages, with what they share until the owner leaves it. */
export function MarketplaceApp() {
  return (
    <Provide
      holders={[
        [MarketplaceTabsStore, () => new MarketplaceTabsStore()],
        [WishlistStore, () => new WishlistStore()],
        [BuyerFilterStore, () => new BuyerFilterStore()],
        [SellerListingsController, () => new SellerListingsController()],
        [VideoMediaConfigStore, () => new VideoMediaConfigStore()],
      ]}
    >
      <ModulePages first={firstRoute()} routes={generateMarketplaceRoute} />
    </Provide>
  )
}

/**
 * A notification's target wins over an order number. A target with a `tab` goes whole to the
 * landing page, and another hands its `contactsOf` to `seller_contact`. The order number only
 * decides which page opens; it isn't passed on.
 */
function firstRoute(): Route {
  const { notification, orderNumber } = MarketplaceSession
  const target = notificationTarget(notification)
  if (target && 'tab' in target) return generateMarketplaceRoute('buynsell_landing', target)
  if (target) return generateMarketplaceRoute('seller_contact', target.contactsOf)
  return generateMarketplaceRoute(
    orderNumber ? 'buynsell_incomplete_listing_screen' : 'buynsell_landing',
  )
}
