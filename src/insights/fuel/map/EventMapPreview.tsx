/*
 * Shows a still picture of the map in a button, with marker and label laid over it as elements of
 * the page. The picture is asked for when the button comes into sight; until it is there the
 * marker stands on a plain background, and a tap works all the same. A tap first reports the
 * server's event and then pushes the page with the movable map.
 */
import { type RefObject, useRef, useState } from 'react'
import type { LatLng } from '../../../platform/map/mapObjects'
import { worldPoint } from '../../../platform/map/mercator'
import { plainPicture } from '../../../platform/map/plainPicture'
import { lateScreen } from '../../../toolkit/lateScreen'
import { useNavigator } from '../../../toolkit/navigator'
import { useWhileInSight } from '../../../widgets/useWhileInSight'
import type { PageAnalyticsEvent } from '../api/reportPage'
import { FuelGuardTracker } from '../fuelTracker'
import type { EventMapPageProps } from './EventMapPage'
import { takeMapPicture } from './eventPictures'
import { EVENT_ZOOM } from './eventPosition'

const EventMapPage = lateScreen(async () => (await import('./EventMapPage')).EventMapPage)

/**
 * In pixels, and the same height at which eventPictures draws its map. Object-cover therefore cuts
 * only the sides and does not scale, which keeps the marker on its place; the two heights have to
 * change together.
 */
const HEIGHT = 180
/** Degrees by which the map's middle lies north of the event, to leave room for its label. */
const NORTH = 0.01

type EventMapPreviewProps = EventMapPageProps & {
  label?: string
  /** What a tap tells. */
  event: PageAnalyticsEvent | null
}

/** A picture of the map around an event. A tap opens the map itself. */
export function EventMapPreview({ position, label, event, card }: EventMapPreviewProps) {
  const navigator = useNavigator()
  const box = useRef<HTMLButtonElement>(null)
  // Capped at the pole: an event at 89.995 would otherwise put the middle at 90.005.
  const middle = { ...position, lat: Math.min(90, position.lat + NORTH) }
  const picture = useMapPicture(box, middle)
  // How many pixels the event lies below the picture's middle. The marker's foot goes to HEIGHT /
  // 2 + down, so 90 + down from the top.
  const down = worldPoint(position, EVENT_ZOOM).y - worldPoint(middle, EVENT_ZOOM).y
  return (
    <button
      ref={box}
      type="button"
      aria-label="Show on the map"
      className="relative mt-16 block w-full overflow-hidden rounded-12 bg-page"
      style={{ height: HEIGHT }}
      onClick={() => {
        FuelGuardTracker.trackServerEvent(event)
        navigator.push({ view: <EventMapPage position={position} card={card} /> })
      }}
    >
      {picture && <img src={picture} alt="" className="size-full object-cover" />}
      <span className="absolute left-1/2" style={{ top: HEIGHT / 2 + down }}>
        <img
          src={plainPicture.source}
          alt=""
          width={plainPicture.width}
          className="absolute bottom-0 max-w-none -translate-x-1/2"
        />
        {label && (
          <span className="absolute bottom-50 flex min-h-44 w-150 -translate-x-1/2 items-center rounded-6 bg-white p-8 text-left">
            <span className="regular-10 line-clamp-2">{label}</span>
          </span>
        )}
      </span>
    </button>
  )
}

/** Comes once the preview is in sight; one that failed is tried again the next time. */
function useMapPicture(box: RefObject<Element | null>, target: LatLng): string | undefined {
  const [picture, setPicture] = useState<string>()
  useWhileInSight(box, 0, () => {
    // The preview can come into sight many times, but a picture once taken is kept.
    if (picture) return
    // Each attempt needs its own controller, since an aborted signal stays aborted.
    const gone = new AbortController()
    const load = async () => {
      setPicture(await takeMapPicture(target, gone.signal))
    }
    // An abort arrives here as a rejection too. The picture stays undefined, so the check above
    // lets a later attempt through.
    load().catch(() => {})
    // This withdraws a picture that is still waiting its turn. The signal is read just before the
    // taking starts, so one already begun runs to its end.
    return () => gone.abort()
  })
  return picture
}
