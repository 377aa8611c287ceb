/*
 * Turns the launch context into one route name through a chain of checks in which the first match
 * wins.
 */
import type { TrackingLaunchContext } from './launchContext'
import type { TrackingRoute } from './routes'

/** Where the module opens, from what the host opened it for. */
export function trackingFirstRoute(context: TrackingLaunchContext): TrackingRoute {
  const { routingKind, geofenceProposal, isGeofence, isTheft } = context
  if (routingKind === 'driverBLEUnlockFlow') return 'driverFlowEntryScreen'
  if (routingKind === 'installerVisit') return 'noInfoTicketScreen'
  if (routingKind === 'playRoute') return 'playroute'
  // Three routing kinds have been dealt with before the flags are looked at, so 'playRoute' opens
  // playroute even with isGeofence set.
  if (geofenceProposal) return 'geofencemapscreen'
  if (isGeofence) return 'geofencescreen'
  if (isTheft) return 'nearByPoliceStation'
  // Reached when no flag is set: 'vehicleHistory' together with isTheft has already gone to
  // nearByPoliceStation.
  return routingKind === 'vehicleHistory' ? 'gpsroute' : 'livelocation'
}
