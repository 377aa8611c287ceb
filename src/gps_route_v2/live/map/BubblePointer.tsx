import { DownTriangleClipper } from '../../../widgets/clippers'

/** Points from an info window to its place on the map; the last view of a column. */
export function BubblePointer({ className }: { className: string }) {
  return (
    <span
      className={`ml-[calc(var(--pointer)-10px)] h-10 w-20 self-start group-data-[side=below]/window:order-first group-data-[side=below]/window:rotate-180 ${DownTriangleClipper} ${className}`}
    />
  )
}
