import {
  Component,
  createContext,
  type Dispatch,
  type ReactNode,
  type RefObject,
  type SetStateAction,
  useContext,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react'
import {
  NavigatorContext,
  OnTopContext,
  type OpenPage,
  PageContext,
  type Route,
  type RouteTable,
  RouteTableContext,
} from './navigator'
import { ScopeContext } from './scope'

const SLIDE_MS = 250

/** The pages of a module, from its first one on. They find the holders provided above this view. */
export function ModulePages({ first, routes }: { first: Route; routes?: RouteTable }) {
  const navigator = useContext(NavigatorContext)!
  const scope = useContext(ScopeContext)
  useState(() => navigator.pages.length === 0 && navigator.push(first, scope))
  const pages = useSyncExternalStore(navigator.subscribe, () => navigator.pages)
  const [firstKey] = useState(() => pages[0]?.key)
  /** The open pages, and those that still slide out, each where it lay. */
  const [drawn, setDrawn] = useState(pages)
  if (pages.some(page => !drawn.includes(page))) setDrawn(withLeaving(pages, drawn))

  const top = pages.at(-1)
  const lowestSeen = pages[pages.findLastIndex(page => !page.route.sheet) - 1] // while the next slides in
  return (
    <RouteTableContext value={routes ?? null}>
      {drawn.map((page, i) => (
        <PageFrame
          key={page.key}
          page={page}
          onTop={page === top}
          open={pages.includes(page)}
          covered={i < drawn.indexOf(top!)}
          seen={!lowestSeen || i >= drawn.indexOf(lowestSeen)}
          isFirst={page.key === firstKey}
          setDrawn={setDrawn}
        />
      ))}
      {/* While pages slide, a tap would hit what it isn't meant for. */}
      <div
        key={`guard ${top?.key}`}
        className="absolute inset-0"
        style={{ animation: `vanish 0s ${SLIDE_MS}ms forwards` }}
      />
    </RouteTableContext>
  )
}

function withLeaving(pages: readonly OpenPage<any>[], drawn: readonly OpenPage<any>[]) {
  const all = [...pages]
  drawn.forEach((page, i) => {
    if (!pages.includes(page)) all.splice(i, 0, page)
  })
  return all
}

const home: Keyframe = { transform: 'none', opacity: 1 }
const away: Record<string, Keyframe> = {
  right: { transform: 'translateX(100%)' },
  bottom: { transform: 'translateY(100%)' },
  'in place': home,
  sheet: { opacity: 0 },
}

/** False while a page slides out. */
const OpenContext = createContext(true)
export const usePageOpen = () => useContext(OpenContext)

/** Moves a view in from `start` when its page opens, and back there when it closes. */
export function useMovement(
  view: RefObject<HTMLElement | null>,
  start: Keyframe,
  open: boolean,
  onGone?: () => void,
) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: a page moves when it opens or closes, and only then
  useLayoutEffect(() => {
    const still = matchMedia('(prefers-reduced-motion: reduce)').matches
    const movement = view.current!.animate(open ? [start, home] : [home, start], {
      duration: still ? 0 : SLIDE_MS,
      easing: 'ease-out',
      fill: open ? 'none' : 'forwards',
    })
    if (!open) movement.onfinish = () => onGone?.()
  }, [open])
}

type PageFrameProps = {
  page: OpenPage<any>
  onTop: boolean
  open: boolean
  /** A page that closes under another stays still until that one has come. */
  covered: boolean
  seen: boolean
  isFirst: boolean
  setDrawn: Dispatch<SetStateAction<readonly OpenPage<any>[]>>
}

function PageFrame({ page, onTop, open, covered, seen, isFirst, setDrawn }: PageFrameProps) {
  const frame = useRef<HTMLDivElement>(null)
  const opener = useRef(document.activeElement as HTMLElement | null)
  // By then the page shows what the same tap has changed: the opener may have gone.
  useEffect(() => {
    if (onTop && !frame.current!.contains(document.activeElement))
      frame.current!.focus({ preventScroll: true })
  }, [onTop])
  useEffect(() => {
    if (open) return
    opener.current?.focus({ preventScroll: true })
    opener.current = null // it may lie in a page that closes too
  }, [open])
  const { sheet, enter = 'right' } = page.route
  const start = isFirst || (covered && !open) ? 'in place' : sheet ? 'sheet' : enter
  useMovement(frame, away[start]!, open, () => setDrawn(now => now.filter(other => other !== page)))
  return (
    <div
      ref={frame}
      tabIndex={-1}
      className="absolute inset-0 isolate outline-none"
      inert={!onTop}
      style={{ visibility: seen ? 'visible' : 'hidden' }}
    >
      <PageContext value={page}>
        <OpenContext value={open}>
          <OnTopContext value={onTop}>
            <ScopeContext value={page.scope}>
              <BrokenPageGuard close={() => page.close()}>{page.route.view}</BrokenPageGuard>
            </ScopeContext>
          </OnTopContext>
        </OpenContext>
      </PageContext>
    </div>
  )
}

class BrokenPageGuard extends Component<{ close: () => void; children: ReactNode }> {
  override state = { broken: false }

  static getDerivedStateFromError() {
    return { broken: true }
  }

  override componentDidCatch(error: unknown) {
    reportError(error)
  }

  override render() {
    if (!this.state.broken) return this.props.children
    return (
      <div className="absolute inset-0 flex flex-col items-center justify-center gap-16 bg-white p-24 text-center">
        <p className="medium-16">Some error occurred!</p>
        <button
          type="button"
          className="medium-16 min-h-48 px-24 text-brand"
          onClick={this.props.close}
        >
          Go back
        </button>
      </div>
    )
  }
}
