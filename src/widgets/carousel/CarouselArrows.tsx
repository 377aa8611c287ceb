import { ChevronLeft, ChevronRight } from 'lucide-react'
import type { Turn } from './Carousel'

export function CarouselArrows({ index, count, endless, onSlide }: Turn) {
  const look =
    'absolute inset-y-0 my-auto flex size-48 items-center justify-center *:size-28 *:rounded-full *:bg-white *:p-4 *:shadow-[0_1px_4px_rgb(0_0_0/30%)]'
  return (
    <>
      {(index > 0 || (endless && count > 1)) && (
        <button
          type="button"
          aria-label="Previous"
          className={`left-0 ${look}`}
          onClick={() => onSlide((index + count - 1) % count)}
        >
          <ChevronLeft />
        </button>
      )}
      {(index + 1 < count || (endless && count > 1)) && (
        <button
          type="button"
          aria-label="Next"
          className={`right-0 ${look}`}
          onClick={() => onSlide((index + 1) % count)}
        >
          <ChevronRight />
        </button>
      )}
    </>
  )
}
