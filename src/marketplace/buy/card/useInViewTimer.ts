import { type RefObject, useEffect, useEffectEvent } from 'react'

/**
 * Calls `onTime` when a share of a view has stayed on the screen for so long, and once more after each
 * time that it answers 'again'. What lies over its page holds the call back. Made for long lists:
 * hundreds of views cost next to nothing.
 */
export function useInViewTimer(
  view: RefObject<HTMLElement | null>,
  share: number,
  afterMs: number,
  onTime: () => 'again' | void,
): void {
  const run = useEffectEvent(onTime)
  useEffect(() => {
    const element = view.current!
    let timer: ReturnType<typeof setInterval>
    const tick = () => {
      if (document.hidden || element.closest('[inert]')) return
      if (run() !== 'again') clearInterval(timer)
    }
    // The whole of a view between two pixels is less than 1; 0 would be met out of view.
    const threshold = Math.min(Math.max(share - 0.005, 0.001), 1)
    const observer = new IntersectionObserver(
      changes => {
        clearInterval(timer)
        if (changes.at(-1)!.intersectionRatio >= threshold) timer = setInterval(tick, afterMs)
      },
      { root: document, threshold },
    )
    observer.observe(element)
    return () => {
      observer.disconnect()
      clearInterval(timer)
    }
  }, [view, share, afterMs])
}
