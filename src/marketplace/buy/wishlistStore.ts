import { isUnanswered } from '../../core/rest/apiResult'
import { follow } from '../../core/rest/changes'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { StateHolder } from '../../toolkit/stateHolder'
import { failureText } from '../../widgets/LoadView'
import { ToastService } from '../../widgets/toastService'
import type { ListingCard } from '../api/listings'
import { currentOwner } from '../api/repositories'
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

type Change = {
  isSaved: boolean
  /** However long that takes. */
  end: Promise<void>
  /** Comes within half a minute, and fails when the service refuses. */
  answer: Promise<void>
  /** Without an answer so far: it may have been made. */
  isLost: boolean
}

/** The trucks that the owner saved. What he taps counts at once; what the service refuses is taken back. */
export class WishlistStore extends StateHolder<WishlistEvent, WishlistState> {
  /** The latest change of each truck, until it is refused. */
  readonly #changes = new Map<string, Change>()
  /** What the service has taken. */
  readonly #kept = new Map<string, boolean>()

  constructor() {
    super({ kind: 'WishlistIdle', count: '', marks: new Map() })
  }

  /** Completes when the service has taken it, or may have, and fails when it refuses. */
  setSaved(orderId: string, isSaved: boolean): Promise<void> {
    this.add({ kind: 'WishlistToggled', orderId, isSaved })
    const owner = currentOwner()
    // In order, or a quick second tap could overtake the first.
    const earlier = Promise.allSettled([this.#changes.get(orderId)?.end])
    const end = earlier.then(() => WishlistUseCases.setSaved(orderId, !isSaved, owner))
    const answer = new Promise<void>((resolve, reject) => {
      void follow(
        end,
        () => resolve(this.#take(orderId, change)),
        failure => {
          if (isUnanswered(failure)) resolve(this.#doubt(change))
          else reject(this.#takeBack(orderId, change, failure))
        },
      )
    })
    const change: Change = { isSaved, end, answer, isLost: false }
    this.#changes.set(orderId, change)
    return answer
  }

  /** The answer to a truck's removal, which is under way or done. */
  removalOf(orderId: string): Promise<unknown> | undefined {
    const change = this.#changes.get(orderId)
    return change && !change.isSaved && !change.isLost ? change.answer : undefined
  }

  /** The saved trucks as the service lists them, which tells what became of changes without an answer. */
  compare(listed: readonly ListingCard[], areAll: boolean): void {
    for (const [orderId, { isLost }] of this.#changes) {
      const isSaved = listed.some(({ order_id }) => order_id === orderId)
      if (!isLost || !(isSaved || areAll)) continue
      this.#kept.set(orderId, isSaved)
      this.add({ kind: 'WishlistToggled', orderId, isSaved })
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

  #take(orderId: string, change: Change) {
    const { isSaved } = change
    change.isLost = false
    this.#kept.set(orderId, isSaved)
    // What the list told meanwhile may be older.
    if (this.#changes.get(orderId) === change)
      this.add({ kind: 'WishlistToggled', orderId, isSaved })
    this.#tell(done(isSaved))
  }

  #doubt(change: Change) {
    change.isLost = true
    this.#tell(maybeDone(change.isSaved))
  }

  #takeBack(orderId: string, change: Change, refusal: unknown) {
    // A later tap has its own answer to come.
    if (this.#changes.get(orderId) === change) {
      this.#changes.delete(orderId)
      this.add({ kind: 'WishlistToggled', orderId, isSaved: this.#kept.get(orderId) })
    }
    const notDone = change.isSaved ? 'ट्रक सेव नहीं हो सका' : 'ट्रक सेव किए गए ट्रकों से नहीं हटा'
    this.#tell(failureText(refusal, notDone))
    return refusal
  }

  #tell(outcome: string) {
    ToastService.show(outcome)
    this.add({ kind: 'LoadWishlistCount' })
  }
}

const done = (isSaved: boolean) => (isSaved ? 'Added to saved' : 'Removed from saved')

const maybeDone = (isSaved: boolean) =>
  `ट्रक शायद ${isSaved ? 'सेव हो गया है' : 'हट गया है'}। कृपया 'सेव्ड' में देख लें।`

/** Whether a truck is saved, also right after the owner's tap. */
export function useIsSaved({ order_id, is_wish }: ListingCard): boolean {
  const { marks } = useHolderState(
    useHolder(WishlistStore),
    (next, previous) => next.marks.get(order_id) !== previous.marks.get(order_id),
  )
  return marks.get(order_id) ?? is_wish
}
