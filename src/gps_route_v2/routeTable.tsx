import type { ReactNode } from 'react'
import type { Route } from '../toolkit/navigator'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { UnbuiltPage } from '../widgets/UnbuiltPage'
import { LocationConfirmScreen } from './confirmLocation/LocationConfirmScreen'
import { LiveLocationScreen } from './live/LiveLocationScreen'
import { NearbyPlacesScreen } from './nearby/NearbyPlacesScreen'
import { routePrefix, type TrackingRoute, type TrackingRoutes } from './routes'

type Pages = { [Name in TrackingRoute]: (args: TrackingRoutes[Name]) => ReactNode }

const unbuilt = () => <UnbuiltPage />

const pages: Pages = {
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
  driverLinkShared: unbuilt,
  driverFlowEntryScreen: unbuilt,
  statusScreen: unbuilt,
  playroute: unbuilt,
}

/** The page of a route name, matched exactly. */
export function generateTrackingRoute(name: string, args?: unknown): Route {
  const word = name.startsWith(routePrefix) ? name.slice(routePrefix.length) : ''
  if (!Object.hasOwn(pages, word)) return buildUndefinedRoutePage()
  const page = pages[word as TrackingRoute] as (args: unknown) => ReactNode
  return { view: page(args), enter: word === 'driverLinkShared' ? entryOf(args) : undefined }
}

const entryOf = (args: unknown) =>
  (args as TrackingRoutes['driverLinkShared'])?.slideIn ? 'bottom' : 'in place'
