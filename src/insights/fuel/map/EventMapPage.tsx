/*
 * Fills a page with a movable map around one event, and lays the event's card and a close button
 * over it. The position serves twice, as the camera's first target and as the only marker.
 */
import { X } from 'lucide-react'
import { type ReactNode, useMemo, useState } from 'react'
import { MapView } from '../../../platform/map/MapView'
import { MapController } from '../../../platform/map/mapController'
import type { LatLng } from '../../../platform/map/mapObjects'
import { usePage } from '../../../toolkit/navigator'
import { AppButton } from '../../../widgets/AppButton'
import { MapLayout } from '../../../widgets/MapLayout'
import { PageFrame } from '../../../widgets/PageFrame'
import { EVENT_ZOOM } from './eventPosition'

export type EventMapPageProps = {
  position: LatLng
  /** What happened there. */
  card: ReactNode
}

/** The place of an event on a map that the owner can move. */
export function EventMapPage({ position, card }: EventMapPageProps) {
  const page = usePage()
  // The function runs at the first render only, so one controller lasts as long as the page and a
  // new render does not take the camera back from where the owner moved it.
  const [controller] = useState(() => new MapController({ target: position, zoom: EVENT_ZOOM }))
  // The array stays the same one until the position changes, so that MapView is not handed a new
  // list at each render.
  const markers = useMemo(() => [{ id: 'event', position }], [position])
  return (
    <PageFrame>
      <MapLayout
        buttons={
          <AppButton.icon
            label="Close"
            className="floating size-44 rounded-full text-ink"
            onTap={() => page.close()}
          >
            <X size={20} />
          </AppButton.icon>
        }
      >
        <MapView controller={controller} markers={markers} />
      </MapLayout>
      <div className="floating absolute inset-x-16 bottom-48 border border-edge p-16">{card}</div>
    </PageFrame>
  )
}
