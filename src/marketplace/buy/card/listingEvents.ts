import { TruckResultEventType } from '../../../core/enums'
import type { ListingCard } from '../../api/listings'
import { positionText, resultTypeOf } from '../filters/buyerChoice'
import type { BuyerFilterStore } from '../filters/buyerFilterStore'

/** Where a card lies: at a place of the buyer's list, from 0 on, or among his saved trucks. */
export type CardPlace = { screen: 'buy_truck'; index: number } | { screen: 'wishlist' }

/** Tells which truck an event is about, and how the buyer came to it. */
export function listingPairs(
  { vehicle_no }: ListingCard,
  place: CardPlace,
  { state }: BuyerFilterStore,
) {
  const index = 'index' in place ? place.index : undefined
  return {
    vehicle_number: vehicle_no,
    index: index === undefined ? undefined : positionText({ index, total: state.listingCount }),
    type: TruckResultEventType[resultTypeOf(state)],
  }
}
