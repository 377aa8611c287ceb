/*
 * Runs the tracking repositories and use cases over real HTTP against the simulator, served from
 * this process. Before each test the shared client is connected to a new session and the record of
 * requests is emptied. The large table checks the exact request and the shape of the answer for
 * one call at a time; the later tests follow several calls that depend on each other, or make
 * calls fail.
 */
import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { afterAll, beforeEach, expect, test } from 'vitest'
import { createServices } from '../../../simulator/services'
import { unlockReply } from '../../../simulator/tracking/tracker'
import { type ApiEnvelope, type ApiResult, dataOrNull, RestError } from '../../core/rest/apiResult'
import { EscalationRepository } from './escalationRepository'
import { decodePlaybackPath } from './playbackPath'
import { registerTrackingServices, TrackingRepository } from './trackingRepository'
import {
  ChangeObdFeatureUseCase,
  FetchGeofenceLocationTypesUseCase,
  NearbyPlacesUseCase,
} from './useCases'

const services = createServices()
/**
 * Filled by the server in order of arrival and read by `sentCalls`.
 */
const requests: Request[] = []
/**
 * Port 0 lets the system pick a free one, so the address is known only once the server listens.
 */
const server = serve({
  port: 0,
  fetch(request, env) {
    // A body can be read only once. The copy is kept for the checks, and the simulator reads the
    // original.
    requests.push(request.clone())
    return services.fetch(request, env)
  },
})
await once(server, 'listening')
const host = `http://localhost:${(server.address() as AddressInfo).port}`
afterAll(() => void server.close())

let session = ''
beforeEach(() => {
  // A fresh name gives each test its own address on the simulator, so prepared answers and
  // geofences do not carry over.
  session = `tracking-${crypto.randomUUID()}`
  const headers = { 'Content-Type': 'application/json', token: `token-${session}` }
  // The client is shared by the whole module; connecting it again is what moves the repositories
  // to the new session.
  registerTrackingServices({ baseUrl: `${host}/services/${session}`, headers })
  // Emptied in place, because the server's handler and `sentCalls` hold on to this same array.
  requests.length = 0
})

const api = TrackingRepository
const text = expect.any(String)
const number = expect.any(Number)
/**
 * Matches a list in which at least one item has the given fields, whatever else the item or the
 * list holds.
 */
const some = <Item>(item: Item) => expect.arrayContaining([expect.objectContaining(item as object)])

const vehicleId = 1002
const vNo = 'RJ14GG7306'
/**
 * The span is 86399 seconds, so it ends on the last second of a 24-hour day.
 */
const day = { vehicleId, fromTime: 1773167400, toTime: 1773253799, showGeofenceData: true }
const place = { lat: 28, lng: 77.25 }
const device = { vehicleId, macId: 'C4BE843EABBE', feature: 'UNLOCK' }
/**
 * Only the start of the body, because the link requests write `phoneNum` between these keys and
 * `feature`.
 */
const sentDevice = '"vehicleId":1002,"macId":"C4BE843EABBE"'
const fence = { lat: 28, long: 77.25, name: 'Home', radius: 500, type: 'Home', subType: '' }
/**
 * `prevName` is passed as finished JSON, either `null` or a name with its quotes. Fields that
 * `fence` lacks are expected as null, and latitude 28 as 28.0, while the radius stays a whole 500.
 */
const sentFence = (name: string, prevName: string) =>
  `{"lat":28.0,"long":77.25,"name":"${name}","radius":500,"prevName":${prevName},"address":null,` +
  '"id":null,"geofenceName":null,"subType":"","type":"Home"}'
/**
 * 4e9 is larger than a signed 32-bit number can hold and must still be written out in full, as
 * 4000000000.
 */
const visit = {
  alternateNumber: '',
  driverNumber: '9000012345',
  source: 'TORVIQUE',
  availableTime: 4e9,
  availableToTime: 4e9,
  cityId: 1,
  time: 1773167400000,
}

