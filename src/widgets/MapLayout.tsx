import {
  type ReactNode,
  type RefObject,
  useContext,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'
import { MapAreaContext } from '../platform/map/mapArea'
import { useCovered } from '../toolkit/navigator'
import { PanelContext } from './SlidingPanel'
import { useSize } from './useSize'

/** Pixels that the map leaves free beside what lies over it. */
const MARGIN = 8
/** A page that comes over the map has slid in by then. */
const COVERED_MS = 500

/**
 * Every map of a screen lies in one. It measures what lies over the map: a header, a column of buttons, and
 * the `SlidingPanel` around it with its chips. The camera and info windows use what is left.
 */
export function MapLayout({
  header,
  buttons,
  children,
}: {
  header?: ReactNode
  /** One below the other. When the panel opens over them, they and the info windows make way. */
  buttons?: ReactNode
  children: ReactNode
}) {
  const panel = useContext(PanelContext)
  const layout = useRef<HTMLDivElement>(null)
  const column = useRef<HTMLDivElement>(null)
  const [headerBox, { height: top }] = useSize()
  const [buttonsBox, { width: right }] = useSize()
  const bottom = panel?.covered ?? 0
  const rests = useRests()
  const area = useMemo(() => {
    const covered = { top, right, bottom, left: 0 }
    for (const edge of edges) covered[edge] += MARGIN
    return { covered, rests }
  }, [top, right, bottom, rests])
  useMakingWay(layout, column)

  return (
    <div
      ref={layout}
      className="group/layout absolute inset-0 data-overlaid:[&_[data-window]]:invisible"
    >
      <MapAreaContext value={area}>{children}</MapAreaContext>
      <div
        className="pointer-events-none absolute inset-x-0 top-0 flex flex-col"
        style={{ bottom }}
      >
        <div ref={headerBox} className="shrink-0 *:pointer-events-auto">
          {header}
        </div>
        <div
          ref={column}
          className="min-h-0 self-end transition-[opacity,visibility] group-data-overlaid/layout:invisible group-data-overlaid/layout:opacity-0"
        >
          {/* Written downwards, it wraps into another column on its left, and is as wide as both. */}
          <div
            ref={buttonsBox}
            className="flex max-h-full flex-wrap items-start gap-12 pt-12 pr-12 [writing-mode:vertical-rl] *:pointer-events-auto *:last:mt-auto *:[writing-mode:horizontal-tb] empty:hidden"
          >
            {buttons}
          </div>
        </div>
      </div>
    </div>
  )
}

const edges = ['top', 'right', 'bottom', 'left'] as const

/** Maps take much memory, and browsers show only a few. */
function useRests(): boolean {
  const covered = useCovered()
  const [rests, setRests] = useState(false)
  useEffect(() => {
    if (!covered) return setRests(false)
    const resting = setTimeout(() => setRests(true), COVERED_MS)
    return () => clearTimeout(resting)
  }, [covered])
  return rests
}

function useMakingWay(
  layout: RefObject<HTMLElement | null>,
  column: RefObject<HTMLElement | null>,
) {
  const panel = useContext(PanelContext)
  // biome-ignore lint/correctness/useExhaustiveDependencies: both elements stay as long as the layout
  useLayoutEffect(
    () =>
      panel?.controller.subscribe(position => {
        const { offsetTop, offsetHeight } = column.current!
        const room = layout.current!.offsetHeight - offsetTop - offsetHeight
        const isOver = position > panel.controller.restPosition && panel.edgeAt(position) > room
        layout.current!.toggleAttribute('data-overlaid', isOver)
      }),
    [panel],
  )
}
