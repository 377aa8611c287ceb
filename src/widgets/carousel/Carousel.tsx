import useEmblaCarousel from 'embla-carousel-react'
import {
  Children,
  isValidElement,
  type ReactElement,
  type ReactNode,
  type RefObject,
  useEffect,
  useEffectEvent,
  useRef,
  useState,
} from 'react'
import { useWhileInSight } from '../useWhileInSight'
import { CarouselArrows } from './CarouselArrows'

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
  /** After the last slide the first one follows. */
  endless?: boolean
  /** Turns by itself after so long, while the owner sees it and has no finger on it. */
  autoplayMs?: number
  /** False where only the arrows turn it, as fingers do something else on the slides. */
  swipe?: boolean
  /** Its height, for slides that have none of their own. */
  className?: string
}

export function Carousel({
  label,
  index,
  onSlide,
  children,
  arrows = false,
  endless = false,
  autoplayMs,
  swipe = true,
  className = '',
}: CarouselProps) {
  const slides = Children.toArray(children).filter(isValidElement)
  const count = slides.length
  const reached = useReached(slides, index, endless)
  const frame = useRef<HTMLElement>(null)
  const [options] = useState({ startIndex: index, loop: endless, watchDrag: swipe })
  const [viewport, carousel] = useEmblaCarousel(options)
  const [held, setHeld] = useState(false)

  const onTurned = useEffectEvent(() => {
    const shown = carousel!.selectedScrollSnap()
    if (shown !== index) onSlide(shown)
  })
  useEffect(() => {
    const turned = () => onTurned()
    const hold = () => setHeld(true)
    const letGo = () => setHeld(false)
    carousel?.on('select', turned).on('pointerDown', hold).on('pointerUp', letGo)
    return () =>
      void carousel?.off('select', turned).off('pointerDown', hold).off('pointerUp', letGo)
  }, [carousel])
  useEffect(() => {
    if (carousel && carousel.selectedScrollSnap() !== index) carousel.scrollTo(index)
  }, [carousel, index])

  const turn: Turn = { index, count, endless, onSlide }
  return (
    <section
      ref={frame}
      aria-roledescription="carousel"
      aria-label={label}
      className={`relative ${className}`}
    >
      <div ref={viewport} className="h-full touch-pan-y touch-pinch-zoom overflow-clip">
        <div className="flex h-full">
          {slides.map((slide, i) => (
            <div
              key={slide.key}
              role="group"
              aria-label={`${i + 1} of ${count}`}
              inert={i !== index}
              className="w-full shrink-0"
            >
              {reached.has(slide.key) && slide}
            </div>
          ))}
        </div>
      </div>
      <CarouselArrows shown={arrows} {...turn} />
      {autoplayMs && count > 1 && !held && (
        <Autoplay key={index} frame={frame} afterMs={autoplayMs} {...turn} />
      )}
    </section>
  )
}

/** The slides that the owner has come near to. Others would load their pictures for nothing. */
function useReached(slides: ReactElement[], index: number, endless: boolean): ReadonlySet<unknown> {
  const [reached, setReached] = useState<ReadonlySet<unknown>>(new Set())
  const near = slides.filter((_, i) => {
    const distance = Math.abs(i - index)
    return distance <= 1 || (endless && distance === slides.length - 1)
  })
  if (near.some(({ key }) => !reached.has(key)))
    setReached(new Set([...reached, ...near.map(({ key }) => key)]))
  return reached
}

export type Turn = Pick<CarouselProps, 'index' | 'onSlide'> & { count: number; endless: boolean }

type AutoplayProps = Turn & { frame: RefObject<HTMLElement | null>; afterMs: number }

/** Made anew with each slide, so that each is seen for the whole time. */
function Autoplay({ frame, afterMs, index, count, onSlide }: AutoplayProps) {
  useWhileInSight(frame, 0.5, () => {
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
    const turning = setTimeout(() => onSlide((index + 1) % count), afterMs)
    return () => clearTimeout(turning)
  })
  return null
}
