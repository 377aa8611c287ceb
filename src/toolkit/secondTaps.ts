import { SLOP } from './pressed'

/** So long after the answer to a tap has come in sight, the second one of a double tap may follow. */
const DOUBLE_TAP_MS = 600
/** What comes into the place later takes so long to be noticed: the finger may be on its way. */
const NOTICED_MS = 400
/** An impatient finger waits so long where it has tapped. */
const WAITING_MS = 5000
/** What has changed the page has come to rest by then. */
const MOVING_MS = 400
/** Farther apart, two taps are meant for two places. */
const FINGERTIP = 32

type Point = { x: number; y: number }

type Tap = Point & {
  /** When the finger came down. A busy phone tells of it late. */
  time: number
  hit: Sight
  /** What lay there when last looked at. */
  seen: Sight
  /** Until then, the owner can't have read what lies there now. */
  readAt: number
}

/** A control and what it means, or whatever else lies somewhere. */
type Sight = { view: Element | null; meaning: string }

/**
 * A second tap reaches only what the first one hit. What has come into its place meanwhile, or means
 * something else by now, takes no tap until it can have been read. Scrolling is free at once.
 */
export function dropSecondTaps(): void {
  let first: Tap | undefined
  let tap: Tap | undefined
  let isDropped = false
  const cover = document.createElement('div')
  cover.className = 'fixed z-50 size-64 -translate-1/2 rounded-full'

  const isMisplaced = (tap: Tap) => {
    if (!first || distance(tap, first) >= FINGERTIP) return false
    lookAgain(first)
    return isUnread(first, tap.time)
  }
  const onFinger = (event: PointerEvent) => {
    if (!event.isPrimary) return
    tap = tapOf(event)
    isDropped = isMisplaced(tap)
    if (isDropped) drop(event)
  }
  const onClick = (event: MouseEvent) => {
    if (event.detail === 0 || !tap) return // a key, or a label that hands its tap on to its field
    if (isDropped || isMisplaced(tap)) return drop(event)
    cover.remove()
    first = tap
    tap = undefined
    void follow(first, (event as PointerEvent).pointerType === 'mouse')
  }
  const onDoubleClick = (event: MouseEvent) => tap && drop(event)
  const onMove = ({ clientX: x, clientY: y }: PointerEvent) =>
    tap && distance(tap, { x, y }) > SLOP && forget()
  /** Who scrolls sees what comes. */
  const forget = () => {
    first = undefined
    cover.remove()
  }
  /** Looks what comes into a tapped place. A mouse, which can tell, finds it covered as long as it is new. */
  const follow = async (followed: Tap, isMouse: boolean) => {
    await nextFrame()
    await nextFrame() // by now the one before is drawn, however long that took
    const start = performance.now()
    followed.readAt = start + DOUBLE_TAP_MS
    Object.assign(cover.style, { left: `${followed.x}px`, top: `${followed.y}px` })
    let lookedAt = 0
    while (followed === first && performance.now() < start + WAITING_MS) {
      cover.remove()
      // A mouse sees only the cover, so its last look comes once the page is at rest, however late that is.
      if (isMoving(isMouse ? lookedAt : undefined)) {
        lookAgain(followed)
        lookedAt = performance.now()
      }
      if (isMouse && isUnread(followed, performance.now())) document.body.append(cover)
      await (isMouse ? nextFrame() : new Promise(resolve => setTimeout(resolve, 100)))
    }
    if (followed === first) forget()
  }

  new MutationObserver(() => {
    changedAt = performance.now()
  }).observe(document.body, {
    childList: true,
    characterData: true,
    attributeFilter: ['class', 'inert', ...STATES],
    subtree: true,
  })
  const options = { capture: true }
  addEventListener('pointerdown', onFinger, options)
  addEventListener('pointermove', onMove, options)
  addEventListener('wheel', forget, options)
  addEventListener('click', onClick, options)
  addEventListener('dblclick', onDoubleClick, options)
}

/** When the page last did. Looking is dear where something is animated, and only a change brings news. */
let changedAt = 0
const isMoving = (time = performance.now()) => time < changedAt + MOVING_MS

const distance = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y)

function drop(event: Event): void {
  event.preventDefault()
  event.stopImmediatePropagation()
}

function tapOf({ clientX: x, clientY: y, timeStamp: time }: PointerEvent): Tap {
  const hit = sightAt(x, y)
  return { x, y, time, hit, seen: hit, readAt: Infinity }
}

/** What is new in a tapped place takes its time to be read. */
function lookAgain(tap: Tap): void {
  const now = sightAt(tap.x, tap.y)
  if (isSame(now, tap.seen)) return
  tap.seen = now
  if (isMoving()) tap.readAt = Math.max(tap.readAt, performance.now() + NOTICED_MS)
}

/** Whether something else lies there than the tap has hit, and was too new to be read at `time`. */
const isUnread = ({ hit, seen, readAt }: Tap, time: number) => !isSame(seen, hit) && time < readAt

const isSame = (one: Sight, other: Sight) =>
  one.view === other.view && one.meaning === other.meaning

/** Turned or pulled as a whole: what a finger moves in them means the same as before. */
const DIALS = '[role=spinbutton], :has(> [role=slider])'
const CONTROLS = `button, a, label, ${DIALS}`

function sightAt(x: number, y: number): Sight {
  const hit = document.elementFromPoint(x, y)
  const control = hit?.closest(CONTROLS)
  return { view: control ?? hit, meaning: control ? meaningOf(control) : '' }
}

const STATES = ['aria-label', 'aria-pressed', 'aria-checked', 'aria-expanded', 'href']

/** A control that is used anew for something else shows it, says so, or leads elsewhere. */
function meaningOf(control: Element): string {
  if (control.matches(DIALS)) return ''
  const words = control.textContent.replace(/\d/g, '') // numbers run on by themselves
  const pictures = [...control.querySelectorAll('img')].map(({ src }) => src)
  const states = STATES.map(name => control.getAttribute(name))
  return [words, control.querySelector('input')?.checked, ...pictures, ...states].join()
}

const nextFrame = () => new Promise(requestAnimationFrame)
