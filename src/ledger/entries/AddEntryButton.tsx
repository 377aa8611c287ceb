/*
 * Draws a floating button that bobs up and down and opens the entry screen. The button element
 * ignores the pointer while its inner face takes it, and a click on the face bubbles up to the
 * handler of the button.
 */
import { CirclePlus } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { hideSnackBar } from '../../widgets/snackBar'
import { LedgerEvents } from '../ledgerAnalytics'
import { useLedgerRoutes } from '../routes'

/** Rises and falls to be noticed. Taps beside it are meant for the entries below. */
export function AddEntryButton() {
  const { open } = useLedgerRoutes()
  const face = useRef<HTMLSpanElement>(null)
  useEffect(() => {
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
    // Rises 8px in one second and sinks in the next, without end, so it has to be cancelled on
    // unmount.
    const rising = face.current!.animate(
      { transform: ['none', 'translateY(-8px)'] },
      { duration: 1000, direction: 'alternate', iterations: Infinity },
    )
    return () => rising.cancel()
  }, [])
  return (
    <button
      type="button"
      className="app-button pointer-events-none absolute bottom-16 left-1/2 z-2 -translate-x-1/2 rounded-full whitespace-nowrap"
      onClick={() => {
        LedgerEvents.addEntry('expense_summary')
        hideSnackBar()
        open('entry_screen')
      }}
    >
      <span
        ref={face}
        className="pointer-events-auto flex min-h-44 items-center gap-6 rounded-full bg-brand px-16 shadow-floating"
      >
        <CirclePlus size={22} aria-hidden />
        Add Entry
      </span>
    </button>
  )
}