/**
 * The calls are wrapped in functions so that they start inside the test, after `beforeEach` has
 * connected the client.
 */
type Call = () => Promise<ApiResult<ApiEnvelope<unknown>>>

// In each row the expected request also serves as the name of the test. It holds the method, the
// path with its encoded query and, after a space, the body if there is one. The last column lists
// only the fields that matter, so an answer may carry more.
test.each<[sent: string, call: Call, data: unknown]>([
  [
    'GET /rest/orvane/vehicle/getCurrentLocation?vehicleId=1002',
    () => api.fetchCurrentLocation(vehicleId),
    { latLngDTO: { lat: number, addr: text, time: number }, speed: '0', mode: 'STOPPAGE' },
  ],
  [
    'GET /vehicle/getItinerary?vehicleId=1002&fromTime=1773167400&toTime=1773253799&showGeofenceData=true',
    () => api.fetchItinerary(day),
    { fromTime: 1773167400, itineraries: expect.any(Array), stoppageTime: text },
  ],
  [
    'GET /v2/vehicle/getPathDetail?vehicleId=1002&fromTime=1773167400&toTime=1773253799',
    () => api.fetchPathDetail(day),
    { followedPolyLine: text },
  ],
  [
    'GET /rest/orvane/app/vehicles/v2?pageNo=0&size=5&searchText=RJ14GG7306',
    () => api.fetchVehicleList({ searchText: vNo }),
    { list: [{ vId: vehicleId, locDTO: { latLngDTO: { displayTime: text } } }] },
  ],
  [
    'GET /orvane/vehicle/1002/bottom-menu?is_top_required=true&exclude_list=INSIGHTS%2CDCM&bleFeatureName=UNLOCK',
    () => api.fetchVehicleMenus({ vehicleId, excludeList: ['INSIGHTS', 'DCM'] }),
    { top_bottom_menu: { items: some({ key: 'routeHistory', text: 'Route history' }) } },
  ],
  [
    'GET /app/share?vNo=RJ14GG7306&time=60&shareItinerary=false&shareDriver=true',
    () => api.fetchShareLink({ vNo, time: 60, shareItinerary: false, shareDriver: true }),
    text,
  ],
  [
    'GET /rest/orvane/vehicle/stopVehicle?vId=1002',
    () => api.setEngineRelay({ vId: vehicleId, relayStatus: 'stopVehicle' }),
    text,
  ],
  [
    'POST /rest/orvane/vehicle/1002/obd/change/service {"old_status":"OFF","duration":86400}',
    () => api.changeObdFeature({ vId: vehicleId, status: 'OFF', duration: 86400, type: 'service' }),
    { status: 'obdDone' },
  ],
  [
    'GET /nearByPetrolPumps?lat=28.0&lng=77.25&vehicleId=1002&fenceDis=10.0',
    () => api.fetchNearbyPetrolPumps(place, vehicleId),
    some({ petrolPrice: number, latLngDTO: expect.objectContaining({ lat: number }) }),
  ],
  [
    'GET /nearbysearch/police?loc=28.0%2C77.25&radius=10.0',
    () => api.fetchNearbyPoliceStations(place),
    some({ placeName: text, distance: number }),
  ],
  [
    'GET /app/vehicle/suggestedVehicle?lat=28.0&lng=77.25&pageNo=0&size=20&fenceDis=10.0',
    () => api.fetchSuggestedVehicles(place),
    { pageSize: 20, list: some({ vNum: text, lat: number }) },
  ],
  [
    'GET /rest/orvane/kestrav/autocomplete?text=bus+stand',
    () => api.searchPlaces('bus stand'),
    { error: null, list: some({ id: text, name: text }) },
  ],
  [
    'GET /rest/orvane/kestrav/place/jaipur/detail',
    () => api.fetchPlaceDetail('jaipur'),
    { list: [{ location: { point: { coordinates: [number, number] } } }] },
  ],
  [
    'GET /rest/orvane/kestrav/reverseGeoCode?long=77.25&lat=28.0',
    () => api.reverseGeocode({ long: 77.25, lat: 28 }),
    { list: [{ address: text, addressType: ['locality'] }] },
  ],
  [`POST /rest/orvane/geofences ${sentFence('Home', 'null')}`, () => api.createGeofence(fence), {}],
  [
    'GET /rest/orvane/geofences/list?pageNo=2&pageSize=10',
    () => api.fetchGeofencePage(2),
    { geofences: [], totalCount: number },
  ],
  [
    'GET /rest/orvane/geofences/list?pageNo=0&pageSize=4000',
    () => api.fetchAllGeofences(),
    { geofences: some({ centerLocation: [number, number], radius: 500 }) },
  ],
  [
    'GET /rest/orvane/geofences/recommendation',
    () => api.fetchGeofenceRecommendations(),
    some({ stoppage_name: text, latitude: number }),
  ],
  [
    'GET /rest/orvane/geofences/geofence-location',
    () => api.fetchGeofenceLocationTypes(),
    some({ OTHER: 'Other' }),
  ],
  ['GET /setting', () => api.fetchAlertSettings(), some({ name: 'GEOFENCE', userCode: 501 })],
  [
    'POST /setting [{"name":"GEOFENCE","notificationEnabled":false}]',
    () => api.saveAlertSettings([{ name: 'GEOFENCE', notificationEnabled: false }]),
    {},
  ],
  [
    `POST /app/device/command {${sentDevice},"feature":"UNLOCK"}`,
    () => api.fetchDeviceCommand(device),
    { command: text, serviceId: text, charId: text },
  ],
  [
    `POST /app/device/command/response {${sentDevice},"feature":"UNLOCK","deviceResponse":"${unlockReply}"}`,
    () => api.reportDeviceResponse({ ...device, deviceResponse: unlockReply }),
    null,
  ],
  [
    `POST /app/driver/command/status {${sentDevice},"feature":"UNLOCK","deviceResponse":"${unlockReply}"}`,
    () => api.reportDriverCommandStatus({ ...device, deviceResponse: unlockReply }),
    null,
  ],
  [
    `POST /app/driver/generate-link {${sentDevice},"phoneNum":null,"feature":"UNLOCK","vehicleNo":"${vNo}"}`,
    () => api.generateDriverLink({ ...device, vehicleNo: vNo }),
    { messageText: text },
  ],
  [
    `POST /app/driver/share-link {${sentDevice},"phoneNum":"9000012345","feature":"UNLOCK","vehicleNo":"${vNo}"}`,
    () => api.shareDriverLink({ ...device, vehicleNo: vNo, phoneNum: '9000012345' }),
    null,
  ],
  [
    `POST /app/link/share/screen {${sentDevice},"feature":"UNLOCK"}`,
    () => api.fetchLinkShareScreen(device),
    { endTime: null, videoUrl: text },
  ],
  [
    'POST /escalations/create-order {"alternateNumber":"","availableLocationState":null,' +
      '"driverNumber":"9000012345","issueType":null,"source":"TORVIQUE","vehicleNumber":null,' +
      '"availableLocation":null,"availableTime":4000000000,"availableToTime":4000000000,' +
      '"cityId":1,"packageId":null,"sid":null,"time":1773167400000}',
    () => api.createEscalationOrder(visit),
    { escalationId: number, installerDetailText: text },
  ],
  [
    'GET /escalations/payment-flow-details?vehicleId=0&issueType=&serviceType=',
    () => api.fetchPaymentFlowDetails(),
    { packageDTO: { price: 499 }, isPaymentFlow: true },
  ],
  [
    'GET /rest/zintaro/escalations/location-search/v2?stateId=1&text=bus',
    () => api.searchEscalationLocations(1, 'bus'),
    some({ sid: 1, a: text }),
  ],
  [
    'GET /rest/zintaro/escalations/known-locations/v2?vehicleId=0',
    () => api.fetchKnownLocations(),
    some({ city: text, alat: number }),
  ],
  [
    'GET /rest/zintaro/escalations/cities?stateId=1',
    () => api.fetchEscalationCities(1),
    some({ stateId: 1, latitude: number }),
  ],
  [
    'GET /rest/zintaro/escalations/states/v2',
    () => api.fetchEscalationStates(),
    some({ id: 1, name: text }),
  ],
  [
    'GET /rest/zintaro/escalations/get-time-slots?epochTime=1773167400',
    () => api.fetchVisitTimeSlots(1773167400),
    some({ s: 12, e: 15, b: false, cardState: 'disabled' }),
  ],
  [
    'GET /rest/zintaro/escalations/get-day-slots?vehicleAvailable=true',
    () => api.fetchVisitDaySlots(),
    some({ dt: null, b: true, cardState: 'unselected' }),
  ],
])('%s', async (sent, call, data) => {
  const result = await call()
  // The list must hold exactly this one request, so an extra or repeated call fails the test too.
  expect(await sentCalls()).toEqual([sent])
  // Extra fields are allowed at any depth, but a plain array must have the same length: `list: [{
  // ... }]` accepts exactly one item.
  expect(result).toMatchObject({ kind: 'ApiSuccess', data: { success: true, data } })
})

