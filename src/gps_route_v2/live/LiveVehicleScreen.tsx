import { useRef, useState } from 'react'
import { type ActivityResult, registerActivityResultHandler } from '../../core/hostMessageRouter'
import { type PageOpener, useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState, useWatchedHolder } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { LoadView } from '../../widgets/LoadView'
import { OverlayToast } from '../../widgets/OverlayToast'
import { SlidingPanel } from '../../widgets/SlidingPanel'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { SlidingPanelController } from '../../widgets/slidingPanelController'
import { useRefreshing } from '../../widgets/useRefreshing'
import { useScreenHeight } from '../../widgets/useScreenHeight'
import { useSize } from '../../widgets/useSize'
import type { VehicleMenuSet } from '../api/vehicleMenus'
import success from '../assets/images/success.svg'
import { launchContext } from '../launchContext'
import { TrackingAnalytics } from '../trackingAnalytics'
import { DriverDetailsController } from './card/driverDetailsController'
import { ObdControlsSection } from './controls/ObdControlsSection'
import { useRelayStatus } from './controls/relayControlController'
import { RelayStatusController } from './controls/relayStatusController'
import { FlagToggleController } from './map/flagToggleController'
import { LiveVehicleMap } from './map/LiveVehicleMap'
import { LiveVehicleMapController } from './map/liveVehicleMapController'
import { InfoActionSheet } from './menus/InfoActionSheet'
import { TopPanelActionButton } from './menus/TopPanelActionButton'
import { ViewMoreMenuTile } from './menus/ViewMoreMenuTile'
import { openVehicleTicket } from './menus/vehicleScreenLinks'

/** The card of a truck that is watched for long must not tell of hours ago. */
const DETAILS_MS = 300_000
/** The service of the card may lag behind for ever. */
const ASK_AGAIN_MS = 60_000
/** Shows the first row of the panel and that there are more. */
const REST_HEIGHT = 128
/** Until there are menus: as much as they will cover, chips included, or the truck would move when they come. */
const WAITING_HEIGHT = 180
const HANDLE_HEIGHT = 11
/** The truck's card, the chips and the tabs stay in sight while the panel is open. */
const ROOM_AROUND = 276

/** The live map under a panel with all that the owner can do with the truck. */
export function LiveVehicleScreen() {
  const menus = useWatchedHolder(RelayStatusController)
  const flags = useHolder(FlagToggleController)
  const [panel] = useState(() => new SlidingPanelController())
  const { menuSet } = menus
  const [menuBox, { height: menuHeight }] = useSize()
  const messageHeight = Math.max(WAITING_HEIGHT, HANDLE_HEIGHT + menuHeight)
  const fullHeight = menuSet ? liveVehicleOpenHeight(menuSet) : messageHeight
  const openHeight = Math.min(fullHeight, useScreenHeight() - ROOM_AROUND)

  useOpened(() => {
    menus.add({ kind: 'LoadRelayStatus', showLoading: true })
    TrackingAnalytics.trackScreenView('vehicle_details_live', {
      vehicleId: String(launchContext().vId ?? 0),
    })
  })
  useVehicleDetails()
  useRelayStatus()
  useHostResults()
  useHolderListener(menus, (next, previous) => {
    const isNews = next.kind === 'RelayStatusLoaded' || previous.kind === 'RelayStatusLoading'
    // Never down, under the finger of an owner who has pulled it up. One that rests follows its new height.
    if (isNews && panel.position <= panel.restPosition) void panel.rest()
  })
  useHolderListener(flags, next => {
    if (next.kind === 'FlagCleared') void panel.close()
    else if (panel.position === 0) void panel.rest() // else the owner has pulled it up meanwhile
  })

  return (
    <SlidingPanel
      body={<LiveVehicleMap />}
      controller={panel}
      collapsedHeight={30}
      openHeight={openHeight}
      restHeight={menuSet ? REST_HEIGHT : openHeight}
      shadow="0 -1px 8px #0000001f"
      onClosed={() => void (flags.flag && panel.rest())}
      above={menuSet?.top_bottom_menu && <TopPanelActions menu={menuSet.top_bottom_menu} />}
    >
      <div className="flex justify-center pt-8">
        <span className="h-3 w-50 rounded-8 bg-line" />
      </div>
      <ObdControlsSection />
      <div ref={menuBox}>
        <ViewMoreMenu />
      </div>
    </SlidingPanel>
  )
}

