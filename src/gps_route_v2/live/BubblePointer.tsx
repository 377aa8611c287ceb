/** Points from a window down to its place on the map. */
export function BubblePointer({ className }: { className: string }) {
  return <span className={`h-10 w-20 [clip-path:polygon(0_0,100%_0,50%_100%)] ${className}`} />
}
