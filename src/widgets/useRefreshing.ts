import { useEffect, useEffectEvent, useRef } from 'react'
import { useCovered } from '../toolkit/navigator'
import { useInForeground } from './useWhileInSight'

/**
 * Runs `refresh` every so often while the owner can see the page, and at once when he returns to it.
 * Below a sheet the page is still in sight.
 */
export function useRefreshing(refresh: () => void, everyMs: number): void {
  const inForeground = useInForeground()
  const inSight = !useCovered() && inForeground
  const rested = useRef(false)
  const run = useEffectEvent(refresh)
  useEffect(() => {
    if (!inSight) {
      rested.current = true
      return
    }
    if (rested.current) run()
    rested.current = false
    const timer = setInterval(() => run(), everyMs)
    return () => clearInterval(timer)
  }, [inSight, everyMs])
}
