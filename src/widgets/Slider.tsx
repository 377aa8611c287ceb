/*
 * Sets one value or a range by pointer or keyboard. Both sliders pass their values as an array to
 * the same inner component, where drags and keys alike go through one function that rounds, limits
 * and reports. The caller owns the values and must hand the reported ones back for the handles to
 * move. A hold lasts from the pointer's press until its capture is lost or the browser cancels it.
 */
import { type KeyboardEvent, type PointerEvent, type ReactNode, useRef } from 'react'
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
  /** How close the handles may come; a multiple of the step. None may hide the other. */
  minDistance: number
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

type Hold = {
  /** The pointer that holds the handle: others don't move it. */
  finger: number
  handle: number
  /** How far beside the handle's value the finger lies. */
  beside: number
  /**
   * What putBack returns to when the touch turns out to be a scroll.
   */
  before: readonly number[]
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
  // The newest values, also between two renders: several pointer events may come before the
  // caller's answer, and each must build on the last. A render sets them to what the caller holds.
  const latest = useRef(values)
  latest.current = values
  const held = useRef<Hold | null>(null)
  const share = (value: number) => Math.min(Math.max((value - min) / (max - min), 0), 1)

  function move(handle: number, wanted: number): boolean {
    const before = latest.current
    // A handle stops at its neighbour, less the distance. With values 20 and 50 and a distance of
    // 10, the lower one goes no higher than 40.
    const lowest = handle > 0 ? before[handle - 1]! + minDistance : min
    const highest = handle < before.length - 1 ? before[handle + 1]! - minDistance : max
    // Steps count from min, not from zero: with min 5 and step 10, a wanted 22 becomes 25. The
    // infinite values of Home and End pass through the rounding and are limited in the next line.
    const stepped = min + Math.round((wanted - min) / step) * step
    const value = Math.min(Math.max(stepped, lowest), highest)
    if (value === before[handle]) return false
    // A new array, because hold.before may still be the old one and has to keep its values.
    latest.current = before.map((other, i) => (i === handle ? value : other))
    onMove(latest.current)
    return true
  }

  function valueAt({ currentTarget, clientX, clientY }: PointerEvent): number {
    const { left, bottom, width, height } = currentTarget.getBoundingClientRect()
    // Upright bars count from the bottom. A bar from 0 to 100 that starts at 20 and is 200 wide
    // gives 25 for a pointer at 70. Beyond its ends the result leaves the limits, and move brings
    // it back.
    return min + (max - min) * (vertical ? (bottom - clientY) / height : (clientX - left) / width)
  }

  function grasp(event: PointerEvent) {
    // A second finger is ignored while the first holds a handle.
    if (event.button !== 0 || held.current) return
    event.preventDefault()
    const { currentTarget: bar, pointerId: finger } = event
    // They come in document order, so an index here is also the index of the value.
    const handles = [...bar.querySelectorAll<HTMLElement>('[role=slider]')]
    const isTouched = handles.some(handle => handle.contains(event.target as Node))
    const handle = nearest(handles, event)
    const value = valueAt(event)
    // A handle of value 50 touched at 52 keeps the 2 as its offset and doesn't jump under the
    // finger. A press on the bare track has no offset and brings the nearest handle there at once.
    const beside = isTouched ? value - latest.current[handle]! : 0
    held.current = { finger, handle, beside, before: latest.current }
    // The bar goes on hearing this pointer outside its box, and the loss of the capture is what
    // ends the hold.
    bar.setPointerCapture(finger)
    handles[handle]!.focus({ preventScroll: true })
    if (!isTouched) move(handle, value)
  }

  function follow(event: PointerEvent) {
    const hold = held.current
    if (hold?.finger === event.pointerId) move(hold.handle, valueAt(event) - hold.beside)
  }

  function letGo({ pointerId }: PointerEvent) {
    if (held.current?.finger !== pointerId) return
    // Cleared before the caller hears of it, so that a new hold can begin.
    held.current = null
    onRelease(latest.current)
  }

  /** The finger went up or down, and scrolls what lies around the slider. */
  function putBack({ pointerId }: PointerEvent) {
    const hold = held.current
    // An upright slider lets no touch scroll, so it keeps its value and leaves the end to letGo.
    if (vertical || hold?.finger !== pointerId) return
    // The capture is lost after the cancelling too; with no hold left, letGo then reports no
    // release.
    held.current = null
    if (latest.current !== hold.before) onMove((latest.current = hold.before))
  }

  function press(event: KeyboardEvent, handle: number) {
    const steps = keySteps[event.key]
    if (!steps) return
    event.preventDefault()
    // Shift makes ten steps of an arrow's one; the page keys have ten already.
    const by = event.shiftKey && Math.abs(steps) === 1 ? steps * 10 : steps
    // Each key press that changes the value counts as a release as well. At a limit nothing is
    // reported.
    if (move(handle, latest.current[handle]! + by * step)) onRelease(latest.current)
  }

  const [start, size] = vertical ? (['bottom', 'height'] as const) : (['left', 'width'] as const)
  // With two handles the colour lies between them, with one it begins at the track's start.
  const filledFrom = values.length > 1 ? share(values[0]!) : 0
  return (
    <div
      className={`relative flex items-center justify-center ${vertical ? 'h-full w-24 touch-none flex-col' : 'h-24 w-full touch-pan-y'} ${className}`}
      onPointerDown={grasp}
      onPointerMove={follow}
      onPointerCancel={putBack}
      onLostPointerCapture={letGo}
    >
      <div className={`relative grow rounded-full bg-line ${vertical ? 'w-4' : 'h-4'}`}>
        <div
          className={`absolute rounded-full bg-current ${vertical ? 'w-full' : 'h-full'}`}
          style={{
            [start]: `${100 * filledFrom}%`,
            [size]: `${100 * (share(values.at(-1)!) - filledFrom)}%`,
          }}
        />
      </div>
      {values.map((value, i) => (
        <div
          key={String(i)}
          role="slider"
          tabIndex={0}
          aria-label={values.length > 1 ? `${label}, ${i ? 'highest' : 'lowest'}` : label}
          aria-orientation={vertical ? 'vertical' : 'horizontal'}
          aria-valuemin={min}
          aria-valuemax={max}
          aria-valuenow={value}
          aria-valuetext={tip?.(value)}
          className="absolute rounded-full after:absolute after:inset-[calc(50%-22px)]"
          style={{
            [start]: `${100 * share(value)}%`,
            translate: vertical ? `0 ${100 * share(value)}%` : `${-100 * share(value)}%`,
          }}
          onKeyDown={event => press(event, i)}
        >
          {handle ?? <span className="floating block size-24 rounded-full" />}
          {tip && (
            <Tip share={share(value)} vertical={vertical} rise={values.length > 1 ? 8 - 16 * i : 0}>
              {tip(value)}
            </Tip>
          )}
        </div>
      ))}
    </div>
  )
}

const keySteps: Record<string, number> = {
  ArrowLeft: -1,
  ArrowDown: -1,
  ArrowRight: 1,
  ArrowUp: 1,
  PageDown: -10,
  PageUp: 10,
  Home: -Infinity,
  End: Infinity,
}

function nearest(handles: readonly Element[], { clientX, clientY }: PointerEvent): number {
  const distances = handles.map(handle => {
    const { left, top, width, height } = handle.getBoundingClientRect()
    return Math.hypot(left + width / 2 - clientX, top + height / 2 - clientY)
  })
  // Of two equally near handles the first wins, which is the lower one.
  return distances.indexOf(Math.min(...distances))
}

type TipProps = {
  /** How far along the track: near an end the tip moves inwards, to stay on the screen. */
  share: number
  vertical: boolean
  /** Pixels that keep two tips apart. */
  rise: number
  children: ReactNode
}

/**
 * Lying flat, the label starts at the handle's middle and moves left by its share: at 0 it lies
 * wholly to the right, at 0.25 a quarter of it lies left, at 1 all of it. The small triangle stays
 * centred on the handle. Only an upright tip uses the rise, where a positive one moves it down.
 */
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
