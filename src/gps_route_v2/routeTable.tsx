import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { UnbuiltPage } from '../widgets/UnbuiltPage'
import { BleUnlockScreen } from './ble_unlock/BleUnlockScreen'
import { DriverLinkGenerationScreen } from './ble_unlock/DriverLinkGenerationScreen'
import { DriverLinkSharedScreen } from './ble_unlock/DriverLinkSharedScreen'
import { DriverUnlockScreen } from './ble_unlock/DriverUnlockScreen'
import { StatusScreenPage } from './ble_unlock/StatusScreenPage'
import { ComplaintRaisedScreen } from './booking/ComplaintRaisedScreen'
import { EscalationFormScreen } from './booking/EscalationFormScreen'
import { LocationConfirmScreen } from './confirmLocation/LocationConfirmScreen'
import { LiveLocationScreen } from './live/LiveLocationScreen'
import { NearbyPlacesScreen } from './nearby/NearbyPlacesScreen'
import { routePrefix, type TrackingRoutes } from './routes'

const unbuilt = () => <UnbuiltPage />

/** The page of a route name, matched exactly. */
export const generateTrackingRoute = routeTable<TrackingRoutes>(
  {
    gpsroute: unbuilt,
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
    playroute: unbuilt,
  },
  buildUndefinedRoutePage,
  routePrefix,
)
