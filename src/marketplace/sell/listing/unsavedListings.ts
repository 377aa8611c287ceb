import type { Owner } from '../../../core/rest/restClient'
import { onNetworkChange } from '../../../platform/network'
import { StateHolder } from '../../../toolkit/stateHolder'
import type { SellListingStore } from './sellListingStore'

/**
 * The trucks that an owner fills in, one form for each. They live as long as the page, and go on uploading
 * and saving whatever it shows. Those that the service lacks, or has otherwise, are the state.
 */
export class UnsavedListings extends StateHolder<SellListingStore, readonly SellListingStore[]> {
  /** Of his listings, by order id. They go on when he leaves; unless one fails, no list shows its truck. */
  readonly deletions = new Map<string, Promise<void>>()

  constructor(readonly owner: Owner) {
    super([])
    onNetworkChange(online => {
      if (!online) return
      for (const listing of this.state) listing.add({ kind: 'ConnectionReturned' })
    })
  }

  follow(listing: SellListingStore): SellListingStore {
    listing.subscribe(() => this.add(listing))
    return listing
  }

  of(vehicleNumber: string | null): SellListingStore | undefined {
    return this.state.find(
      listing => listing.vehicleNumber === vehicleNumber && !this.isDeleted(listing),
    )
  }

  /** He may list its truck anew. */
  isDeleted({ order }: SellListingStore): boolean {
    return order.id !== null && this.deletions.has(order.id)
  }

  /** Nothing of it goes out any more. */
  drop(listing: SellListingStore): void {
    listing.close()
    this.add(listing)
  }

  /** A form has moved on. */
  protected onEvent(listing: SellListingStore) {
    const isLacking = this.state.includes(listing)
    if (listing.isSaved && isLacking) this.emit(this.state.filter(other => other !== listing))
    else if (!listing.isSaved && !isLacking) this.emit([listing, ...this.state])
  }
}

const known: UnsavedListings[] = []

/** Those of one owner. */
export function unsavedListingsOf(owner: Owner): UnsavedListings {
  const begun = known.find(forms => forms.owner.isSame(owner))
  if (begun) return begun
  const forms = new UnsavedListings(owner)
  known.push(forms)
  return forms
}
