/*
 * Opens the nearby screen for one kind of place and first makes sure the truck's position is
 * known. Without one, TruckSearch asks the live controller to refresh. Once there is one, a
 * NearbyPlacesController is provided, and Neighbourhood loads the places into it. The map and the
 * drawer then read that same controller, and the drawer's heights follow the state of its load.
 */
import { useState } from 'react'
import { NearByDataEnum } from '../../core/enums'
import type { LatLng } from '../../platform/map/mapObjects'
import { usePage } from '../../toolkit/navigator'
import {
  Provide,
  useHolder,
  useHolderListener,
  useHolderState,
  useWatchedHolder,
} from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { SlidingPanel } from '../../widgets/SlidingPanel'
import { useScreenHeight } from '../../widgets/useScreenHeight'
import { launchContext } from '../launchContext'
import { LiveVehicleMapController } from '../live/map/liveVehicleMapController'
import { positionOf } from '../positions'
import { NearbyMapView } from './NearbyMapView'
import { NearbyPlacesDrawer } from './NearbyPlacesDrawer'
import { trackNearby } from './nearbyKinds'
import { type NearbyLoad, NearbyPlacesController } from './nearbyPlacesController'

/** Places of one kind around the truck: a map, and a list in a drawer over it. */
export function NearbyPlacesScreen({ screenType }: { screenType: NearByDataEnum }) {
  const page = usePage()
  const live = useHolder(LiveVehicleMapController)
  // The condition reads `truck`, which is declared on the next line, so it must not be called
  // before this render has passed that line.
  useHolderState(live, () => !truck) // until its place is known
  // Null when the live location has no usable position, which selects TruckSearch below.
  const truck = positionOf(live.currentLocation.latLngDTO)
  useOpened(() => trackNearby(screenType, 'map_view', 'screen_view', { action: 'view' }))

  const leave = () => {
    page.close()
    trackNearby(screenType, 'top_nav', 'back_btn')
  }
  return (
    <PageFrame appBar={<AppBar title={NearByDataEnum[screenType]} onBack={leave} />}>
      {truck ? (
        <Provide holders={[[NearbyPlacesController, () => new NearbyPlacesController()]]}>
          <Neighbourhood screenType={screenType} truck={truck} />
        </Provide>
      ) : (
        <TruckSearch />
      )}
    </PageFrame>
  )
}

/** For a truck whose place the host has left open. */
function TruckSearch() {
  const live = useHolder(LiveVehicleMapController)
  // Starts as true because the first request goes out on opening, so no retry is offered before it
  // has ended.
  const [isAsking, setAsking] = useState(true)
  const ask = () => {
    setAsking(true)
    live.add({ kind: 'RefreshCurrentLocation' })
  }
  useOpened(ask)
  // The end of a refresh brings back the retry. If the refresh found a position, the parent shows
  // the neighbourhood in place of this view.
  useHolderListener(live, ({ kind }) => {
    if (kind === 'LiveLocationRefreshed') setAsking(false)
  })
  return (
    <LoadView
      failure={live.failure}
      message="Vehicle location is not available"
      onRetry={isAsking ? undefined : ask}
    />
  )
}

/**
 * Must be rendered inside the Provide above, since it looks up the NearbyPlacesController made
 * there.
 */
function Neighbourhood({ screenType, truck }: { screenType: NearByDataEnum; truck: LatLng }) {
  const nearby = useWatchedHolder(NearbyPlacesController)
  // Serves both the first load and the drawer's retry, so both ask the same question about the
  // truck's position.
  const lookAround = () => {
    const { vId: vehicleId, vNo: vehicleNumber } = launchContext()
    const query = { vehicleId, vehicleNumber, position: truck }
    nearby.add({ kind: 'LoadNearbyPlaces', screenType, query })
  }
  useOpened(lookAround)
  // Runs for each successful load, so a retry that works is reported as well. An empty result is
  // reported with 0.
  useHolderListener(nearby, next => {
    if (next.kind !== 'NearbyPlacesLoaded') return
    trackNearby(screenType, 'bottom_drawer', 'bottom_drawer_view', {
      action: 'view',
      pairs: { number_of_results: next.places.length },
    })
  })

  const [collapsedHeight, openHeight] = useDrawerHeights(nearby.load)
  return (
    <SlidingPanel
      body={<NearbyMapView screenType={screenType} truck={truck} />}
      collapsedHeight={collapsedHeight}
      openHeight={openHeight}
      shadow="0 -1px 8px #0000001f"
      onOpened={() =>
        trackNearby(screenType, 'bottom_drawer', 'bottom_drawer_scroll', { action: 'scroll' })
      }
    >
      <NearbyPlacesDrawer screenType={screenType} load={nearby.load} onRetry={lookAround} />
    </SlidingPanel>
  )
}

/**
 * In pixels. This is both the height of the closed drawer and the strip of screen left free above
 * the open one.
 */
const COLLAPSED = 200
const HEIGHT_PER_PLACE = 150
/**
 * The least height for a loaded list, so that the message for an empty one has room.
 */
const ONE_MESSAGE = 120

/** The drawer is no higher than its places need. */
function useDrawerHeights(load: NearbyLoad): [collapsed: number, open: number] {
  const screenHeight = useScreenHeight()
  // Equal heights leave the drawer nothing to open to, as a failure needs no more room.
  if (load.kind === 'NearbyPlacesFailed') return [COLLAPSED, COLLAPSED]
  // The number of places is not known yet, so the drawer may open as far as the screen allows.
  if (load.kind !== 'NearbyPlacesLoaded') return [COLLAPSED, screenHeight - COLLAPSED]
  // No places need 120 and one needs 150, and both heights take that value. Three need 450, so the
  // drawer rests at 200 and opens to 450. Ten need 1500, which a screen 800 high cuts to 600.
  const needed = Math.max(ONE_MESSAGE, HEIGHT_PER_PLACE * load.places.length)
  return [Math.min(COLLAPSED, needed), Math.min(screenHeight - COLLAPSED, needed)]
}
