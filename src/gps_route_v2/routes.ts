import type { NearByDataEnum, ScreenStatus } from '../core/enums'
import { useNavigator } from '../toolkit/navigator'
import type { VisitBooking } from './confirmLocation/visitAddress'
import type { GeofenceMapArgs } from './launchContext'

/** The module's screens by name, with what they need to open. */
export type TrackingRoutes = {
  gpsroute: undefined
  geofencescreen: undefined
  geofencemapscreen: GeofenceMapArgs
  geofencescreenlocationsearchscreen: undefined
  geofencescreenlocationsearchnewscreen: undefined
  noInfoTicketScreen: undefined
  complaintRaisedScreen: undefined
  areaScreen: { booking: VisitBooking }
  livelocation: undefined
  geofenceonboardingscreen: undefined
  nearbyscreen: { screenType: NearByDataEnum }
  nearByPoliceStation: undefined
  /** The device's Bluetooth address, in pairs. */
  bleFlow: { deviceAddress: string }
  driverLinkGeneration: undefined
  driverLinkShared: { slideIn: boolean } | undefined
  driverFlowEntryScreen: undefined
  statusScreen: { status: ScreenStatus }
  playroute: undefined
}
export type TrackingRoute = keyof TrackingRoutes

export const routePrefix = 'android/torvique/vorn2/'

type Args<Name extends TrackingRoute> = undefined extends TrackingRoutes[Name]
  ? [args?: TrackingRoutes[Name]]
  : [args: TrackingRoutes[Name]]

/** Opens the module's screens by name: `open('nearbyscreen', { screenType })`. */
export function useTrackingRoutes() {
  const navigator = useNavigator()
  return <Name extends TrackingRoute>(name: Name, ...[args]: Args<Name>) =>
    navigator.pushNamed(routePrefix + name, args)
}
