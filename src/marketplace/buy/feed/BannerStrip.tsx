/*
 * Shows the store's banners in a strip that moves by itself, with a picture of our own when there
 * are none. The view is reported through useOpened.
 */
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { AutoScrollStrip } from '../../../widgets/carousel/AutoScrollStrip'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { marketContent } from '../../marketContent'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { BuyerFilterStore } from '../filters/buyerFilterStore'

const ownBanner = marketContent('BuyAndSell_buyerHeader.png')

/** What the marketplace offers, from the service or of our own. */
export function BannerStrip() {
  // The addresses are compared as one text, so a new array with the same addresses in the same
  // order counts as no change.
  const { banners } = useHolderState(
    useHolder(BuyerFilterStore),
    (next, previous) => next.banners.join() !== previous.banners.join(),
  )
  useOpened(() => MarketplaceTracker.trackView('usp_view', 'buy_truck', 'top_nav'))
  // The own banner stands in both for an empty list and for an empty address within a list.
  return (
    <div className="pt-16">
      <AutoScrollStrip>
        <div className="flex gap-12">
          {(banners.length > 0 ? banners : [ownBanner]).map(address => (
            <RemoteImage
              key={address}
              address={address || ownBanner}
              alt=""
              fit="fill"
              width={220}
              height={88}
              className="rounded-8 bg-line"
            />
          ))}
        </div>
      </AutoScrollStrip>
    </div>
  )
}
