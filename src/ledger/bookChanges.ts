import { useEffect, useEffectEvent } from 'react'
import { mayHaveArrived } from '../core/rest/apiResult'
import { onLateAnswer } from '../core/rest/restClient'

const changes = new EventTarget()
const tellBookChanged = () => changes.dispatchEvent(new Event('change'))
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
