import type { NearByDataEnum, ScreenStatus } from '../core/enums'
import { useRoutes } from '../toolkit/routes'
import type { EscalationOrderResult } from './api/escalations'
import type { VisitBooking } from './confirmLocation/visitAddress'
import type { PlayRouteArgs } from './history/playback/playRouteArgs'
import type { GeofenceMapArgs } from './launchContext'

/** The module's screens by name, with what they need to open. */
export type TrackingRoutes = {
  gpsroute: undefined
  /** Leads on to the list, or to the first step of adding a geofence. */
  geofencescreen: undefined
  geofencelistscreen: undefined
  geofencemapscreen: GeofenceMapArgs
  /** Both searches answer with the place that the owner picks. */
  geofencescreenlocationsearchscreen: undefined
  /** As the first step of adding a geofence it leads on to the map instead. */
  geofencescreenlocationsearchnewscreen: { isFlowEntry: boolean }
  noInfoTicketScreen: undefined
  complaintRaisedScreen: { order: EscalationOrderResult; isPaid: boolean }
  areaScreen: { booking: VisitBooking }
  livelocation: undefined
  /** False where the owner is adding a geofence already. */
  geofenceonboardingscreen: boolean | undefined
  nearbyscreen: { screenType: NearByDataEnum }
  nearByPoliceStation: undefined
  /** The device's Bluetooth address, in pairs. */
  bleFlow: { deviceAddress: string }
  driverLinkGeneration: undefined
  driverLinkShared: { slideIn: boolean } | undefined
  driverFlowEntryScreen: undefined
  statusScreen: { status: ScreenStatus }
  playroute: PlayRouteArgs | undefined
}
export type TrackingRoute = keyof TrackingRoutes

export const routePrefix = 'android/torvique/vorn2/'

/** Opens the module's screens by name. */
export const useTrackingRoutes = () => useRoutes<TrackingRoutes>(routePrefix)
