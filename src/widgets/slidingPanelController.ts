import { followPull } from './followPull'

/** A release faster than this goes where the finger went, a slower one to the nearer end. Pixels a second. */
const FLICK_SPEED = 365
const MOVE_MS = 300

export type PanelState = 'OPEN' | 'CLOSED'

type PanelNotices = {
  /** The panel has come to an end and no finger holds it. */
  onEnd: (end: PanelState) => void
  /** The content of the open panel was scrolled and has come to rest. */
  onScrolled: () => void
}

/** Holds the panel. */
type Finger = {
  /** The scroll offset at which it took the panel. */
  from: number
  /** Where it had the panel in the last moments. */
  pulls: { offset: number; time: number }[]
}

/** Code takes the panel there. A finger that only taps stops it for a moment. */
type Move = { to: number; stop: () => void }

/**
 * Moves a panel and tells where it is: 0 is collapsed, 1 open. Does nothing while no panel is shown.
 *
 * The panel lies in a scroll container, below an empty stretch as long as its way. A finger scrolls that
 * stretch away, then the content, and the browser lets go at one of two snap points. Code sets the scroll
 * offset.
 */
export class SlidingPanelController {
  #restPosition = 0
  #rests = false
  #scroller?: HTMLElement
  #position = 0
  /** How far the content of the open panel is scrolled. */
  #scrolled = 0
  #toldScrolled = 0
  /** The scroll offset that code has set. Any other is the owner's doing. */
  #placedAt = 0
  /** The owner moved it last, so it must not stay between its ends. */
  #pulled = false
  /** The length of the panel's way when the scroll offset was last known. */
  #knownWay = 0
  #finger?: Finger
  #move?: Move
  #waiting = 0
  #atEnd?: PanelState
  #notices: PanelNotices = { onEnd: () => {}, onScrolled: () => {} }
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

  /** To where the panel lies while the owner looks at what is behind it. */
  rest(): Promise<void> {
    const moved = this.#moveTo(this.#restPosition, easeOut)
    this.#rests = true
    return moved
  }

  animatePanelToPosition(position: number): Promise<void> {
    return this.#moveTo(Math.min(1, Math.max(0, position)), linear)
  }

  /** Shows the content from its beginning. */
  scrollToStart(): void {
    this.#scrolled = 0
    this.#place(this.#position)
  }

