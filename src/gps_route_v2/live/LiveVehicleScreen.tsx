import { useState } from 'react'
import { type ActivityResult, registerActivityResultHandler } from '../../core/hostMessageRouter'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { LoadView } from '../../widgets/LoadView'
import { OverlayToast } from '../../widgets/OverlayToast'
import { SlidingPanel } from '../../widgets/SlidingPanel'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import { SlidingPanelController } from '../../widgets/slidingPanelController'
import type { VehicleMenuSet } from '../api/vehicleMenus'
import success from '../assets/images/success.svg'
import { launchContext } from '../launchContext'
import { TrackingAnalytics } from '../trackingAnalytics'
import { DriverDetailsController } from './driverDetailsController'
import { FlagToggleController } from './flagToggleController'
import { InfoActionSheet } from './InfoActionSheet'
import { LiveVehicleMap } from './LiveVehicleMap'
import { LiveVehicleMapController } from './liveVehicleMapController'
import { ObdControlsSection } from './ObdControlsSection'
import { useRelayStatus } from './relayControlController'
import { RelayStatusController } from './relayStatusController'
import { TopPanelActionButton } from './TopPanelActionButton'
import { ViewMoreMenuTile } from './ViewMoreMenuTile'
import { openVehicleTicket } from './vehicleScreenLinks'

/** How much of the panel shows while the owner looks at the map. */
const PEEK_HEIGHT = 150

/** The live map under a panel with all that the owner can do with the truck. */
export function LiveVehicleScreen() {
  const menus = useHolder(RelayStatusController)
  const details = useHolder(DriverDetailsController)
  const live = useHolder(LiveVehicleMapController)
  const flags = useHolder(FlagToggleController)
  const [panel] = useState(() => new SlidingPanelController())
  const { menuSet } = menus
  const failed = useHolderState(menus).kind === 'RelayStatusFailed' && !menuSet
  const openHeight = menuSet ? liveVehicleOpenHeight(menuSet) : failed ? 180 : 50
  const peek = () => void panel.animatePanelToPosition(PEEK_HEIGHT / openHeight)
  const onHostResult = useHostResults()

  useOpened(() => {
    menus.add({ kind: 'LoadRelayStatus', showLoading: true })
    details.add({ kind: 'RefreshDriverDetails' })
    TrackingAnalytics.trackScreenView('vehicle_details_live', {
      vehicleId: String(launchContext().vId ?? 0),
    })
    return registerActivityResultHandler(onHostResult)
  })
  useRelayStatus()
  useHolderListener(menus, next => {
    if (next.kind === 'RelayStatusLoaded') void panel.animatePanelToPosition(0.3)
    if (next.kind === 'RelayStatusFailed' && !menus.menuSet) void panel.open()
  })
  useHolderListener(live, next => {
    const missing = details.state.kind === 'DriverDetailsFailed'
    if (next.kind === 'LiveLocationRefreshed' && missing)
      details.add({ kind: 'RefreshDriverDetails' })
  })
  useHolderListener(flags, next => {
    if (next.kind === 'FlagSet') peek()
    else void panel.close()
  })

  return (
    <SlidingPanel
      body={<LiveVehicleMap />}
      controller={panel}
      collapsedHeight={30}
      openHeight={openHeight}
      shadow="0 -1px 8px #0000001f"
      onClosed={() => flags.flag && peek()}
      above={menuSet?.top_bottom_menu && <TopPanelActions menu={menuSet.top_bottom_menu} />}
    >
      <div className="mx-auto mt-8 h-3 w-50 rounded-8 bg-line" />
      <ObdControlsSection />
      {failed && (
        <LoadView onRetry={() => menus.add({ kind: 'LoadRelayStatus', showLoading: true })} />
      )}
      <div className="grid grid-cols-4 gap-y-20 px-8 py-12">
        {menuSet?.static_bottom_menu?.items.map(item => (
          <ViewMoreMenuTile key={item.key} item={item} />
        ))}
      </div>
    </SlidingPanel>
  )
}

function TopPanelActions({ menu }: { menu: NonNullable<VehicleMenuSet['top_bottom_menu']> }) {
  return (
    <div className="no-scrollbar -mb-4 flex w-fit max-w-full gap-12 overflow-x-auto px-12 py-8">
      {menu.items.map(item => (
        <TopPanelActionButton key={item.key} item={item} />
      ))}
    </div>
  )
}

export function liveVehicleOpenHeight(menuSet: VehicleMenuSet): number {
  const rows = Math.ceil((menuSet.static_bottom_menu?.items.length ?? 0) / 4)
  const devices = menuSet.obd_bottom_menu?.items ?? []
  if (devices.length === 0) return 109 * rows + 30
  const inService = devices.some(({ key, status }) => key === 'service' && status === 'on')
  return 109 * rows + 30 + (inService ? 191 : 94) + 20
}

/** The owner may come back from a screen of the host that has changed something of the truck. */
function useHostResults() {
  const navigator = useNavigator()
  const menus = useHolder(RelayStatusController)
  const details = useHolder(DriverDetailsController)

  return ({ data }: ActivityResult) => {
    if (!('detailsShareDriver' in data)) {
      if ('ticketNewFlow' in data) {
        if (data.ticketNewFlow) showTicketCreated(navigator, String(data.ticketNewFlow))
        return
      }
      if ('ticketOldFlow' in data) return new OverlayToast().show('Ticket Created Successfully')
      const { parkingStatus = null } = data
      const parkingChanged = parkingStatus !== launchContext().currentVehicle.parkLockActive
      if (parkingChanged) menus.add({ kind: 'LoadRelayStatus', showLoading: false })
      else if (!('gpsAddDriver' in data)) return
    }
    details.add({ kind: 'RefreshDriverDetails' })
  }
}

function showTicketCreated(navigator: ReturnType<typeof useNavigator>, ticketId: string) {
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
