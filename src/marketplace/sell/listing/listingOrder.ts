import { Refusal, RestError } from '../../../core/rest/apiResult'
import type { Session } from '../../../core/rest/restClient'
import type { OrderRequest, SellerListing } from '../../api/sellerListings'
import { SellerListingUseCases, SellListingRemoteSource } from '../../api/sellerUseCases'
import { orderRequestOf, type SellListingForm } from './sellListingForm'

export type OrderIds = Pick<SellerListing, 'order_id' | 'order_status'>

/** Buyers have not seen it yet. */
export const isUnfinished = (status: string | null) => !status || status === 'INCOMPLETE'

/**
 * Brings a listing to the service, one call after the other. An unfinished one is saved as the seller
 * goes on; one that buyers may have seen changes only when he sends it.
 */
export class ListingOrder {
  id: string | null
  /** Why it was not saved or sent when that was tried last. */
  failure?: unknown
  #status: string | null
  /** What the service has. */
  #kept: SellListingForm
  #latest: Promise<unknown> = Promise.resolve()
  /** What a call had with it that got no answer. It may have arrived all the same. */
  #unanswered?: SellListingForm
  #isClosed = false

  constructor(
    /** As the seller has it now. */
    public form: SellListingForm,
    { order_id, order_status }: OrderIds,
    private readonly session: Session,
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
    await this.#inTurn(async () => {
      if (!this.hasChanges || !(this.isUnfinished || this.#unanswered)) return
      await this.#attempt(async () => {
        if (this.isUnfinished) await this.#write(this.#status)
      })
    }).catch(() => {})
  }

  /** Offers the truck for sale, as it is now. */
  send(): Promise<void> {
    return this.#inTurn(() =>
      this.#attempt(async () => {
        if (this.id === null) await this.#write(this.#status)
        await this.#write('PENDING')
        this.#status = 'PENDING'
      }),
    )
  }

  /** Nothing more goes out, also of what waits for its turn. */
  close(): void {
    this.#isClosed = true
  }

  #inTurn<Answer>(call: () => Promise<Answer>): Promise<Answer> {
    const answer = this.#latest.then(call)
    this.#latest = answer.catch(() => {})
    return answer
  }

  async #attempt(write: () => Promise<void>) {
    try {
      await this.#catchUp()
      await write()
      this.failure = undefined
    } catch (error) {
      this.failure = error
      throw error
    }
  }

  async #write(status: string | null) {
    if (this.#isClosed) return
    const { form } = this
    const order = orderRequestOf(form, status)
    try {
      if (this.id !== null) await SellListingRemoteSource.updateOrder(order, this.id, this.session)
      else this.id = await create(order, this.session)
      this.#kept = form
    } catch (error) {
      if (!(error instanceof Refusal)) this.#unanswered = form
      throw error
    }
  }

  /** A truck must not be listed twice, nor taken back from the buyers. */
  async #catchUp() {
    if (!this.#unanswered) return
    const listings = await SellerListingUseCases.fetchSellerOrders(undefined, this.session)
    const { vehicle_no } = this.form.truck
    const arrived = listings.find(listing =>
      this.id === null ? listing.vehicle_no === vehicle_no : listing.order_id === this.id,
    )
    if (arrived) {
      const before = this.#status
      this.id = arrived.order_id
      this.#status = arrived.order_status
      const isInReview = this.#status === 'PENDING' && before !== 'PENDING' // where each one that was sent begins
      if (isInReview || (isUnfinished(before) && !this.isUnfinished)) this.#kept = this.#unanswered
    }
    this.#unanswered = undefined
  }
}

async function create(order: OrderRequest, session: Session): Promise<string> {
  const { order_id } = await SellListingRemoteSource.createOrder(order, session)
  if (order_id === null) throw new RestError('status', 'The new listing has no id')
  return String(order_id)
}
