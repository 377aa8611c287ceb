import { MethodChannel } from './hostChannel'
import { HostPreferenceRequest, HostRequest, sendActionResponse } from './hostRequest'

const activities = MethodChannel.named('COMMUNICATION_WITH_ACTIVITY')

/** What the host's own screens may need to know of a vehicle. */
export type VehicleContext = {
  vId?: number | null
  vNum?: string | null
  disInKM?: number | null
  vehicleData?: string | null
  parkLockLng?: number | null
  parkLockLat?: number | null
  locDTOlng?: number | null
  locDTOlat?: number | null
  parkLockActive?: unknown
  tId?: string | null
  orderId?: string | null
  hardware?: string | null
  issueType?: 'Wire Cut' | 'No Info' | '' | null
  downTimeData?: string | null
}

type HostActionType =
  | 'VEHICLE_DETAILS_VIEW_TICKET'
  | 'VEHICLE_DETAILS_RENEWAL_EXPERING'
  | 'VEHICLE_DETAILS_RAISED_TICKET'
  | 'VEHICLE_DETAILS_TICKET_PAY'
  | 'VEHICLE_DETAILS_GPS_SUBSCRIPTION_PAGE'
  | 'VEHICLE_DETAILS_GPS_ADD_DRIVER'
  | 'VEHICLE_DETAILS_SHARE_DRIVER'
  | 'VEHICLE_DETAILS_REPORTS_PAGE'
  | 'VEHICLE_DETAILS_DRVIER_SCORE'
  | 'VEHICLE_DETAILS_DCM'
  | 'VEHICLE_DETAILS_PARKING_LOCK'
  | 'VEHICLE_DETAILS_INSIGHT'
  | 'GEOFENCE_ROUTE'

const contextFields = [
  'vId',
  'vNum',
  'disInKM',
  'vehicleData',
  'parkLockLng',
  'parkLockLat',
  'locDTOlng',
  'locDTOlat',
  'parkLockActive',
  'tId',
  'orderId',
  'hardware',
  'issueType',
  'downTimeData',
] as const

const GeofenceSettingsRequest = new HostRequest(
  'base.data.refreshSettingApiForUpdateGeoFence',
  () => undefined,
  undefined,
)

/** Calls that the vehicle screens make to the host. None of them fails for the caller. */
export const GpsHostBridge = {
  getHostPreference: HostPreferenceRequest.get,

  setHostPreference(key: string, value: string): void {
    void HostPreferenceRequest.set(key, value)
  },

  /** Opens a screen of the host for a vehicle. Fields that are not given are sent as null. */
  sendVehicleContext(type: HostActionType, context: VehicleContext = {}): void {
    const fields = contextFields.map(field => [field, context[field] ?? null])
    void sendActionResponse(type, { ...Object.fromEntries(fields), isCallFlutter: true })
  },

  /** The host keeps settings of its own about geofences: the first one changes them. */
  refreshGeofenceSettings(): void {
    void GeofenceSettingsRequest.sendVoid()
  },

  async openPaymentGateway(payment: Record<string, unknown>): Promise<void> {
    const request = { at: 'OPEN_PAYMENT_GATEWAY', ad: payment }
    await activities.invoke('START_ACTIVITY_FOR_RESULT', request).catch(logFailure)
  },

  async notifyTicketRaised(): Promise<void> {
    await activities.invoke('onTicketRaisedSuccessfully').catch(logFailure)
  },
}

const logFailure = (error: unknown) => console.debug(`error is ${error}`)
