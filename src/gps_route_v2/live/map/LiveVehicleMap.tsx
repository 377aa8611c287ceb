import { useEffect, useMemo, useRef, useState } from 'react'
import { MapCompass } from '../../../platform/map/MapCompass'
import { MapView } from '../../../platform/map/MapView'
import { MapController } from '../../../platform/map/mapController'
import type { LatLng } from '../../../platform/map/mapObjects'
import { trafficAvailable } from '../../../platform/map/mapSettings'
import { useHolder, useHolderListener, useWatchedHolder } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { MapLayout } from '../../../widgets/MapLayout'
import { Spinner } from '../../../widgets/Spinner'
import { ToastService } from '../../../widgets/toastService'
import { useRefreshing } from '../../../widgets/useRefreshing'
import { GeofenceCreateController } from '../../geofence/geofenceCreateController'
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
  const live = useWatchedHolder(LiveVehicleMapController)
  const [map] = useState(() => {
    const target = positionOf(live.currentLocation.latLngDTO) ?? MapGeometry.indiaCentre
    return new MapController({ target, zoom: 10 })
  })
  const [tapped, setTapped] = useState<Tapped>()
  const [knowsCount, setKnowsCount] = useState(false)

  const truck = useLiveTruck(map, () => {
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
    () => [...geofences.markers, ...stoppages, ...truck.markers],
    [geofences.markers, stoppages, truck.markers],
  )
  const look = useMapLook()
  const aim = useFirstAim(map)
  const exchangeZoom = useZoomTypes(map, path)
  const onTouch = usePanelPause()

  useOpened(() => live.add({ kind: 'LoadTodayMapData' }))
  useRefreshing(() => live.add({ kind: 'RefreshCurrentLocation' }), REFRESH_MS)
  const showTruck = () => {
    truck.follow()
    if (!tapped || tapped.kind === 'truck') aim()
    setTapped(now => (now?.kind === 'truck' ? undefined : now))
  }
  const tellVisibility = (visible: boolean) => {
    if (!visible) setTapped(undefined)
    showMapToast(`Nearby geofence visibility ${onOrOff(visible)}`)
  }
  useHolderListener(live, next => {
    switch (next.kind) {
      case 'LiveMapLoaded':
      case 'LiveLocationRefreshed':
        return showTruck()
      case 'MapTypeToggled':
        return look.switchType()
      case 'TrafficViewToggled':
        return look.switchTraffic()
      case 'ZoomTypeToggled':
        return setTapped(exchangeZoom())
      case 'GeofenceVisibilityChanged':
        return tellVisibility(next.visible)
      case 'GeofenceShown':
        return live.add({ kind: 'RefreshCurrentLocation' })
    }
  })
  useSavedPlaces()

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
        type={look.type}
        traffic={look.traffic}
        gestures="no rotation"
        roomAbove={130}
        markers={markers}
        polylines={polylines}
        circles={geofences.circles}
        onTap={() => setTapped({ kind: 'truck' })}
        onTouch={onTouch}
        onCameraRest={({ zoom }) => geofences.setCloseUp(zoom >= FENCE_ZOOM)}
      >
        <MapWindows tapped={tapped} />
        <MapCompass className="top-4 left-4" />
        {live.isLoading ? (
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

/** The host's position may be old: from there the truck jumps to where it is, and glides from then on. */
function useLiveTruck(map: MapController, onTap: () => void) {
  const live = useHolder(LiveVehicleMapController)
  const [fromHost] = useState(live.currentLocation)
  const glideMs = useRef(0)
  const { markers, follow } = useTruckMarker(map, fromHost, onTap)
  return {
    markers,
    follow() {
      follow(live.currentLocation, glideMs.current)
      if (live.currentLocation !== fromHost) glideMs.current = GLIDE_MS
    },
  }
}

/** Satellite pictures and traffic. */
function useMapLook() {
  const [type, setType] = useState<'normal' | 'hybrid'>('normal')
  const [traffic, setTraffic] = useState(false)
  return {
    type,
    traffic,
    switchType() {
      const isNormal = type === 'normal'
      setType(isNormal ? 'hybrid' : 'normal')
      showMapToast(`Satellite view ${onOrOff(isNormal)}`)
    },
    switchTraffic() {
      if (!trafficAvailable) return ToastService.show('Traffic view is not available', 'center')
      setTraffic(!traffic)
      showMapToast(`Traffic view ${onOrOff(!traffic)}`)
    },
  }
}

const onOrOff = (isOn: boolean) => (isOn ? 'ON' : 'OFF')

/** Shows the truck from close by, then its whole route, then the truck again. Answers what has a window there. */
function useZoomTypes(map: MapController, path: readonly LatLng[]) {
  const live = useHolder(LiveVehicleMapController)
  const isClose = useRef(false)
  return (): Tapped | undefined => {
    const wasClose = isClose.current
    isClose.current = !wasClose
    map.isAimedByOwner = true
    if (wasClose && hasDriven(path)) {
      MapFitHelper.fitToPoints(map, path)
      return { kind: 'route' }
    }
    const target = positionOf(live.currentLocation.latLngDTO)
    if (target) {
      // A truck that has not driven yet has no route: its surroundings are shown.
      map.animateCamera({ target, zoom: wasClose ? 10 : 18, bearing: 0, tilt: 0 })
      map.keepInSight(TRUCK)
    }
    return undefined
  }
}

/** Shows each place that the owner saves, also in the history. */
function useSavedPlaces() {
  const live = useHolder(LiveVehicleMapController)
  useHolderListener(useHolder(GeofenceCreateController), next => {
    if (next.kind !== 'GeofenceSaved') return
    const { name, lat, long: lng, radius, type, subType } = next.place
    live.add({
      kind: 'ShowGeofence',
      geofenceName: name!,
      typeText: type || subType,
      position: { lat, lng },
      radius,
    })
  })
}

function useStoppages(onTap: (stop: Stoppage) => void) {
  const live = useHolder(LiveVehicleMapController)
  // biome-ignore lint/correctness/useExhaustiveDependencies: `onTap` does the same each time
  return useMemo(
    () =>
      stoppageMarkers(stoppagesOf(live.itinerary.itineraries ?? []), stop => {
        TrackingAnalytics.trackClick('map_view', 'location_select')
        onTap(stop)
      }),
    [live.itinerary],
  )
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: `onTap` does the same each time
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
    if (map.isAimedByOwner && wasInSight) return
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
