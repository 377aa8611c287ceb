import { DownTriangleClipper } from '../../../widgets/clippers'

/** Points from a window down to its place on the map. */
export function BubblePointer({ className }: { className: string }) {
  return <span className={`h-10 w-20 ${DownTriangleClipper} ${className}`} />
}
