import { useLayoutEffect, useRef } from 'react'

/** Pixels of its neighbours that show, too. */
const MARGIN = 12

/**
 * For a row of buttons that scrolls sideways: the pressed one is in sight whenever `chosen` changes. The row
 * must be positioned.
 */
export function useChosenInSight(chosen: unknown) {
  const row = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the choice is seen in the buttons
  useLayoutEffect(() => {
    const button = row.current!.querySelector<HTMLElement>('[aria-pressed="true"]')
    if (!button) return
    const { scrollLeft, clientWidth } = row.current!
    const start = button.offsetLeft - MARGIN
    const end = button.offsetLeft + button.offsetWidth + MARGIN
    row.current!.scrollLeft = Math.min(start, Math.max(scrollLeft, end - clientWidth))
  }, [chosen])
  return row
}
