/*
 * Shows a spinner that follows a downward pull, and calls for a refresh if it is let go far enough
 * down. Native touch listeners measure the pull and hand it to two effect events, which see the
 * latest props and state. Pulls that come during a refresh change nothing.
 */
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react'
import { Spinner } from './Spinner'

/** Pixels that the indicator comes down: half as far as the finger. */
const REST = 40
const FURTHEST = 80

type PullToRefreshProps = {
  /** The indicator stays until the promise has settled. */
  onRefresh: () => Promise<unknown>
  children: ReactNode
}

/** Lies in whatever scrolls, and fills it. Pulled down from the top, it loads anew. */
export function PullToRefresh({ onRefresh, children }: PullToRefreshProps) {
  const area = useRef<HTMLDivElement>(null)
  const [pulled, setPulled] = useState(0)
  const refreshing = useRef(false)

  const onPull = useEffectEvent((by: number) => {
    // A finger 60 pixels down shows 30; from 160 on it stays at 80.
    if (!refreshing.current) setPulled(Math.min(by / 2, FURTHEST))
  })
  const onEnd = useEffectEvent(async () => {
    if (refreshing.current) return
    // Less than 80 pixels of finger travel is taken back without a refresh.
    if (pulled < REST) return setPulled(0)
    refreshing.current = true
    setPulled(REST)
    // A rejected refresh is reported and then ends like any other, or the indicator would stay and
    // block later pulls.
    await onRefresh().catch(reportError)
    refreshing.current = false
    setPulled(0)
  })
  useEffect(() => followPullsFromTop(area.current!, onPull, onEnd), [])

  return (
    <div ref={area} className="grid min-h-full grid-cols-[minmax(0,1fr)] *:[grid-area:1/1]">
      {pulled > 0 && (
        <div className="pointer-events-none sticky top-0 z-10 flex h-0 justify-center">
          <div
            className="floating absolute top-0 flex size-40 items-center justify-center rounded-full"
            style={{ transform: `translateY(${pulled - 40}px)`, opacity: pulled / REST }}
          >
            <Spinner className="size-20 text-brand" />
          </div>
        </div>
      )}
      <div>{children}</div>
    </div>
  )
}

/** Tells how far a finger pulls what can scroll no further up. */
function followPullsFromTop(area: HTMLElement, onPull: (by: number) => void, onEnd: () => void) {
  const end = new AbortController()
  const { signal } = end
  let start: Touch | undefined
  let pulling = false
  const onStart = ({ touches }: TouchEvent) => {
    // A second finger stops the following, but a pull already begun still ends through onRelease.
    start = touches.length === 1 && !isScrolled(area) ? touches[0] : undefined
  }
  const onMove = (event: TouchEvent) => {
    if (!start) return
    const { clientX, clientY } = event.touches[0]!
    const down = clientY - start.clientY
    if (!pulling) {
      const aside = Math.abs(clientX - start.clientX)
      // The first move decides: upwards, sideways or exactly diagonal leaves the whole touch to
      // the browser.
      if (down <= aside) return void (start = undefined)
      pulling = true
    }
    // A scroll that the browser has already begun can't be cancelled.
    if (event.cancelable) event.preventDefault()
    onPull(Math.max(0, down))
  }
  const onRelease = () => {
    if (pulling) onEnd()
    pulling = false
    start = undefined
  }
  area.addEventListener('touchstart', onStart, { signal, passive: true })
  // Only a listener that is not passive may prevent the scrolling.
  area.addEventListener('touchmove', onMove, { signal, passive: false })
  area.addEventListener('touchend', onRelease, { signal })
  area.addEventListener('touchcancel', onRelease, { signal })
  return () => end.abort()
}

function isScrolled(area: Element): boolean {
  // Any scrolled ancestor counts, not just the nearest, since pulling down must first bring that
  // one back to its top.
  for (let around = area.parentElement; around; around = around.parentElement) {
    if (around.scrollTop > 0) return true
  }
  return false
}
