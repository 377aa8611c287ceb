import { type ReactNode, useEffect, useRef } from 'react'
import { useWhileInSight } from '../useWhileInSight'

const COPIES = 10
/** In which half of the copies slide by. */
const PASS_MS = 50_000
const REST_MS = 1000

/** Offers that slide by without end, unless they all fit. A finger stops them, and moves them on. */
export function AutoScrollStrip({ children }: { children: ReactNode }) {
  const strip = useRef<HTMLDivElement>(null)
  const row = useRef<HTMLDivElement>(null)
  const sliding = useRef<Animation>(null)
  const start = useRef(0)

  const stop = () => {
    clearTimeout(start.current)
    sliding.current?.pause()
  }
  const slideOn = () => {
    if (!strip.current) return // scrolling may end after the strip has gone
    const { scrollWidth, clientWidth, scrollLeft } = strip.current
    if (scrollWidth <= clientWidth) return
    strip.current.scrollLeft = scrollLeft % (row.current!.offsetWidth / COPIES) // looks the same
    sliding.current?.play()
  }
  const slideOnLater = () => {
    clearTimeout(start.current)
    start.current = window.setTimeout(slideOn, REST_MS)
  }
  useWhileInSight(strip, 0, () => {
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
    sliding.current ??= slide(row.current!)
    slideOnLater()
    return stop
  })
  useEffect(() => () => sliding.current?.cancel(), []) // the browser keeps what rests half way
  return (
    <div
      ref={strip}
      className="overflow-x-auto no-scrollbar"
      onPointerDown={stop}
      onPointerUp={slideOnLater}
      onScrollEnd={slideOnLater}
    >
      <div ref={row} className="flex w-max *:pr-8">
        {Array.from({ length: COPIES }, (_, copy) => (
          <div key={String(copy)} aria-hidden={copy > 0}>
            {children}
          </div>
        ))}
      </div>
    </div>
  )
}

/** Half of the row further, it looks as at the start. */
function slide(row: HTMLElement): Animation {
  const sliding = row.animate(
    { transform: ['none', 'translateX(-50%)'] },
    { duration: PASS_MS, iterations: Number.POSITIVE_INFINITY },
  )
  sliding.pause()
  return sliding
}
