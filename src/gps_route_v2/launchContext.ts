import type { GeoFenceApiHitType, GeoFenceScreenEntryType, RoutingData } from '../core/enums'
import {
  type AnyMap,
  ApiHeadersRequest,
  HostPreferenceRequest,
  HostRequest,
  HostUrlRequest,
  isMap,
  RemoteConfigRequest,
  readMap,
  type TextMap,
} from '../core/hostRequest'
import { settings } from '../core/settings'
import type { LatLng } from '../platform/map/mapObjects'

/** What this module was opened for. Made anew at each start. */
export class TrackingLaunchContext {
  /** False while the host has left open how its services are reached. */
  isConnected = true
  headerMap: TextMap = {}
  baseUrl = settings.restHost

  isGeofence = false
  isBtnText = false
  /** How the owner adds a geofence: see `geofence/geofenceFlow.ts`. */
  isGeoFlow = 'GEOFENCE_WITH_NEW_SEARCH'
  /** A place that the host proposes as a geofence. */
  geofenceProposal?: GeofenceMapArgs

  vId: number | null = null
  vNo: string | null = null
  /** Where the truck was when the host opened the module. */
  position: LatLng | null = null
  /** Its heading in degrees. */
  angle: number | null = null
  addr: string | null = null
  city: string | null = null
  state: string | null = null
  speed: string | null = null
  mode: string | null = null
  disInKM: string | null = null
  downTimeData: string | null = null
  warningText: string | null = null
  /** JSON text with what a driver needs to unlock the engine. */
  filter: string | null = null
  routingKind: RoutingData = 'vehicleDetail'
  isTheft = false
  /** The owner has never been here: screens point out what he can do. */
  isFirstTime = false
  isMapBlurView = false
  isNewFlowEnabel = false
  isPlayRouteNewAbFlow = false
  getGeofenceMarkerLimit = 50

  /** The next three are what `ScreenMemory` begins with. */
  satelliteView = false
  infoWindowExpanded = true
  playRouteOpenCount = 0
}

export type GeofenceMapArgs = {
  /** 'asEntry' when the place is still to be picked. */
  mode: GeoFenceScreenEntryType
  address?: string | null
  fenceName?: string
  /** Metres. */
  radius?: number
  longitude?: number | null
  latitude?: number | null
  interactive?: boolean
  fenceType?: string | null
  /** The suggested stoppage that the place was taken from. */
  recommendationId?: number | null
  requestKind: GeoFenceApiHitType
  onNameSaved?: (name: string) => void
  onSaved?: (fence: { name: string; position: LatLng; radius: number; type?: string }) => void
}

let current = new TrackingLaunchContext()

/** The context of the running module. What changes after its start lives in state holders. */
export const launchContext = (): Readonly<TrackingLaunchContext> => current

let askingAgain: Promise<TrackingLaunchContext> | undefined

/** Asks the host what the module is opened for. Whatever it does not answer keeps its default. */
export async function loadLaunchContext(closed?: AbortSignal): Promise<TrackingLaunchContext> {
  const context = await askForContext()
  closed?.throwIfAborted() // a later start has its own
  askingAgain = undefined
  current = context
  return context
}

/** For a host that has left something open: it may answer by now. */
export async function askHostAgain(): Promise<TrackingLaunchContext> {
  const incomplete = current
  askingAgain ??= askForContext()
  const context = await askingAgain
  if (current !== incomplete) return current // so did another call, or a later start
  askingAgain = undefined
  current = context
  return context
}

async function askForContext(): Promise<TrackingLaunchContext> {
  const [headers, baseUrl, flags, vehicle] = await Promise.all([
    hostAnswer(ApiHeadersRequest),
    hostAnswer(HostUrlRequest),
    hostAnswer(GeofenceFlowRequest),
    hostAnswer(VehicleDataRequest),
  ])
  const context = new TrackingLaunchContext()
  context.headerMap = {
    ...(headers ?? ApiHeadersRequest.defaultAnswer),
    'Content-Type': 'application/json',
  }
  context.baseUrl = baseUrl ?? HostUrlRequest.defaultAnswer
  context.isConnected = Boolean(headers && baseUrl)
  context.isGeofence = flags?.isGeofence === true
  context.isBtnText = flags?.isBtnText === true
  if (flags) context.isGeoFlow = textOf(flags.isGeoFlow) ?? 'DEFAULT'
  if (context.isGeofence) context.geofenceProposal = loadGeofenceProposalFromHost(vehicle ?? {})
  else {
    readVehicle(context, vehicle ?? {})
    await loadPreferences(context)
  }
  return context
}

