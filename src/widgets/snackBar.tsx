import type { ReactNode } from 'react'
import { showToast } from './toast'

let removeShown = () => {}

/** A bar at the bottom for four seconds; a new one takes its place. */
export function showSnackBar(content: ReactNode): void {
  removeShown()
  removeShown = showToast(content, 4000, { edge: 'bottom', wide: true })
}

export function hideSnackBar(): void {
  removeShown()
}
