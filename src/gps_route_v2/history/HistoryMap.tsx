/*
 * Draws a vehicle's travelled route, its stops and the truck on one map, with an info window for
 * the truck or a stop. VehicleHistoryController feeds it: a loaded state brings path, stops and
 * location, and later ones move the truck. Which window is open is kept here in told, while the
 * place for the redirect buttons belongs to the parent, so the tap handlers set both together. The
 * camera is moved through the map controller, either to fit the whole route or to focus on the
 * truck.
 */
import { LocateFixed } from 'lucide-react'
import { type ReactNode, useEffect, useMemo, useState } from 'react'
import { InfoWindow } from '../../platform/map/InfoWindow'
import { MapCompass } from '../../platform/map/MapCompass'
import { MapView } from '../../platform/map/MapView'
import { MapController } from '../../platform/map/mapController'
import type { LatLng } from '../../platform/map/mapObjects'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { MapLayout } from '../../widgets/MapLayout'
import { Spinner } from '../../widgets/Spinner'
import { LiveVehicleMapController } from '../live/map/liveVehicleMapController'
import { StopGeofenceCard } from '../live/map/StopGeofenceCard'
import { TRUCK, useTruckMarker } from '../live/map/useTruckMarker'
import { MapFitHelper, MapGeometry } from '../mapGeometry'
import { positionOf } from '../positions'
import { ScreenMemory } from '../screenMemory'
import { historyEvents } from './historyEvents'
import {
  isSameStay,
  placesOf,
  routeLine,
  type Stop,
  stopMarkers,
  stopsOf,
} from './historyMapObjects'
import { MapRedirectButtons, REDIRECT_CORNER } from './MapRedirectButtons'
import { MapTypePicker } from './MapTypePicker'
import { useDecodedPath } from './useDecodedPath'
import { VehicleInfoBubble } from './VehicleInfoBubble'
import { VehicleHistoryController } from './vehicleHistoryController'

const FIRST_ZOOM = 10
const GLIDE_MS = 500
const FIT_PADDING = 100

/** What has a window: the truck, with its whole address once the owner has tapped it, or a stop. */
type Told = { kind: 'truck'; tapped?: boolean } | { kind: 'stop'; stop: Stop }

