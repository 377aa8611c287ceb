import {
  Component,
  createContext,
  type ReactNode,
  type RefObject,
  useContext,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react'
import { type Scope, ScopeContext } from './scope'

const SLIDE_MS = 250
/** A sheet's button may lie where the owner has just tapped twice: nobody has read it sooner. */
const SHEET_GUARD_SECONDS = 0.6

/** What lies on the stack: a page, or a sheet or dialog that leaves the page below in sight. */
export type Route = {
  view: ReactNode
  /** Pages of a route table have one; `backTo` finds them by it. */
  name?: string
  sheet?: boolean
  /** Where a page comes from; the right edge unless said otherwise. */
  enter?: 'bottom' | 'in place'
}

let opened = 0

export class OpenPage<Result = unknown> {
  readonly key = opened++
  /** Completes however the page ends; without a result when the owner dismissed it. */
  readonly result: Promise<Result | undefined>
  /** What takes the phone's back key instead of closing the page: a loader before the screen. */
  readonly backKey: { loader?: () => void; screen?: () => void } = {}
  #settle!: (result?: Result) => void

  constructor(
    readonly route: Route,
    /** The holders of the screen that opened this page. */
    readonly scope: Scope,
    private readonly stack: Navigator,
  ) {
    this.result = new Promise(settle => {
      this.#settle = settle
    })
  }

  close(result?: Result): void {
    this.stack.remove(this)
    this.#settle(result) // does nothing the second time
  }

  /** What the phone's back key does. */
  dismiss(): void {
    const taken = this.backKey.loader ?? this.backKey.screen
    if (taken) taken()
    else this.close()
  }

  /** Opens another page in place of this one; none when the owner has left this one meanwhile. */
  replace<Next>(route: Route): OpenPage<Next> {
    const page = new OpenPage<Next>(route, this.scope, this.stack)
    if (!this.stack.exchange(this, page)) page.close()
    this.close()
    return page
  }
}

/** The pages of one module. Closing the last one leaves the module. */
export class Navigator {
  #pages: readonly OpenPage<any>[] = []
  #listeners = new Set<() => void>()
  #end = new AbortController()

  constructor(private readonly leaveModule: () => void) {}

  get pages() {
    return this.#pages
  }

  /** Ends with the module. A start that still waits for the host then must not go on. */
  get closed(): AbortSignal {
    return this.#end.signal
  }

  subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  push<Result>(route: Route, scope: Scope = new Map()): OpenPage<Result> {
    const page = new OpenPage<Result>(route, scope, this)
    this.#show([...this.#pages, page])
    return page
  }

  /** Closes all other pages. The new one finds only the holders that the whole module shares. */
  openAlone<Result>(route: Route): OpenPage<Result> {
    const covered = this.#pages
    const page = this.push<Result>(route, covered[0]?.scope)
    for (const other of covered) other.close()
    return page
  }

  /** Closes what lies over the latest page of that name. Tells whether there is one. */
  backTo(name: string): boolean {
    const place = this.#pages.findLastIndex(({ route }) => route.name === name)
    if (place < 0) return false
    for (const page of this.#pages.slice(place + 1).reverse()) page.close()
    return true
  }

  /** The phone's back key. */
  back(): void {
    const top = this.#pages.at(-1)
    if (!top) this.leave()
    else top.dismiss()
  }

  remove(page: OpenPage<any>): void {
    if (!this.#pages.includes(page)) return
    if (this.#pages.length === 1) this.leave()
    else this.#show(this.#pages.filter(other => other !== page))
  }

  exchange(page: OpenPage<any>, next: OpenPage<any>): boolean {
    const isOpen = this.#pages.includes(page)
    if (isOpen) this.#show(this.#pages.map(other => (other === page ? next : other)))
    return isOpen
  }

  /** Back to the host, whatever is open. */
  leave(): void {
    if (!this.closed.aborted) this.leaveModule()
  }

  /** For the one who shows the module, when it takes the module down. */
  end(): void {
    const open = this.#pages
    this.#pages = []
    this.#end.abort()
    for (const page of open) page.close()
  }

  #show(pages: readonly OpenPage<any>[]) {
    this.#pages = pages
    for (const listener of this.#listeners) listener()
  }
}

export const NavigatorContext = createContext<Navigator | null>(null)
const PageContext = createContext<OpenPage<any> | null>(null)
const OnTopContext = createContext(true)

/** The page, sheet or dialog that a view lies in. */
export function usePage<Result>(): OpenPage<Result> {
  return useContext(PageContext)!
}

/** Whether nothing covers the page that a view lies in. Polls, videos and maps rest meanwhile. */
export function useOnTop(): boolean {
  return useContext(OnTopContext)
}

/** Takes the phone's back key while the caller is open. */
export function useBackKey(onBack: () => void, caller: 'screen' | 'loader' = 'screen'): void {
  const page = usePage()
  const latest = useRef(onBack)
  useLayoutEffect(() => {
    latest.current = onBack
  })
  useLayoutEffect(() => {
    const taken = () => latest.current()
    const before = page.backKey[caller]
    page.backKey[caller] = taken
    return () => {
      if (page.backKey[caller] === taken) page.backKey[caller] = before
    }
  }, [page, caller])
}

/** Makes the page of a route name. Screens open each other by name and import no other screen. */
export type RouteTable = (name: string, args?: unknown) => Route
const RouteTableContext = createContext<RouteTable | null>(null)

/** Opens pages that find the same holders as the screen that opens them. */
export function useNavigator() {
  const navigator = useContext(NavigatorContext)!
  const scope = useContext(ScopeContext)
  const routes = useContext(RouteTableContext)
  return useMemo(
    () => ({
      push: <Result,>(route: Route) => navigator.push<Result>(route, scope),
      openAlone: <Result,>(route: Route) => navigator.openAlone<Result>(route),
      backTo: (name: string) => navigator.backTo(name),
      /** The page of a name in the module's route table. */
      routeOf: (name: string, args?: unknown) => routes!(name, args),
      leaveModule: () => navigator.leave(),
    }),
    [navigator, scope, routes],
  )
}

/** The pages of a module, from its first one on. They find the holders provided above this view. */
export function ModulePages({ first, routes }: { first: Route; routes?: RouteTable }) {
  const navigator = useContext(NavigatorContext)!
  const scope = useContext(ScopeContext)
  useState(() => navigator.pages.length === 0 && navigator.push(first, scope))
  const pages = useSyncExternalStore(navigator.subscribe, () => navigator.pages)
  const [firstPage] = useState(() => pages[0])
  /** The open pages, and those that still slide out, each where it lay. */
  const [drawn, setDrawn] = useState(pages)
  if (pages.some(page => !drawn.includes(page))) setDrawn(withLeaving(pages, drawn))

  const top = pages.at(-1)
  const lowestSeen = pages[pages.findLastIndex(page => !page.route.sheet) - 1] // while the next slides in
  const guardSeconds = top?.route.sheet ? SHEET_GUARD_SECONDS : SLIDE_MS / 1000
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
          isFirst={page === firstPage}
          onGone={() => setDrawn(now => now.filter(other => other !== page))}
        />
      ))}
      {/* While pages slide, a second tap must not reach the page that comes into view. */}
      <div
        key={`guard ${top?.key}`}
        className="absolute inset-0"
        style={{ animation: `vanish 0s ${guardSeconds}s forwards` }}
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
  onGone: () => void
}

function PageFrame({ page, onTop, open, covered, seen, isFirst, onGone }: PageFrameProps) {
  const frame = useRef<HTMLDivElement>(null)
  const opener = useRef(document.activeElement as HTMLElement | null)
  useLayoutEffect(() => {
    if (onTop && !frame.current!.contains(document.activeElement))
      frame.current!.focus({ preventScroll: true })
  }, [onTop])
  useLayoutEffect(() => {
    if (!open) opener.current?.focus({ preventScroll: true })
  }, [open])
  const { sheet, enter = 'right' } = page.route
  const start = isFirst || (covered && !open) ? 'in place' : sheet ? 'sheet' : enter
  useMovement(frame, away[start]!, open, onGone)
  return (
    <div
      ref={frame}
      tabIndex={-1}
      className="absolute inset-0 outline-none"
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
