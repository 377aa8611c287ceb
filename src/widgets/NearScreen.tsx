import { type ReactNode, useEffect, useRef, useState } from 'react'

type NearScreenProps = {
  /** Pixels that it keeps until it is drawn for the first time. Without them it is drawn at once. */
  room?: number
  children: ReactNode
}

/** Draws its content within a screen's height of what the owner sees. Elsewhere it only keeps its room: hundreds of cards would be too much for a phone. */
export function NearScreen({ room: expected, children }: NearScreenProps) {
  const place = useRef<HTMLDivElement>(null)
  const [room, setRoom] = useState(expected)
  useEffect(() => {
    const observer = new IntersectionObserver(
      changes => {
        const { isIntersecting, boundingClientRect } = changes.at(-1)!
        // Without any size its whole page is hidden.
        if (!isIntersecting && boundingClientRect.height === 0) return
        setRoom(isIntersecting ? undefined : boundingClientRect.height)
      },
      { root: scrollerAround(place.current!), rootMargin: '100% 0%' },
    )
    observer.observe(place.current!)
    return () => observer.disconnect()
  }, [])
  return (
    <div ref={place} style={{ height: room }}>
      {room === undefined && children}
    </div>
  )
}

/** Nothing where the page itself scrolls. */
function scrollerAround(view: Element): Element | null {
  let around = view.parentElement
  while (around && /visible|clip/.test(getComputedStyle(around).overflowY)) {
    around = around.parentElement
  }
  return around
}