test('a driver link opens with its own token only', async () => {
  const made = dataOrNull(await api.generateDriverLink({ ...device, vehicleNo: vNo }))
  // The message is expected to end with the link's token, so whatever follows `token=` is taken as
  // the token.
  const token = made!.messageText!.split('token=')[1]!
  expect(await api.verifyDriverToken(token)).toMatchObject({ data: { success: true } })
  // A refused token is still an `ApiEnvelope` that can be read; the refusal shows in `success`
  // being false.
  expect(await api.verifyDriverToken(null)).toMatchObject({ data: { success: false } })
  // Skips the request that made the link. Without a token the query is missing entirely, rather
  // than being sent empty.
  expect((await sentCalls()).slice(1)).toEqual([
    `POST /app/driver/verify-token/?token=${token}`,
    'POST /app/driver/verify-token/',
  ])
})

test('a geofence is renamed and deleted by its name', async () => {
  // Fetches the list anew at each use, which also adds a request to the record.
  const names = async () =>
    dataOrNull(await api.fetchAllGeofences())!.geofences.map(({ name }) => name)
  await api.createGeofence(fence)
  await api.updateGeofence({ ...fence, name: 'Yard & home', prevName: 'Home' })
  expect(await names()).toContain('Yard & home')
  await api.deleteGeofence('Yard & home')
  expect(await names()).not.toContain('Yard & home')
  // The record now holds create, update, list, delete and list, so the update is at index 1 and
  // the delete at index 3.
  const sent = await sentCalls()
  expect([sent[1], sent[3]]).toEqual([
    `PUT /rest/orvane/geofences ${sentFence('Yard & home', '"Home"')}`,
    'DELETE /rest/orvane/geofences?name=Yard+%26+home',
  ])
})

