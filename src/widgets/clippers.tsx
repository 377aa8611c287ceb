import type { ReactNode } from 'react'

/** Classes that cut a box to a pointer. */
export const DownTriangleClipper = '[clip-path:polygon(0_0,100%_0,50%_100%)]'
export const UpTriangleClipper = '[clip-path:polygon(50%_0,100%_100%,0_100%)]'

/** Cuts the largest window of a ratio, width to height, out of the middle of what fills it. */
export function CutoutFrameClipper({ ratio, children }: { ratio: number; children: ReactNode }) {
  const width = `min(100cqw, ${ratio * 100}cqh)`
  const height = `min(100cqh, ${100 / ratio}cqw)`
  const solid = 'linear-gradient(#000, #000)'
  return (
    <div className="size-full [container-type:size]">
      <div
        className="size-full"
        style={{ mask: `${solid} center / ${width} ${height} no-repeat exclude, ${solid}` }}
      >
        {children}
      </div>
    </div>
  )
}
