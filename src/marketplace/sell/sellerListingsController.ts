/*
 * Holds the owner's orders and unsent forms and keeps them in step with the forms store and the
 * service. Events to load, delete or drop come in through `onEvent`, and each path emits a new
 * state. The orders last fetched are kept whole in a private field; what the state offers is
 * filtered from them by the store's deletion marks. Changes in the store can also bring on a load.
 */
import { isUnanswered } from '../../core/rest/apiResult'
import { CallFailure } from '../../toolkit/requestHolder'
import { StateHolder } from '../../toolkit/stateHolder'
import { failureText } from '../../widgets/LoadView'
import { tellOwner } from '../../widgets/tellOwner'
import { ToastService } from '../../widgets/toastService'
import { currentOwner } from '../api/repositories'
import type { SellerOrder } from '../api/sellerListings'
import { SellerListingUseCases } from '../api/sellerUseCases'
import type { SellListingStore } from './listing/sellListingStore'
import { unsavedListingsOf } from './listing/unsavedListings'

type SellerListingsEvent =
  | { kind: 'LoadSellerListings' }
  | { kind: 'DeleteSellerListing'; orderId: string }
  /** The owner does without what he filled in and didn't send. */
  | { kind: 'ChangesDropped'; listing: SellListingStore }

export type SellerListingsState = {
  /** As far as they are known. */
  orders: readonly SellerOrder[]
  /** Forms with more than the orders show. */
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
  /**
   * Read once, at construction: the holder stays with the owner of that moment.
   */
  readonly forms = unsavedListingsOf(currentOwner())
  #orders: readonly SellerOrder[] = []

  constructor() {
    super({ kind: 'SellerListingsInitial', orders: [], unsaved: [] })
    const stopListening = this.forms.subscribe(unsaved => {
      // True if a form that the state still shows has left the store.
      const hasArrived = this.state.unsaved.some(listing => !unsaved.includes(listing))
      // Compares lengths: with 3 orders shown and one newly marked as deleted, 2 are offered, so a
      // load is due. A mark taken back gives 3 against 2.
      const isDeletedOrBack = this.#offered.length !== this.state.orders.length
      if (hasArrived || isDeletedOrBack) this.add({ kind: 'LoadSellerListings' })
    })
    this.closed.addEventListener('abort', stopListening)
  }

  protected async onEvent(event: SellerListingsEvent) {
    if (event.kind === 'LoadSellerListings') await this.#load()
    else if (event.kind === 'DeleteSellerListing') this.#delete(event.orderId)
    else this.#drop(event.listing)
  }

  async #load() {
    const isLatest = this.newRequest()
    // Joins the store's forms with those on show, so a form that has just left the store doesn't
    // vanish before the new orders come. The Set drops doubles.
    const unsaved = this.#notDeleted(new Set([...this.forms.state, ...this.state.unsaved]))
    this.emit({ kind: 'SellerListingsLoading', orders: this.#offered, unsaved })
    for (const listing of unsaved) listing.add({ kind: 'SaveIncompleteListing' })
    // Gives way for one turn of the event loop, so a newer load can take over before this one asks
    // the service.
    await new Promise(resolve => setTimeout(resolve))
    if (!isLatest()) return // one page has closed and another one opened
    try {
      const orders = await SellerListingUseCases.fetchSellerOrders({ signal: this.closed })
      if (!isLatest()) return
      // Stored unfiltered, so an order can come back if its deletion mark goes.
      this.#orders = orders
      this.emit({
        kind: 'SellerListingsLoaded',
        orders: this.#offered,
        unsaved: this.forms.state,
      })
    } catch (error) {
      // The old state is spread first: orders and forms stay, while `kind` and `error` are
      // replaced.
      if (isLatest()) this.emit({ ...this.state, kind: 'SellerListingsFailed', error })
      // A failed call ends with the state above; other errors are thrown on.
      if (!(error instanceof CallFailure)) throw error
    }
  }

  #notDeleted = (listings: Iterable<SellListingStore>) =>
    [...listings].filter(({ order }) => !this.forms.isDeleted(order.id))

  get #offered() {
    return this.#orders.filter(({ order_id }) => !this.forms.isDeleted(order_id))
  }

  #delete(orderId: string) {
    // Looked up for the messages; null if the order isn't among those fetched.
    const { vehicle_no = null } = this.#orders.find(({ order_id }) => order_id === orderId) ?? {}
    this.forms.delete(orderId, vehicle_no, error => {
      const message = deletionFailureText(error)
      // The failure may come after the holder has closed. The message then names the truck, as it
      // is read away from the list.
      if (this.closed.aborted) void tellOwner(this.forms.owner, `${vehicle_no}: ${message}`)
      else ToastService.show(message)
    })
    this.emit({
      ...this.state,
      orders: this.#offered,
      unsaved: this.#notDeleted(this.state.unsaved),
    })
  }

  #drop(listing: SellListingStore) {
    this.forms.drop(listing)
    this.emit({ ...this.state, unsaved: this.state.unsaved.filter(other => other !== listing) })
  }
}

/**
 * Without an answer the deletion may still have gone through, so that text asks the owner to check
 * his trucks, not to try again.
 */
const deletionFailureText = (failure: unknown) =>
  isUnanswered(failure)
    ? 'लिस्टिंग शायद हट गई है। कृपया अपने ट्रकों में देख लें।'
    : failureText(failure, 'लिस्टिंग नहीं हटाई जा सकी। कृपया फिर से कोशिश करें।')
