import { type ReactNode, useEffect, useRef } from 'react'
import type { RequestState } from '../../../toolkit/requestHolder'
import { failureText, LoadView } from '../../../widgets/LoadView'
import { ToastService } from '../../../widgets/toastService'
import { useEachTimeShown } from '../../widgets/KeptViews'

type RecountedProps<Answer> = {
  state: RequestState<string, string, Answer>
  onAsk: () => void
  children: (answer: Answer) => ReactNode
}

/** Choices with their trucks, counted anew each time that they come into sight. They stay meanwhile. */
export function Recounted<Answer>({ state, onAsk, children }: RecountedProps<Answer>) {
  const latest = useRef<Answer>(undefined)
  if ('data' in state) latest.current = state.data
  const failure = 'error' in state && state.error
  useEachTimeShown(onAsk)
  useEffect(() => {
    if (failure && latest.current) ToastService.show(failureText(failure))
  }, [failure])
  if (latest.current) return children(latest.current)
  return <LoadView failure={failure} onRetry={failure ? onAsk : undefined} />
}
