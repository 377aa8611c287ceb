import { type RefObject, useEffect, useRef } from 'react'

/** Brings proposals into sight as they appear or change, and again when the keyboard takes their room. */
export function useSeenAboveKeyboard(shown: string | boolean): RefObject<HTMLDivElement | null> {
  const proposals = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (!shown) return
    const show = () => proposals.current?.scrollIntoView({ block: 'nearest' })
    show()
    addEventListener('resize', show)
    return () => removeEventListener('resize', show)
  }, [shown])
  return proposals
}
