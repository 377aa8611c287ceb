import { lateScreen } from '../toolkit/lateScreen'
import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { StatusScreenPage } from './ble_unlock/StatusScreenPage'
import { ComplaintRaisedScreen } from './booking/ComplaintRaisedScreen'
import { LocationConfirmScreen } from './confirmLocation/LocationConfirmScreen'
import { launchContext } from './launchContext'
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

const GeofenceListPage = lateScreen(
  async () => (await import('./geofence/GeofenceListPage')).GeofenceListPage,
)
const GeofenceListScreen = lateScreen(
  async () => (await import('./geofence/GeofenceListScreen')).GeofenceListScreen,
)
const GeofenceMapScreen = lateScreen(
  async () => (await import('./geofence/map/GeofenceMapScreen')).GeofenceMapScreen,
)
const GeofenceSearchScreen = lateScreen(
  async () => (await import('./geofence/search/GeofenceSearchScreen')).GeofenceSearchScreen,
)
const GeofenceNewSearchScreen = lateScreen(
  async () => (await import('./geofence/search/GeofenceNewSearchScreen')).GeofenceNewSearchScreen,
)
const GeofenceOnboardingScreen = lateScreen(
  async () => (await import('./geofence/GeofenceOnboardingScreen')).GeofenceOnboardingScreen,
)

/** The page of a route name, matched exactly. */
export const generateTrackingRoute = routeTable<TrackingRoutes>(
  {
    gpsroute: () => <VehicleHistoryScreen />,
    geofencescreen: () => <GeofenceListPage />,
    geofencelistscreen: () => ({ view: <GeofenceListScreen />, enter: 'in place' }),
    // While the host proposes a place, there is no other to save.
    geofencemapscreen: args => (
      <GeofenceMapScreen {...(launchContext().geofenceProposal ?? args)} />
    ),
    geofencescreenlocationsearchscreen: () => <GeofenceSearchScreen />,
    geofencescreenlocationsearchnewscreen: args => <GeofenceNewSearchScreen {...args} />,
    noInfoTicketScreen: () => <EscalationFormScreen />,
    complaintRaisedScreen: args => <ComplaintRaisedScreen {...args} />,
    areaScreen: args => <LocationConfirmScreen {...args} />,
    livelocation: () => <LiveLocationScreen />,
    geofenceonboardingscreen: (showAddFlow = true) => (
      <GeofenceOnboardingScreen showAddFlow={showAddFlow} />
    ),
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
