/*
 * Draws a marker as an image whose position is written to its style by a listener on the map's
 * controller, outside React's rendering. The `data-marker` id lets `MapView` find the image and
 * compare a tap with its bounds, as the image takes no pointer events itself.
 */
import { useContext, useLayoutEffect, useRef } from 'react'
import { MapContext } from './mapContext'
import type { MapMarker } from './mapObjects'
import { plainPicture } from './plainPicture'

/** An element over the map: a step of its glide moves this element and nothing else. */
export function MovingMarker({ marker }: { marker: MapMarker }) {
  const map = useContext(MapContext)
  const image = useRef<HTMLImageElement>(null)
  const { id, picture = plainPicture } = marker
  // A new marker object with the same id keeps the listener.
  useLayoutEffect(
    () =>
      map.follow(() => {
        image.current!.style.transform = map.markerTransform(id) ?? ''
      }),
    [map, id],
  )
  return (
    <img
      ref={image}
      data-marker={id}
      src={picture.source}
      width={picture.width}
      alt=""
      className="pointer-events-none absolute top-0 left-0 max-w-none origin-top-left will-change-transform"
      onError={event => {
        event.currentTarget.src = plainPicture.source
      }}
    />
  )
}
