import { type ReactNode, useContext, useLayoutEffect, useRef } from 'react'
import { MapContext } from './MapView'
import type { LatLng } from './mapObjects'

/**
 * A view that stands centred above a place of the surrounding `MapView`. Its buttons take taps; the rest
 * leaves them to the map, of which little else may be in sight.
 */
export function InfoWindow({
  at,
  gap,
  hiddenByTouch = false,
  children,
}: {
  /** A position, or the id of a marker to follow, through its glides too. */
  at: LatLng | string
  /** Pixels between the position and the window's lower edge. */
  gap: number
  /** Out of sight while a finger is on the map. */
  hiddenByTouch?: boolean
  children: ReactNode
}) {
  const map = useContext(MapContext)
  const box = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    return map?.follow(() => {
      const position = typeof at === 'string' ? map.markerPosition(at) : at
      const { style } = box.current!
      style.display = position ? '' : 'none'
      if (!position) return
      const { x, y } = map.screenPoint(position)
      style.transform = `translate(${x}px, ${y - gap}px) translate(-50%, -100%)`
    })
  }, [map, at, gap])
  if (!map) return null
  return (
    <div
      ref={box}
      className={`pointer-events-none absolute top-0 left-0 w-max will-change-transform [&_button]:pointer-events-auto ${hiddenByTouch ? 'group-data-touching/map:invisible' : ''}`}
    >
      {children}
    </div>
  )
}
