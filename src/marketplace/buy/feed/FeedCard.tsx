/*
 * Places a truck's card in the buyer's list, reports it after it has been in view long enough, and
 * leaves room for a quick filter beneath.
 */
import { useRef } from 'react'
import { useHolder } from '../../../toolkit/scope'
import { BuyerActivityUseCases } from '../../api/buyerUseCases'
import type { ListingCard } from '../../api/listings'
import { MarketplaceSession } from '../../marketplaceSession'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { listingPairs } from '../card/listingEvents'
import { TruckListingCard } from '../card/TruckListingCard'
import { useInViewTimer } from '../card/useInViewTimer'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { QuickFilter } from './QuickFilter'

/** A card of the buyer's list, and now and then a filter below it. It counts as seen once it stays in view. */
export function FeedCard({ listing, index }: { listing: ListingCard; index: number }) {
  const store = useHolder(BuyerFilterStore)
  const card = useRef<HTMLDivElement>(null)
  const place = { screen: 'buy_truck', index } as const
  const { cardVisibleShare, cardViewTime } = MarketplaceSession
  // The share is kept in percent, so 50 becomes 0.5; the time is in milliseconds. The callback
  // does not answer 'again', so it runs once for each stay in view.
  useInViewTimer(card, cardVisibleShare / 100, cardViewTime, () => {
    void BuyerActivityUseCases.recordListingEvent('cardView', listing.order_id)
    const pairs = listingPairs(listing, place, store)
    MarketplaceTracker.trackView('view_vehicle_card', 'buy_truck', 'vehicle_card', pairs)
  })
  // The ref leaves out the padding and the filter, so only the card itself is measured. The filter
  // counts cards from 1, hence index + 1.
  return (
    <div className="px-16 pt-16">
      <div ref={card}>
        <TruckListingCard listing={listing} place={place} />
      </div>
      <QuickFilter after={index + 1} />
    </div>
  )
}
