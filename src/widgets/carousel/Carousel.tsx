import useEmblaCarousel from 'embla-carousel-react'
import {
  Children,
  isValidElement,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'
import { useWhileInSight } from '../useWhileInSight'
import { CarouselArrows } from './CarouselArrows'
import { CarouselDots } from './CarouselDots'

type CarouselProps = {
  /** What it shows, for a screen reader. */
  label: string
  /** The slide in sight, which the caller keeps. */
  index: number
  /** The owner, or the time, turned to another slide. */
  onSlide: (index: number) => void
  /** One slide each, as wide as the carousel. Keys keep them apart when one goes. */
  children: ReactNode
  arrows?: boolean
  dots?: boolean
  /** After the last slide the first one follows. */
  endless?: boolean
  /** Turns by itself after so long, while the owner sees it and has no finger on it. */
  autoplayMs?: number
  /** False where only the arrows turn it, as fingers do something else on the slides. */
  swipe?: boolean
  /** Its height, at least. */
  className?: string
}

export function Carousel({
  label,
  index,
  onSlide,
  children,
  arrows = false,
  dots = false,
  endless = false,
  autoplayMs,
  swipe = true,
  className = '',
}: CarouselProps) {
  const slides = Children.toArray(children)
  const [options] = useState({ startIndex: index, loop: endless, watchDrag: swipe })
  const [viewport, carousel] = useEmblaCarousel(options)
  const frame = useRef<HTMLElement>(null)
  const [held, setHeld] = useState(false)

  const onTurned = useEffectEvent(() => {
    const shown = carousel!.selectedScrollSnap()
    if (shown !== index) onSlide(shown)
  })
  useEffect(() => {
    carousel
      ?.on('select', () => onTurned())
      .on('reInit', () => onTurned())
      .on('pointerDown', () => setHeld(true))
      .on('pointerUp', () => setHeld(false))
  }, [carousel])
  useEffect(() => {
    if (carousel && carousel.selectedScrollSnap() !== index) carousel.scrollTo(index)
  }, [carousel, index])

  const turn = { index, count: slides.length, endless, onSlide }
  return (
    <section
      ref={frame}
      aria-roledescription="carousel"
      aria-label={label}
      className={`relative ${className}`}
    >
      <div ref={viewport} className="h-full touch-pan-y touch-pinch-zoom overflow-hidden">
        <div className="flex h-full">
          {slides.map((slide, i) => (
            <div
              key={isValidElement(slide) ? slide.key : i}
              role="group"
              aria-label={`${i + 1} of ${slides.length}`}
              inert={i !== index}
              className="w-full shrink-0"
            >
              {slide}
            </div>
          ))}
        </div>
      </div>
      {arrows && <CarouselArrows {...turn} />}
      {dots && slides.length > 1 && <CarouselDots index={index} count={slides.length} />}
      {autoplayMs && !held && slides.length > 1 && (
        <Autoplay key={index} frame={frame} afterMs={autoplayMs} {...turn} />
      )}
    </section>
  )
}

export type Turn = Pick<CarouselProps, 'index' | 'onSlide'> & { count: number; endless: boolean }

type AutoplayProps = Turn & { frame: React.RefObject<HTMLElement | null>; afterMs: number }

/** Starts anew with each slide. */
function Autoplay({ frame, afterMs, index, count, onSlide }: AutoplayProps) {
  useWhileInSight(frame, 0.5, () => {
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
    const turning = setTimeout(() => onSlide((index + 1) % count), afterMs)
    return () => clearTimeout(turning)
  })
  return null
}
