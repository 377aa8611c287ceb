import { CallFailure, requests } from '../../toolkit/requestHolder'
import { mayHaveArrived, unanswered } from './apiResult'

/** So long the owner waits for the answer to a change. The change itself runs to its end, for two minutes at most. */
const PATIENCE_MS = 30_000

/**
 * Tells what becomes of a change. One without an answer after 30 seconds is in doubt, which counts as
 * failed. From then on only what is certain is told: that it was done, or that it wasn't.
 */
export async function follow<Answer>(
  change: Promise<Answer>,
  done: (answer: Answer) => void,
  failed: (error: unknown) => void,
): Promise<void> {
  let isInDoubt = false
  const doubt = setTimeout(() => {
    isInDoubt = true
    failed(unanswered())
  }, PATIENCE_MS)
  try {
    done(await change)
  } catch (error) {
    if (!isInDoubt || !mayHaveArrived(error)) failed(error)
    if (!(error instanceof CallFailure)) throw error
  } finally {
    clearTimeout(doubt)
  }
}

/** For who needs one answer: a change that is in doubt has failed. */
export function soon<Answer>(change: Promise<Answer>): Promise<Answer> {
  return new Promise((resolve, reject) => {
    const doubt = setTimeout(() => reject(unanswered()), PATIENCE_MS)
    change.then(resolve, reject).finally(() => clearTimeout(doubt))
  })
}

/**
 * A holder that saves something, once at a time: it ignores a second tap until the first has its answer,
 * or is in doubt. What was sent arrives although the screen has gone. `onFailed` hears of a failure then too.
 *
 *     export class AddPartyController extends saves('AddParty', 'PartyAdded', addParty) {}
 */
export const saves = <Name extends string, Done extends string, Query, Answer>(
  name: Name,
  done: Done,
  send: (query: Query) => Promise<Answer>,
  onFailed?: (error: unknown) => void,
) =>
  class extends requests(name, done, send) {
    protected override async onEvent(event: { query: Query } | 'reset') {
      const isSaving = this.state.kind === `${name}Loading`
      if (event === 'reset' || !isSaving) await super.onEvent(event)
    }

    protected override follow(
      change: Promise<Answer>,
      done: (answer: Answer) => void,
      failed: (error: unknown) => void,
    ) {
      return follow(change, done, error => {
        failed(error)
        onFailed?.(error)
      })
    }
  }
