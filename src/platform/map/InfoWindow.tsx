import { type ReactNode, useContext, useLayoutEffect, useRef } from 'react'
import { roomForWindow, type Size, windowPlace } from './freeArea'
import { MapContext } from './mapContext'
import type { LatLng } from './mapObjects'
import type { Area, Point } from './mercator'

/**
 * A view that stands centred above a place of the surrounding `MapView`. It stays in the map's free area:
 * near an edge it moves aside, and without room above the place it stands below. Its buttons take taps; the
 * rest leaves them to the map.
 *
 * CSS within it knows `--pointer`, how far from its left edge the place is, and `--room`, how high it may be.
 */
export function InfoWindow({
  at,
  gap,
  opensByTap = false,
  corner,
  hiddenByTouch = false,
  children,
}: {
  /** A position, or the id of a marker that moves, to follow it through its glides. */
  at: LatLng | string
  /** Pixels between the position and the window's edge. */
  gap: number
  /** Once it opens, the map moves until there is room for it above the place. */
  opensByTap?: boolean
  /** The lower left corner that something else covers: the map moves the place and its trucks out of there, too. */
  corner?: Size
  /** Out of sight while a finger is on the map. */
  hiddenByTouch?: boolean
  children: ReactNode
}) {
  const map = useContext(MapContext)
  const box = useRef<HTMLDivElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: room is made once, as the window opens
  useLayoutEffect(() => {
    const window = box.current!
    const size: Size = { width: 0, height: 0 }
    const positionNow = () => (typeof at === 'string' ? map.markerPosition(at) : at)
    const place = () => {
      const position = positionNow()
      placeWindow(window, size, map.freeArea, gap, position && map.screenPoint(position))
    }
    const unfollow = map.follow(place)
    const resized = new ResizeObserver(() => {
      const opens = size.height === 0
      Object.assign(size, { width: window.offsetWidth, height: window.offsetHeight })
      const position = positionNow()
      if (opens && opensByTap && position) map.makeRoom(position, gap + size.height, corner)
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
      data-window
      className={`group/window pointer-events-none absolute top-0 left-0 w-max max-w-full origin-top-left will-change-transform [&_button]:pointer-events-auto ${hiddenByTouch ? 'group-data-touching/map:invisible' : ''}`}
    >
      {children}
    </div>
  )
}

function placeWindow(window: HTMLElement, size: Size, area: Area, gap: number, point?: Point) {
  const { style, dataset } = window
  style.setProperty('--room', `${roomForWindow(area, gap)}px`)
  const place = point && windowPlace(area, point, size, gap)
  style.visibility = place ? '' : 'hidden'
  if (!place) return
  const { at, scale, side, pointer } = place
  dataset.side = side
  style.setProperty('--pointer', `${Math.round(pointer)}px`) // another value would restyle the window
  style.transform = `translate(${at.x - area.left}px, ${at.y - area.top}px) scale(${scale})`
}
