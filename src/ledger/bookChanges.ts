import { useEffect, useEffectEvent } from 'react'
import { RestError } from '../core/rest/apiResult'

const LONGEST_WAIT_MS = 30_000

const changes = new EventTarget()
const tellBookChanged = () => changes.dispatchEvent(new Event('change'))

/** Runs `reload` whenever the owner has changed something in his khata. */
export function useBookChanges(reload: () => void): void {
  const latest = useEffectEvent(reload)
  useEffect(() => {
    const onChange = () => latest()
    changes.addEventListener('change', onChange)
    return () => changes.removeEventListener('change', onChange)
  }, [])
}

/** Without a network a change never leaves the phone. */
class NotSent extends RestError {}

/**
 * What shows the khata reloads after the answer, also after a failure: a change that got no answer may
 * have arrived. Nobody waits for an answer forever; one that comes late still counts.
 */
export async function changeBook<Answer>(change: Promise<Answer>): Promise<Answer> {
  const hadNetwork = navigator.onLine
  const answer = change.catch(failure => {
    if (hadNetwork || navigator.onLine) throw failure
    throw new NotSent('connection', 'The phone is offline')
  })
  let timer: ReturnType<typeof setTimeout> | undefined
  const silence = new Promise<never>((_, giveUp) => {
    timer = setTimeout(() => {
      giveUp(new RestError('connection', 'No answer from the service'))
      tellBookChanged()
    }, LONGEST_WAIT_MS)
  })
  answer.then(tellBookChanged, failure => isUnsent(failure) || tellBookChanged())
  return Promise.race([answer, silence]).finally(() => clearTimeout(timer))
}

/** Nothing has changed, and the owner can safely try again. */
export const isUnsent = (failure: unknown): boolean => failure instanceof NotSent

/** Nobody knows whether such a change has arrived: there was no answer, or none that can be read. */
export const isUnanswered = (failure: unknown): boolean =>
  !isUnsent(failure) && !(failure instanceof RestError && failure.kind === 'status')
