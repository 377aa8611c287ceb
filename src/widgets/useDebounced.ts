import { useEffect, useEffectEvent, useMemo, useRef } from 'react'

/** Calls with the latest value once no newer one has come for a while, and never after the screen closed. */
export function useDebounced<Value>(
  call: (value: Value) => void,
  quietMs: number,
): (value: Value) => void {
  const latest = useEffectEvent(call)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])
  return useMemo(
    () => value => {
      clearTimeout(timer.current)
      timer.current = setTimeout(() => latest(value), quietMs)
    },
    [quietMs],
  )
}
