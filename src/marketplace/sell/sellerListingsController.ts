import { StateHolder } from '../../toolkit/stateHolder'
import { ToastService } from '../../widgets/toastService'
import type { SellerOrder } from '../api/sellerListings'
import { SellerListingUseCases } from '../api/sellerUseCases'

type SellerListingsEvent =
  { kind: 'LoadSellerListings' } | { kind: 'DeleteSellerListing'; orderId: string }

export type SellerListingsState = {
  kind:
    | 'SellerListingsInitial'
    | 'SellerListingsLoading'
    | 'SellerListingsLoaded'
    /** Nobody knows whether there are others. */
    | 'SellerListingsFailed'
  /** As far as they are known. */
  orders: SellerOrder[]
}

/** The trucks that the owner offers for sale. */
export class SellerListingsController extends StateHolder<
  SellerListingsEvent,
  SellerListingsState
> {
  constructor() {
    super({ kind: 'SellerListingsInitial', orders: [] })
  }

  protected async onEvent(event: SellerListingsEvent) {
    if (event.kind === 'LoadSellerListings') await this.#load()
    else await this.#delete(event.orderId)
  }

  async #load() {
    const isLatest = this.newRequest()
    this.emit({ ...this.state, kind: 'SellerListingsLoading' })
    try {
      const orders = await SellerListingUseCases.fetchSellerOrders(this.closed)
      if (isLatest()) this.emit({ kind: 'SellerListingsLoaded', orders })
    } catch {
      if (isLatest()) this.emit({ ...this.state, kind: 'SellerListingsFailed' })
    }
  }

  async #delete(orderId: string) {
    this.emit({ ...this.state, kind: 'SellerListingsLoading' })
    try {
      await SellerListingUseCases.deleteOrder(orderId)
      const orders = this.state.orders.filter(({ order_id }) => order_id !== orderId)
      this.emit({ kind: 'SellerListingsLoaded', orders })
    } catch {
      ToastService.show('The listing could not be deleted. Please try again.')
      this.emit({ ...this.state, kind: 'SellerListingsLoaded' })
    }
  }
}
