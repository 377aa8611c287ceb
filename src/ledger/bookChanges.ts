import { useEffect, useEffectEvent } from 'react'
import { mayHaveArrived, RestError } from '../core/rest/apiResult'
import { follow } from '../core/rest/changes'
import type { Owner } from '../core/rest/restClient'
import { failureText } from '../widgets/LoadView'
import { tellOwner } from '../widgets/tellOwner'

const changes = new EventTarget()
export const tellBookChanged = () => void changes.dispatchEvent(new Event('change'))

/** Runs `reload` whenever the owner has changed something in his khata. */
export function useBookChanges(reload: () => void): void {
  const latest = useEffectEvent(reload)
  useEffect(() => {
    const onChange = () => latest()
    changes.addEventListener('change', onChange)
    return () => changes.removeEventListener('change', onChange)
  }, [])
}

/** What shows the khata reloads after a change, also after one that may have arrived, or did so late. */
export function changeBook<Answer>(change: Promise<Answer>): Promise<Answer> {
  const failed = (failure: unknown) => mayHaveArrived(failure) && tellBookChanged()
  follow(change, tellBookChanged, failed).catch(() => {}) // who shows the change reports it
  return change
}

type Update = {
  owner: Owner
  send: () => Promise<unknown>
  /** Known once it has ended. */
  mayHaveArrived?: boolean
}
/** Those of each entry and payment that are under way together, in the owner's order. */
const updates = new Map<string, Update[]>()

/**
 * Changes what the owner may correct before that has arrived. Updates that are under way together can
 * arrive in any order, so the last one goes out once more when all have ended.
 */
export function updateBook<Answer>(
  what: string,
  owner: Owner,
  send: () => Promise<Answer>,
): Promise<Answer> {
  const update: Update = { owner, send }
  const together = updates.get(what) ?? []
  together.push(update)
  updates.set(what, together)
  const onEnd = (mayHaveArrived: boolean) => {
    update.mayHaveArrived = mayHaveArrived
    if (together.some(({ mayHaveArrived }) => mayHaveArrived === undefined)) return
    updates.delete(what)
    const last = together.findLast(({ mayHaveArrived }) => mayHaveArrived)
    if (!last || together.length === 1) return
    updateBook(what, last.owner, last.send).catch(() => tellOwner(last.owner, MAY_BE_MISSING))
  }
  const answer = changeBook(send())
  answer.then(
    () => onEnd(true),
    failure => onEnd(mayHaveArrived(failure)),
  )
  return answer
}

const MAY_BE_MISSING = 'Your last correction may be missing in your khata. Please check it.'

/** Nothing has changed and nobody has refused, or only an old token: the owner can safely try again. */
export const canSendAgain = (failure: unknown): boolean =>
  failure instanceof RestError &&
  (failure.kind === 'connection' || failure.response?.status === 401)

export const deletionFailureText = (
  failure: unknown,
  what: 'entry' | 'payment' | 'trip',
): string =>
  mayHaveArrived(failure)
    ? `The ${what} may have been deleted. Please look whether it is still there.`
    : `The ${what} could not be deleted. ${failureText(failure, '')}`
