import { type RefObject, useEffect, useRef } from 'react'

/** Brings proposals into sight as they appear, and again when the keyboard takes their room. */
export function useSeenAboveKeyboard(isShown: boolean): RefObject<HTMLDivElement | null> {
  const proposals = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (!isShown) return
    const show = () => proposals.current?.scrollIntoView({ block: 'nearest' })
    show()
    addEventListener('resize', show)
    return () => removeEventListener('resize', show)
  }, [isShown])
  return proposals
}
