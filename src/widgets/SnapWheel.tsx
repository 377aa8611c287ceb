/*
 * Turns a column of values by keeping one offset in pixels, item number times row height, and
 * drawing the few rows around it. Pulls move the offset directly, while releases, taps, the mouse
 * wheel and arrow keys go through `settle`, which reports the pick at once and lets `glide` bring
 * the offset there frame by frame. On an endless wheel item numbers run on past either end and are
 * wrapped only to look up or report a value.
 */
import {
  type KeyboardEvent,
  type MouseEvent,
  type PointerEvent,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'
import { followPull } from './followPull'
import { WheelSnapScrollPhysics } from './wheelSnapScrollPhysics'

const ITEM = WheelSnapScrollPhysics.itemExtent

type SnapWheelProps = {
  label: string
  items: readonly string[]
  initial: number
  onPick: (index: number) => void
  /** Items in sight. A wheel with more items than that turns without an end. */
  rows: 3 | 5
  /** Items that one fling moves. */
  step: number
  width: number
}

/** A column of values to turn with a finger, a mouse or the arrow keys; the middle one is picked. */
export function SnapWheel({ label, items, initial, onPick, rows, step, width }: SnapWheelProps) {
  const [offset, redrawAt] = useState(initial * ITEM)
  const position = useRef(offset) // events may come faster than redraws
  // The item it is heading for, not the one in sight, so quick key presses add up: three during
  // one glide move three items.
  const rest = useRef(initial)
  const stopGliding = useRef(() => {})
  const element = useRef<HTMLDivElement>(null)

  const last = items.length - 1
  const endless = items.length > rows
  const indexOf = (item: number) => (endless ? modulo(item, items.length) : item)
  const within = (item: number) => (endless ? item : Math.min(Math.max(item, 0), last))
  const middle = Math.round(offset / ITEM)
  const rowsAbove = (rows - 1) / 2

  const moveTo = (next: number) => {
    position.current = next
    redrawAt(next)
  }
  const settle = (item: number, velocity = 0) => {
    rest.current = within(item)
    onPick(indexOf(rest.current))
    // The old glide must end first, or both would draw their own offsets in turn.
    stopGliding.current()
    stopGliding.current = glide(position.current, rest.current * ITEM, velocity, moveTo)
  }

  const grab = (press: PointerEvent) => {
    const start = position.current
    followPull(press.nativeEvent, press.currentTarget, {
      onPull: up => {
        stopGliding.current()
        moveTo(within((start + up) / ITEM) * ITEM)
      },
      onRelease: speed =>
        settle(new WheelSnapScrollPhysics(step).restingItem(position.current, speed), speed),
    })
  }
  const tap = ({ target }: MouseEvent) => {
    const { item } = (target as HTMLElement).dataset
    if (item) settle(indexOf(+item) in items ? +item : last)
  }

  const turn = useEffectEvent((event: WheelEvent) => {
    event.preventDefault() // or the sheet around it scrolls
    settle(rest.current + Math.sign(event.deltaY))
  })
  // Listens by hand because React's own wheel listeners are passive, where `preventDefault` has no
  // effect. The cleanup also ends a running glide, so no frame draws after the wheel is gone.
  useEffect(() => {
    const wheel = element.current!
    wheel.addEventListener('wheel', turn, { passive: false })
    return () => {
      wheel.removeEventListener('wheel', turn)
      stopGliding.current()
    }
  }, [])

  const onKeyDown = (event: KeyboardEvent) => {
    const direction = { ArrowUp: 1, ArrowDown: -1 }[event.key]
    if (!direction) return
    event.preventDefault()
    settle(rest.current + direction)
  }

  // One spare row is drawn beyond each edge, ready to slide in: three rows around item 0 make
  // items -2 to 2. Keys are unwrapped numbers, as a short endless wheel can show the same value
  // twice.
  return (
    <div
      ref={element}
      role="spinbutton"
      tabIndex={0}
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={last}
      aria-valuenow={indexOf(middle)}
      aria-valuetext={items[indexOf(middle)]}
      className="relative cursor-grab touch-none overflow-hidden rounded-6"
      style={{ width, height: rows * ITEM }}
      onPointerDown={grab}
      onClick={tap}
      onKeyDown={onKeyDown}
    >
      {Array.from({ length: rows + 2 }, (_, i) => middle - rowsAbove - 1 + i).map(item => (
        <div
          key={item}
          data-item={item}
          className={`medium-16 absolute inset-x-0 flex items-center justify-center rounded-6 border ${item === middle ? 'border-brand bg-brand-soft text-brand' : 'border-transparent text-faint'}`}
          style={{
            height: ITEM,
            transform: `translateY(${(item + rowsAbove) * ITEM - offset}px)`,
          }}
        >
          {items[indexOf(item)]}
        </div>
      ))}
    </div>
  )
}

/** Per second: how hard the spring pulls. */
const PULL = 14
const GLIDE_SECONDS = 0.7

/** Moves an offset on a critically damped spring. Returns what stops it. */
function glide(from: number, to: number, velocity: number, draw: (offset: number) => void) {
  const started = performance.now()
  const distance = from - to
  // Makes the glide start at exactly `velocity`, so a released wheel goes on at the finger's
  // speed.
  const push = velocity + PULL * distance
  const step = (now: number) => {
    // A frame's timestamp can be slightly earlier than `started`, which would give a negative
    // time.
    const seconds = Math.max(0, now - started) / 1000
    // From a standstill about 0.06% of the distance is left by now, (1 + 9.8) * e^-9.8, so the
    // last jump onto the exact item is not seen.
    if (seconds >= GLIDE_SECONDS) return draw(to)
    draw(to + (distance + push * seconds) * Math.exp(-PULL * seconds))
    frame = requestAnimationFrame(step)
  }
  let frame = requestAnimationFrame(step)
  return () => cancelAnimationFrame(frame)
}

/**
 * The remainder keeps the sign of `value`, hence the second step: for -1 of 12 items, -1 + 12
 * gives 11.
 */
function modulo(value: number, count: number): number {
  return ((value % count) + count) % count
}
