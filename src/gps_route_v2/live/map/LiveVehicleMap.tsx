import { useEffect, useMemo, useReducer, useRef, useState } from 'react'
import { MapCompass } from '../../../platform/map/MapCompass'
import { MapView } from '../../../platform/map/MapView'
import { MapController } from '../../../platform/map/mapController'
import { trafficAvailable } from '../../../platform/map/mapSettings'
import { useHolder, useHolderListener, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { MapLayout } from '../../../widgets/MapLayout'
import { Spinner } from '../../../widgets/Spinner'
import { ToastService } from '../../../widgets/toastService'
import { useRefreshing } from '../../../widgets/useRefreshing'
import { launchContext } from '../../launchContext'
import { MapFitHelper, MapGeometry } from '../../mapGeometry'
import { positionOf } from '../../positions'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { VehicleHeaderCard } from '../card/VehicleHeaderCard'
import { ActiveGeofenceCount } from './ActiveGeofenceToggle'
import { FlagToggleController } from './flagToggleController'
import {
  farGeofenceMarkers,
  followedPath,
  type Geofence,
  geofenceAround,
  geofenceCircles,
  geofenceMarkers,
  geofencesOf,
  hasDriven,
  type Stoppage,
  stoppageMarkers,
  stoppagesOf,
  zoomOnto,
} from './liveMapObjects'
import { hasGeofenceSwitch, LiveVehicleMapController } from './liveVehicleMapController'
import { MapControls } from './MapControls'
import { MapWindows, type Tapped } from './MapWindows'
import { showMapToast } from './showMapToast'
import { TRUCK, useTruckMarker } from './useTruckMarker'

const REFRESH_MS = 10_000
/** From this zoom on geofences show their extent. */
const FENCE_ZOOM = 12
const GLIDE_MS = 5000
/** So long after the last finger has left the map the panel comes back. */
const CALM_MS = 2000

/** The truck on the map, with its day and the owner's geofences. Fills the page. */
export function LiveVehicleMap() {
  const live = useHolder(LiveVehicleMapController)
  const state = useHolderState(live)
  const [map] = useState(() => {
    const target = positionOf(live.currentLocation.latLngDTO) ?? MapGeometry.indiaCentre
    return new MapController({ target, zoom: 10 })
  })
  const [type, setType] = useState<'normal' | 'hybrid'>('normal')
  const [traffic, setTraffic] = useState(false)
  const [tapped, setTapped] = useState<Tapped>()
  const [knowsCount, setKnowsCount] = useState(false)
  const showsTruck = useRef(false)

  const [fromHost] = useState(live.currentLocation)
  const glideMs = useRef(0) // the host's position may be old, so the truck jumps from there
  const truck = useTruckMarker(map, fromHost, () => {
    TrackingAnalytics.trackClick('map_view', 'vehicle_select')
    setTapped({ kind: 'truck' })
    map.keepInSight(TRUCK)
  })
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

  useOpened(() => live.add({ kind: 'LoadTodayMapData' }))
  useRefreshing(() => live.add({ kind: 'RefreshCurrentLocation' }), REFRESH_MS)
  useHolderListener(live, next => {
    switch (next.kind) {
      case 'LiveMapLoaded':
      case 'LiveLocationRefreshed':
        truck.follow(live.currentLocation, glideMs.current)
        if (live.currentLocation !== fromHost) glideMs.current = GLIDE_MS
        if (!tapped || tapped.kind === 'truck') aim()
        return setTapped(now => (now?.kind === 'truck' ? undefined : now))
      case 'MapTypeToggled':
        setType(type === 'normal' ? 'hybrid' : 'normal')
        return showMapToast(`Satellite view ${type === 'normal' ? 'ON' : 'OFF'}`)
      case 'TrafficViewToggled':
        if (!trafficAvailable) return ToastService.show('Traffic view is not available', 'center')
        setTraffic(!traffic)
        return showMapToast(`Traffic view ${traffic ? 'OFF' : 'ON'}`)
      case 'ZoomTypeToggled': {
        const target = positionOf(live.currentLocation.latLngDTO)
        const showsRoute = showsTruck.current && hasDriven(path)
        if (showsRoute) MapFitHelper.fitToPoints(map, path)
        else if (target) {
          // A truck that has not driven yet has no route: its surroundings are shown.
          map.animateCamera({ target, zoom: showsTruck.current ? 10 : 18, bearing: 0, tilt: 0 })
          map.keepInSight(TRUCK)
        }
        setTapped(showsRoute ? { kind: 'route' } : undefined)
        showsTruck.current = !showsTruck.current
        map.isOwners = true
        return
      }
      case 'GeofenceVisibilityChanged':
        if (!next.visible) setTapped(undefined)
        return showMapToast(`Nearby geofence visibility ${next.visible ? 'ON' : 'OFF'}`)
      case 'GeofenceShown':
        return live.add({ kind: 'RefreshCurrentLocation' })
    }
  })

  const { totalCount } = live.geofences
  const canHideGeofences = hasGeofenceSwitch(totalCount)
  const tellsCount = canHideGeofences && live.firstGeofencePrompt && !knowsCount
  return (
    <MapLayout
      header={
        <div className="px-12 pt-12">
          <VehicleHeaderCard />
          {tellsCount && (
            <ActiveGeofenceCount count={totalCount} onClose={() => setKnowsCount(true)} />
          )}
        </div>
      }
      buttons={<MapControls hasGeofenceSwitch={canHideGeofences && !tellsCount} />}
    >
      <MapView
        controller={map}
        type={type}
        traffic={traffic}
        gestures="no rotation"
        roomAbove={130}
        markers={markers}
        polylines={polylines}
        circles={geofences.circles}
        onTap={() => setTapped({ kind: 'truck' })}
        onTouch={onTouch}
        onCameraRest={({ zoom }) => geofences.setCloseUp(zoom >= FENCE_ZOOM)}
      >
        <MapWindows tapped={tapped} onStopSaved={stoppages.redraw} />
        <MapCompass className="top-4 left-4" />
        {state.kind === 'LiveMapLoading' ? (
          // Above the window of a truck that the host has located.
          <div className="flex justify-center">
            <Spinner />
          </div>
        ) : (
          truck.markers.length === 0 && (
            <div className="absolute inset-0 flex items-center justify-center">
              <p role="status" className="medium-14 rounded-6 bg-black/75 px-12 py-8 text-white">
                Vehicle location is not available
              </p>
            </div>
          )
        )}
      </MapView>
    </MapLayout>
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

/** The camera goes to the truck once, and once to the geofence that it stands in; never away from where the owner looks. */
function useFirstAim(map: MapController) {
  const live = useHolder(LiveVehicleMapController)
  const aimed = useRef<'nowhere' | 'truck' | 'geofence'>('nowhere')
  return () => {
    const position = positionOf(live.currentLocation.latLngDTO)
    const geofence = geofenceAround(live)
    if (!position || aimed.current === 'geofence') return
    const wasInSight = aimed.current === 'truck' || launchContext().position !== null
    if (map.isOwners && wasInSight) return
    if (geofence) {
      map.animateCamera({ target: geofence.at, zoom: zoomOnto(geofence) })
      map.keepInSight(TRUCK)
    } else if (aimed.current === 'nowhere') {
      MapGeometry.centerCameraOn(position, map)
      map.keepInSight(TRUCK)
    }
    aimed.current = geofence ? 'geofence' : 'truck'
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
