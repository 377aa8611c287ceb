import { useLayoutEffect } from 'react'
import { useBackKey } from '../toolkit/navigator'

/** Keeps the page open, as it is, while it saves: after a failure nothing must be typed again. */
export function SavingGuard() {
  useBackKey(() => {}, 'loader')
  useLayoutEffect(() => (document.activeElement as HTMLElement | null)?.blur(), [])
  return <div className="absolute inset-0 z-20" />
}
