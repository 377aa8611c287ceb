import { type RefObject, useEffect, useEffectEvent, useState } from 'react'
import { onForegroundChange } from '../platform/foreground'
import { useOnTop } from '../toolkit/navigator'

/** A view that lies between two pixels never counts as whole. */
const TOLERANCE = 0.005

/**
 * Runs `onSeen` whenever so much of a view comes into the owner's sight, and what it returns when
 * that ends: the view is scrolled away, its page is covered, or the owner leaves the app.
 *
 *     useWhileInSight(card, 0.5, () => {
 *       const seen = setTimeout(countView, 2000)
 *       return () => clearTimeout(seen)
 *     })
 */
export function useWhileInSight(
  view: RefObject<Element | null>,
  /** From 0, any bit of it, to 1, the whole. */
  share: number,
  onSeen: () => void | (() => void),
): void {
  const inFront = useInFront()
  const start = useEffectEvent(onSeen)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a view that changes its element is a new one
  useEffect(() => {
    if (!inFront || !view.current) return
    const threshold = Math.max(share - TOLERANCE, 0.001)
    let inSight = false
    let end: void | (() => void)
    const see = (now: boolean) => {
      if (now === inSight) return
      inSight = now
      if (now) end = start()
      else end?.()
    }
    const observer = new IntersectionObserver(
      changes => see(changes.at(-1)!.intersectionRatio >= threshold),
      { root: document, threshold },
    )
    observer.observe(view.current)
    return () => {
      observer.disconnect()
      see(false)
    }
  }, [inFront, share])
}

/** Whether nothing covers the caller's page, and the app is the one that the owner sees. */
export function useInFront(): boolean {
  const inForeground = useInForeground()
  return useOnTop() && inForeground
}

export function useInForeground(): boolean {
  const [inForeground, setInForeground] = useState(true)
  useEffect(() => onForegroundChange(setInForeground), [])
  return inForeground
}
