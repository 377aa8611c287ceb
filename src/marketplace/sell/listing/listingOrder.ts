import { mayHaveArrived, RestError } from '../../../core/rest/apiResult'
import type { Owner } from '../../../core/rest/restClient'
import type { OrderRequest, SellerListing } from '../../api/sellerListings'
import { SellerListingUseCases, SellListingRemoteSource } from '../../api/sellerUseCases'
import { loadListing } from './findListing'
import { holdsChanges, orderRequestOf, type SellListingForm } from './sellListingForm'

export type OrderIds = Pick<SellerListing, 'order_id' | 'order_status'>

/** Buyers have not seen it yet. */
export const isUnfinished = (status: string | null) => !status || status === 'INCOMPLETE'

/**
 * Brings a listing to the service. Each write waits for the true end of the one before it, or an old price
 * could come last. An unfinished listing is saved as the seller goes on; one that buyers may have seen
 * changes only when he sends it.
 */
export class ListingOrder {
  id: string | null
  /** Why it was not saved or sent when that was tried last. */
  failure?: unknown
  /** The seller has offered it, and that has not arrived yet. */
  isUnsent = false
  #status: string | null
  /** What the service has. */
  #kept: SellListingForm
  /** What went out without an answer. It may have arrived all the same. */
  #unanswered?: SellListingForm
  #latest: Promise<unknown> = Promise.resolve()
  #isClosed = false

  constructor(
    /** As the seller has it now. */
    public form: SellListingForm,
    { order_id, order_status }: OrderIds,
    private readonly owner: Owner,
  ) {
    this.#kept = form
    this.id = order_id
    this.#status = order_status
  }

  get isUnfinished(): boolean {
    return isUnfinished(this.#status)
  }

  /** What the seller changed has not arrived yet. */
  get hasChanges(): boolean {
    return this.form !== this.#kept
  }

  /** Saves an unfinished listing. What can't be saved now stays for the next time. */
  async save(): Promise<void> {
    await this.#inTurn(async isLast => {
      if (!isLast()) return // what follows takes these changes along
      await this.#catchUp()
      if (this.isUnfinished && this.hasChanges) await this.#write(this.form, this.#status)
    }).catch(() => {})
  }

  /** Offers the truck for sale, as it is now. */
  send(): Promise<void> {
    const { form } = this
    this.isUnsent = true
    return this.#inTurn(async () => {
      await this.#catchUp()
      if (this.id === null) await this.#write(form, this.#status)
      await this.#write(form, 'PENDING')
    })
  }

  /** Nothing more goes out, also of what waits for its turn. */
  close(): void {
    this.#isClosed = true
  }

  #inTurn(call: (isLast: () => boolean) => Promise<void>): Promise<void> {
    const turn = this.#latest.then(async () => {
      try {
        await call(() => this.#latest === end)
      } catch (error) {
        this.failure = error
        throw error
      }
    })
    const end = turn.catch(() => {})
    this.#latest = end
    return turn
  }

  async #write(form: SellListingForm, status: string | null) {
    if (this.#isClosed) return
    const order = orderRequestOf(form, status)
    try {
      if (this.id === null) this.id = await create(order, this.owner)
      else await SellListingRemoteSource.updateOrder(order, this.id, { owner: this.owner })
    } catch (error) {
      if (mayHaveArrived(error)) this.#unanswered = form
      throw error
    }
    this.#status = status
    this.#keep(form)
  }

  #keep(form: SellListingForm) {
    this.#kept = form
    this.isUnsent &&= this.isUnfinished
    if (!this.isUnsent) this.failure = undefined
  }

  /** A truck must not be listed twice, nor taken back from the buyers. */
  async #catchUp() {
    const form = this.#unanswered
    if (!form) return
    const id = this.id ?? (await this.#findId())
    if (id !== null) {
      const listing = await loadListing(id, { owner: this.owner })
      // Each listing that was sent is reviewed first.
      const isInReview = listing.order_status === 'PENDING' && this.#status !== 'PENDING'
      this.id = id
      this.#status = listing.order_status
      if (isInReview || holdsChanges(listing, this.#kept, form)) this.#keep(form)
    }
    this.#unanswered = undefined
  }

  async #findId(): Promise<string | null> {
    const listings = await SellerListingUseCases.fetchSellerOrders({ owner: this.owner })
    const { vehicle_no } = this.form.truck
    return listings.find(listing => listing.vehicle_no === vehicle_no)?.order_id ?? null
  }
}

async function create(order: OrderRequest, owner: Owner): Promise<string> {
  const { order_id } = await SellListingRemoteSource.createOrder(order, { owner })
  if (order_id === null) throw new RestError('status', 'The new listing has no id')
  return String(order_id)
}
