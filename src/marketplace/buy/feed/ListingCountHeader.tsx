/*
 * Shows the count and place only when a search is set, loading has finished and at least one truck
 * was found.
 */
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { BuyerFilterStore } from '../filters/buyerFilterStore'

/** How many trucks a search has found. */
export function ListingCountHeader() {
  const { kind, search, listingCount, location } = useHolderState(useHolder(BuyerFilterStore))
  if (!search || kind !== 'BuyerFilterLoaded' || listingCount === 0) return null
  return <p className="medium-14 px-16 pt-16 text-grey">{`${listingCount} ट्रक ${location} में`}</p>
}
