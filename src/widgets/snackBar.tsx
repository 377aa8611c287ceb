import type { ReactNode } from 'react'
import { showOverlay } from './overlay'

let removeShown = () => {}

/** A bar at the bottom for four seconds; a new one takes its place. */
export function showSnackBar(content: ReactNode): void {
  removeShown()
  removeShown = showOverlay(
    <div
      role="alert"
      className="regular-14 absolute inset-x-16 bottom-16 rounded-6 bg-dark px-16 py-14 text-white"
    >
      {content}
    </div>,
    4000,
  )
}

export function hideSnackBar(): void {
  removeShown()
}
