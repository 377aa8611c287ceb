import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { RemoteImage } from '../../../widgets/RemoteImage'
import { marketContent } from '../../marketContent'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { AutoScrollStrip } from './AutoScrollStrip'

const ownBanner = marketContent('BuyAndSell_buyerHeader.png')

/** What the marketplace offers, from the service or of our own. */
export function BannerStrip() {
  const { banners } = useHolderState(
    useHolder(BuyerFilterStore),
    (next, previous) => next.banners.join() !== previous.banners.join(),
  )
  useOpened(() => MarketplaceTracker.trackView('usp_view', 'buy_truck', 'top_nav'))
  return (
    <div className="pt-16">
      <AutoScrollStrip>
        {(banners.length > 0 ? banners : [ownBanner]).map(address => (
          <RemoteImage
            key={address}
            address={address || ownBanner}
            alt=""
            fit="fill"
            width={220}
            height={88}
            className="mr-12 rounded-8 bg-line"
          />
        ))}
      </AutoScrollStrip>
    </div>
  )
}
