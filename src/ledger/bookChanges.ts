import { useEffect, useEffectEvent } from 'react'
import { mayHaveArrived, RestError } from '../core/rest/apiResult'
import { CallFailure } from '../toolkit/requestHolder'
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
  change.then(tellBookChanged, failure => {
    if (mayHaveArrived(failure)) tellBookChanged()
    if (failure instanceof CallFailure && failure.late) changeBook(failure.late)
  })
  return change
}

/** Ends when the service has said its last word to a change, which may come late. */
export const lastAnswer = (change: Promise<unknown>): Promise<unknown> =>
  change.catch(
    failure => failure instanceof CallFailure && failure.late && lastAnswer(failure.late),
  )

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
