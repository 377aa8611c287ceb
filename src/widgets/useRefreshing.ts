import {
  useContext,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react'
import { onForegroundChange } from '../platform/foreground'
import { NavigatorContext, usePage } from '../toolkit/navigator'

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
  const navigator = useContext(NavigatorContext)!
  const page = usePage()
  const isCovered = () => {
    const { pages } = navigator
    return pages.slice(pages.indexOf(page) + 1).some(({ route }) => !route.sheet)
  }
  return !useSyncExternalStore(navigator.subscribe, isCovered) && inForeground
}
