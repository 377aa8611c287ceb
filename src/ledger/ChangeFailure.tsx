import { type ReactNode, useEffect } from 'react'
import { tellBookChanged } from './bookChanges'

/** What became of a change that can't be sent again. Who leaves then finds the khata as it is by that time. */
export function ChangeFailure({ children }: { children: ReactNode }) {
  useEffect(() => tellBookChanged, [])
  return (
    <p role="alert" className="medium-14 bg-danger-soft px-16 py-8 text-center text-wrong">
      {children}
    </p>
  )
}
