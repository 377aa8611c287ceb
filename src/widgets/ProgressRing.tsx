/*
 * Draws the known share as an arc over a faint full ring, and a spinner while the share is
 * undefined.
 */
import { Spinner } from './Spinner'

type ProgressRingProps = {
  /** From 0 to 1. It only turns while nobody knows. */
  share: number | undefined
  className?: string
}

export function ProgressRing({ share, className = 'size-36 text-brand' }: ProgressRingProps) {
  if (share === undefined) return <Spinner className={className} />
  // Radius 16 and half the stroke make 18, so the ring just touches the 36 wide box.
  const circle = { cx: 18, cy: 18, r: 16, fill: 'none', stroke: 'currentColor', strokeWidth: 4 }
  return (
    <svg
      viewBox="0 0 36 36"
      role="progressbar"
      aria-label="Loading"
      aria-valuenow={Math.round(share * 100)}
      className={`-rotate-90 ${className}`}
    >
      <circle {...circle} strokeOpacity={0.2} />
      <circle {...circle} pathLength={1} strokeDasharray={`${share} 1`} />
    </svg>
  )
}
