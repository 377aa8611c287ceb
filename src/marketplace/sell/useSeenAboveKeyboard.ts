import { type RefObject, useEffect, useRef } from 'react'

/** Brings what the seller taps next into sight as it appears or changes, and again when the keyboard comes. */
export function useSeenAboveKeyboard(shown: string | boolean): RefObject<HTMLDivElement | null> {
  const view = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (!shown) return
    const show = () => view.current?.scrollIntoView({ block: 'nearest' })
    show()
    addEventListener('resize', show)
    return () => removeEventListener('resize', show)
  }, [shown])
  return view
}
