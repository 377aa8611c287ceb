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

/** Nothing has changed and nobody has refused: the owner can safely try again. */
export const isUnsent = (failure: unknown): boolean =>
  failure instanceof RestError && failure.kind === 'connection'

export const deletionFailureText = (
  failure: unknown,
  what: 'entry' | 'payment' | 'trip',
): string =>
  mayHaveArrived(failure)
    ? `The ${what} may have been deleted. Please look whether it is still there.`
    : `The ${what} could not be deleted. ${failureText(failure, '')}`
