import type { ReactNode } from 'react'
import { RipplePainter } from '../../widgets/painters'

/** A picture from which rings spread while something is on its way. */
export function RippleBox({ children }: { children: ReactNode }) {
  return (
    <div className="relative h-93 w-118">
      <RipplePainter />
      <div className="absolute inset-0">{children}</div>
    </div>
  )
}
