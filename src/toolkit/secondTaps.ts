/** So long after the answer to a tap has come in sight, the second one of a double tap may follow. */
const DOUBLE_TAP_MS = 600
/** Farther apart, two taps are meant for two places. */
const FINGERTIP = 32

type Tap = {
  x: number
  y: number
  /** When the finger came down. A busy phone tells of it late. */
  time: number
  hit: Element | null
  meaning: string
  /** Until then the second one may come. */
  until: number
}

/**
 * The second tap of a double tap reaches only what the first one hit. What has come into its place
 * meanwhile, or means something else by now, nobody has read yet. Scrolling is free at once.
 */
export function dropSecondTaps(): void {
  let first: Tap | undefined
  let tap: Tap | undefined
  let isDropped = false
  const cover = document.createElement('div')
  cover.className = 'fixed z-50 size-64 -translate-1/2 rounded-full'

  const isMisplaced = () =>
    tap !== undefined &&
    first !== undefined &&
    tap.time < first.until &&
    Math.hypot(tap.x - first.x, tap.y - first.y) < FINGERTIP &&
    !isStillThere(first)
  const onFinger = (event: PointerEvent) => {
    if (!event.isPrimary) return
    tap = tapOf(event)
    isDropped = isMisplaced()
    if (isDropped) drop(event)
  }
  const onClick = (event: MouseEvent) => {
    if (event.detail === 0 || !tap) return // a key, or a label that hands its tap on to its field
    if (isDropped || isMisplaced()) {
      first!.until = Math.max(first!.until, tap.time + DOUBLE_TAP_MS / 2) // an impatient finger goes on
      return drop(event)
    }
    cover.remove()
    first = tap
    tap = undefined
    void follow(first, (event as PointerEvent).pointerType === 'mouse')
  }
  const onDoubleClick = (event: MouseEvent) => tap && drop(event)
  /** A mouse, which can tell, finds the place covered. */
  const follow = async (followed: Tap, isMouse: boolean) => {
    await nextFrame()
    await nextFrame() // by now the one before is drawn, however long that took
    followed.until = performance.now() + DOUBLE_TAP_MS
    while (isMouse && followed === first && performance.now() < followed.until) {
      if (!isStillThere(followed)) {
        Object.assign(cover.style, { left: `${followed.x}px`, top: `${followed.y}px` })
        document.body.append(cover)
      }
      await nextFrame()
    }
    if (followed === first) cover.remove()
  }

  const options = { capture: true }
  addEventListener('pointerdown', onFinger, options)
  addEventListener('click', onClick, options)
  addEventListener('dblclick', onDoubleClick, options)
}

function drop(event: Event): void {
  event.preventDefault()
  event.stopImmediatePropagation()
}

function tapOf({ clientX: x, clientY: y, timeStamp: time }: PointerEvent): Tap {
  const hit = controlAt(x, y)
  return { x, y, time, hit, meaning: meaningOf(hit), until: Infinity }
}

function isStillThere({ x, y, hit, meaning }: Tap): boolean {
  return controlAt(x, y) === hit && meaningOf(hit) === meaning
}

const CONTROLS = 'button, a, label'

function controlAt(x: number, y: number): Element | null {
  const hit = document.elementFromPoint(x, y)
  return hit?.closest(CONTROLS) ?? hit
}

const STATES = ['aria-label', 'aria-pressed', 'aria-checked', 'aria-expanded', 'href']

/** A control that is used anew for something else says so, or leads elsewhere. */
function meaningOf(control: Element | null): string {
  if (!control?.matches(CONTROLS)) return ''
  const field = control.querySelector('input')
  const states = STATES.map(name => control.getAttribute(name))
  return [control.textContent, field?.checked, ...states].join()
}

const nextFrame = () => new Promise(requestAnimationFrame)
