import { follow } from '../../../core/rest/changes'
import type { Owner } from '../../../core/rest/restClient'
import { onNetworkChange } from '../../../platform/network'
import { StateHolder } from '../../../toolkit/stateHolder'
import type { SellerOrder } from '../../api/sellerListings'
import { SellerListingUseCases } from '../../api/sellerUseCases'
import type { SellListingStore } from './sellListingStore'

/**
 * The trucks that an owner fills in, one form for each. They live as long as the page, and go on uploading
 * and saving whatever it shows. Those that the service lacks, or has otherwise, are the state.
 */
export class UnsavedListings extends StateHolder<
  SellListingStore | 'DeletionsChanged',
  readonly SellListingStore[]
> {
  #deleted = new Set<string | null>()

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
  delete({ order_id, vehicle_no }: SellerOrder, onFailed: (error: unknown) => void): void {
    const form = this.of(vehicle_no)
    if (form) form.order.id ??= order_id // the answer that names it may be late
    const mark = (isDeleted: boolean) => {
      if (isDeleted) this.#deleted.add(order_id)
      else this.#deleted.delete(order_id)
      if (form) this.add(form)
      this.add('DeletionsChanged')
    }
    mark(true)
    void follow(
      SellerListingUseCases.deleteOrder(order_id!),
      () => {
        form?.close()
        mark(true) // it may have been in doubt
      },
      error => {
        mark(false)
        onFailed(error)
      },
    )
  }

  /** Or about to be. No list shows it, and its truck can be listed anew. */
  isDeleted(orderId: string | null): boolean {
    return this.#deleted.has(orderId)
  }

  /** Nothing of it goes out any more. */
  drop(listing: SellListingStore): void {
    listing.close()
    this.add(listing)
  }

  /** A form has moved on. Each state tells who lists his trucks to look again. */
  protected onEvent(listing: SellListingStore | 'DeletionsChanged') {
    const others = this.state.filter(other => other !== listing)
    if (listing === 'DeletionsChanged') return this.emit(others)
    const isKnown = others.length < this.state.length
    const isLacking = !listing.isSaved && !this.isDeleted(listing.order.id)
    if (isLacking !== isKnown) this.emit(isLacking ? [listing, ...others] : others)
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
