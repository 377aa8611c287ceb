import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { UnbuiltPage } from '../widgets/UnbuiltPage'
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
    noInfoTicketScreen: unbuilt,
    complaintRaisedScreen: unbuilt,
    areaScreen: args => <LocationConfirmScreen {...args} />,
    livelocation: () => <LiveLocationScreen />,
    geofenceonboardingscreen: unbuilt,
    nearbyscreen: args => <NearbyPlacesScreen {...args} />,
    nearByPoliceStation: () => <NearbyPlacesScreen screenType="nearByPoliceStation" />,
    bleFlow: unbuilt,
    driverLinkGeneration: unbuilt,
    driverLinkShared: args => ({
      view: <UnbuiltPage />,
      enter: args?.slideIn ? 'bottom' : 'in place',
    }),
    driverFlowEntryScreen: unbuilt,
    statusScreen: unbuilt,
    playroute: unbuilt,
  },
  buildUndefinedRoutePage,
  routePrefix,
)
