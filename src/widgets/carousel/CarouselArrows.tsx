/*
 * Puts a previous and a next button at the sides of a carousel and reports the slide to turn to
 * through `onSlide`. A side that leads nowhere gets no button, and neither side gets one with
 * fewer than two slides.
 */
import { ChevronLeft, ChevronRight } from 'lucide-react'
import type { Turn } from './Carousel'

type CarouselArrowsProps = Turn & {
  /** Otherwise they are there for keyboards and screen readers only. */
  shown: boolean
}

export function CarouselArrows({ index, count, endless, onSlide, shown }: CarouselArrowsProps) {
  // `to` may lie just outside the slides and is wrapped on a click: with five slides, -1 becomes 4
  // and 5 becomes 0.
  const arrows = [
    { label: 'Previous slide', to: index - 1, side: 'left-0', Icon: ChevronLeft },
    { label: 'Next slide', to: index + 1, side: 'right-0', Icon: ChevronRight },
  ]
  return arrows
    .filter(({ to }) => count > 1 && (endless || (to >= 0 && to < count)))
    .map(({ label, to, side, Icon }) => (
      <button
        key={label}
        type="button"
        aria-label={label}
        className={`absolute inset-y-0 my-auto flex size-48 items-center justify-center ${side} ${shown ? '' : 'pointer-events-none opacity-0 focus-visible:opacity-100'}`}
        onClick={event => {
          event.stopPropagation() // a tap on the card around it does something else
          onSlide((to + count) % count)
        }}
      >
        <Icon className="floating size-28 rounded-full p-4" />
      </button>
    ))
}
