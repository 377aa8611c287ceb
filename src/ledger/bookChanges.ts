import { useEffect, useEffectEvent } from 'react'
import { mayHaveArrived, RestError } from '../core/rest/apiResult'
import { follow } from '../core/rest/changes'
import { failureText } from '../widgets/LoadView'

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

type Update = { number: number; send: () => Promise<unknown> }
/** The newest that has arrived of each entry and payment. */
const arrived = new Map<string, Update>()
let updates = 0

/**
 * Changes what the owner may correct before that has arrived. An older update that ends after its
 * correction may have undone it, so the correction goes out once more.
 */
export function updateBook<Answer>(what: string, send: () => Promise<Answer>): Promise<Answer> {
  const update = { number: ++updates, send }
  const onEnd = () => {
    const newest = arrived.get(what) ?? update
    if (newest.number > update.number) updateBook(what, newest.send).catch(() => {})
    else arrived.set(what, update)
  }
  const answer = changeBook(send())
  answer.then(onEnd, failure => mayHaveArrived(failure) && onEnd())
  return answer
}

/** Nothing has changed and nobody has refused, or only an old token: the owner can safely try again. */
export const isUnsent = (failure: unknown): boolean =>
  failure instanceof RestError &&
  (failure.kind === 'connection' || failure.response?.status === 401)

export const deletionFailureText = (
  failure: unknown,
  what: 'entry' | 'payment' | 'trip',
): string =>
  mayHaveArrived(failure)
    ? `The ${what} may have been deleted. Please look whether it is still there.`
    : `The ${what} could not be deleted. ${failureText(failure, '')}`
