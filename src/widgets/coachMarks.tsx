import { type ReactNode, type RefObject, useLayoutEffect, useRef } from 'react'
import { type useNavigator, usePage } from '../toolkit/navigator'
import { DownTriangleClipper, UpTriangleClipper } from './clippers'

export type CoachMark = {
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
export async function showCoachMarks(
  navigator: ReturnType<typeof useNavigator>,
  marks: CoachMark[],
): Promise<void> {
  for (const { target, bubble, side } of marks.filter(isSeen)) {
    const view = <Spotlight target={target.current!} bubble={bubble} side={side} />
    await navigator.push({ sheet: true, view }).result
  }
}

/** Pages below another one are inert. */
function isSeen({ target: { current: target } }: CoachMark): boolean {
  return !!target?.checkVisibility() && !target.closest('[inert]')
}

type SpotlightProps = Omit<CoachMark, 'target'> & { target: HTMLElement }

function Spotlight({ target, bubble, side }: SpotlightProps) {
  const page = usePage()
  const screen = useRef<HTMLDivElement>(null)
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
      aria-label="Hint"
      tabIndex={-1}
      className="absolute inset-0 overflow-hidden outline-none"
      onClick={() => page.dismiss()}
      onKeyDown={({ key }) => key === 'Escape' && page.dismiss()}
    >
      <div className="absolute rounded-8 shadow-[0_0_0_200vmax_rgb(21_21_21/75%)]" />
      <div className="absolute max-w-[calc(100%-32px)] rounded-12 bg-white">
        {typeof bubble === 'string' ? (
          <p className="regular-14 p-16 text-center whitespace-pre-line">{bubble}</p>
        ) : (
          bubble
        )}
      </div>
      <div className="absolute h-10 w-20 bg-white" />
    </div>
  )
}

const MARGIN = 16
const GAP = 14

/** Puts the gap in the dark, the bubble and its pointer where the target is now. */
function place(screen: HTMLElement, target: HTMLElement, side?: 'above') {
  const [hole, bubble, pointer] = screen.children as unknown as HTMLElement[]
  const frame = screen.getBoundingClientRect()
  const { left, right, top, bottom, width, height } = target.getBoundingClientRect()
  move(hole!, left - frame.left - 4, top - frame.top - 4)
  Object.assign(hole!.style, { width: `${width + 8}px`, height: `${height + 8}px` })

  const needed = bubble!.offsetHeight + GAP + MARGIN
  const room = { above: top - frame.top, below: frame.bottom - bottom }
  const wished = side ?? 'below'
  const other = wished === 'above' ? 'below' : 'above'
  const isAbove =
    (room[wished] >= needed || room[wished] > room[other] ? wished : other) === 'above'
  const middle = (left + right) / 2 - frame.left
  const widest = frame.width - MARGIN - bubble!.offsetWidth
  const bubbleTop = isAbove ? top - GAP - bubble!.offsetHeight : bottom + GAP
  move(
    bubble!,
    Math.max(MARGIN, Math.min(middle - bubble!.offsetWidth / 2, widest)),
    bubbleTop - frame.top,
  )
  move(pointer!, middle - 10, (isAbove ? top - GAP : bottom + GAP - 10) - frame.top)
  pointer!.classList.toggle(DownTriangleClipper, isAbove)
  pointer!.classList.toggle(UpTriangleClipper, !isAbove)
}

function move(view: HTMLElement, left: number, top: number) {
  Object.assign(view.style, { left: `${left}px`, top: `${top}px` })
}
