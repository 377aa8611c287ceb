import { StateHolder } from './stateHolder'

/** The states of one question, or of one thing to save. `Done` is the name of its success. */
export type RequestState<Name extends string, Done extends string, Answer> =
  | { kind: `${Name}Initial` | `${Name}Loading` }
  | { kind: Done; data: Answer }
  | { kind: `${Name}Failed`; error: unknown }

/** What a call can be expected to end with. Any other error is a fault of ours, and reported. */
export class CallFailure extends Error {}

type Call<Query, Answer> = (query: Query, closed: AbortSignal) => Promise<Answer>
type Request<Query> = { query: Query } | 'reset'

/**
 * A holder that asks a service. The latest question counts, and its answer ends with the screen.
 *
 *     export class ReviewsController extends loads('Reviews', fetchReviews) {}
 */
export const loads = <Name extends string, Query, Answer, Done extends string = `${Name}Loaded`>(
  name: Name,
  ask: Call<Query, Answer>,
  done = `${name}Loaded` as Done,
) => requests(name, done, ask)

export function requests<Name extends string, Done extends string, Query, Answer>(
  name: Name,
  done: Done,
  call: Call<Query, Answer>,
) {
  type State = RequestState<Name, Done, Answer>
  const initial = { kind: `${name}Initial` } as State
  return class extends StateHolder<Request<Query>, State> {
    constructor() {
      super(initial)
    }

    /** Asks, or saves, with these values. */
    send(query: Query): void {
      this.add({ query })
    }

    /** Forgets the last answer, also one that is still to come. */
    reset(): void {
      this.add('reset')
    }

    protected async onEvent(event: Request<Query>) {
      const isLatest = this.newRequest()
      if (event === 'reset') return this.emit(initial)
      this.emit({ kind: `${name}Loading` } as State)
      await this.follow(
        call(event.query, this.closed),
        data => isLatest() && this.emit({ kind: done, data } as State),
        error => isLatest() && this.emit({ kind: `${name}Failed`, error } as State),
      )
    }

    /** Tells what becomes of the call. */
    protected async follow(
      answer: Promise<Answer>,
      done: (answer: Answer) => void,
      failed: (error: unknown) => void,
    ): Promise<void> {
      try {
        done(await answer)
      } catch (error) {
        failed(error)
        if (!(error instanceof CallFailure)) throw error
      }
    }
  }
}