/** The way that the truck took, its stops, and where it is now. */
export function HistoryMap({
  header,
  playButton,
  hasTruck,
  place,
  onPlace,
}: {
  header: ReactNode
  playButton: ReactNode
  /** The days are not over: the way ends where the truck is now. */
  hasTruck: boolean
  /** What the owner has tapped: the phone can lead him there. */
  place?: LatLng
  /**
   * Called without an argument it clears the place. The stop markers depend on this function, so a
   * parent that passes a new one at each render has them rebuilt each time.
   */
  onPlace: (place?: LatLng) => void
}) {
  const history = useHolder(VehicleHistoryController)
  const state = useHolderState(history)
  const memory = useHolder(ScreenMemory)
  const { satelliteView } = useHolderState(memory)
  // Starts from the live map's last location, so the truck has a place before the history has
  // loaded; loaded states replace it later.
  const [location, setLocation] = useState(useHolder(LiveVehicleMapController).currentLocation)
  // Created once through the state initialiser, since a new controller would lose the camera.
  // Without a valid position the map starts at the centre of India.
  const [map] = useState(() => {
    const target = positionOf(location.latLngDTO) ?? MapGeometry.indiaCentre
    return new MapController({ target, zoom: FIRST_ZOOM })
  })
  const [told, setTold] = useState<Told>()
  // Whether the camera is on the truck rather than the route; it decides what the next tap on the
  // focus button does.
  const [showsTruck, setShowsTruck] = useState(false)

  const loaded = state.kind === 'HistoryLoaded' ? state : undefined
  const truck = useTruckMarker(map, location, () => {
    historyEvents.truckTapped()
    onPlace(map.markerPosition(TRUCK))
    // The tapped flag allows ten address lines instead of four. It also changes the window's key
    // from 'undefined' to 'true', so React mounts a new window rather than altering the old one.
    setTold({ kind: 'truck', tapped: true })
  })
  const path = useDecodedPath(loaded?.pathDetail)
  // Memoised, so a render for a tap or a new location does not build the line again.
  const line = useMemo(() => routeLine(path ?? [], 3), [path])
  const stops = useMemo(
    () => stopsOf(loaded?.itinerary.itineraries ?? []),
    [loaded?.itinerary.itineraries],
  )
  const stopPins = useMemo(
    () =>
      stopMarkers(stops, stop => {
        onPlace(stop.at!)
        setTold({ kind: 'stop', stop })
      }),
    [stops, onPlace],
  )
  const markers = useMemo(() => [...stopPins, ...truck.markers], [stopPins, truck.markers])

  const showRoute = () => {
    const truckAt = map.markerPosition(TRUCK)
    // Without a decoded path the stops stand in for the route. If there are none either, the
    // camera goes to the truck, or stays put when that has no marker.
    const route = path?.length ? path : placesOf(stops)
    if (route.length === 0)
      return truckAt && map.animateCamera({ target: truckAt, zoom: FIRST_ZOOM })
    // The truck is added only when the period is still running: 40 route points then make 41 to
    // fit. For past days its present position would stretch the view away from the route.
    const points = hasTruck && truckAt ? [...route, truckAt] : route
    MapFitHelper.fitToPoints(map, points, FIT_PADDING)
    if (hasTruck) map.keepInSight(TRUCK)
  }
  // An empty path counts as known; undefined means there is none yet. The effect below depends on
  // this flag alone, so a path that grows with live updates does not move the camera or close a
  // window.
  const isKnown = path !== undefined
  // biome-ignore lint/correctness/useExhaustiveDependencies: only as the way comes or goes
  useEffect(() => {
    // A path that has just arrived starts with the whole route in view and the truck's untapped
    // window open. When the path goes, that window closes.
    setShowsTruck(false)
    setTold(isKnown ? { kind: 'truck' } : undefined)
    if (isKnown) showRoute()
  }, [isKnown])
  useHolderListener(history, next => {
    if (next.kind !== 'HistoryLoaded') return
    const { currentLocation, liveUpdate } = next
    // Set before the early return below, so the window's address and speed stay current even when
    // the marker is not moved.
    setLocation(currentLocation)
    const heading = currentLocation.angle ?? 90
    // A live update glides to the new position in 500 ms, while any other load places the truck
    // there at once. Without an angle the heading is 90.
    if (!truck.follow(currentLocation, liveUpdate ? GLIDE_MS : 0, heading)) return
    // What the owner has tapped keeps its window as long as its buttons: they lead there.
    if (!place) setTold({ kind: 'truck' })
    else if (told?.kind === 'truck') onPlace(positionOf(currentLocation.latLngDTO)!)
  })

  const toggleFocus = () => {
    const target = map.markerPosition(TRUCK)
    historyEvents.truckLocated()
    onPlace()
    setTold(showsTruck ? undefined : { kind: 'truck' })
    // showsTruck still holds the old value here: true means the truck was in focus, so this tap
    // goes back to the route.
    if (showsTruck) showRoute()
    else if (target) {
      // Zooms in close with north up and no tilt, undoing any turn the user has given the map.
      map.animateCamera({ target, zoom: 18, bearing: 0, tilt: 0 })
      map.keepInSight(TRUCK)
    }
    setShowsTruck(!showsTruck)
  }
  const opened = told?.kind === 'stop' ? told.stop : undefined
  // A new history state brings new stop entries, so the opened one is looked up again among them:
  // the card then shows fresh data, for example after a geofence was saved. If the stay is gone,
  // the window closes.
  const stop = opened && stops.find(({ entry }) => isSameStay(entry, opened.entry))

  return (
    <MapLayout
      header={header}
      buttons={
        <>
          <MapTypePicker
            satellite={satelliteView}
            onTap={() => {
              historyEvents.satelliteSwitched(!satelliteView)
              memory.add({ satelliteView: !satelliteView })
            }}
          />
          <AppButton.smallIcon
            label={showsTruck ? 'Show the whole route' : 'Show the truck'}
            className={`floating size-40 rounded-full ${showsTruck ? 'text-brand' : 'text-dim'}`}
            onTap={toggleFocus}
          >
            <LocateFixed size={20} />
          </AppButton.smallIcon>
          {playButton}
        </>
      }
    >
      <MapView
        controller={map}
        type={satelliteView ? 'hybrid' : 'normal'}
        markers={markers}
        polylines={line}
        onTap={() => {
          // A tap on the bare map takes away the redirect buttons along with the window they
          // belong to.
          onPlace()
          setTold(undefined)
        }}
      >
        {told?.kind === 'truck' && (
          <InfoWindow
            key={String(told.tapped)}
            at={TRUCK}
            gap={34}
            opensByTap={told.tapped}
            corner={REDIRECT_CORNER}
            hiddenByTouch
          >
            <VehicleInfoBubble
              address={location.latLngDTO?.addr ?? ''}
              maxLines={told.tapped ? 10 : 4}
              speedText={location.speed ?? '0'}
            />
          </InfoWindow>
        )}
        {stop && (
          <InfoWindow at={opened.at!} gap={40} opensByTap corner={REDIRECT_CORNER} hiddenByTouch>
            <StopGeofenceCard
              entry={stop.entry}
              index={stop.number}
              onGeofenceAdded={entry =>
                history.add({
                  kind: 'PlaceSaved',
                  entry,
                  geofence: entry.geoFenceResponse!,
                })
              }
            />
          </InfoWindow>
        )}
        <MapCompass className="top-4 left-4" />
        {place && <MapRedirectButtons place={place} screen="vehicle_details_history" />}
        {state.kind === 'HistoryLoading' && (
          <div className="absolute inset-0 flex items-center justify-center">
            <Spinner />
          </div>
        )}
      </MapView>
    </MapLayout>
  )
}
