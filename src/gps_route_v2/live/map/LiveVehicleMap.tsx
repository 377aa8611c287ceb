import { useEffect, useMemo, useReducer, useRef, useState } from 'react'
import { InfoWindow } from '../../../platform/map/InfoWindow'
import { MapView } from '../../../platform/map/MapView'
import type { MapController } from '../../../platform/map/mapController'
import type { LatLng } from '../../../platform/map/mapObjects'
import { trafficAvailable } from '../../../platform/map/mapSettings'
import { useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { Spinner } from '../../../widgets/Spinner'
import { ToastService } from '../../../widgets/toastService'
import { useRefreshing } from '../../../widgets/useRefreshing'
import type { ItineraryEntry } from '../../api/itinerary'
import { launchContext } from '../../launchContext'
import { MapFitHelper, MapGeometry } from '../../mapGeometry'
import { positionOf } from '../../positions'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { FlagToggleController } from './flagToggleController'
import { GeofenceInfoWindow } from './GeofenceInfoWindow'
import {
  farGeofenceMarkers,
  followedPath,
  type Geofence,
  geofenceAround,
  geofenceCircles,
  geofenceMarkers,
  geofencesOf,
  type Stoppage,
  stoppageMarkers,
  stoppagesOf,
  zoomOnto,
} from './liveMapObjects'
import { LiveVehicleMapController } from './liveVehicleMapController'
import { MapControlsColumn } from './MapControlsColumn'
import { StopGeofenceCard } from './StopGeofenceCard'
import { showMapToast } from './showMapToast'
import { TRUCK, useTruckMarker } from './useTruckMarker'
import { VehicleInfoWindow } from './VehicleInfoWindow'

const REFRESH_MS = 10_000
/** From this zoom on geofences show their extent. */
const FENCE_ZOOM = 12
/** The panel with the chips above it, while the owner looks at the map. */
const PANEL_HEIGHT = 206
/** Places the truck so that its window fits under its card. */
const ROOM_FOR_WINDOW = 40
/** So long after the last finger has left the map the panel comes back. */
const CALM_MS = 2000

/** What the owner tapped. Until then the truck has its window, and the geofence that it stands in. */
type Tapped =
  { kind: 'truck' } | ({ kind: 'geofence' } & Geofence) | ({ kind: 'stoppage' } & Stoppage)

/** The truck on the map, with its day and the owner's geofences. Fills the page. */
export function LiveVehicleMap() {
  const live = useHolder(LiveVehicleMapController)
  const state = useHolderState(live)
  const [map, setMap] = useState<MapController>()
  const [type, setType] = useState<'normal' | 'hybrid'>('normal')
  const [traffic, setTraffic] = useState(false)
  const [tapped, setTapped] = useState<Tapped>()
  const showsTruck = useRef(false)

  const truck = useTruckMarker(map, () => setTapped({ kind: 'truck' }))
  const stoppages = useStoppages(stop => setTapped({ kind: 'stoppage', ...stop }))
  const geofences = useGeofences(fence => setTapped({ kind: 'geofence', ...fence }))
  const path = useMemo(
    () => MapGeometry.decodePolyline(live.pathDetail.followedPolyLine ?? ''),
    [live.pathDetail],
  )
  const polylines = useMemo(() => followedPath(path), [path])
  const markers = useMemo(
    () => [...geofences.markers, ...stoppages.markers, ...truck.markers],
    [geofences.markers, stoppages.markers, truck.markers],
  )
  const aim = useFirstAim(map)
  const onTouch = usePanelPause()

  useEffect(() => {
    if (map && tapped && tapped.kind !== 'truck') makeRoomAbove(tapped.at, map)
  }, [tapped])

  useOpened(() => live.add({ kind: 'LoadTodayMapData' }))
  useRefreshing(() => live.add({ kind: 'RefreshCurrentLocation' }), REFRESH_MS)
  useHolderListener(live, next => {
    switch (next.kind) {
      case 'LiveMapLoaded':
      case 'LiveLocationRefreshed': {
        const moved = truck.follow()
        setTapped(now => (moved || now?.kind === 'truck' ? undefined : now))
        return aim()
      }
      case 'MapTypeToggled':
        setType(type === 'normal' ? 'hybrid' : 'normal')
        return showMapToast(`Satellite view ${type === 'normal' ? 'ON' : 'OFF'}`)
      case 'TrafficViewToggled':
        if (!trafficAvailable) return ToastService.show('Traffic view is not available', 'center')
        setTraffic(!traffic)
        return showMapToast(`Traffic view ${traffic ? 'OFF' : 'ON'}`)
      case 'ZoomTypeToggled': {
        const target = positionOf(live.currentLocation.latLngDTO)
        if (showsTruck.current) MapFitHelper.fitToPoints(map, path)
        else if (target) map?.animateCamera({ target, zoom: 18, bearing: 0, tilt: 0 })
        showsTruck.current = !showsTruck.current
        return
      }
      case 'GeofenceVisibilityChanged':
        if (!next.visible) setTapped(undefined)
        return showMapToast(`Nearby geofence visibility ${next.visible ? 'ON' : 'OFF'}`)
      case 'GeofenceShown':
        return live.add({ kind: 'RefreshCurrentLocation' })
    }
  })

  return (
    <MapView
      initialCamera={{
        target: positionOf(live.currentLocation.latLngDTO) ?? MapGeometry.indiaCentre,
        zoom: 10,
      }}
      type={type}
      traffic={traffic}
      gestures="no rotation"
      coveredBelow={PANEL_HEIGHT}
      targetLowered={ROOM_FOR_WINDOW}
      markers={markers}
      polylines={polylines}
      circles={geofences.circles}
      onCreated={setMap}
      onTap={() => setTapped({ kind: 'truck' })}
      onTouch={onTouch}
      onCameraRest={({ zoom }) => geofences.setCloseUp(zoom >= FENCE_ZOOM)}
    >
      <MapWindows tapped={tapped} onStopSaved={stoppages.redraw} />
      <MapControlsColumn />
      <div className="pointer-events-none absolute inset-0 flex items-center justify-center">
        {state.kind === 'LiveMapLoading' && <Spinner />}
        {state.kind !== 'LiveMapLoading' && truck.markers.length === 0 && (
          <p role="status" className="medium-14 rounded-6 bg-black/75 px-12 py-8 text-white">
            Vehicle location is not available
          </p>
        )}
      </div>
    </MapView>
  )
}

/** Moves the map until a place's window fits between the truck's card, the buttons and the panel. */
function makeRoomAbove({ lat, lng }: LatLng, map: MapController): void {
  const { northEast, southWest } = map.visibleRegion
  const up = 0.05 * (northEast.lat - southWest.lat)
  const right = 0.06 * (northEast.lng - southWest.lng)
  map.animateCamera({ target: { lat: lat + up, lng: lng + right } })
}

/** Windows are out of the way while a finger moves the map. */
function MapWindows({ tapped, onStopSaved }: { tapped?: Tapped; onStopSaved: () => void }) {
  const live = useHolder(LiveVehicleMapController)
  const { latLngDTO, speed, recommendationDTO } = live.currentLocation
  const surroundings = geofenceAround(live)
  const geofence = tapped?.kind === 'geofence' ? tapped : !tapped && surroundings

  const showSaved = ({ geoFenceResponse: fence }: ItineraryEntry, position: Stoppage['at']) => {
    onStopSaved()
    live.add({
      kind: 'ShowGeofence',
      geofenceName: fence?.name ?? '',
      typeText: fence?.type,
      position,
      radius: fence?.radius ?? 500,
    })
  }

  return (
    <>
      {geofence && (
        <InfoWindow at={geofence.at} gap={50} hiddenByTouch>
          <GeofenceInfoWindow name={geofence.name} geofenceType={geofence.type} />
        </InfoWindow>
      )}
      {tapped?.kind === 'stoppage' && (
        <InfoWindow at={tapped.at} gap={50} hiddenByTouch>
          <StopGeofenceCard
            entry={tapped.entry}
            index={tapped.number}
            onGeofenceAdded={entry => showSaved(entry, tapped.at)}
          />
        </InfoWindow>
      )}
      {(!tapped || tapped.kind === 'truck') && (
        <InfoWindow at={TRUCK} gap={30} hiddenByTouch>
          <VehicleInfoWindow
            address={latLngDTO?.addr ?? ''}
            speed={speed ?? '0'}
            state={latLngDTO?.state ?? ''}
            city={latLngDTO?.city ?? ''}
            recommendation={positionOf(recommendationDTO) ? recommendationDTO! : undefined}
            insideGeofence={!tapped && surroundings !== undefined}
          />
        </InfoWindow>
      )}
    </>
  )
}

function useStoppages(onTap: (stop: Stoppage) => void) {
  const live = useHolder(LiveVehicleMapController)
  const [drawn, redraw] = useReducer((times: number) => times + 1, 0)
  const markers = useMemo(
    () =>
      stoppageMarkers(stoppagesOf(live.itinerary.itineraries ?? []), stop => {
        TrackingAnalytics.trackClick('map_view', 'location_select')
        onTap(stop)
      }),
    [live.itinerary, drawn],
  )
  return { markers, redraw }
}

function useGeofences(onTap: (fence: Geofence) => void) {
  const live = useHolder(LiveVehicleMapController)
  const { geofences, geofencesVisible } = live
  const [closeUp, setCloseUp] = useState(false)
  const [saved, setSaved] = useState<string[]>([])
  useHolderListener(live, next => {
    if (next.kind === 'GeofenceShown') setSaved([...saved, next.geofenceName])
    if (next.kind === 'GeofenceVisibilityChanged') setSaved([])
  })
  const shown = useMemo(() => {
    const all = geofencesOf(geofences.geofences)
    // While all are hidden, the owner still sees what he saves.
    return geofencesVisible ? all : all.filter(({ name }) => saved.includes(name))
  }, [geofences, geofencesVisible, saved])
  const markers = useMemo(
    () => (closeUp ? geofenceMarkers(shown, onTap) : farGeofenceMarkers(shown)),
    [shown, closeUp],
  )
  const circles = useMemo(() => (closeUp ? geofenceCircles(shown) : []), [shown, closeUp])
  return { markers, circles, setCloseUp }
}

/** The camera goes to the truck once, and once to the geofence that it stands in. */
function useFirstAim(map: MapController | undefined) {
  const live = useHolder(LiveVehicleMapController)
  const touches = useHolder(FlagToggleController)
  const aimed = useRef<'nowhere' | 'truck' | 'geofence'>('nowhere')
  return () => {
    const position = positionOf(live.currentLocation.latLngDTO)
    const geofence = geofenceAround(live)
    if (!map || !position || aimed.current === 'geofence') return
    if (geofence) {
      aimed.current = 'geofence'
      map.animateCamera({ target: geofence.at, zoom: zoomOnto(geofence) })
    } else if (aimed.current === 'nowhere') {
      aimed.current = 'truck'
      // During a slow load the owner may have moved a map that opened on the truck.
      const isOwners = touches.state.kind !== 'FlagToggleInitial' && launchContext().position
      if (!isOwners) MapGeometry.centerCameraOn(position, map)
    }
  }
}

/** The panel below the map stays down while the owner moves the map. */
function usePanelPause() {
  const panel = useHolder(FlagToggleController)
  const pause = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(pause.current), [])
  return (touching: boolean) => {
    clearTimeout(pause.current)
    if (touching) panel.add({ kind: 'ClearFlag' })
    else pause.current = setTimeout(() => panel.add({ kind: 'SetFlag' }), CALM_MS)
  }
}