test('the followed path leads to where the truck is', async () => {
  const now = Math.floor(Date.now() / 1000)
  // Covers the last day and reaches a minute past now, so that the newest point is not cut off
  // while the test runs.
  const span = { vehicleId, fromTime: now - 86400, toTime: now + 60 }
  const path = decodePlaybackPath(dataOrNull(await api.fetchPathDetail(span))!.followedPolyLine!)
  const { lat, lng } = dataOrNull(await api.fetchCurrentLocation(vehicleId))!.latLngDTO!
  // Four digits allow a difference below 0.00005 degrees. The path stores five decimals, so its
  // rounding stays well within that.
  expect(path.positions.at(-1)!.lat).toBeCloseTo(lat!, 4)
  expect(path.positions.at(-1)!.lng).toBeCloseTo(lng!, 4)
  // The times add up from differences along the whole path, so a plausible last one also shows
  // that the steps before it were read in the right order.
  expect(path.times.at(-1)! - now).toBeLessThan(60)
})

// `found` decides what is expected: a list means that the search resolves to it, undefined means
// that it rejects. A successful answer with null data counts as an empty result, not as a failure.
test.each([
  ['finds nothing', { body: { success: true, data: null } }, []],
  ['is refused', { body: { success: false, message: 'Try later' } }, undefined],
  ['fails', { status: 503 }, undefined],
])('a look around the truck that %s', async (_, answer, found) => {
  // Goes straight to the simulator and not through the server, so it is not recorded. The path
  // start "/" makes the prepared answer apply to all searches of this session.
  await services.request(`/control/${session}/answers`, {
    method: 'POST',
    body: JSON.stringify({ pathStart: '/', answer }),
  })
  // Runs through the whole object, so a search added to it later has to follow the same rules.
  for (const look of Object.values(NearbyPlacesUseCase)) {
    const looking = look({ vehicleId, vehicleNumber: vNo, position: place })
    if (found) expect(await looking).toEqual(found)
    else await expect(looking).rejects.toThrow(RestError)
  }
})

