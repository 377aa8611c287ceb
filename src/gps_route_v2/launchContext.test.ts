/*
 * Starts the module against a test host and checks what the launch context makes of its answers:
 * the first route, the truck's data, the connection and the open count. Answers are keyed by the
 * last word of the request path, and a question without one gets null, as from a host that has
 * nothing to say. Each start replaces the module's one context, so tests that follow one another
 * share it.
 */
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { connectTestHost } from '../core/testHost'
import {
  connectionOf,
  openedTruck,
  registerTrackingServices,
  TrackingRepository,
} from './api/trackingRepository'
import { trackingFirstRoute } from './firstRoute'
import { launchContext, loadLaunchContext } from './launchContext'

const host = connectTestHost()
afterAll(host.close)
// Keeps the test output quiet: a host request that fails is logged.
beforeEach(() => void vi.spyOn(console, 'log').mockImplementation(() => {}))

/** What the host answers, by the last word of the request's path. */
function start(answers: Record<string, unknown>) {
  host.answerWith(({ args }) => answers[args.path.split('.').at(-1)] ?? null)
  return loadLaunchContext()
}

const truck = { vId: 7, vNo: 'HR55', lat: 28.5, lng: 77, isTheft: false, routingPageData: '' }
const fences = { isGeofence: true }

// In the geofence flow only coordinates given as text make a proposal and open its map. One
// missing, empty texts or a truck's numbers lead to the list. Otherwise the routing word decides,
// and a theft matters only where that word is empty.
test.each([
  ['livelocation', {}, truck],
  ['livelocation', {}, null],
  ['livelocation', {}, { ...truck, routingPageData: 'GPS_VD_GEOFENCE' }],
  ['gpsroute', {}, { ...truck, routingPageData: 'GPS_VD_ROUTE_HISTORY' }],
  ['nearByPoliceStation', {}, { ...truck, isTheft: true }],
  ['playroute', {}, { ...truck, isTheft: true, routingPageData: 'GPS_VD_PLAY_ROUTE' }],
  ['driverFlowEntryScreen', {}, { ...truck, routingPageData: 'GPS_DRIVER_BLE_UNLOCK_FLOW' }],
  ['geofencemapscreen', fences, { lat: '28.61', lng: '77.20', address: 'Delhi' }],
  ['geofencescreen', fences, { lat: '28.61' }],
  ['geofencescreen', fences, { lat: '', lng: '' }],
  ['geofencescreen', fences, truck],
])('opens on %s', async (route, openGeoFenceOrPlayRoute, getVehicleData) => {
  const context = await start({ openGeoFenceOrPlayRoute, getVehicleData })
  expect(trackingFirstRoute(context)).toBe(route)
})

test('nothing is left of the truck before, whatever the host says of this one', async () => {
  await start({ getVehicleData: { ...truck, isSatellite: 4, addr: 'Delhi' } })
  // Each wrong type falls back to null: the vId is no whole number, and speed is a number where
  // text is expected. Without isSatellite the satellite view is off again.
  await start({ getVehicleData: { vId: 'eight', vNo: 'KA01', speed: 12, city: 'Hubli' } })
  const { vId, vNo, position, addr, satelliteView, speed, city } = launchContext()
  expect({ vId, vNo, position, addr, satelliteView, speed, city }).toEqual({
    vId: null,
    vNo: 'KA01',
    position: null,
    addr: null,
    satelliteView: false,
    speed: null,
    city: 'Hubli',
  })
})

test.each(['getVehicleData', 'getHostUrl', 'getApiHeaderData'])(
  'a host that leaves %s open is asked again after a failure',
  async question => {
    const answers: Record<string, unknown> = {
      getVehicleData: truck,
      getHostUrl: 'https://own.in',
      getApiHeaderData: { token: 'mine' },
    }
    const answer = (path: string) => answers[path.split('.').at(-1)!] ?? null
    host.answerWith(({ args: { path } }) => {
      // A failing request is caught and leaves its default, so the start succeeds with a gap.
      if (path?.endsWith(question)) throw new Error('Busy')
      return answer(path)
    })
    registerTrackingServices(connectionOf(await loadLaunchContext()))
    // From now on the host answers everything, but the services were registered with the
    // incomplete context.
    host.answerWith(({ args: { path } }) => answer(path))

    const sent = vi.spyOn(globalThis, 'fetch').mockResolvedValue(Response.json({}))
    // The first call fails. The second must then go to the host's own address with its token,
    // whichever answer was open.
    sent.mockRejectedValueOnce(new TypeError('Failed to fetch'))
    const { vId, vNo } = await openedTruck()
    await TrackingRepository.fetchVehicleList({ searchText: vNo })
    await TrackingRepository.fetchVehicleList({ searchText: vNo })
    const { url, headers } = sent.mock.lastCall![0] as Request
    expect([vId, vNo, new URL(url).host, headers.get('token')]).toEqual([
      ...[7, 'HR55', 'own.in', 'mine'],
    ])
  },
)

test('a start that a later one overtook leaves the context alone', async () => {
  const overtaken = new AbortController()
  // The expectation is attached before the abort, so the rejection is awaited from the start and
  // never goes unhandled.
  const early = expect(loadLaunchContext(overtaken.signal)).rejects.toThrow('abort')
  overtaken.abort()
  const later = await start({ getVehicleData: truck })
  await early
  expect(launchContext()).toBe(later)
})

test('the history opens as often with its panel up as the remote setting says', async () => {
  const written = () =>
    host.calls.filter(({ args }) => args?.at === 'set').map(({ args }) => args.ad)
  const first = await start({ flutterRemoteConfig: '{"rs_bs_show_time":3}' })
  expect(first.playRouteOpenCount).toBe(3)
  // The start doesn't wait for the count to be written, so the test has to.
  await vi.waitFor(() =>
    expect(written().at(-1)).toEqual({ key: 'flutter_play_route_open_count', value: '3' }),
  )
  // A stored count wins over the remote 3. Only without one is the remote setting read, and text
  // that isn't JSON counts as 0.
  const later = await start({ sharedPref: '2', flutterRemoteConfig: '{"rs_bs_show_time":3}' })
  expect(later.playRouteOpenCount).toBe(2)
  expect((await start({ flutterRemoteConfig: 'broken' })).playRouteOpenCount).toBe(0)
})
