import { options } from 'preact'
import { createContext, type ReactNode } from 'react'
import { createRoot, type Root } from 'react-dom/client'
import { Navigator, NavigatorContext } from './navigator'
import { showPresses } from './pressed'
import { dropSecondTaps } from './secondTaps'

/** Prepares a module and gives its first view. The navigator has no pages until then. */
export type ModuleStart = (navigator: Navigator) => Promise<ReactNode>

/** What stands in for a view whose script is still to come, or didn't. */
type StandIns = {
  waiting: ReactNode
  /** `back` is given where no page is open yet that the owner could leave. */
  failed: (retry: () => void, back?: () => void) => ReactNode
}
export const StandInContext = createContext<StandIns>({ waiting: null, failed: () => null })

// Effects would wait for the next frame: who sees a screen may use it, and the host call it at once.
options.requestAnimationFrame = run => queueMicrotask(run)

type Surroundings = StandIns & { leave: () => void }

/** Shows one module at a time. A new start takes down the module before it, shown or still starting. */
export class ModuleHost {
  #root?: Root
  #navigator?: Navigator

  constructor(
    private readonly element: HTMLElement,
    private readonly surroundings: Surroundings,
  ) {
    showPresses(element)
    dropSecondTaps()
  }

  async open(start: ModuleStart): Promise<void> {
    this.close()
    const root = createRoot(this.element)
    const navigator = new Navigator(() => {
      this.close()
      this.surroundings.leave()
    })
    this.#root = root
    this.#navigator = navigator
    const show = (view: ReactNode) => {
      root.render(
        <StandInContext value={this.surroundings}>
          <NavigatorContext value={navigator}>{view}</NavigatorContext>
        </StandInContext>,
      )
    }
    show(this.surroundings.waiting)
    try {
      const view = await start(navigator)
      if (!navigator.closed.aborted) show(view)
    } catch (error) {
      if (navigator.closed.aborted) return
      reportError(error)
      const retry = () => void this.open(start)
      show(this.surroundings.failed(retry, () => navigator.back()))
    }
  }

  /** The phone's back key. */
  back(): void {
    this.#navigator?.back()
  }

  /** Draws the module anew, as after a change of the language. */
  redraw(): void {
    this.#navigator?.redraw()
  }

  close(): void {
    this.#navigator?.end()
    this.#root?.unmount()
    this.#root = undefined
    this.#navigator = undefined
  }
}
