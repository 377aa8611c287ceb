import { type ReactNode, type RefObject, useId, useLayoutEffect, useRef } from 'react'
import { type PageOpener, usePage } from '../toolkit/navigator'
import { DownTriangleClipper, UpTriangleClipper } from './clippers'

type CoachMark = {
  /** What it points out. Left out when the owner doesn't see it at that time. */
  target: RefObject<HTMLElement | null>
  /** A text, or a view of its own; a button in there ends the mark with `usePage().close()`. */
  bubble: ReactNode
  /** Where the bubble lies if there is room; below the target unless said otherwise. */
  side?: 'above'
}

/**
 * Points out views one after the other, each until the owner taps. Completes after the last one.
 *
 *     await showCoachMarks(navigator, [{ target: chip, bubble: 'Choose other days here' }])
 */
export async function showCoachMarks(navigator: PageOpener, marks: CoachMark[]): Promise<void> {
  await Promise.allSettled(marks.flatMap(movementsOf))
  for (const { target, bubble, side } of marks.filter(isSeen)) {
    const view = <Spotlight target={target.current!} bubble={bubble} side={side} />
    await navigator.push({ sheet: true, view }).result
  }
}

/** The target's page may still slide in. */
function movementsOf({ target: { current: target } }: CoachMark): Promise<unknown>[] {
  return document.getAnimations().flatMap(({ effect, finished }) => {
    const moves = (effect as KeyframeEffect).target?.contains(target)
    return moves && effect!.getTiming().iterations === 1 ? finished : []
  })
}

/** Pages below another one are inert. */
function isSeen({ target: { current: target } }: CoachMark): boolean {
  return !!target?.checkVisibility() && !target.closest('[inert]')
}

type SpotlightProps = Omit<CoachMark, 'target'> & { target: HTMLElement }

function Spotlight({ target, bubble, side }: SpotlightProps) {
  const page = usePage()
  const screen = useRef<HTMLDivElement>(null)
  const bubbleId = useId()
  useLayoutEffect(() => {
    target.scrollIntoView({ block: 'nearest', inline: 'nearest' })
    screen.current!.focus()
    let frame = 0
    const follow = () => {
      place(screen.current!, target, side)
      frame = requestAnimationFrame(follow)
    }
    follow()
    return () => cancelAnimationFrame(frame)
  }, [target, side])
  return (
    <div
      ref={screen}
      role="dialog"
      aria-modal
      aria-labelledby={bubbleId}
      tabIndex={-1}
      className="absolute inset-0 overflow-hidden outline-none safe-area *:absolute"
      onClick={() => page.dismiss()}
      onKeyDown={({ key }) => key === 'Escape' && page.dismiss()}
    >
      <div className="rounded-8 shadow-[0_0_0_200vmax_rgb(21_21_21/75%)]" />
      <div id={bubbleId} className="w-max max-w-[min(320px,100%-32px)] rounded-12 bg-white">
        {typeof bubble === 'string' ? (
          <p className="regular-14 p-16 text-center whitespace-pre-line">{bubble}</p>
        ) : (
          bubble
        )}
      </div>
      <div className="h-10 w-20 bg-white" />
    </div>
  )
}

/** Pixels that the light reaches beyond the target. */
const HALO = 4
const POINTER = { width: 20, height: 10 }
const GAP = HALO + POINTER.height
const MARGIN = 16

/** Puts the light on the target, wherever it is now, and the bubble and its pointer beside it. */
function place(screen: HTMLElement, target: HTMLElement, side?: 'above') {
  const [light, bubble, pointer] = screen.children as unknown as [HTMLElement, ...HTMLElement[]]
  const frame = screen.getBoundingClientRect()
  const { x, y, width, height } = target.getBoundingClientRect()
  const left = x - frame.x
  const top = y - frame.y
  const bottom = top + height
  move(light, left - HALO, top - HALO)
  light.style.width = `${width + 2 * HALO}px`
  light.style.height = `${height + 2 * HALO}px`

  const { offsetWidth, offsetHeight } = bubble!
  const { paddingTop, paddingBottom } = getComputedStyle(screen)
  const highest = Number.parseFloat(paddingTop) + MARGIN
  const lowest = frame.height - Number.parseFloat(paddingBottom) - MARGIN - offsetHeight
  const fitsAbove = top - GAP - offsetHeight >= highest
  const fitsBelow = bottom + GAP <= lowest
  const isAbove = side === 'above' ? fitsAbove || !fitsBelow : fitsAbove && !fitsBelow
  const middle = left + width / 2
  const bubbleLeft = between(MARGIN, middle - offsetWidth / 2, frame.width - MARGIN - offsetWidth)
  const bubbleTop = isAbove ? top - GAP - offsetHeight : bottom + GAP
  move(bubble!, bubbleLeft, between(highest, bubbleTop, lowest))
  move(
    pointer!,
    between(
      bubbleLeft + MARGIN,
      middle - POINTER.width / 2,
      bubbleLeft + offsetWidth - MARGIN - POINTER.width,
    ),
    isAbove ? top - GAP : bottom + HALO,
  )
  pointer!.classList.toggle(DownTriangleClipper, isAbove)
  pointer!.classList.toggle(UpTriangleClipper, !isAbove)
}

function move(view: HTMLElement, left: number, top: number) {
  view.style.left = `${left}px`
  view.style.top = `${top}px`
}

const between = (least: number, wished: number, most: number) =>
  Math.max(least, Math.min(wished, most))