  /**
   * The content has grown by so many pixels above what the owner reads, or shrunk. That stays where it is:
   * where the content has nothing more to show above it, the panel comes down.
   */
  keepInSight(grownBy: number): void {
    if (this.#scrolled === 0 && grownBy >= 0) return
    const scrolled = this.#scrolled + grownBy
    this.#scrolled = Math.max(0, scrolled)
    let position = this.#position
    if (scrolled < 0) {
      position = Math.max(0, position + scrolled / this.#way.offsetHeight)
      this.#pulled = false // or it would go on to an end
      this.#scroller!.style.scrollSnapType = 'none'
    }
    this.#place(position)
    // The browser scrolls no further than to the end.
    if (position === 1) this.#scrolled = Math.max(0, this.#placedAt - this.#knownWay)
  }

  /** Hears every move. */
  subscribe = (listener: (position: number) => void): (() => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  get restPosition(): number {
    return this.#restPosition
  }

  /** For the panel itself, when its heights have changed. A panel that rests goes on resting. */
  set restPosition(position: number) {
    this.#restPosition = position
    if (!this.#rests || !this.#scroller) return
    if (!this.#move) {
      this.#scroller.style.scrollSnapType = 'none' // or the browser takes it to an end
      this.#place(position)
    } else void this.rest()
  }

  /** For the panel itself. */
  attach(scroller: HTMLElement, initial: PanelState, notices: PanelNotices) {
    this.#scroller = scroller
    this.#atEnd = initial
    this.#notices = notices
    this.#finger = undefined
    this.#move = undefined
    this.#rests = false
    this.#pulled = false
    this.#scrolled = 0
    this.#place(initial === 'OPEN' ? 1 : 0)
    const resized = new ResizeObserver(this.#onResized)
    resized.observe(this.#way)
    const { signal, abort } = abortable()
    scroller.addEventListener('scroll', this.#onScroll, { signal, passive: true })
    scroller.addEventListener('touchstart', this.#onTouchStart, { signal, passive: true })
    scroller.addEventListener('touchend', this.#onTouchEnd, { signal, passive: true })
    scroller.addEventListener('touchcancel', this.#onTouchEnd, { signal, passive: true })
    return () => {
      abort()
      resized.disconnect()
      this.#move?.stop()
      this.#scroller = undefined
    }
  }

  /** For the panel itself: lets a mouse do what a finger does. */
  acceptMouse() {
    const { signal, abort } = abortable()
    this.#scroller!.addEventListener('wheel', this.#onWheel, { signal, passive: false })
    this.#scroller!.addEventListener('pointerdown', this.#onPress, { signal })
    this.#scroller!.addEventListener('dragstart', event => event.preventDefault(), { signal })
    return abort
  }

  get #way() {
    return this.#scroller!.firstElementChild as HTMLElement
  }

  #moveTo(position: number, curve: (part: number) => number): Promise<void> {
    this.#letStand()
    this.#pulled = false
    const scroller = this.#scroller
    const from = this.#position
    if (!scroller || from === position) return Promise.resolve()
    this.#scrolled = 0
    scroller.style.scrollSnapType = 'none'
    scroller.style.overflowY = 'hidden' // ends a fling
    const started = performance.now()
    return new Promise(done => {
      const step = (now: number) => {
        const part = Math.max(0, now - started) / MOVE_MS
        if (part < 1) {
          frame = requestAnimationFrame(step)
          return this.#place(from + (position - from) * curve(part))
        }
        this.#letStand()
        this.#place(position)
      }
      let frame = requestAnimationFrame(step)
      const stop = () => {
        cancelAnimationFrame(frame)
        scroller.style.overflowY = ''
        done()
      }
      this.#move = { to: position, stop }
    })
  }

  /** Code moves it no further. */
  #letStand() {
    this.#rests = false
    this.#move?.stop()
    this.#move = undefined
  }

  #place(position: number) {
    const scroller = this.#scroller
    if (!scroller) return // the page was left during a pull
    this.#knownWay = this.#way.offsetHeight
    scroller.scrollTop = position * this.#knownWay + this.#scrolled
    this.#placedAt = scroller.scrollTop
    this.#show(position)
  }

  /** Without snapping, or the browser takes the panel to an end, and a list from its end back to its start. */
  #onResized = () => {
    const { style } = this.#scroller!
    const hasWay = this.#way.offsetHeight > 0
    if (hasWay && this.#position < 1) this.#scrolled = 0 // without a way, even a closed panel scrolls
    style.scrollSnapType = 'none'
    this.#place(this.#position)
    if (this.#scrolled > 0) style.scrollSnapType = 'none'
  }

  #onScroll = () => {
    const scroller = this.#scroller!
    const offset = scroller.scrollTop
    const way = this.#way.offsetHeight
    if (offset === this.#placedAt) return
    if (this.#move && !this.#finger) return // the rest of a fling that code has ended
    if (way !== this.#knownWay) return this.#onResized() // new heights made the browser snap
    this.#placedAt = Number.NaN
    this.#pulled = true
    this.#scrolled = Math.max(0, offset - way)
    this.#letStand()
    if (way === 0) return
    scroller.style.scrollSnapType = ''
    if (this.#finger) this.#aim(this.#finger, offset, way)
    this.#show(way - offset < 0.5 ? 1 : offset < 0.5 ? 0 : offset / way)
    this.#goOnAfter(12)
  }

  /** A busy browser may forget a panel between its ends. Frames, not time, tell that nothing moves. */
  #goOnAfter(frames: number) {
    cancelAnimationFrame(this.#waiting)
    this.#waiting = requestAnimationFrame(() => {
      if (!this.#pulled || this.#finger || this.#move) return
      if (frames > 0) this.#goOnAfter(frames - 1)
      else if (this.#position === 1) this.#tellScrolled()
      else void this.#moveTo(this.#position > 0.5 ? 1 : 0, easeOut)
    })
  }

  #tellScrolled() {
    if (this.#scrolled === this.#toldScrolled) return
    this.#toldScrolled = this.#scrolled
    this.#notices.onScrolled()
  }

  /** The browser lets even a slow pull choose the end. So it finds only the nearer one meanwhile. */
  #aim(finger: Finger, offset: number, way: number) {
    const time = frameTime()
    finger.pulls = [...finger.pulls.filter(pull => time - pull.time < 100), { offset, time }]
    const [first] = finger.pulls
    const speed = Math.abs((offset - first!.offset) / (time - first!.time)) * 1000
    const slow = speed < FLICK_SPEED && offset < way // a single pull has no speed
    this.#snapTo({ closed: !slow || offset <= way / 2, open: !slow || offset > way / 2 })
  }

  #snapTo({ closed, open }: { closed: boolean; open: boolean }) {
    const content = this.#way.nextElementSibling as HTMLElement
    this.#way.style.scrollSnapAlign = closed ? '' : 'none'
    content.style.scrollSnapAlign = open ? '' : 'none'
  }

  #onTouchStart = () => {
    // The first pixels of a touch don't scroll yet.
    this.#finger = { from: this.#scroller!.scrollTop, pulls: [] }
    this.#move?.stop()
  }

  #onTouchEnd = (event: TouchEvent) => {
    const finger = this.#finger
    if (event.touches.length > 0 || !finger) return
    this.#finger = undefined
    if (this.#move)
      void this.#moveTo(this.#move.to, easeOut) // it was only a tap
    else if (this.#opensAfter(finger))
      void this.#moveTo(1, easeOut) // or a hard flick runs on into the list
    else this.#settle()
    this.#goOnAfter(12)
  }

  #opensAfter({ from, pulls }: Finger): boolean {
    const before = pulls.length > 1 ? pulls[0]!.offset : from
    const rises = this.#scroller!.scrollTop > before
    return rises && this.#position > 0.5 && this.#position < 1
  }

  /** One notch opens or closes the panel. */
  #onWheel = (event: WheelEvent) => {
    const end = event.deltaY > 0 ? 1 : 0
    const scrolls = this.#position === 1 && (end === 1 || this.#scrolled > 0)
    if (event.deltaY === 0 || scrolls) return
    event.preventDefault()
    if (this.#move?.to !== end) void this.#moveTo(end, easeOut)
  }

  #onPress = (press: PointerEvent) => {
    const scroller = this.#scroller!
    const way = this.#way.offsetHeight
    const start = scroller.scrollTop
    if (press.pointerType !== 'mouse' || press.button !== 0 || way === 0) return
    followPull(press, scroller, {
      onPull: up => {
        this.#finger ??= { from: start, pulls: [] }
        this.#letStand()
        scroller.style.scrollSnapType = 'none'
        this.#scrolled = Math.max(0, start + up - way)
        this.#place(Math.min(1, Math.max(0, (start + up) / way)))
      },
      onRelease: speed => {
        this.#finger = undefined
        this.#settle()
        const opens = Math.abs(speed) < FLICK_SPEED ? this.#position > 0.5 : speed > 0
        if (this.#position < 1) void this.#moveTo(opens ? 1 : 0, easeOut)
        else this.#tellScrolled()
      },
    })
  }

  #show(position: number) {
    const moved = position !== this.#position
    this.#position = position
    if (position < 1) this.#toldScrolled = 0
    if (moved) for (const listener of this.#listeners) listener(position)
    this.#settle()
  }

  #settle() {
    if (!this.#scroller || this.#finger || this.#move) return
    const end = this.#position === 1 ? 'OPEN' : this.#position === 0 ? 'CLOSED' : undefined
    const arrived = end && end !== this.#atEnd
    this.#atEnd = end
    if (!end) return
    this.#scroller.style.scrollSnapType = ''
    this.#snapTo({ closed: true, open: true })
    if (arrived) this.#notices.onEnd(end)
  }
}

const frameTime = () => Number(document.timeline.currentTime)
const linear = (part: number) => part
const easeOut = (part: number) => 1 - (1 - part) ** 3

function abortable() {
  const end = new AbortController()
  return { signal: end.signal, abort: () => end.abort() }
}
