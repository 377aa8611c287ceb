/*
 * Describes the calls of the tracking service as a table of functions, which
 * `trackingRepository.ts` binds to its client. An entry turns typed arguments into a method, a
 * path, the schema of the answer and the options for sending. Bodies go through `write`, so their
 * keys follow the schema and not the caller's object. Values inside a path go through the `path`
 * template.
 */
import * as z from 'zod/mini'
import { del, envelope, get, listData, path, post, put } from '../../core/rest/endpoints'
import { realText, untyped, write } from '../../core/rest/kinds'
import type { LatLng } from '../../platform/map/mapObjects'
import { AlertSetting, AlertSettingUpdate } from './alertSettings'
import { CurrentLocation } from './currentLocation'
import {
  DeviceCommand,
  DeviceResponseReport,
  ObdChangeAnswer,
  ObdChangeBody,
  type ObdChangeRequest,
  type RelayCommand,
  UnlockCommandQuery,
} from './deviceCommands'
import {
  DeviceCommandRequest,
  DriverLinkMessage,
  DriverLinkRequest,
  LinkShareScreenData,
} from './driverLinks'
import {
  AreaSearchResult,
  EscalationCity,
  EscalationOrderRequest,
  EscalationOrderResult,
  EscalationState,
  PaymentFlowDetails,
  VisitDaySlot,
  VisitTimeSlot,
} from './escalations'
import {
  EmptyResult,
  GeofenceLocationTypes,
  GeofencePage,
  GeofenceRecommendation,
  GeofenceRequest,
} from './geofences'
import { type ItineraryQuery, ItinerarySummary } from './itinerary'
import type { LocationShareRequest } from './locationShare'
import { NearbyPetrolPump, NearbyPoliceStation, SuggestedVehiclePage } from './nearbyPlaces'
import { PathDetail } from './pathDetail'
import { PlaceAddress, PlaceCandidate, PlaceLookupResult } from './placeSearch'
import { type VehicleMenuQuery, VehicleMenuSet } from './vehicleMenus'
import { VehicleListPage, type VehicleListQuery } from './vehicleSummary'

/** Kilometres around the truck. */
const NEARBY = realText(10)

/** A command that hangs must not reach the truck when the owner has gone on. */
const COMMAND_MS = 30_000

