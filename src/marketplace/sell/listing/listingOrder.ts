import { RestError } from '../../../core/rest/apiResult'
import type { OrderRequest, SellerListing } from '../../api/sellerListings'
import { SellerListingUseCases, SellListingRemoteSource } from '../../api/sellerUseCases'
import { orderRequestOf, type SellListingForm } from './sellListingForm'

const REST_MS = 1000

export type OrderIds = Pick<SellerListing, 'order_id' | 'order_status'>

/** Buyers have not seen it yet. */
export const isUnfinished = (status: string | null) => !status || status === 'INCOMPLETE'

/**
 * Brings a listing to the service, one call after the other. An unfinished one is saved as the seller
 * goes on; one that buyers may have seen changes only when he sends it.
 */
export class ListingOrder {
  /** What the seller changed has not arrived yet. */
  hasChanges = false
  id: string | null
  #status: string | null
  #latest: Promise<unknown> = Promise.resolve()
  #saving?: ReturnType<typeof setTimeout>
  /** What a call had with it that got no answer. It may have arrived all the same. */
  #unanswered?: SellListingForm

  constructor(
    private form: SellListingForm,
    { order_id, order_status }: OrderIds,
  ) {
    this.id = order_id
    this.#status = order_status
  }

  get isUnfinished(): boolean {
    return isUnfinished(this.#status)
  }

  /** The seller has changed something. */
  change(form: SellListingForm): void {
    this.form = form
    this.hasChanges = true
    clearTimeout(this.#saving)
    this.#saving = setTimeout(() => void this.save(), REST_MS)
  }

  /** Saves an unfinished listing. What can't be saved now stays for the next time. */
  async save(): Promise<void> {
    clearTimeout(this.#saving)
    await this.#inTurn(async () => {
      if (!this.hasChanges || !this.isUnfinished) return
      await this.#catchUp()
      if (this.isUnfinished) await this.#write(this.#status)
    }).catch(() => {})
  }

  /** Offers the truck for sale, as it is now. */
  send(): Promise<void> {
    clearTimeout(this.#saving)
    return this.#inTurn(async () => {
      await this.#catchUp()
      if (this.id === null) await this.#write(this.#status)
      await this.#write('PENDING')
      this.#status = 'PENDING'
    })
  }

  #inTurn<Answer>(call: () => Promise<Answer>): Promise<Answer> {
    const answer = this.#latest.then(call)
    this.#latest = answer.catch(() => {})
    return answer
  }

  async #write(status: string | null) {
    const { form } = this
    const order = orderRequestOf(form, status)
    this.hasChanges = false
    try {
      if (this.id !== null) await SellListingRemoteSource.updateOrder(order, this.id)
      else this.id = await create(order)
    } catch (error) {
      this.hasChanges = true
      this.#unanswered = form
      throw error
    }
  }

  /** A truck must not be listed twice, nor taken back from the buyers. */
  async #catchUp() {
    if (!this.#unanswered) return
    const listings = await SellerListingUseCases.fetchSellerOrders()
    const { vehicle_no } = this.form.truck
    const arrived = listings.find(listing =>
      this.id === null ? listing.vehicle_no === vehicle_no : listing.order_id === this.id,
    )
    if (arrived) {
      const wasUnfinished = this.isUnfinished
      this.id = arrived.order_id
      this.#status = arrived.order_status
      if (wasUnfinished && !this.isUnfinished) this.hasChanges = this.form !== this.#unanswered
    }
    this.#unanswered = undefined
  }
}

async function create(order: OrderRequest): Promise<string> {
  const { order_id } = await SellListingRemoteSource.createOrder(order)
  if (order_id === null) throw new RestError('status', 'The new listing has no id')
  return String(order_id)
}