test('a truck is not near itself', async () => {
  const { latLngDTO } = dataOrNull(await api.fetchCurrentLocation(vehicleId))!
  // The fields are nullable in the schema; the cast relies on the simulator giving this truck a
  // position.
  const position = latLngDTO as { lat: number; lng: number }
  // Searches from the same position each time and changes only the number of the truck that is
  // looking.
  const near = async (vehicleNumber: string) =>
    (await NearbyPlacesUseCase.fetchSuggestedVehicles({ vehicleId, vehicleNumber, position })).map(
      ({ vNum }) => vNum,
    )
  // Shows first that the truck is found at this spot. Without it, the next check would also pass
  // on an empty result.
  expect(await near('another')).toContain(vNo)
  expect(await near(vNo)).not.toContain(vNo)
})

test('a device command ends in a status', async () => {
  // Kept literal with `as const`, since the request accepts certain words and not just any string.
  const change = { status: 'OFF', type: 'siren' } as const
  // The use case turns each outcome into a status: truck 1002 carries out the change, 1004 cannot
  // be reached, and 7 gives "error" instead of a rejected promise.
  expect(await ChangeObdFeatureUseCase.call({ ...change, vId: vehicleId })).toBe('obdDone')
  expect(await ChangeObdFeatureUseCase.call({ ...change, vId: 1004 })).toBe('obdNoInfo') // out of reach
  expect(await ChangeObdFeatureUseCase.call({ ...change, vId: 7 })).toBe('error')
})

test('failed calls leave the location type "Other", and nothing to book', async () => {
  // Without the session in the address the calls no longer reach the tracking service, so they
  // fail.
  registerTrackingServices({ baseUrl: host, headers: {} })
  // The location types fall back to a single entry, so the caller still has something to offer;
  // the states and the order below pass the failure on instead.
  expect(await FetchGeofenceLocationTypesUseCase.call()).toEqual([{ OTHER: 'Other' }])
  await expect(EscalationRepository.fetchStates()).rejects.toThrow(RestError)
  await expect(EscalationRepository.createOrder(visit)).rejects.toThrow(RestError)
  // Forgets the failed calls above, so that the last check sees only what `fetchCities` sends.
  requests.length = 0
  // State 0 gives an empty list without asking the service, which is why it succeeds even on this
  // broken connection.
  expect(await EscalationRepository.fetchCities(0)).toEqual([])
  expect(requests).toEqual([])
})

/**
 * Renders the recorded requests as "method path body", without the server address and the session,
 * which differ from run to run. Bodies are read from copies, so it can be called more than once in
 * a test. `trimEnd` removes the space left over when there is no body.
 */
async function sentCalls() {
  const origin = `${host}/services/${session}`
  const bodies = await Promise.all(requests.map(request => request.clone().text()))
  return requests.map(({ method, url }, i) =>
    `${method} ${url.replace(origin, '')} ${bodies[i]}`.trimEnd(),
  )
}
