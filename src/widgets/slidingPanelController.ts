/** A release faster than this goes where the finger went; a slower one to the nearer end. Pixels a second. */
const FLICK_SPEED = 365
const MOVE_MS = 300

export type PanelState = 'OPEN' | 'CLOSED'
const nowhere = { offset: Number.NaN, time: Number.NaN }

type Curve = (part: number) => number

/**
 * Moves a panel and tells where it is: 0 is collapsed, 1 open. Does nothing while no panel is shown.
 *
 * The panel lies in a scroll container, behind an empty stretch as long as its way. The browser scrolls
 * that stretch away under a finger, then the content, and lets go at one of two snap points. Code moves
 * the panel by setting the scroll offset.
 */
export class SlidingPanelController {
  #scroller?: HTMLElement
  #position = 0
  /** How far the content of the open panel is scrolled. */
  #scrolled = 0
  /** Where code left the scroll offset; any other offset is the owner's doing. */
  #placedAt = 0
  #held = false
  #movingTo?: number
  #stopMoving = () => {}
  #last = nowhere
  #atEnd?: PanelState
  #reached: (state: PanelState) => void = () => {}
  #listeners = new Set<(position: number) => void>()

  get position(): number {
    return this.#position
  }

  get isPanelOpen(): boolean {
    return this.#position === 1
  }

  open(): Promise<void> {
    return this.#moveTo(1, easeOut)
  }

  close(): Promise<void> {
    return this.#moveTo(0, easeOut)
  }

  animatePanelToPosition(position: number): Promise<void> {
    return this.#moveTo(Math.min(1, Math.max(0, position)), part => part)
  }

  /** Hears every move. */
  subscribe(listener: (position: number) => void): () => void {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  /** For the panel itself. `reached` is told of an end once no finger holds the panel. */
  attach(scroller: HTMLElement, initial: PanelState, reached: (state: PanelState) => void) {
    this.#scroller = scroller
    this.#reached = reached
    this.#atEnd = initial
    this.#scrolled = 0
    this.#place(initial === 'OPEN' ? 1 : 0)
    const resized = new ResizeObserver(() => this.#place(this.#position))
    resized.observe(this.#way)
    const end = new AbortController()
    const options = { signal: end.signal, passive: true }
    scroller.addEventListener('scroll', this.#onScroll, options)
    scroller.addEventListener('touchstart', this.#hold, options)
    scroller.addEventListener('touchend', this.#letGo, options)
    scroller.addEventListener('touchcancel', this.#letGo, options)
    return () => {
      end.abort()
      resized.disconnect()
      this.#stopMoving()
      this.#scroller = undefined
    }
  }

  get #way() {
    return this.#scroller!.firstElementChild as HTMLElement
  }

  #moveTo(position: number, curve: Curve): Promise<void> {
    this.#stopMoving()
    const scroller = this.#scroller
    const from = this.#position
    if (!scroller || from === position) return Promise.resolve()
    this.#movingTo = position
    this.#scrolled = 0
    scroller.style.scrollSnapType = 'none'
    scroller.style.overflowY = 'hidden' // ends a fling
    const started = performance.now()
    return new Promise(done => {
      const step = (now: number) => {
        const part = Math.min(1, Math.max(0, now - started) / MOVE_MS)
        if (part < 1) {
          frame = requestAnimationFrame(step)
          return this.#place(from + (position - from) * curve(part))
        }
        this.#movingTo = undefined
        this.#place(position)
        this.#stopMoving()
      }
      let frame = requestAnimationFrame(step)
      this.#stopMoving = () => {
        cancelAnimationFrame(frame)
        scroller.style.overflowY = ''
        this.#stopMoving = () => {}
        done()
      }
    })
  }

  #place(position: number) {
    const scroller = this.#scroller!
    scroller.scrollTop = position * this.#way.offsetHeight + this.#scrolled
    this.#placedAt = scroller.scrollTop
    this.#show(position)
  }

  #onScroll = () => {
    const offset = this.#scroller!.scrollTop
    const way = this.#way.offsetHeight
    if (offset === this.#placedAt || way === 0) return
    this.#placedAt = Number.NaN
    this.#movingTo = undefined
    this.#scroller!.style.scrollSnapType = ''
    this.#scrolled = Math.max(0, offset - way)
    if (this.#held) this.#aim(offset, offset / way)
    this.#show(way - offset < 0.5 ? 1 : offset < 0.5 ? 0 : offset / way)
  }

  /** The browser follows a slow release, too; so it finds only the nearer end while the finger is slow. */
  #aim(offset: number, position: number) {
    const time = Number(document.timeline.currentTime)
    const speed = Math.abs((offset - this.#last.offset) / (time - this.#last.time)) * 1000
    this.#last = { offset, time }
    ;(window as any).sp ??= []; (window as any).sp.push([Math.round(offset), Math.round(speed)])
    const slow = speed < FLICK_SPEED && position < 1 // not for the first move, which has no speed
    this.#snapTo(!slow || position <= 0.5, !slow || position > 0.5)
  }

  #snapTo(closed: boolean, open: boolean) {
    this.#way.style.scrollSnapAlign = closed ? '' : 'none'
    const content = this.#way.nextElementSibling as HTMLElement
    content.style.scrollSnapAlign = open ? '' : 'none'
  }

  #hold = () => {
    this.#held = true
    this.#stopMoving()
    this.#last = nowhere
  }

  #letGo = (event: TouchEvent) => {
    if (event.touches.length > 0) return
    this.#held = false
    if (this.#movingTo !== undefined)
      void this.#moveTo(this.#movingTo, easeOut) // it was only a tap
    else this.#settle()
  }

  #show(position: number) {
    const moved = position !== this.#position
    this.#position = position
    if (moved) for (const listener of this.#listeners) listener(position)
    this.#settle()
  }

  #settle() {
    if (this.#held || this.#movingTo !== undefined) return
    const end = this.#position === 1 ? 'OPEN' : this.#position === 0 ? 'CLOSED' : undefined
    const arrived = end && end !== this.#atEnd
    this.#atEnd = end
    if (!end) return
    this.#scroller!.style.scrollSnapType = ''
    this.#snapTo(true, true)
    if (arrived) this.#reached(end)
  }
}

const easeOut: Curve = part => 1 - (1 - part) ** 3
