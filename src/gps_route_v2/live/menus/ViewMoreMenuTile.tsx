import type { ReactNode } from 'react'
import { gpsContent } from '../../../core/staticContent'
import { type PageOpener, useNavigator } from '../../../toolkit/navigator'
import { useHolder } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { RemoteImage } from '../../../widgets/RemoteImage'
import type { StaticMenuItem } from '../../api/vehicleMenus'
import type { VehicleSummary } from '../../api/vehicleSummary'
import { useTrackingRoutes } from '../../routes'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { useCurrentVehicle } from '../card/driverDetailsController'
import { openRelaySheet } from '../controls/RelayControlSheet'
import { LiveVehicleMapController } from '../map/liveVehicleMapController'
import { openShareLiveLocationSheet } from '../sharing/ShareLiveLocationSheet'
import { NewBadge } from './NewBadge'
import { directionsToTruck, VehicleScreenLinks } from './vehicleScreenLinks'

/** One thing that the owner can do with the truck. */
export function ViewMoreMenuTile({ item }: { item: StaticMenuItem }) {
  const tools = {
    navigator: useNavigator(),
    open: useTrackingRoutes().open,
    live: useHolder(LiveVehicleMapController),
    vehicle: useCurrentVehicle(),
  }
  if (item.key === 'none') return null
  const { picture, isNew, act, event } = tiles[item.key]
  return (
    <AppButton
      className="medium-12 flex-col justify-start gap-8 text-ink"
      onTap={() => {
        act(tools)
        if (event) TrackingAnalytics.trackClick('view_more_menu', event)
      }}
    >
      <span className="relative flex justify-center">
        <RemoteImage address={gpsContent(`img/${picture}`)} alt="" width={40} height={40} />
        {isNew && <NewBadge className="absolute -top-8" />}
      </span>
      <span className="w-full wrap-anywhere">{captionOf(item)}</span>
    </AppButton>
  )
}

function captionOf({ key, text, status }: StaticMenuItem): ReactNode {
  if (status === null) return text
  if (key === 'relay') {
    return (
      <>
        {text} is <span className={status === 'OFF' ? 'text-alert' : 'text-safe'}>{status}</span>
      </>
    )
  }
  if (key !== 'parking') return text
  return (
    <>
      {text}
      <br />
      <span className="text-success">(active)</span>
    </>
  )
}

type Tools = {
  navigator: PageOpener
  open: ReturnType<typeof useTrackingRoutes>['open']
  live: LiveVehicleMapController
  vehicle: VehicleSummary
}
type Tile = { picture: string; isNew?: boolean; act: (tools: Tools) => void; event?: string }

const tiles: Record<Exclude<StaticMenuItem['key'], 'none'>, Tile> = {
  navigate: {
    picture: 'gps_live_navigate_icon.png',
    act: ({ live }) => directionsToTruck(live),
    event: 'navigate_btn',
  },
  geofence: {
    picture: 'gps_live_nearby_icon.png',
    act: VehicleScreenLinks.openGeofenceRoute,
  },
  nearBy: {
    picture: 'gps_live_nearby_vehicles_icon.png',
    act: ({ open }) => open('nearbyscreen', { screenType: 'nearByVehicles' }),
    event: 'nearby_vehicle_btn',
  },
  viewPumps: {
    picture: 'gps_live_petrol_pump_icon.png',
    act: ({ open }) => open('nearbyscreen', { screenType: 'nearByPumps' }),
    event: 'fuel_pumps_btn',
  },
  theftReport: {
    picture: 'gps_live_theftreport_icon.png',
    act: ({ open }) => open('nearbyscreen', { screenType: 'nearByPoliceStation' }),
    event: 'theft_report_btn',
  },
  insights: {
    picture: 'gps_live_inslight_icon.png',
    act: ({ vehicle }) => VehicleScreenLinks.openInsights(vehicle),
    event: 'insights_btn',
  },
  parking: {
    picture: 'gps_live_parking_icon.png',
    act: ({ vehicle }) => VehicleScreenLinks.openParkingLock(vehicle),
    event: 'parking_lock_btn',
  },
  share: {
    picture: 'gps_live_share_icon.png',
    act: ({ navigator }) => openShareLiveLocationSheet(navigator),
    event: 'share_btn',
  },
  relay: {
    picture: 'ic_live_relay.png',
    act: ({ navigator }) => openRelaySheet(navigator),
    event: 'relay_btn',
  },
  dcm: {
    picture: 'gps_live_dcm_icon.png',
    isNew: true,
    act: VehicleScreenLinks.openDcm,
    event: 'dcm_btn',
  },
  vehicleScore: {
    picture: 'gps_live_driver_score.png',
    isNew: true,
    act: VehicleScreenLinks.openDriverScore,
  },
  reports: {
    picture: 'gps_live_report_icon.jpg',
    isNew: true,
    act: VehicleScreenLinks.openReportsPage,
    event: 'report_btn',
  },
}
