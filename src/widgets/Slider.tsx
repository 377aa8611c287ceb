import * as Radix from '@radix-ui/react-slider'
import { type ReactNode, useRef } from 'react'
import { DownTriangleClipper } from './clippers'

type SliderLook = {
  /** What it sets, for screen readers. */
  label: string
  min: number
  max: number
  step: number
  vertical?: boolean
  /** The value in words, which stands beside the handle. */
  tip?: (value: number) => string
  /** Replaces the white disc. */
  handle?: ReactNode
  /** The text colour fills the track. */
  className?: string
}

type SliderProps = SliderLook & {
  value: number
  /** Hears each value on the way. */
  onMove: (value: number) => void
  /** Hears the value on which the owner lets go, also when it is the old one. */
  onRelease?: (value: number) => void
}

export function Slider({ value, onMove, onRelease, ...look }: SliderProps) {
  return (
    <Handles
      values={[value]}
      onMove={([value]) => onMove(value!)}
      onRelease={([value]) => onRelease?.(value!)}
      {...look}
    />
  )
}

export type SliderRange = readonly [from: number, to: number]

type RangeSliderProps = SliderLook & {
  range: SliderRange
  /** How close the handles may come; a multiple of the step. */
  minDistance?: number
  onMove: (range: SliderRange) => void
  onRelease?: (range: SliderRange) => void
}

/** A slider with a handle for each end of a range. */
export function RangeSlider({ range, onMove, onRelease, ...look }: RangeSliderProps) {
  return (
    <Handles
      values={range}
      onMove={([from, to]) => onMove([from!, to!])}
      onRelease={([from, to]) => onRelease?.([from!, to!])}
      {...look}
    />
  )
}

type HandlesProps = SliderLook & {
  values: readonly number[]
  minDistance?: number
  onMove: (values: readonly number[]) => void
  onRelease: (values: readonly number[]) => void
}

function Handles({
  values,
  minDistance = 0,
  onMove,
  onRelease,
  label,
  min,
  max,
  step,
  vertical = false,
  tip,
  handle,
  className = 'text-brand',
}: HandlesProps) {
  const latest = useRef(values)
  latest.current = values
  const byFinger = useRef(false)
  return (
    <Radix.Root
      value={[...values]}
      min={min}
      max={max}
      step={step}
      minStepsBetweenThumbs={minDistance / step}
      preserveThumbOrder
      orientation={vertical ? 'vertical' : 'horizontal'}
      className={`relative flex items-center justify-center ${vertical ? 'h-full w-24 flex-col' : 'h-24 w-full'} ${className}`}
      onValueChange={next => {
        latest.current = next
        onMove(next)
      }}
      onPointerDown={() => {
        byFinger.current = true
      }}
      onLostPointerCapture={() => onRelease(latest.current)}
      onKeyDown={() => {
        byFinger.current = false
      }}
      onValueCommit={next => byFinger.current || onRelease(next)}
    >
      <Radix.Track className={`relative grow rounded-full bg-line ${vertical ? 'w-4' : 'h-4'}`}>
        <Radix.Range
          className={`absolute rounded-full bg-current ${vertical ? 'w-full' : 'h-full'}`}
        />
      </Radix.Track>
      {values.map((value, i) => (
        <Radix.Thumb
          key={String(i)}
          aria-label={values.length > 1 ? `${label}, ${i ? 'highest' : 'lowest'}` : label}
          aria-valuetext={tip?.(value)}
          className="relative block rounded-full after:absolute after:inset-[calc(50%-22px)]"
        >
          {handle ?? <span className="floating block size-24 rounded-full" />}
          {tip && (
            <Tip
              share={(value - min) / (max - min)}
              vertical={vertical}
              rise={values.length > 1 ? 8 - 16 * i : 0}
            >
              {tip(value)}
            </Tip>
          )}
        </Radix.Thumb>
      ))}
    </Radix.Root>
  )
}

type TipProps = {
  /** How far along the track: near an end the tip moves inwards, to stay on the screen. */
  share: number
  vertical: boolean
  /** Pixels that keep two tips apart. */
  rise: number
  children: ReactNode
}

function Tip({ share, vertical, rise, children }: TipProps) {
  return (
    <span
      aria-hidden
      className={`pointer-events-none absolute flex items-center ${vertical ? 'inset-y-0 left-full ml-4' : 'inset-x-0 bottom-full mb-4 flex-col'}`}
    >
      <span
        className={`medium-14 rounded-6 bg-ink px-8 py-4 whitespace-nowrap text-white ${vertical ? 'order-1' : 'self-start'}`}
        style={
          vertical
            ? { translate: `0 ${rise}px` }
            : { marginLeft: '50%', translate: `${-100 * share}%` }
        }
      >
        {children}
      </span>
      <span
        className={`shrink-0 bg-ink ${vertical ? 'h-12 w-6 [clip-path:polygon(100%_0,100%_100%,0_50%)]' : `h-6 w-12 ${DownTriangleClipper}`}`}
      />
    </span>
  )
}
