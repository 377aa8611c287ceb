/*
 * Shows the truck and the places around it on a map, with one info window at a time. The places,
 * map type, circle and outline come from NearbyPlacesController, while the truck's icon and
 * details come from LiveVehicleMapController. The map buttons send events to the nearby
 * controller, and a listener here answers the emitted states with camera moves, toasts and
 * analytics. Which window is open is local state: a marker tap sets it, and a tap on the bare map
 * clears it.
 */
import { useState } from 'react'
import type { NearByDataEnum } from '../../core/enums'
import { InfoWindow } from '../../platform/map/InfoWindow'
import { MapCompass } from '../../platform/map/MapCompass'
import { MapView } from '../../platform/map/MapView'
import { MapController } from '../../platform/map/mapController'
import type { LatLng, MapMarker } from '../../platform/map/mapObjects'
import { useHolder, useHolderListener, useWatchedHolder } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { MapLayout } from '../../widgets/MapLayout'
import { Spinner } from '../../widgets/Spinner'
import { launchContext } from '../launchContext'
import { LiveVehicleMapController } from '../live/map/liveVehicleMapController'
import { MapControlButton } from '../live/map/MapControlButton'
import { showMapToast } from '../live/map/showMapToast'
import { VehicleInfoWindow } from '../live/map/VehicleInfoWindow'
import { MapFitHelper, offsetLatLng } from '../mapGeometry'
import { TitleCaseText } from '../titleCase'
import { TrackingMapHelper } from '../trackingMapHelper'
import { nearbyKinds, trackNearby } from './nearbyKinds'
import { type NearbyPlace, NearbyPlacesController } from './nearbyPlacesController'
import { PlaceInfoWindow } from './PlaceInfoWindow'

/** The truck and the places around it. A tap on one of them tells more. */
export function NearbyMapView({
  screenType,
  truck,
}: {
  /**
   * Picks the pin and the analytics names. For nearByVehicles the window of a place also leaves
   * out its subtitle.
   */
  screenType: NearByDataEnum
  /** Where the truck is. */
  truck: LatLng
}) {
  const nearby = useWatchedHolder(NearbyPlacesController)
  const { mode, angle } = useHolder(LiveVehicleMapController).currentLocation
  // The initialiser runs on the first render only, so later renders keep the same map. A new
  // `truck` value therefore does not change the starting camera target.
  const [map] = useState(() => new MapController({ target: truck, zoom: 10 }))
  /** The truck, unless it names a place. */
  const [tapped, setTapped] = useState<{ at: LatLng; place?: NearbyPlace } | undefined>({
    at: truck,
  })
  // Leaving out `place` opens the truck's own window, which is how the truck marker uses it. Place
  // markers pass their place along.
  const showWindow = (at: LatLng, place?: NearbyPlace) => setTapped({ at, place })
  const truckMarker: MapMarker = {
    id: 'truckIcon',
    position: truck,
    picture: TrackingMapHelper.truckIconForStatus(mode),
    anchor: 'center',
    rotation: angle ?? 90,
    moves: true,
    onTap: at => showWindow(at),
  }

  const showNeighbourhood = () => {
    // The points due east, north, west and south at the search radius stand for the whole circle.
    // At 10,000 metres the north and south points lie about 0.09 degrees of latitude from the
    // truck, so fitting these four frames the circle without its 360 outline points.
    const sides = [0, 90, 180, 270].map(angle => offsetLatLng(truck, nearby.radiusMetres, angle))
    MapFitHelper.fitToPoints(map, sides, 10)
  }
  // The controller's layerFlag starts as true, so the opening view has to be the whole
  // neighbourhood. Otherwise the first tap on the zoom button would not match what is on screen.
  useOpened(() => {
    showNeighbourhood()
    nearby.add({ kind: 'DrawNearbyCircle', centre: truck })
  })
  // Toasts and analytics hang on the emitted states and not on the button taps, so they report the
  // value after the toggle. A change from normal to hybrid is reported as 'on'.
  useHolderListener(nearby, next => {
    if (next.kind === 'NearbyMapTypeChanged') {
      const isOn = next.mapType === 'hybrid'
      trackNearby(screenType, 'map_view', 'satellite_btn', {
        pairs: { view_type: isOn ? 'on' : 'off' },
      })
      showMapToast(`Satellite view ${isOn ? 'ON' : 'OFF'}`)
    }
    if (next.kind === 'NearbyLayerFlagChanged') {
      // True fits the whole circle again, and false closes in on the truck at zoom 18 with the map
      // turned north and flat.
      if (next.layerFlag) showNeighbourhood()
      else map.animateCamera({ target: truck, zoom: 18, bearing: 0, tilt: 0 })
      trackNearby(screenType, 'map_view', 'locate_truck')
    }
  })

  return (
    <MapLayout buttons={<MapControls />}>
      <MapView
        controller={map}
        type={nearby.mapType}
        markers={[...placeMarkers(nearby, nearbyKinds[screenType].pin, showWindow), truckMarker]}
        circles={nearby.circles}
        polylines={nearby.outlines}
        onTap={() => setTapped(undefined)}
      >
        {tapped && (
          <InfoWindow at={tapped.at} gap={tapped.place ? 46 : 20} opensByTap>
            {tapped.place ? (
              <PlaceInfoWindow
                title={tapped.place.title}
                subtitle={
                  screenType === 'nearByVehicles'
                    ? null
                    : TitleCaseText.toTitleCase(tapped.place.subtitle)
                }
              />
            ) : (
              <TruckWindow />
            )}
          </InfoWindow>
        )}
        <MapCompass className="top-4 left-4" />
        {nearby.load.kind === 'NearbyPlacesLoading' && (
          <div className="absolute inset-0 flex items-center justify-center">
            <Spinner />
          </div>
        )}
      </MapView>
    </MapLayout>
  )
}

/**
 * While places are loading or after a failure there are no place markers, so the map shows the
 * truck alone.
 */
function placeMarkers(
  { load }: NearbyPlacesController,
  pin: string,
  onTap: (at: LatLng, place: NearbyPlace) => void,
): MapMarker[] {
  if (load.kind !== 'NearbyPlacesLoaded') return []
  const picture = { source: pin, width: 36 }
  // A place without a position gets no marker but still uses up its index. With places A, B and C
  // where B has no position, the ids are 0 and 2, so they match the order of the list in the
  // drawer.
  return load.places.flatMap((place, i) =>
    place.at ? { id: String(i), position: place.at, picture, onTap: at => onTap(at, place) } : [],
  )
}

/**
 * State and city come from the live location first, then from the launch context, then fall back
 * to empty text. Only null or undefined moves on to the next source, so an empty string from the
 * live location is kept.
 */
function TruckWindow() {
  const { latLngDTO, speed } = useHolder(LiveVehicleMapController).currentLocation
  const { state, city } = launchContext()
  return (
    <VehicleInfoWindow
      address={latLngDTO?.addr ?? ''}
      speed={speed ?? '0'}
      state={latLngDTO?.state ?? state ?? ''}
      city={latLngDTO?.city ?? city ?? ''}
    />
  )
}

/**
 * The buttons only send events. The controller flips the value and emits it, and the listener in
 * NearbyMapView does the visible work.
 */
function MapControls() {
  const nearby = useHolder(NearbyPlacesController)
  return (
    <>
      <MapControlButton kind="mapType" onTap={() => nearby.add({ kind: 'ToggleNearbyMapType' })} />
      <MapControlButton
        kind="zoomType"
        onTap={() => nearby.add({ kind: 'ToggleNearbyLayerFlag' })}
      />
    </>
  )
}
