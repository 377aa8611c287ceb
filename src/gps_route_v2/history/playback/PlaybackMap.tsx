import { Minus, Plus } from 'lucide-react'
import { type ReactNode, useEffect, useMemo, useState } from 'react'
import { isIn } from '../../../platform/map/freeArea'
import { InfoWindow } from '../../../platform/map/InfoWindow'
import { MapView } from '../../../platform/map/MapView'
import { MapController } from '../../../platform/map/mapController'
import type { LatLng, MapMarker } from '../../../platform/map/mapObjects'
import { useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import { LoadView } from '../../../widgets/LoadView'
import { MapLayout } from '../../../widgets/MapLayout'
import { Spinner } from '../../../widgets/Spinner'
import { LiveVehicleMapController } from '../../live/map/liveVehicleMapController'
import { MapFitHelper, MapGeometry } from '../../mapGeometry'
import { positionOf } from '../../positions'
import { ScreenMemory } from '../../screenMemory'
import { TrackingMapHelper } from '../../trackingMapHelper'
import { playbackEvents } from '../historyEvents'
import { placesOf, routeLine, type Stop, stopMarkers } from '../historyMapObjects'
import { MapRedirectButtons, REDIRECT_CORNER } from '../MapRedirectButtons'
import { MapTypePicker } from '../MapTypePicker'
import { VehicleInfoBubble } from '../VehicleInfoBubble'
import { headingAt, PLAYED_TRUCK, PlayedTruck } from './PlayedTruck'
import { PlaybackController } from './playbackController'
import { PlayRouteController } from './playRouteController'
import { SpeedSelector } from './SpeedSelector'

const FIRST_ZOOM = 10
const ZOOMS = { least: 4, most: 18 }
const FIT_PADDING = 100
/** Pixels between a stop and the truck that comes to it. */
const NEAR = 30

/** A stop, or the truck where it was. */
export type TappedPlace = { at: LatLng; stop?: Stop }

/** The way with its stops, and the truck that drives it again. */
export function PlaybackMap({
  header,
  tapped,
  onTapped,
  onRetry,
}: {
  header: ReactNode
  tapped?: TappedPlace
  onTapped: (place?: TappedPlace) => void
  onRetry: () => void
}) {
  const state = useHolderState(useHolder(PlayRouteController))
  const playback = useHolder(PlaybackController)
  const { playing } = useHolderState(playback, (next, now) => next.playing !== now.playing)
  const memory = useHolder(ScreenMemory)
  const { satelliteView } = useHolderState(memory)
  const { latLngDTO } = useHolder(LiveVehicleMapController).currentLocation
  const [map] = useState(() => {
    const target = positionOf(latLngDTO) ?? MapGeometry.indiaCentre
    return new MapController({ target, zoom: FIRST_ZOOM })
  })

  const route = state.kind === 'PlayRouteLoaded' ? state.data : undefined
  const lines = useMemo(() => (route ? routeLine(route.path.positions, 4) : []), [route])
  const markers = useMemo((): MapMarker[] => {
    if (!route) return []
    const stops = stopMarkers(route.stops, stop => onTapped({ at: stop.at!, stop }))
    const [position] = route.path.positions
    if (!position) return stops
    const truck: MapMarker = {
      id: PLAYED_TRUCK,
      position,
      picture: TrackingMapHelper.truckIconForStatus('DRIVING'),
      rotation: headingAt(route.path, 0) ?? 0,
      anchor: 'center',
      moves: true,
      onTap: at => {
        if (playback.state.playing) return
        onTapped({ at })
        map.makeRoom(at, 0, REDIRECT_CORNER)
      },
    }
    return [...stops, truck]
  }, [map, playback, route, onTapped])
  useEffect(() => {
    const [target] = route?.path.positions ?? []
    onTapped()
    if (target) map.moveCamera({ target, zoom: FIRST_ZOOM })
    else if (route) MapFitHelper.fitToPoints(map, placesOf(route.stops), FIT_PADDING)
    playback.add({ kind: 'RouteChanged', points: route?.path.positions.length ?? 0 })
  }, [map, playback, route, onTapped])
  useHolderListener(playback, (next, now) => {
    if (!tapped?.stop) return
    const isUnderWay = next.playing && now.playing
    const showsTruck = isUnderWay
      ? isPassed(tapped.at)
      : next.playing || next.truckAt !== now.truckAt
    if (showsTruck) onTapped({ at: tapped.at })
  })
  /** The truck has come to a place, or left it behind so far that the map no longer shows it. */
  const isPassed = (place: LatLng) => {
    const [there, truck] = [place, map.markerPosition(PLAYED_TRUCK)!].map(at => map.screenPoint(at))
    const distance = Math.hypot(there!.x - truck!.x, there!.y - truck!.y)
    return distance < NEAR || !isIn(map.freeArea, there!)
  }

  return (
    <MapLayout
      header={header}
      buttons={
        <>
          <ZoomButtons map={map} />
          <MapTypePicker
            satellite={satelliteView}
            onTap={() => {
              playbackEvents.satelliteSwitched(!satelliteView)
              memory.add({ satelliteView: !satelliteView })
            }}
          />
          <SpeedSelector />
        </>
      }
    >
      <MapView
        controller={map}
        type={satelliteView ? 'hybrid' : 'normal'}
        gestures={playing ? 'none' : 'all'}
        markers={markers}
        polylines={lines}
        onTap={() => onTapped()}
      >
        {route && <PlayedTruck path={route.path} hasWindow={!tapped?.stop} />}
        {tapped?.stop && (
          <InfoWindow at={tapped.at} gap={40} opensByTap corner={REDIRECT_CORNER}>
            <VehicleInfoBubble address={tapped.stop.entry.fromLocName ?? ''} maxLines={2} />
          </InfoWindow>
        )}
        {tapped && <MapRedirectButtons place={tapped.at} screen="play_route" />}
        <div className="absolute inset-0 flex items-center justify-center">
          {state.kind === 'PlayRouteLoading' && <Spinner />}
          {state.kind === 'PlayRouteFailed' && (
            <div className="floating pointer-events-auto">
              <LoadView failure={state.error} onRetry={onRetry} />
            </div>
          )}
        </div>
      </MapView>
    </MapLayout>
  )
}

function ZoomButtons({ map }: { map: MapController }) {
  const [limit, setLimit] = useState<number>()
  const playback = useHolder(PlaybackController)
  const zoom = (by: number) => {
    const next = Math.round(map.camera.zoom) + by
    const isPossible = next >= ZOOMS.least && next <= ZOOMS.most
    setLimit(isPossible ? undefined : by)
    if (!isPossible) return
    // The next step of the truck would end a slow change.
    if (playback.state.playing) map.moveCamera({ zoom: next })
    else
      map.animateCamera({
        target: map.markerPosition(PLAYED_TRUCK) ?? map.camera.target,
        zoom: next,
      })
  }
  const button = (label: string, by: number, icon: ReactNode) => (
    <button
      type="button"
      aria-label={label}
      className={`flex size-44 items-center justify-center ${limit === by ? '*:opacity-20' : ''}`}
      onClick={() => zoom(by)}
    >
      {icon}
    </button>
  )
  return (
    <div className="floating flex flex-col rounded-8">
      {button('Zoom in', 1, <Plus size={20} />)}
      {button('Zoom out', -1, <Minus size={20} />)}
    </div>
  )
}
