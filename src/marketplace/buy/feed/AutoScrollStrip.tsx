/*
 * Repeats its content in a row and shifts that row by an endless animation, while the strip around
 * it stays free to scroll by hand. One animation is kept for the life of the strip and is only
 * paused and played.
 */
import { type ReactNode, useRef } from 'react'
import { useWhileInSight } from '../../../widgets/useWhileInSight'

/**
 * Must stay even: the shift of 50% then ends exactly 5 copies on, where the picture equals the
 * start and the jump back is not seen.
 */
const COPIES = 10
/** For half of the copies: then the strip looks as in the beginning. */
const PASS_MS = 50_000
const REST_MS = 1000

/** Moves its content sideways without end. It rests while the owner scrolls it himself. */
export function AutoScrollStrip({ children }: { children: ReactNode }) {
  const strip = useRef<HTMLDivElement>(null)
  const row = useRef<HTMLDivElement>(null)
  const moving = useRef<Animation>(undefined)
  useWhileInSight(strip, 0.5, () => {
    const { scrollWidth, clientWidth } = strip.current!
    if (scrollWidth <= clientWidth || matchMedia('(prefers-reduced-motion: reduce)').matches) return
    // Made once and used again later, so that the row goes on from where it stopped.
    moving.current ??= row.current!.animate(
      { transform: ['none', 'translateX(-50%)'] },
      { duration: PASS_MS, iterations: Number.POSITIVE_INFINITY },
    )
    const move = () => moving.current!.play()
    let start = setTimeout(move, REST_MS)
    // animate() starts running at once, so it is held here until the first rest is over.
    moving.current.pause()
    // Each scroll event begins the rest anew: events at 0, 300 and 800 ms let the row move at 1800
    // ms.
    const onScroll = () => {
      moving.current!.pause()
      clearTimeout(start)
      start = setTimeout(move, REST_MS)
    }
    const scroller = strip.current!
    scroller.addEventListener('scroll', onScroll, { passive: true })
    return () => {
      scroller.removeEventListener('scroll', onScroll)
      clearTimeout(start)
      moving.current!.pause()
    }
  })
  return (
    <div ref={strip} className="no-scrollbar overflow-x-auto">
      <div ref={row} className="flex w-max">
        {Array.from({ length: COPIES }, (_, i) => (
          <div key={String(i)} aria-hidden={i > 0} className="flex shrink-0">
            {children}
          </div>
        ))}
      </div>
    </div>
  )
}
