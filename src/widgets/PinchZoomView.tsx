/*
 * Lets two fingers scale and move the children, and puts them back once fewer than two remain. A
 * second finger lifts the view into a popover at its own place, each move writes a transform, and
 * the end animates back to rest before the popover is dropped. The handlers share the starting
 * pinch, the view's resting place and the last transform.
 */
import { type ReactNode, useEffect, useRef } from 'react'

const LEAST_SCALE = 0.5
const GREATEST_SCALE = 3

/**
 * Two fingers enlarge what lies in here, above everything else on the screen, until they let go.
 * It fills the place that it is given.
 */
export function PinchZoomView({ children }: { children: ReactNode }) {
  const view = useRef<HTMLDivElement>(null)
  useEffect(() => followPinches(view.current!), [])
  return (
    <div className="size-full">
      <div
        ref={view}
        className="size-full origin-top-left touch-pan-x touch-pan-y overflow-visible bg-transparent text-inherit"
      >
        {children}
      </div>
    </div>
  )
}

function followPinches(view: HTMLElement) {
  const end = new AbortController()
  const { signal } = end
  /** Where the fingers came down, from the view's corner. */
  let start: Pinch | undefined
  let place = { left: 0, top: 0 }
  let transform = ''

  const onStart = ({ touches }: TouchEvent) => {
    // The popover remains until the way back has been animated, so a new pinch can't measure a
    // view in motion.
    if (touches.length !== 2 || view.popover) return
    const { x, y, spread } = pinchOf(touches)
    place = view.getBoundingClientRect()
    start = { x: x - place.left, y: y - place.top, spread }
    transform = 'none'
    lift(view)
  }
  const onMove = (event: TouchEvent) => {
    if (!start || event.touches.length < 2) return
    event.preventDefault()
    const { x, y, spread } = pinchOf(event.touches)
    const scale = Math.min(GREATEST_SCALE, Math.max(LEAST_SCALE, spread / start.spread))
    // The point first pinched stays between the fingers, which needs the origin at the top left.
    // With place.left 20, start.x 50 and scale 2, a midpoint still at 70 gives 70 - 20 - 100 =
    // -50.
    const left = x - place.left - start.x * scale
    const top = y - place.top - start.y * scale
    transform = `translate(${left}px, ${top}px) scale(${scale})`
    view.style.transform = transform
  }
  const onEnd = async ({ touches }: TouchEvent) => {
    if (!start || touches.length >= 2) return
    start = undefined
    view.style.transform = ''
    const easing = 'cubic-bezier(0.4, 0, 0.2, 1)'
    await view.animate({ transform: [transform, 'none'] }, { duration: 300, easing }).finished
    drop(view)
  }
  view.addEventListener('touchstart', onStart, { signal, passive: true })
  view.addEventListener('touchmove', onMove, { signal, passive: false })
  view.addEventListener('touchend', onEnd, { signal })
  view.addEventListener('touchcancel', onEnd, { signal })
  return () => end.abort()
}

type Pinch = { x: number; y: number; spread: number }

function pinchOf([one, other]: TouchList): Pinch {
  return {
    x: (one!.clientX + other!.clientX) / 2,
    y: (one!.clientY + other!.clientY) / 2,
    spread: Math.hypot(one!.clientX - other!.clientX, one!.clientY - other!.clientY),
  }
}

/** A popover lies above all else and is clipped by nothing. */
function lift(view: HTMLElement) {
  // Measured before the popover leaves the layout and loses its size there.
  const { left, top, width, height } = view.getBoundingClientRect()
  Object.assign(view.style, {
    left: `${left}px`,
    top: `${top}px`,
    width: `${width}px`,
    height: `${height}px`,
  })
  view.popover = 'manual'
  view.showPopover()
}

function drop(view: HTMLElement) {
  view.popover = null
  // Removes all inline style, so the view can have none of its own.
  view.removeAttribute('style')
}
