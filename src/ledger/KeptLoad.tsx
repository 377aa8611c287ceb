import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { useOnTop } from '../toolkit/navigator'
import { useHolderListener, useHolderState } from '../toolkit/scope'
import type { StateHolder } from '../toolkit/stateHolder'
import { failureText, LoadView } from '../widgets/LoadView'
import { ToastService } from '../widgets/toastService'

type LoadState = { kind: string; data?: any; error?: unknown }
type DataOf<State> = State extends { data: infer Data } ? Data : never

/** What a holder has loaded last. It stays while it loads anew, and when that fails. */
export function useKept<State extends LoadState>(holder: StateHolder<any, State>) {
  const isOnTop = useOnTop()
  const [data, setData] = useState<DataOf<State> | undefined>(holder.state.data)
  useHolderListener(holder, state => {
    if ('data' in state) setData(state.data)
    else if ('error' in state && data && isOnTop) ToastService.show(failureText(state.error))
  })
  return data
}

type KeptLoadProps<State> = {
  holder: StateHolder<any, State>
  onRetry: () => void
  children: (data: DataOf<State>) => ReactNode
}

export function KeptLoad<State extends LoadState>(props: KeptLoadProps<State>) {
  const { holder, onRetry, children } = props
  const data = useKept(holder)
  const state = useHolderState(holder)
  const isOnTop = useOnTop()
  const onUncovered = useEffectEvent(() => {
    if (data !== undefined && 'error' in holder.state) onRetry() // failed while it was covered
  })
  useEffect(() => {
    if (isOnTop) onUncovered()
  }, [isOnTop])
  if (data !== undefined) return children(data)
  if ('error' in state) return <LoadView failure={state.error} onRetry={onRetry} />
  return <LoadView />
}
