import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import { ToastService } from '../../widgets/toastService'
import type { SellerOrder } from '../api/sellerListings'
import { SellerListingUseCases } from '../api/sellerUseCases'
import type { SellListingStore } from './listing/sellListingStore'

type SellerListingsEvent =
  | { kind: 'LoadSellerListings' }
  | { kind: 'DeleteSellerListing'; orderId: string }
  /** The seller has gone from the form of a truck. */
  | { kind: 'ListingLeft'; listing: SellListingStore }
  /** He goes on there, or does without the changes that he left. */
  | { kind: 'ListingReleased'; listing: SellListingStore }

export type SellerListingsState = {
  /** As far as they are known. */
  orders: readonly SellerOrder[]
  /** Left with changes that the service could not take. */
  unsaved: readonly SellListingStore[]
} & (
  | { kind: 'SellerListingsInitial' | 'SellerListingsLoading' | 'SellerListingsLoaded' }
  /** Nobody knows whether there are others. */
  | { kind: 'SellerListingsFailed'; error: unknown }
)

/** The trucks that the owner offers for sale. */
export class SellerListingsController extends StateHolder<
  SellerListingsEvent,
  SellerListingsState
> {
  #orders: readonly SellerOrder[] = []
  #deleted = new Set<string>()
  /** Forms that may still upload or save. */
  #left: readonly SellListingStore[] = []

  constructor() {
    super({ kind: 'SellerListingsInitial', orders: [], unsaved: [] })
  }

  /** What the seller left in the form of a truck, unless the service has it all. */
  resume(vehicleNumber: string | null): SellListingStore | undefined {
    const listing = this.#left.find(left => left.vehicleNumber === vehicleNumber)
    if (listing) this.add({ kind: 'ListingReleased', listing })
    return listing
  }

  protected async onEvent(event: SellerListingsEvent) {
    if (event.kind === 'LoadSellerListings') await this.#load()
    else if (event.kind === 'DeleteSellerListing') await this.#delete(event.orderId)
    else if (event.kind === 'ListingLeft') this.#takeOver(event.listing)
    else this.#release(event.listing)
  }

  async #load() {
    const isLatest = this.newRequest()
    this.emit({ ...this.state, kind: 'SellerListingsLoading' })
    await Promise.all(this.#left.map(({ order }) => order.save()))
    this.#left = this.#left.filter(({ isKept }) => !isKept)
    try {
      const orders = await SellerListingUseCases.fetchSellerOrders(this.closed)
      if (!isLatest()) return
      this.#orders = orders
      this.emit({ kind: 'SellerListingsLoaded', ...this.#known })
    } catch (error) {
      if (isLatest()) this.emit({ kind: 'SellerListingsFailed', error, ...this.#known })
      if (!(error instanceof CallFailure)) throw error
    }
  }

  get #known() {
    const unsaved = this.#left.filter(({ state }) => !state.isUploading)
    return { orders: this.#offered, unsaved }
  }

  get #offered() {
    return this.#orders.filter(({ order_id }) => !this.#deleted.has(order_id!))
  }

  async #delete(orderId: string) {
    const { vehicle_no } = this.#orders.find(({ order_id }) => order_id === orderId) ?? {}
    this.#deleted.add(orderId)
    this.emit({ ...this.state, orders: this.#offered })
    try {
      await SellerListingUseCases.deleteOrder(orderId)
      const left = this.#left.find(({ vehicleNumber }) => vehicleNumber === vehicle_no)
      if (!left) return
      this.#release(left)
      left.close() // or the end of an upload would save it again
    } catch {
      this.#deleted.delete(orderId)
      ToastService.show('The listing could not be deleted. Please try again.')
      await this.#load() // the answer may have been lost
    }
  }

  #release(listing: SellListingStore) {
    this.#left = this.#left.filter(left => left !== listing)
    this.emit({ ...this.state, unsaved: this.state.unsaved.filter(left => left !== listing) })
  }

  /** Photos that the seller had picked for an unfinished listing still go out. */
  #takeOver(listing: SellListingStore) {
    this.#left = [...this.#left.filter(left => left !== listing), listing]
    if (listing.order.isUnfinished && listing.hasPhotosToUpload)
      listing.photos.add({ kind: 'PhotoUploadRequested' })
    const stopListening = listing.subscribe((next, previous) => {
      if (next.isUploading || !previous.isUploading) return
      stopListening()
      this.add({ kind: 'LoadSellerListings' })
    })
  }
}
