import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { onForegroundChange } from '../platform/foreground'
import { useCovered } from '../toolkit/navigator'

/**
 * Runs `refresh` every so often while the owner can see the page, and at once when he returns to it.
 * Below a sheet the page is still in sight.
 */
export function useRefreshing(refresh: () => void, everyMs: number): void {
  const inSight = useInSight()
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

function useInSight(): boolean {
  const [inForeground, setInForeground] = useState(true)
  useEffect(() => onForegroundChange(setInForeground), [])
  return !useCovered() && inForeground
}
