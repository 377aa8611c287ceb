import {
  createContext,
  type ReactNode,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'
import { type PanelState, SlidingPanelController } from './slidingPanelController'
import { useSize } from './useSize'

/** The panel over a view: what it covers while it rests, and how high it stands at a position, in pixels. */
export const PanelContext = createContext<{
  controller: SlidingPanelController
  covered: number
  edgeAt: (position: number) => number
} | null>(null)

type SlidingPanelProps = {
  /** Lies behind the panel and doesn't move. */
  body: ReactNode
  children: ReactNode
  collapsedHeight: number
  openHeight: number
  /** How much shows while the owner looks at the body; `collapsedHeight` unless given. */
  restHeight?: number
  initialState?: PanelState
  /** Code moves a panel that is not draggable, too. */
  draggable?: boolean
  controller?: SlidingPanelController
  onOpened?: () => void
  onClosed?: () => void
  /** The content was scrolled and has come to rest. */
  onScrolled?: () => void
  /** Stands on the panel's upper edge and moves with it. */
  above?: ReactNode
  /** Stays at the bottom, over the content. */
  footer?: ReactNode
  cornerRadius?: number
  shadow?: string
}

/**
 * A panel that the owner draws up over a view, a map mostly. Once it is open its content scrolls, in the
 * same drag; pulling the content down at its top moves the panel again. A sticky header stays in sight.
 */
export function SlidingPanel({
  body,
  children,
  collapsedHeight,
  openHeight,
  restHeight = collapsedHeight,
  initialState = 'CLOSED',
  draggable = true,
  controller: given,
  onOpened,
  onClosed,
  onScrolled,
  above,
  footer,
  cornerRadius = 12,
  shadow = '0 0 8px #0000003f',
}: SlidingPanelProps) {
  const [own] = useState(() => new SlidingPanelController())
  const controller = given ?? own
  const scroller = useRef<HTMLDivElement>(null)
  const edge = useRef<HTMLDivElement>(null)
  const [chips, { height: chipsHeight }] = useSize()
  const onEnd = useEffectEvent((end: PanelState) => (end === 'OPEN' ? onOpened?.() : onClosed?.()))
  const onContentScrolled = useEffectEvent(() => onScrolled?.())
  // biome-ignore lint/correctness/useExhaustiveDependencies: the state that it opens in
  useLayoutEffect(() => {
    const notices = {
      onEnd: (end: PanelState) => onEnd(end),
      onScrolled: () => onContentScrolled(),
    }
    return controller.attach(scroller.current!, initialState, notices)
  }, [controller])
  useLayoutEffect(() => (draggable ? controller.acceptMouse() : undefined), [controller, draggable])
  useLayoutEffect(() => followPanel(edge.current!, scroller.current!, controller), [controller])

  const wayHeight = openHeight - collapsedHeight
  useLayoutEffect(() => {
    controller.restPosition = wayHeight > 0 ? (restHeight - collapsedHeight) / wayHeight : 0
  }, [controller, restHeight, collapsedHeight, wayHeight])
  const panel = useMemo(
    () => ({
      controller,
      covered: restHeight + chipsHeight,
      edgeAt: (position: number) => collapsedHeight + position * wayHeight + chipsHeight,
    }),
    [controller, restHeight, chipsHeight, collapsedHeight, wayHeight],
  )

  const height = `min(100%, ${openHeight}px)`
  const way = `max(0px, 100% - ${collapsedHeight}px)`
  const borderRadius = `${cornerRadius}px ${cornerRadius}px 0 0`
  return (
    <div className="relative h-full overflow-clip">
      <div className="absolute inset-0">
        <PanelContext value={panel}>{body}</PanelContext>
      </div>
      <div className="pointer-events-none absolute inset-x-0 bottom-0" style={{ height }}>
        <div
          ref={edge}
          className="absolute inset-x-0"
          style={{ bottom: collapsedHeight, height: way }}
        >
          <div ref={chips} className="absolute inset-x-0 bottom-0 *:pointer-events-auto">
            {above}
          </div>
          <div
            className="absolute inset-x-0 top-full"
            style={{ height: openHeight, borderRadius, boxShadow: shadow }}
          />
        </div>
        {/* Empty above the panel, where it lets touches through to the body. */}
        <div
          ref={scroller}
          className={`no-scrollbar size-full snap-y snap-mandatory overscroll-contain [overflow-anchor:none] ${draggable ? 'overflow-y-auto' : 'overflow-y-hidden'}`}
          style={{ borderRadius }}
        >
          <div className="snap-start" style={{ height: way }} />
          {/* It snaps half a pixel before its end: one out of reach, by rounding, would take the list to its start. */}
          <div
            className={`pointer-events-auto relative -scroll-mb-0.5 flex snap-start snap-always flex-col bg-white ${draggable ? 'min-h-full' : 'h-full overflow-y-auto'}`}
            style={{ borderRadius }}
          >
            <div className="grow">{children}</div>
            {footer && <div className="sticky bottom-0">{footer}</div>}
          </div>
        </div>
      </div>
    </div>
  )
}

/** Moves a view as high as the panel's way with the panel, in the same frame where the browser can. */
function followPanel(view: HTMLElement, scroller: HTMLElement, controller: SlidingPanelController) {
  if (!window.ViewTimeline) {
    return controller.subscribe(position => {
      view.style.transform = `translateY(${-100 * position}%)`
    })
  }
  const following = view.animate(
    { transform: ['none', 'translateY(-100%)'] },
    {
      timeline: new ViewTimeline({ subject: scroller.firstElementChild! }),
      rangeStart: 'exit 0%',
      rangeEnd: 'exit 100%',
      fill: 'both',
    },
  )
  return () => following.cancel()
}
