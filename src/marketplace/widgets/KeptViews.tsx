import { type ReactNode, useEffect, useEffectEvent } from 'react'
import { OnTopContext, useOnTop } from '../../toolkit/navigator'

type KeptViewsProps<Name extends string> = {
  /** The one in sight first. */
  seen: readonly Name[]
  view: (name: Name) => ReactNode
  className?: string
}

/** Views that take turns in one place. Those out of sight rest as the owner left them. */
export function KeptViews<Name extends string>({ seen, view, className }: KeptViewsProps<Name>) {
  const isOnTop = useOnTop()
  return seen
    .toSorted() // a view that changes its place would lose how far it is scrolled
    .map(name => {
      const isShown = name === seen[0]
      return (
        <div key={name} hidden={!isShown} className={className}>
          <OnTopContext value={isOnTop && isShown}>{view(name)}</OnTopContext>
        </div>
      )
    })
}

/** Runs `show` as the caller's view comes into sight, and each time that the owner comes back to it. */
export function useEachTimeShown(show: () => void): void {
  const isShown = useOnTop()
  const run = useEffectEvent(show)
  useEffect(() => {
    if (isShown) run()
  }, [isShown])
}
