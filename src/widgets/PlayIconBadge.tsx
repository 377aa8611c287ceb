/*
 * Draws a play symbol on a nearly opaque white disc, centred in a box as wide as the caller says.
 */
import { Play } from 'lucide-react'

export function PlayIconBadge({ width }: { width: number }) {
  return (
    <span className="flex h-80 items-center justify-center" style={{ width }}>
      <span className="flex aspect-square max-h-full w-full max-w-80 items-center justify-center rounded-full bg-white/90 text-brand">
        <Play className="ml-[6%] size-1/2 fill-current" />
      </span>
    </span>
  )
}