/** Null from a host that has none; nothing from one that fails or stays silent. */
async function hostAnswer<Answer>(
  question: HostRequest<Answer>,
): Promise<Answer | null | undefined> {
  try {
    return await question.ask()
  } catch (error) {
    console.log(`${question.path}: ${error}`)
  }
}

const GeofenceFlowRequest = new HostRequest<AnyMap>('gps.data.openGeoFenceOrPlayRoute', readMap, {})
const VehicleDataRequest = new HostRequest<AnyMap>('gps.data.getVehicleData', readMap, {})

/** Texts are a proposal; numbers belong to a truck, and the list of geofences opens. */
function loadGeofenceProposalFromHost(place: AnyMap): GeofenceMapArgs | undefined {
  const latitude = Number.parseFloat(textOf(place.lat) ?? '')
  const longitude = Number.parseFloat(textOf(place.lng) ?? '')
  if (Number.isNaN(latitude) || Number.isNaN(longitude)) return undefined
  return {
    mode: 'asEdit',
    requestKind: 'createPost',
    address: textOf(place.address),
    fenceName: '',
    radius: 500,
    latitude,
    longitude,
  }
}

function readVehicle(context: TrackingLaunchContext, vehicle: AnyMap): void {
  const { lat, lng } = vehicle
  if (typeof lat === 'number' && typeof lng === 'number') context.position = { lat, lng }
  context.angle = typeof vehicle.angle === 'number' ? vehicle.angle : null
  context.vId = wholeOf(vehicle.vId)
  context.vNo = textOf(vehicle.vNo)
  context.addr = textOf(vehicle.addr)
  context.city = textOf(vehicle.city)
  context.state = textOf(vehicle.state)
  context.speed = textOf(vehicle.speed)
  context.mode = textOf(vehicle.mode)
  context.disInKM = textOf(vehicle.disInKM)
  context.downTimeData = textOf(vehicle.downTimeData)
  context.warningText = textOf(vehicle.warningText)
  context.filter = textOf(vehicle.filter)
  context.routingKind = routingKinds.get(vehicle.routingPageData) ?? 'vehicleDetail'
  context.isTheft = vehicle.isTheft === true
  context.isFirstTime = vehicle.isFirstTime === true
  context.isMapBlurView = vehicle.isMapBlurView === true
  context.isNewFlowEnabel = vehicle.isNewFlowEnabel === true
  context.isPlayRouteNewAbFlow = vehicle.isPlayRouteNewAbFlow === true
  context.satelliteView = vehicle.isSatellite === 4
  context.getGeofenceMarkerLimit = wholeOf(vehicle.getGeofenceMarkerLimit) ?? 50
}

const routingKinds = new Map<unknown, RoutingData>([
  ['GPS_DRIVER_BLE_UNLOCK_FLOW', 'driverBLEUnlockFlow'],
  ['GPS_VD_LIVE', 'vehicleDetail'],
  ['GPS_VD_GEOFENCE', 'geofence'],
  ['GPS_VD_ROUTE_HISTORY', 'vehicleHistory'],
  ['GPS_VD_PLAY_ROUTE', 'playRoute'],
])
// No host leads there yet.
if (import.meta.env.VITE_INSTALLER_VISIT) routingKinds.set('INSTALLER_VISIT', 'installerVisit')

const OPEN_COUNT_KEY = 'flutter_play_route_open_count'

async function loadPreferences(context: TrackingLaunchContext): Promise<void> {
  const [infoWindow, openCount, remoteSettings] = await Promise.all([
    HostPreferenceRequest.get('flutter_vd_info_window_state'),
    HostPreferenceRequest.read(OPEN_COUNT_KEY).catch(() => 'unreadable'),
    RemoteConfigRequest.send(),
  ])
  context.infoWindowExpanded = infoWindow !== 'false'
  if (openCount) {
    context.playRouteOpenCount = wholeOf(Number(openCount)) ?? 0
    return
  }
  context.playRouteOpenCount = showTimeOf(remoteSettings)
  void HostPreferenceRequest.set(OPEN_COUNT_KEY, String(context.playRouteOpenCount))
}

function showTimeOf(remoteSettings: string): number {
  try {
    const values: unknown = JSON.parse(remoteSettings)
    return (isMap(values) && wholeOf(values.rs_bs_show_time)) || 0
  } catch {
    return 0
  }
}

const textOf = (value: unknown) => (typeof value === 'string' ? value : null)
const wholeOf = (value: unknown) => (Number.isInteger(value) ? (value as number) : null)
