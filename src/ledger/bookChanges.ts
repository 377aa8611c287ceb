import { useEffect, useEffectEvent } from 'react'
import { mayHaveArrived, RestError } from '../core/rest/apiResult'
import { onLateAnswer } from '../core/rest/restClient'
import { failureText } from '../widgets/LoadView'

const changes = new EventTarget()
export const tellBookChanged = () => void changes.dispatchEvent(new Event('change'))
onLateAnswer(tellBookChanged)

/** Runs `reload` whenever the owner has changed something in his khata. */
export function useBookChanges(reload: () => void): void {
  const latest = useEffectEvent(reload)
  useEffect(() => {
    const onChange = () => latest()
    changes.addEventListener('change', onChange)
    return () => changes.removeEventListener('change', onChange)
  }, [])
}

/** What shows the khata reloads after a change, also after one that may have arrived. */
export async function changeBook<Answer>(change: Promise<Answer>): Promise<Answer> {
  change.then(tellBookChanged, failure => mayHaveArrived(failure) && tellBookChanged())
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
