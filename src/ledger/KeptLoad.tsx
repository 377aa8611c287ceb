/*
 * Shows what a holder has loaded and keeps the last good data on screen while a reload runs or
 * after it fails. `useKept` remembers the data, and `KeptLoad` compares it with the holder's
 * present state to choose what to draw: a full loader or failure as long as there is no data, and
 * after that the children, dimmed under a spinner or below a bar with a retry button. A state
 * counts as loaded when it has a `data` key, as failed when it has an `error` key, and otherwise
 * as busy.
 */
import { type ReactNode, useEffect, useEffectEvent, useState } from 'react'
import { useOnTop } from '../toolkit/navigator'
import { useHolderListener, useHolderState } from '../toolkit/scope'
import type { StateHolder } from '../toolkit/stateHolder'
import { failureText, LoadView } from '../widgets/LoadView'
import { Spinner } from '../widgets/Spinner'

type LoadState = { kind: string; data?: any; error?: unknown }
type DataOf<State> = State extends { data: infer Data } ? Data : never

/** What a holder has loaded last. It stays while it loads anew, and when that fails. */
export function useKept<State extends LoadState>(holder: StateHolder<any, State>) {
  const [data, setData] = useState<DataOf<State> | undefined>(holder.state.data)
  useHolderListener(holder, state => {
    // States without a `data` key leave the kept value alone, which is what carries it through
    // loading and failure.
    if ('data' in state) setData(state.data)
  })
  return data
}

/** Makes amounts pale that are `aria-busy`: newer ones are on their way. */
export const paleWhileBusy = 'transition-opacity aria-busy:opacity-40 aria-busy:delay-300'

type KeptLoadProps<State> = {
  holder: StateHolder<any, State>
  onRetry: () => void
  children: (data: DataOf<State>) => ReactNode
}

/** Fills what it lies in, and scrolls. */
export function KeptLoad<State extends LoadState>(props: KeptLoadProps<State>) {
  const { holder, onRetry, children } = props
  const data = useKept(holder)
  const state = useHolderState(holder)
  const isOnTop = useOnTop()
  // Reads the newest `data` and `onRetry` without making them dependencies, so the effect below
  // runs when `isOnTop` changes and not after each failure. A load that fails while the page is on
  // top waits for the Retry button instead of repeating itself.
  const onUncovered = useEffectEvent(() => {
    if (data !== undefined && 'error' in holder.state) onRetry() // failed while it was covered
  })
  useEffect(() => {
    if (isOnTop) onUncovered()
  }, [isOnTop])
  if (data === undefined)
    return 'error' in state ? <LoadView failure={state.error} onRetry={onRetry} /> : <LoadView />
  const isBusy = !('data' in state || 'error' in state)
  return (
    <div className="relative flex h-full flex-col">
      {'error' in state && <Outdated failure={state.error} onRetry={onRetry} />}
      <div aria-busy={isBusy} className={`min-h-0 grow overflow-y-auto ${paleWhileBusy}`}>
        {children(data)}
      </div>
      {isBusy && (
        <div
          className="pointer-events-none absolute inset-x-0 top-24 flex justify-center"
          style={{ animation: 'appear 200ms 300ms backwards' }}
        >
          <Spinner />
        </div>
      )}
    </div>
  )
}

const Outdated = ({ failure, onRetry }: { failure: unknown; onRetry: () => void }) => (
  <div role="alert" className="medium-14 flex items-center gap-12 bg-page pl-16">
    <p className="grow py-8">
      This page doesn’t show your last change yet. {failureText(failure, '')}
    </p>
    <button type="button" className="min-h-44 px-16 text-brand" onClick={onRetry}>
      Retry
    </button>
  </div>
)
