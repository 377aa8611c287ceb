import { follow } from '../../../core/rest/changes'
import type { Owner } from '../../../core/rest/restClient'
import { onNetworkChange } from '../../../platform/network'
import { StateHolder } from '../../../toolkit/stateHolder'
import { SellerListingUseCases } from '../../api/sellerUseCases'
import type { SellListingStore } from './sellListingStore'

/**
 * The trucks that an owner fills in, one form for each. They live as long as the page, and go on uploading
 * and saving whatever it shows. Those that the service lacks, or has otherwise, are the state. It is sent
 * anew when he deletes a listing, and when that fails.
 */
export class UnsavedListings extends StateHolder<
  SellListingStore | 'DeletionsChanged',
  readonly SellListingStore[]
> {
  /** By order id: whether it is deleted, or about to be. False where that has failed. */
  #deletions = new Map<string, boolean>()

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
    return this.state.find(listing => listing.vehicleNumber === vehicleNumber)
  }

  /** Deletes a listing, also when he leaves, and its form: the end of an upload would save it again. */
  delete(orderId: string, vehicleNumber: string | null, onFailed: (error: unknown) => void): void {
    // The answer that names it may be late. Once it was deleted, its truck may be listed anew.
    const latest = this.of(vehicleNumber)
    if (latest && !this.#deletions.has(orderId)) latest.order.id ??= orderId
    const form = this.state.find(({ order }) => order.id === orderId)
    const mark = (isDeleted: boolean) => {
      this.#deletions.set(orderId, isDeleted)
      if (form) this.add(form)
      this.add('DeletionsChanged')
    }
    mark(true)
    void follow(
      SellerListingUseCases.deleteOrder(orderId),
      () => {
        if (this.isDeleted(orderId)) form?.close() // since a doubt he may have gone on in it
        mark(true)
      },
      error => {
        mark(false)
        onFailed(error)
      },
    )
  }

  /** Or about to be. No list shows it, and its truck can be listed anew. */
  isDeleted(orderId: string | null): boolean {
    return orderId !== null && this.#deletions.get(orderId) === true
  }

  /** Nothing of it goes out any more. */
  drop(listing: SellListingStore): void {
    listing.close()
    this.add(listing)
  }

  /** A form has moved on. */
  protected onEvent(listing: SellListingStore | 'DeletionsChanged') {
    if (listing === 'DeletionsChanged') return this.emit([...this.state])
    const isKnown = this.state.includes(listing)
    const isLacking = !listing.isSaved && !this.isDeleted(listing.order.id)
    if (isKnown && !isLacking) this.emit(this.state.filter(other => other !== listing))
    else if (!isKnown && isLacking) this.emit([listing, ...this.state])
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
