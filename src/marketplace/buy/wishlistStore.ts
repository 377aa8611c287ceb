import { useHolder, useHolderState } from '../../toolkit/scope'
import { StateHolder } from '../../toolkit/stateHolder'
import { failureText } from '../../widgets/LoadView'
import { ToastService } from '../../widgets/toastService'
import type { ListingCard } from '../api/listings'
import { ownerSession } from '../api/repositories'
import { WishlistUseCases } from '../api/wishlistUseCases'

type WishlistEvent =
  | { kind: 'LoadWishlistCount' }
  /** The owner saves a truck, or takes it off his list. Without `isSaved` it is as it was loaded. */
  | { kind: 'WishlistToggled'; orderId: string; isSaved?: boolean }

export type WishlistState = {
  kind: 'WishlistIdle' | 'WishlistCountLoading' | 'WishlistCountLoaded' | 'WishlistChanged'
  /** How many trucks are saved; empty while nobody knows. */
  count: string
  /** What the owner changed since his trucks were loaded, by order id. */
  marks: ReadonlyMap<string, boolean | undefined>
}

/** The trucks that the owner saved. What he taps counts at once; what the service refuses is taken back. */
export class WishlistStore extends StateHolder<WishlistEvent, WishlistState> {
  /** The latest change of each truck. */
  readonly #changes = new Map<string, Promise<unknown>>()
  /** What the service has taken. */
  readonly #kept = new Map<string, boolean>()

  constructor() {
    super({ kind: 'WishlistIdle', count: '', marks: new Map() })
  }

  /** Completes when the service has taken it, and fails when it refuses. */
  async setSaved(orderId: string, isSaved: boolean): Promise<void> {
    this.add({ kind: 'WishlistToggled', orderId, isSaved })
    const session = ownerSession()
    // In order, or a quick second tap could overtake the first.
    const earlier = Promise.allSettled([this.#changes.get(orderId)])
    const answer = earlier.then(() => WishlistUseCases.setSaved(orderId, !isSaved, session))
    this.#changes.set(orderId, answer)
    try {
      await answer
      this.#kept.set(orderId, isSaved)
      ToastService.show(isSaved ? 'Added to saved' : 'Removed from saved')
    } catch (refusal) {
      // A later tap has its own answer to come.
      if (this.#changes.get(orderId) === answer)
        this.add({ kind: 'WishlistToggled', orderId, isSaved: this.#kept.get(orderId) })
      const notDone = isSaved ? 'ट्रक सेव नहीं हो सका' : 'ट्रक सेव किए गए ट्रकों से नहीं हटा'
      ToastService.show(failureText(refusal, notDone))
      throw refusal
    } finally {
      this.add({ kind: 'LoadWishlistCount' })
    }
  }

  protected async onEvent(event: WishlistEvent) {
    if (event.kind === 'WishlistToggled') {
      const marks = new Map(this.state.marks).set(event.orderId, event.isSaved)
      return this.emit({ ...this.state, kind: 'WishlistChanged', marks })
    }
    const isLatest = this.newRequest()
    this.emit({ ...this.state, kind: 'WishlistCountLoading' })
    const count = await WishlistUseCases.fetchCount(this.closed)
    if (isLatest()) this.emit({ ...this.state, kind: 'WishlistCountLoaded', count })
  }
}

/** Whether a truck is saved, also right after the owner's tap. */
export function useIsSaved({ order_id, is_wish }: ListingCard): boolean {
  const { marks } = useHolderState(
    useHolder(WishlistStore),
    (next, previous) => next.marks.get(order_id) !== previous.marks.get(order_id),
  )
  return marks.get(order_id) ?? is_wish
}
