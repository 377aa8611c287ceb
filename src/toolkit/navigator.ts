import {
  cloneElement,
  createContext,
  isValidElement,
  type ReactNode,
  useContext,
  useLayoutEffect,
  useMemo,
  useRef,
  useSyncExternalStore,
} from 'react'
import { type Scope, ScopeContext } from './scope'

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
    public route: Route,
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
  /** The holders that the whole module shares. */
  #scope: Scope = new Map()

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

  push<Result>(route: Route, scope = this.#scope): OpenPage<Result> {
    if (this.#pages.length === 0) this.#scope = scope
    const page = new OpenPage<Result>(route, scope, this)
    this.#show([...this.#pages, page])
    return page
  }

  /** Closes all other pages. The new one finds only the holders that the whole module shares. */
  openAlone<Result>(route: Route): OpenPage<Result> {
    const covered = this.#pages
    const page = this.push<Result>(route)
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

  /** Draws everything anew, as after a change of the language. All state stays. */
  redraw(): void {
    for (const page of this.#pages) page.route = { ...page.route, view: renewed(page.route.view) }
    this.#show([...this.#pages])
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
export const PageContext = createContext<OpenPage<any> | null>(null)
export const OnTopContext = createContext(true)

/** The page, sheet or dialog that a view lies in. */
export function usePage<Result>(): OpenPage<Result> {
  return useContext(PageContext)!
}

/** Whether nothing covers the page that a view lies in. Polls, videos and maps rest meanwhile. */
export function useOnTop(): boolean {
  return useContext(OnTopContext)
}

/** Whether another page lies over the one that a view lies in. A sheet leaves it in sight. */
export function useCovered(): boolean {
  const navigator = useContext(NavigatorContext)!
  const page = usePage()
  return useSyncExternalStore(navigator.subscribe, () => {
    const { pages } = navigator
    return pages.slice(pages.indexOf(page) + 1).some(({ route }) => !route.sheet)
  })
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
export const RouteTableContext = createContext<RouteTable | null>(null)

/** What a screen opens others with. */
export type PageOpener = ReturnType<typeof useNavigator>

/** Opens pages that find the same holders as the screen that opens them. */
export function useNavigator() {
  const navigator = useContext(NavigatorContext)!
  const scope = useContext(ScopeContext)
  const routes = useContext(RouteTableContext)
  return useMemo(
    () => ({
      push: <Result>(route: Route) => navigator.push<Result>(route, scope),
      openAlone: <Result>(route: Route) => navigator.openAlone<Result>(route),
      backTo: (name: string) => navigator.backTo(name),
      /** The page of a name in the module's route table. */
      routeOf: (name: string, args?: unknown) => routes!(name, args),
      leaveModule: () => navigator.leave(),
    }),
    [navigator, scope, routes],
  )
}

/** The same view in new elements: React passes over those that it has drawn before. */
function renewed(view: ReactNode): ReactNode {
  if (Array.isArray(view)) return view.map(renewed)
  if (!isValidElement<Record<string, ReactNode>>(view)) return view
  const { children, ...others } = view.props
  const views = Object.entries(others).filter(([, prop]) => isValidElement(prop))
  const props = Object.fromEntries(views.map(([name, prop]) => [name, renewed(prop)]))
  return cloneElement(view, props, ...[children].flat().map(renewed))
}
