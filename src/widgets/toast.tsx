import { type ReactNode, useEffect, useRef } from 'react'
import { showOverlay } from './overlay'

const FADE_MS = 200
/** Then it has been read, and makes way for what the next tap opens. */
const READ_MS = 1000
/** By then a page that opens or closes has come to rest. */
const PAGES_AT_REST_MS = 300
const GAP = 8
const FARTHEST = 120

type ToastPlace = {
  edge: 'top' | 'bottom' | 'middle'
  /** Pixels from that edge. */
  offset?: number
  /** Leaves no room beside it. */
  wide?: boolean
}

/**
 * A dark card over all pages. It makes way for the buttons of the page, and once it has been read, a tap
 * ends it. Answers how to end it early.
 */
export function showToast(content: ReactNode, forMs: number, place: ToastPlace): () => void {
  const end = showOverlay(
    <ToastCard {...place} forMs={forMs} onRead={() => end()}>
      {content}
    </ToastCard>,
    forMs,
  )
  return end
}

function ToastCard({
  edge,
  offset = 16,
  wide = false,
  forMs,
  onRead,
  children,
}: ToastPlace & { forMs: number; onRead: () => void; children: ReactNode }) {
  const card = useRef<HTMLDivElement>(null)
  // By then the page shows what the same tap has changed.
  // biome-ignore lint/correctness/useExhaustiveDependencies: a message is shown once
  useEffect(() => {
    const own = card.current!
    shown.add(own)
    makeWay(own)
    const pagesAtRest = setTimeout(() => {
      own.style.transition = 'translate 150ms'
      makeWay(own)
    }, PAGES_AT_REST_MS)
    const read = setTimeout(() => addEventListener('click', onRead, true), READ_MS)
    return () => {
      clearTimeout(read)
      removeEventListener('click', onRead, true)
      shown.delete(own)
      clearTimeout(pagesAtRest)
    }
  }, [])
  const fade = `appear ${FADE_MS}ms`
  return (
    <div
      className="absolute inset-x-16 flex justify-center"
      style={edge === 'middle' ? { inset: 16, alignItems: 'center' } : { [edge]: offset }}
    >
      <div
        ref={card}
        role="alert"
        className={`regular-14 min-w-0 rounded-6 bg-ink px-16 py-10 text-white ${wide ? 'grow' : ''}`}
        style={{ animation: `${fade}, ${fade} ${forMs - FADE_MS}ms reverse forwards` }}
      >
        {children}
      </div>
    </div>
  )
}

/** The cards in sight, the earliest first. */
const shown = new Set<HTMLElement>()

/** Moves a card to the nearest place where it covers no earlier one and no button, or at least none that is filled. */
function makeWay(card: HTMLElement) {
  const { left, right, height } = card.getBoundingClientRect()
  const top = card.offsetParent!.getBoundingClientRect().top + card.offsetTop // before it moved
  const earlier = [...shown].slice(0, [...shown].indexOf(card))
  const farthest = earlier.reduce((sum, { offsetHeight }) => sum + offsetHeight + GAP, FARTHEST)
  for (const kind of ['.app-button', '.app-button-filled']) {
    const buttons = [...document.querySelectorAll(kind)].filter(isSeen)
    const taken = [...buttons, ...earlier]
      .map(element => element.getBoundingClientRect())
      .filter(other => other.left < right && other.right > left)
    const ways = taken
      .flatMap(other => [other.top - height - GAP, other.bottom + GAP])
      .concat(top)
      .filter(place => place >= GAP && place + height + GAP <= innerHeight)
      .filter(place => !taken.some(({ top, bottom }) => top < place + height && bottom > place))
      .map(place => place - top)
      .sort((one, other) => Math.abs(one) - Math.abs(other))
    if (Math.abs(ways[0] ?? farthest) >= farthest) continue
    card.style.translate = `0 ${ways[0]}px`
    return
  }
}

function isSeen(element: Element): boolean {
  const { x, y, width, height } = element.getBoundingClientRect()
  return document.elementsFromPoint(x + width / 2, y + height / 2).includes(element)
}
