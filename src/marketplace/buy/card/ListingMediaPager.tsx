import { useRef } from 'react'
import { CarouselDots } from '../../../widgets/carousel/CarouselDots'
import incompleteListing from '../../assets/images/incomplete_listing_image_bg.svg'
import { ListingMediaTile } from './ListingMediaTile'
import type { CarousalMediaItem } from './listingMedia'
import { useInViewTimer } from './useInViewTimer'

const TURN_MS = 5000

type ListingMediaPagerProps = {
  media: CarousalMediaItem[]
  slide: number
  onSlide: (slide: number) => void
  onTap: () => void
}

/**
 * The pictures of a truck, which turn by themselves. The browser alone scrolls them, as there are many on
 * a page. Each has round corners of its own: a round frame around what scrolls would make the whole page
 * stutter under a finger that starts here.
 */
export function ListingMediaPager({ media, slide, onSlide, onTap }: ListingMediaPagerProps) {
  const strip = useRef<HTMLDivElement>(null)
  useInViewTimer(strip, 0.5, TURN_MS, () => {
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
    const { clientWidth } = strip.current!
    const next = (slide + 1) % media.length
    strip.current!.scrollTo({ left: next * clientWidth, behavior: 'smooth' })
    return 'again'
  })
  return (
    <div className="relative h-200">
      <div
        ref={strip}
        className="no-scrollbar flex h-full snap-x snap-mandatory overflow-x-auto overscroll-x-contain"
        onScroll={({ currentTarget: { scrollLeft, clientWidth } }) => {
          const shown = Math.round(scrollLeft / clientWidth)
          if (shown !== slide) onSlide(shown)
        }}
      >
        {media.length === 0 && (
          <img
            src={incompleteListing}
            alt="No photos"
            className="size-full rounded-t-[11px] object-cover"
          />
        )}
        {media.map((item, i) => (
          <button
            key={item.url}
            type="button"
            tabIndex={-1}
            aria-hidden
            className="h-full w-full shrink-0 snap-start snap-always *:rounded-t-[11px]"
            onClick={onTap}
          >
            {Math.abs(i - slide) < 2 && <ListingMediaTile {...item} />}
          </button>
        ))}
      </div>
      {media.length > 1 && <CarouselDots index={slide} count={media.length} />}
    </div>
  )
}
