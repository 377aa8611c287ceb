import { type ReactNode, startTransition, useEffect, useRef, useState } from 'react'

/** Draws its content within a screen's height of what the owner sees. Elsewhere it only keeps its room: hundreds of cards would be too much for a phone. */
export function NearScreen({ children }: { children: ReactNode }) {
  const place = useRef<HTMLDivElement>(null)
  const [room, setRoom] = useState<number>()
  useEffect(() => {
    const observer = new IntersectionObserver(
      changes => {
        const { isIntersecting, boundingClientRect } = changes.at(-1)!
        // Without any size its whole page is hidden.
        if (!isIntersecting && boundingClientRect.height === 0) return
        // In small steps, so that the list goes on scrolling.
        startTransition(() => setRoom(isIntersecting ? undefined : boundingClientRect.height))
      },
      { root: place.current!.closest('main'), rootMargin: '100% 0%' },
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