/** Every call of the tracking service. */
export const TrackingApiClient = {
  // The query changes nothing on the truck by itself: it fetches the command, and the device's
  // reply is reported by the calls below. A POST has to state that it may be repeated.
  fetchDeviceCommand: (query: UnlockCommandQuery) =>
    post('/app/device/command', envelope(DeviceCommand), {
      body: write(UnlockCommandQuery, query),
      isRepeatable: true,
    }),
  // `untyped` leaves the data of the answer unchecked; only the envelope around it is read.
  reportDeviceResponse: (report: DeviceResponseReport) =>
    post('/app/device/command/response', envelope(untyped), {
      body: write(DeviceResponseReport, report),
      isRepeatable: true,
    }),
  // Takes the same report as `reportDeviceResponse`; only the path differs.
  reportDriverCommandStatus: (report: DeviceResponseReport) =>
    post('/app/driver/command/status', envelope(untyped), {
      body: write(DeviceResponseReport, report),
      isRepeatable: true,
    }),
  // A phone number that is left out is still sent, as null, in its place before `feature`.
  generateDriverLink: (request: DriverLinkRequest) =>
    post('/app/driver/generate-link', envelope(DriverLinkMessage), {
      body: write(DriverLinkRequest, request),
      isRepeatable: true,
    }),
  // Takes the same request as `generateDriverLink`, but the answer holds no message to read.
  shareDriverLink: (request: DriverLinkRequest) =>
    post('/app/driver/share-link', envelope(untyped), {
      body: write(DriverLinkRequest, request),
      isRepeatable: true,
    }),
  fetchLinkShareScreen: (request: DeviceCommandRequest) =>
    post('/app/link/share/screen', envelope(LinkShareScreenData), {
      body: write(DeviceCommandRequest, request),
      isRepeatable: true,
    }),
  // The token travels in the query and there is no body. A null token leaves the parameter out
  // altogether, giving a bare `/app/driver/verify-token/`. The slash at the end belongs to the
  // path.
  verifyDriverToken: (token: string | null) =>
    post('/app/driver/verify-token/', envelope(untyped), { query: { token }, isRepeatable: true }),
  /** Switches the engine although it is a GET: never send it ahead or again. */
  setEngineRelay: ({ vId, relayStatus }: RelayCommand) =>
    get(path`/rest/orvane/vehicle/${relayStatus}`, envelope(z.string()), {
      query: { vId },
      isRepeatable: false,
      patienceMs: COMMAND_MS,
    }),
  // The truck and the feature go into the path, the rest into the body, where `status` is renamed
  // to `old_status`. For truck 1002, type "service", status "OFF" and 86400 this sends
  // `{"old_status":"OFF","duration":86400}` to `/rest/orvane/vehicle/1002/obd/change/service`.
  // Unlike the posts above it is not marked repeatable, as it acts on the truck.
  changeObdFeature: ({ vId, type, status, duration }: ObdChangeRequest) =>
    post(path`/rest/orvane/vehicle/${String(vId)}/obd/change/${type}`, envelope(ObdChangeAnswer), {
      body: write(ObdChangeBody, { old_status: status, duration }),
      patienceMs: COMMAND_MS,
    }),

  searchPlaces: (text: string) =>
    get('/rest/orvane/kestrav/autocomplete', envelope(PlaceLookupResult(PlaceCandidate)), {
      query: { text },
    }),
  // A single place also comes back inside `list`, so the schema is the same as for the search.
  fetchPlaceDetail: (id: string) =>
    get(path`/rest/orvane/kestrav/place/${id}/detail`, envelope(PlaceLookupResult(PlaceCandidate))),
  // The argument is named `long`, not `lng` as in `LatLng`, so a position cannot be passed as it
  // is. `realText` keeps the decimal point: 28 goes out as 28.0.
  reverseGeocode: ({ long, lat }: { long: number; lat: number }) =>
    get('/rest/orvane/kestrav/reverseGeoCode', envelope(PlaceLookupResult(PlaceAddress)), {
      query: { long: realText(long), lat: realText(lat) },
    }),

  createGeofence: (request: GeofenceRequest) =>
    post('/rest/orvane/geofences', envelope(EmptyResult), {
      body: write(GeofenceRequest, request),
    }),
  // A rename needs the former name in `prevName`, with the new one in `name`.
  updateGeofence: (request: GeofenceRequest) =>
    put('/rest/orvane/geofences', envelope(EmptyResult), { body: write(GeofenceRequest, request) }),
  // The name identifies the geofence, and it is encoded for the query: "Yard & home" becomes
  // `Yard+%26+home`.
  deleteGeofence: (name: string) =>
    del('/rest/orvane/geofences', envelope(EmptyResult), { query: { name } }),
  // Pages count from 0, so page 2 starts after the first 20 geofences.
  fetchGeofencePage: (pageNo: number) =>
    get('/rest/orvane/geofences/list', envelope(GeofencePage), { query: { pageNo, pageSize: 10 } }),
  // Asks for one page of up to 4000 instead of walking through the pages.
  fetchAllGeofences: () =>
    get('/rest/orvane/geofences/list', envelope(GeofencePage), {
      query: { pageNo: 0, pageSize: 4000 },
    }),
  fetchGeofenceRecommendations: () =>
    get('/rest/orvane/geofences/recommendation', envelope(listData(GeofenceRecommendation))),
  fetchGeofenceLocationTypes: () =>
    get('/rest/orvane/geofences/geofence-location', envelope(listData(GeofenceLocationTypes))),
  fetchAlertSettings: () => get('/setting', envelope(listData(AlertSetting))),
  // The body is a bare array, hence the schema wrapped in `z.array`. Saving the same values twice
  // leaves the same settings, so a repeat does no harm.
  saveAlertSettings: (updates: AlertSettingUpdate[]) =>
    post('/setting', envelope(EmptyResult), {
      body: write(z.array(AlertSettingUpdate), updates),
      isRepeatable: true,
    }),

  fetchCurrentLocation: (vehicleId: number) =>
    get('/rest/orvane/vehicle/getCurrentLocation', envelope(CurrentLocation), {
      query: { vehicleId },
    }),
  fetchItinerary: ({ vehicleId, fromTime, toTime, showGeofenceData }: ItineraryQuery) =>
    get('/vehicle/getItinerary', envelope(ItinerarySummary), {
      query: { vehicleId, fromTime, toTime, showGeofenceData },
    }),
  // Shares its query type with `fetchItinerary` but does not send `showGeofenceData`. The path in
  // the answer is still encoded.
  fetchPathDetail: ({ vehicleId, fromTime, toTime }: ItineraryQuery) =>
    get('/v2/vehicle/getPathDetail', envelope(PathDetail), {
      query: { vehicleId, fromTime, toTime },
    }),
  // Fetches the first five matches only; a longer result has to be narrowed by the search text.
  fetchVehicleList: ({ searchText }: VehicleListQuery) =>
    get('/rest/orvane/app/vehicles/v2', envelope(VehicleListPage), {
      query: { pageNo: 0, size: 5, searchText },
    }),
  // The excluded menus go out as one value joined by commas: INSIGHTS and DCM become
  // `INSIGHTS%2CDCM`. An empty list gives an empty value.
  fetchVehicleMenus: ({ vehicleId, excludeList }: VehicleMenuQuery) =>
    get(path`/orvane/vehicle/${vehicleId}/bottom-menu`, envelope(VehicleMenuSet), {
      query: {
        is_top_required: true,
        exclude_list: excludeList.join(),
        bleFeatureName: 'UNLOCK',
      },
    }),
  // The answer is the link itself, so it is marked as secret.
  fetchShareLink: ({ vNo, time, shareItinerary, shareDriver }: LocationShareRequest) =>
    get('/app/share', envelope(z.string()), {
      query: { vNo, time, shareItinerary, shareDriver },
      hasSecretAnswer: true,
    }),

  fetchNearbyPetrolPumps: ({ lat, lng }: LatLng, vehicleId: number | null) =>
    get('/nearByPetrolPumps', envelope(listData(NearbyPetrolPump)), {
      query: { lat: realText(lat), lng: realText(lng), vehicleId, fenceDis: NEARBY },
    }),
  // Unlike its neighbours, this call takes both coordinates in one parameter, latitude first, as
  // in `28.0,77.25`, and names the distance `radius`.
  fetchNearbyPoliceStations: ({ lat, lng }: LatLng) =>
    get('/nearbysearch/police', envelope(listData(NearbyPoliceStation)), {
      query: { loc: `${realText(lat)},${realText(lng)}`, radius: NEARBY },
    }),
  // Asks for the first page of 20 and does not say which truck is looking, so leaving that truck
  // out is up to the caller.
  fetchSuggestedVehicles: ({ lat, lng }: LatLng) =>
    get('/app/vehicle/suggestedVehicle', envelope(SuggestedVehiclePage), {
      query: { lat: realText(lat), lng: realText(lng), pageNo: 0, size: 20, fenceDis: NEARBY },
    }),

  // Not marked repeatable: a second sending would ask for a second order.
  createEscalationOrder: (request: EscalationOrderRequest) =>
    post('/escalations/create-order', envelope(EscalationOrderResult), {
      body: write(EscalationOrderRequest, request),
    }),
  // The values are fixed, so the request is the same whichever truck is on screen.
  fetchPaymentFlowDetails: () =>
    get('/escalations/payment-flow-details', envelope(PaymentFlowDetails), {
      query: { vehicleId: '0', issueType: '', serviceType: '' },
    }),
  searchEscalationLocations: (stateId: number, text: string) =>
    get('/rest/zintaro/escalations/location-search/v2', envelope(listData(AreaSearchResult)), {
      query: { stateId, text },
    }),
  // Answers with the same records as the location search, but needs neither a state nor a text.
  fetchKnownLocations: () =>
    get('/rest/zintaro/escalations/known-locations/v2', envelope(listData(AreaSearchResult)), {
      query: { vehicleId: 0 },
    }),
  fetchEscalationCities: (stateId: number) =>
    get('/rest/zintaro/escalations/cities', envelope(listData(EscalationCity)), {
      query: { stateId },
    }),
  fetchEscalationStates: () =>
    get('/rest/zintaro/escalations/states/v2', envelope(listData(EscalationState))),
  // The tests pass epoch seconds here, whereas the `time` of their escalation order is in
  // milliseconds.
  fetchVisitTimeSlots: (epochTime: number) =>
    get('/rest/zintaro/escalations/get-time-slots', envelope(listData(VisitTimeSlot)), {
      query: { epochTime },
    }),
  fetchVisitDaySlots: () =>
    get('/rest/zintaro/escalations/get-day-slots', envelope(listData(VisitDaySlot)), {
      query: { vehicleAvailable: true },
    }),
}
