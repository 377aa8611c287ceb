import { UpTriangleClipper } from './clippers'

/** A dashed outline around the box that it lies in, in the text colour. */
export function DashedBorderPainter() {
  return (
    <svg
      aria-hidden="true"
      className="pointer-events-none absolute inset-0 size-full overflow-visible"
    >
      <rect
        width="100%"
        height="100%"
        rx="12"
        fill="none"
        stroke="currentColor"
        strokeDasharray="6 3"
      />
    </svg>
  )
}

const RINGS = 6

/** Rings that widen and fade without end, around the middle of the box that they lie in. */
export function RipplePainter() {
  return (
    <div aria-hidden="true" className="pointer-events-none absolute top-1/2 left-1/2">
      {Array.from({ length: RINGS }, (_, i) => (
        <div
          key={String(i)}
          className="absolute -top-200 -left-200 size-400 rounded-full bg-[#c4dcff] opacity-0"
          ref={ring => {
            const rippling = ring!.animate(ripple(i + 1), {
              duration: 3000,
              iterations: Number.POSITIVE_INFINITY,
            })
            return () => rippling.cancel()
          }}
        />
      ))}
    </div>
  )
}

/** Outer rings widen faster and fade sooner. */
function ripple(ring: number): Keyframe[] {
  const steps = 24
  return Array.from({ length: steps + 1 }, (_, step) => {
    const t = step / steps
    return {
      transform: `scale(${(1 + ring * t) * t})`,
      opacity: Math.max(0, 1 - (ring - 1) / RINGS - t),
    }
  })
}

/** An upright triangle of equal sides in the text colour, as wide as its box. */
export function TrianglePainter() {
  return <div className={`aspect-[2/1.732] w-full bg-current ${UpTriangleClipper}`} />
}

/** A slanted grey field behind a page, from 400 pixels below its top. */
export function SlantedBackgroundPainter() {
  return (
    <div className="pointer-events-none absolute inset-0 bg-page [clip-path:polygon(0_400px,300%_100%,0_100%)]" />
  )
}

/** A band that sweeps to and fro over the button or tile that it lies in. It rests while out of sight. */
export function ShineSweepPainter({ colour }: { colour: string }) {
  return (
    <div
      aria-hidden="true"
      className="pointer-events-none absolute inset-0 overflow-hidden rounded-6 [content-visibility:auto] motion-reduce:hidden"
    >
      <div
        className="size-full"
        ref={carrier => {
          const sweeping = carrier!.animate(sweep, {
            duration: 1600,
            iterations: Number.POSITIVE_INFINITY,
          })
          return () => sweeping.cancel()
        }}
      >
        <div
          className="absolute top-[-30%] left-0 h-[150%] w-20 origin-top-left rotate-[0.5rad]"
          style={{ background: colour }}
        />
      </div>
    </div>
  )
}

const start = 'translateX(-35%)'
const end = 'translateX(164%)'
/** Half a second over, 0.3 seconds of rest, and back. */
const sweep: Keyframe[] = [
  { transform: start, easing: 'ease-out' },
  { transform: end, offset: 5 / 16 },
  { transform: end, offset: 8 / 16, easing: 'ease-in' },
  { transform: start, offset: 13 / 16 },
  { transform: start },
]

/** A broad arc from the left over the top, through so many radians. */
export function SemicircleArcPainter({ sweepAngle }: { sweepAngle: number }) {
  return (
    <svg aria-hidden="true" viewBox="0 0 202 202" className="size-full overflow-visible">
      <circle
        cx="101"
        cy="101"
        r="101"
        transform="rotate(180 101 101)"
        fill="none"
        strokeWidth="64"
        className="stroke-edge"
        pathLength={2 * Math.PI}
        strokeDasharray={`${sweepAngle} 7`}
      />
    </svg>
  )
}

/** What the owner drags on a slider. */
export function SliderDotThumb({ className = 'bg-brand' }: { className?: string }) {
  return (
    <span className={`flex size-12 items-center justify-center rounded-full ${className}`}>
      <span className="size-4 rounded-full bg-white" />
    </span>
  )
}
