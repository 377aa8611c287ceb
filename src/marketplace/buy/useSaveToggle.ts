import { useHolder } from '../../toolkit/scope'
import type { ListingCard } from '../api/listings'
import { MarketplaceTracker } from '../marketplaceTracker'
import { useIsSaved, WishlistStore } from './wishlistStore'

/** Hears that the owner saves a truck, or takes it off his list. The service has yet to answer. */
export type OnSaveChange = (isSaved: boolean, answer: Promise<void>) => void

/** Whether a truck is saved, and what changes that. Events name the part of the page that was tapped. */
export function useSaveToggle(listing: ListingCard, onSaveChange?: OnSaveChange) {
  const wishlist = useHolder(WishlistStore)
  const isSaved = useIsSaved(listing)
  function toggle(...categories: string[]) {
    const event = isSaved ? 'remove_wishlist' : 'add_wishlist'
    for (const category of categories)
      MarketplaceTracker.trackClick(event, 'buy_truck', category, {
        vehicle_number: listing.vehicle_no,
      })
    const answer = wishlist.setSaved(listing.order_id, !isSaved)
    answer.catch(() => {}) // the store tells the owner
    onSaveChange?.(!isSaved, answer)
  }
  return [isSaved, toggle] as const
}
