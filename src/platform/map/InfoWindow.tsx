import { type ReactNode, useContext, useLayoutEffect, useRef } from 'react'
import { MapContext } from './mapContext'
import type { LatLng } from './mapObjects'

/**
 * A view that stands centred above a place of the surrounding `MapView`. It stays in the map's free area:
 * near an edge it moves aside, and without room above the place it stands below. `--pointer` tells how far
 * from its left edge the place is. Its buttons take taps; the rest leaves them to the map.
 */
export function InfoWindow({
  at,
  gap,
  hiddenByTouch = false,
  children,
}: {
  /** A position, or the id of a marker that moves, to follow it through its glides. */
  at: LatLng | string
  /** Pixels between the position and the window's edge. */
  gap: number
  /** Out of sight while a finger is on the map. */
  hiddenByTouch?: boolean
  children: ReactNode
}) {
  const map = useContext(MapContext)
  const box = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const window = box.current!
    const size = { width: 0, height: 0 }
    const place = () => {
      const position = typeof at === 'string' ? map.markerPosition(at) : at
      const { left, top, right, bottom } = map.freeArea
      const { x, y } = position ? map.screenPoint(position) : { x: -1, y: -1 }
      const isSeen = x >= left && x <= right && y >= top && y <= bottom
      const { style, dataset } = window
      style.visibility = isSeen ? '' : 'hidden'
      if (!isSeen) return
      const aside = Math.max(left, Math.min(right - size.width, x - size.width / 2))
      const above = y - gap - size.height
      const isBelow = above < top && y + gap + size.height <= bottom
      const down = isBelow ? y + gap : Math.max(top, above)
      dataset.side = isBelow ? 'below' : 'above'
      style.setProperty('--pointer', `${x - aside}px`)
      style.transform = `translate(${aside - left}px, ${down - top}px)`
    }
    const unfollow = map.follow(place)
    const resized = new ResizeObserver(() => {
      Object.assign(size, { width: window.offsetWidth, height: window.offsetHeight })
      place()
    })
    resized.observe(window)
    return () => {
      unfollow()
      resized.disconnect()
    }
  }, [map, at, gap])
  return (
    <div
      ref={box}
      className={`group/window pointer-events-none absolute top-0 left-0 w-max max-w-full will-change-transform [&_button]:pointer-events-auto ${hiddenByTouch ? 'group-data-touching/map:invisible' : ''}`}
    >
      {children}
    </div>
  )
}
