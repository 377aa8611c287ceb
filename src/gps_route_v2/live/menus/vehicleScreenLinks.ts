import { GpsHostBridge, type VehicleContext } from '../../../core/gpsHostBridge'
import { write } from '../../../core/rest/kinds'
import { openDirections } from '../../../platform/links'
import { ToastService } from '../../../widgets/toastService'
import { VehicleSummary } from '../../api/vehicleSummary'
import { launchContext } from '../../launchContext'
import { positionOf } from '../../positions'
import { TrackingAnalytics } from '../../trackingAnalytics'
import type { LiveVehicleMapController } from '../map/liveVehicleMapController'

/** Open the host's own screens for the truck. */
export const VehicleScreenLinks = {
  openReportsPage() {
    GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_REPORTS_PAGE')
  },

  openDriverScore() {
    GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_DRVIER_SCORE', { vNum: launchContext().vNo })
  },

  openDcm() {
    const { vId } = launchContext()
    GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_DCM', { vId })
  },

  openParkingLock({ locDTO, parkLockActive, parkLockLat, parkLockLng }: VehicleSummary) {
    const { vId, vNo: vNum } = launchContext()
    GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_PARKING_LOCK', {
      vId,
      vNum,
      locDTOlat: locDTO?.latLngDTO?.lat,
      locDTOlng: locDTO?.latLngDTO?.lng,
      parkLockActive,
      parkLockLat,
      parkLockLng,
    })
  },

  openInsights({ disInKM }: VehicleSummary) {
    const { vId, vNo: vNum } = launchContext()
    GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_INSIGHT', { vId, vNum, disInKM })
  },

  openGeofenceRoute() {
    GpsHostBridge.sendVehicleContext('GEOFENCE_ROUTE')
  },

  openGpsSubscription() {
    const { vId, vNo: vNum } = launchContext()
    GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_GPS_SUBSCRIPTION_PAGE', { vId, vNum })
  },

  openAddDriver(vehicle: VehicleSummary) {
    GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_GPS_ADD_DRIVER', vehicleDataOf(vehicle))
  },
}

/** Adds a driver whose name and number can be shared. */
export function requestAddDriver(vehicle: VehicleSummary): void {
  GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_SHARE_DRIVER', vehicleDataOf(vehicle))
}

/** Opens a ticket at the host. */
export function openVehicleTicket(ticketId?: string): void {
  GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_VIEW_TICKET', { tId: ticketId })
  TrackingAnalytics.trackView('map_view', 'view_ticket_btn', {
    pairs: ticketId === undefined ? undefined : { ticket_id: ticketId },
  })
}

/** Opens the host's form for a complaint. */
export function raiseVehicleTicket(vehicle: VehicleSummary): void {
  const { vId, vNo: vNum, downTimeData } = launchContext()
  GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_RAISED_TICKET', {
    vId,
    vNum,
    ...vehicleDataOf(vehicle),
    issueType: issueTypes.get(vehicle.bottomMessage?.state) ?? '',
    downTimeData,
  })
  TrackingAnalytics.trackClick('map_view', 'raise_ticket_btn')
}

const issueTypes = new Map<unknown, VehicleContext['issueType']>([
  ['WIRE_CUT', 'Wire Cut'],
  ['LOW_NETWORK', 'No Info'],
  ['GPS_ISSUES', 'No Info'],
])

const vehicleDataOf = (vehicle: VehicleSummary) => ({ vehicleData: write(VehicleSummary, vehicle) })

/** Shows the way to where the truck is now. */
export function directionsToTruck({ currentLocation }: LiveVehicleMapController): void {
  const truck = positionOf(currentLocation.latLngDTO)
  if (truck) void openDirections(truck)
  else ToastService.show('Vehicle location is not available')
}