function ViewMoreMenu() {
  const menus = useHolder(RelayStatusController)
  const state = useHolderState(menus)
  const live = useHolder(LiveVehicleMapController)
  const retry = () => {
    menus.add({ kind: 'LoadRelayStatus', showLoading: true })
    live.add({ kind: 'RefreshCurrentLocation' }) // and with it whatever else is missing
  }
  if (!menus.menuSet) {
    if (state.kind !== 'RelayStatusFailed') return <LoadView />
    return <LoadView message={state.message} onRetry={retry} />
  }
  return (
    <div className="grid auto-rows-[minmax(86px,auto)] grid-cols-4 gap-y-20 px-8 pt-16 pb-12">
      {menus.menuSet.static_bottom_menu?.items.map(item => (
        <ViewMoreMenuTile key={item.key} item={item} />
      ))}
    </div>
  )
}

function TopPanelActions({ menu }: { menu: NonNullable<VehicleMenuSet['top_bottom_menu']> }) {
  return (
    <div className="no-scrollbar mb-4 flex w-fit max-w-full gap-12 overflow-x-auto px-12 py-8">
      {menu.items.map(item => (
        <TopPanelActionButton key={item.key} item={item} />
      ))}
    </div>
  )
}

function liveVehicleOpenHeight(menuSet: VehicleMenuSet): number {
  const rows = Math.ceil((menuSet.static_bottom_menu?.items.length ?? 0) / 4)
  const devices = menuSet.obd_bottom_menu?.items ?? []
  if (devices.length === 0) return 109 * rows + 30
  const inService = devices.some(({ key, status }) => key === 'service' && status === 'on')
  return 109 * rows + 30 + (inService ? 191 : 94) + 20
}

/**
 * Looks the truck up in the vehicle list. Like its menus, that is tried with each refresh until it succeeds;
 * then again when the truck's own word about its ignition differs.
 */
function useVehicleDetails() {
  const details = useHolder(DriverDetailsController)
  const live = useHolder(LiveVehicleMapController)
  const askedAt = useRef(0)
  const menus = useHolder(RelayStatusController)
  const refresh = () => details.add({ kind: 'RefreshDriverDetails', showLoading: false })
  useOpened(() => details.add({ kind: 'RefreshDriverDetails', showLoading: true }))
  useRefreshing(refresh, DETAILS_MS)
  useHolderListener(live, ({ kind }) => {
    if (kind !== 'LiveLocationRefreshed') return
    const { kind: found, currentVehicle } = details.state
    const isOld = !sameIgnition(currentVehicle.locDTO?.ignState, live.currentLocation.ignState)
    if (found === 'DriverDetailsFailed') refresh()
    else if (isOld && Date.now() - askedAt.current >= ASK_AGAIN_MS) {
      askedAt.current = Date.now()
      refresh()
    }
    if (menus.state.kind === 'RelayStatusFailed')
      menus.add({ kind: 'LoadRelayStatus', showLoading: false })
  })
}

/** Unknown is no contradiction. */
const sameIgnition = (known?: string | null, told?: string | null) =>
  !known || !told || known.toUpperCase() === told.toUpperCase()

/** The owner may come back from a screen of the host that has changed something of the truck. */
function useHostResults() {
  const navigator = useNavigator()
  const menus = useHolder(RelayStatusController)
  const details = useHolder(DriverDetailsController)

  const onResult = ({ data }: ActivityResult) => {
    if (!('detailsShareDriver' in data)) {
      if ('ticketNewFlow' in data) {
        if (data.ticketNewFlow) showTicketCreated(navigator, String(data.ticketNewFlow))
        return
      }
      if ('ticketOldFlow' in data) return new OverlayToast().show('Ticket Created Successfully')
      const { parkingStatus = null } = data
      const parkingChanged = parkingStatus !== details.state.currentVehicle.parkLockActive
      if (parkingChanged) menus.add({ kind: 'LoadRelayStatus', showLoading: false })
      else if (!('gpsAddDriver' in data)) return
    }
    details.add({ kind: 'RefreshDriverDetails', showLoading: true })
  }
  useOpened(() => registerActivityResultHandler(onResult))
}

function showTicketCreated(navigator: PageOpener, ticketId: string) {
  showTransparentBottomSheet(
    navigator,
    <InfoActionSheet
      picture={<img src={success} alt="" className="size-50" />}
      title="Ticket Created Successfully"
      message={`Our technician will visit your vehicle on requested time. Your ticket ID is ${ticketId}.`}
      button="View Details"
      onButton={() => openVehicleTicket(ticketId)}
    />,
  )
}
