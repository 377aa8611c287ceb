import { type ReactNode, useLayoutEffect, useRef } from 'react'
import { showOverlay } from './overlay'

const FADE_MS = 200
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

/** A dark card over all pages. It makes way for the buttons of the page. Answers how to end it early. */
export function showToast(content: ReactNode, forMs: number, place: ToastPlace): () => void {
  return showOverlay(
    <ToastCard {...place} forMs={forMs}>
      {content}
    </ToastCard>,
    forMs,
  )
}

function ToastCard({
  edge,
  offset = 16,
  wide = false,
  forMs,
  children,
}: ToastPlace & { forMs: number; children: ReactNode }) {
  const card = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const clear = () => clearButtons(card.current!)
    clear()
    const pagesAtRest = setTimeout(clear, PAGES_AT_REST_MS)
    return () => clearTimeout(pagesAtRest)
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
        className={`regular-14 min-w-0 rounded-6 bg-ink px-16 py-10 text-white transition-[translate] ${wide ? 'grow' : ''}`}
        style={{ animation: `${fade}, ${fade} ${forMs - FADE_MS}ms reverse forwards` }}
      >
        {children}
      </div>
    </div>
  )
}

/** Moves a card to the nearest place where it covers no button, or at least none that is filled. */
function clearButtons(card: HTMLElement) {
  const { left, right, height } = card.getBoundingClientRect()
  const top = card.offsetParent!.getBoundingClientRect().top + card.offsetTop // before it moved
  for (const kind of ['.app-button', '.app-button-filled']) {
    const buttons = [...document.querySelectorAll(kind)]
      .filter(isSeen)
      .map(button => button.getBoundingClientRect())
      .filter(button => button.left < right && button.right > left)
    const ways = buttons
      .flatMap(button => [button.top - height - GAP, button.bottom + GAP])
      .concat(top)
      .filter(place => place >= GAP && place + height + GAP <= innerHeight)
      .filter(place => !buttons.some(({ top, bottom }) => top < place + height && bottom > place))
      .map(place => place - top)
      .sort((one, other) => Math.abs(one) - Math.abs(other))
    if (Math.abs(ways[0] ?? FARTHEST) >= FARTHEST) continue
    card.style.translate = `0 ${ways[0]}px`
    return
  }
}

function isSeen(element: Element): boolean {
  const { x, y, width, height } = element.getBoundingClientRect()
  return document.elementsFromPoint(x + width / 2, y + height / 2).includes(element)
}
