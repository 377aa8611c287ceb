import { lateScreen } from '../toolkit/lateScreen'
import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { UnbuiltPage } from '../widgets/UnbuiltPage'
import { StatusScreenPage } from './ble_unlock/StatusScreenPage'
import { ComplaintRaisedScreen } from './booking/ComplaintRaisedScreen'
import { LocationConfirmScreen } from './confirmLocation/LocationConfirmScreen'
import { LiveLocationScreen } from './live/LiveLocationScreen'
import { NearbyPlacesScreen } from './nearby/NearbyPlacesScreen'
import { routePrefix, type TrackingRoutes } from './routes'

const BleUnlockScreen = lateScreen(
  async () => (await import('./ble_unlock/BleUnlockScreen')).BleUnlockScreen,
)
const DriverLinkGenerationScreen = lateScreen(
  async () => (await import('./ble_unlock/DriverLinkGenerationScreen')).DriverLinkGenerationScreen,
)
const DriverLinkSharedScreen = lateScreen(
  async () => (await import('./ble_unlock/DriverLinkSharedScreen')).DriverLinkSharedScreen,
)
const DriverUnlockScreen = lateScreen(
  async () => (await import('./ble_unlock/DriverUnlockScreen')).DriverUnlockScreen,
)
const EscalationFormScreen = lateScreen(
  async () => (await import('./booking/EscalationFormScreen')).EscalationFormScreen,
)
const VehicleHistoryScreen = lateScreen(
  async () => (await import('./history/VehicleHistoryScreen')).VehicleHistoryScreen,
)
const PlayRouteScreen = lateScreen(
  async () => (await import('./history/playback/PlayRouteScreen')).PlayRouteScreen,
)

const unbuilt = () => <UnbuiltPage />

/** The page of a route name, matched exactly. */
export const generateTrackingRoute = routeTable<TrackingRoutes>(
  {
    gpsroute: () => <VehicleHistoryScreen />,
    geofencescreen: unbuilt,
    geofencemapscreen: unbuilt,
    geofencescreenlocationsearchscreen: unbuilt,
    geofencescreenlocationsearchnewscreen: unbuilt,
    noInfoTicketScreen: () => <EscalationFormScreen />,
    complaintRaisedScreen: args => <ComplaintRaisedScreen {...args} />,
    areaScreen: args => <LocationConfirmScreen {...args} />,
    livelocation: () => <LiveLocationScreen />,
    geofenceonboardingscreen: unbuilt,
    nearbyscreen: args => <NearbyPlacesScreen {...args} />,
    nearByPoliceStation: () => <NearbyPlacesScreen screenType="nearByPoliceStation" />,
    bleFlow: args => <BleUnlockScreen {...args} />,
    driverLinkGeneration: () => <DriverLinkGenerationScreen />,
    driverLinkShared: args => ({
      view: <DriverLinkSharedScreen />,
      enter: args?.slideIn ? 'bottom' : 'in place',
    }),
    driverFlowEntryScreen: () => <DriverUnlockScreen />,
    statusScreen: args => <StatusScreenPage {...args} />,
    playroute: args => <PlayRouteScreen {...args} />,
  },
  buildUndefinedRoutePage,
  routePrefix,
)
