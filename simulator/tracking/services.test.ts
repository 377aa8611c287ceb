/*
 * Drives the whole simulator through its HTTP surface, with no server running: requests go
 * straight to the app that createServices builds, and answers are read back as JSON. The tests
 * share one mutable services variable, which is replaced before each test, and a faked clock that
 * moves only when pass is called. Most tests therefore ask, let time pass and ask again, then
 * compare what different endpoints say of the same moment. Settings and overrides go in through
 * the control paths, while the helpers at the end hide the session prefix, the token and the path
 * encoding.
 */
import { addDays, format } from 'date-fns'
import { beforeEach, expect, test, vi } from 'vitest'
import { createServices } from '../services'
import { midnight } from './fleet'
import { kmBetween, type Position } from './roads'

const drivingTruck = 1001
const standingTruck = 1002
const silentTruck = 1004

let services = createServices()

beforeEach(() => {
  // Only Date is faked, so real timers keep running and awaited requests can still finish. The
  // start is 17:30 in India, which leaves most of a day behind the trucks.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-11T17:30:00+05:30') })
  // Built after the clock is set, so that whatever is created here already sees the faked time,
  // and no order or setting leaks from one test to the next.
  services = createServices()
  // Vitest runs a function returned from beforeEach as the cleanup after the test.
  return () => vi.useRealTimers()
})

test('the position, the followed path and the itinerary of a day agree', async () => {
  await locationOf(drivingTruck)
  pass(600)
  const place = (await locationOf(drivingTruck)).latLngDTO
  // Whole seconds, because the path carries whole seconds and its last time is compared exactly.
  // The query asks for an hour beyond this moment, which the service has to cut off at the
  // present.
  const until = Math.floor(Date.now() / 1000)
  const query = `vehicleId=${drivingTruck}&fromTime=${until - 86400}&toTime=${until + 3600}`
  const day = (await call('GET', `/vehicle/getItinerary?${query}`)).data
  const path = decode(
    (await call('GET', `/v2/vehicle/getPathDetail?${query}`)).data.followedPolyLine,
  )

  // Within 50 metres, since the path rounds its coordinates to five decimals.
  expect(kmBetween(path.at(-1)!, place)).toBeLessThan(0.05)
  expect(path.at(-1)!.time).toBe(until)

  const entries: any[] = day.itineraries
  // The path is a chain of straight lines between samples, so it may differ slightly from the
  // distance driven; one percent is allowed.
  expect(Math.abs(lengthOf(path) - day.totalDistance)).toBeLessThan(day.totalDistance * 0.01)
  // Entries count metres and the day counts kilometres. A precision of 0 accepts a difference
  // below 0.5 km, which leaves room for the rounding of both.
  expect(entries.reduce((sum, entry) => sum + entry.totalDistance / 1000, 0)).toBeCloseTo(
    day.totalDistance,
    0,
  )
  // A precision of -1 accepts a difference below 5 seconds. The sum must be one day, 86400, and
  // not 90000, which would mean that the hour in the future was counted.
  expect(entries.reduce((sum, entry) => sum + entry.totalTime, 0)).toBeCloseTo(86400, -1)

  const stops = entries.filter(({ mode }) => mode === 'STOPPAGE')
  expect(stops.length).toBe(day.totalStoppage)
  expect(stops.length).toBeGreaterThan(2)
  for (const stop of stops) {
    // A stop puts a single point on the path, at its start. Both sides round that time down, so
    // they can be matched exactly; the speed of 0 singles out the stop.
    const passed = path.find(({ time, speed }) => time === stop.fromTime && speed === 0)
    expect(kmBetween(passed!, { lat: stop.fromLat, lng: stop.fromLng })).toBeLessThan(0.05)
  }
})

test.each([drivingTruck, standingTruck, silentTruck])(
  'the days of truck %i join at midnight and lead to where it was heard of last',
  async truck => {
    await locationOf(truck)
    pass(1200)
    // Holds the place where the day under test has to end. It starts as the latest position and is
    // then handed back from each day to the one before it.
    let next: Position = (await locationOf(truck)).latLngDTO
    const today = midnight(Date.now() / 1000)
    // Walks backwards through nine days, today included. Each window ends at 23:59:59, one second
    // before the next begins, which is why places are compared with a tolerance; today's is cut at
    // the present.
    for (let from = today; from > today - 9 * 86400; from -= 86400) {
      const query = `vehicleId=${truck}&fromTime=${from}&toTime=${from + 86399}`
      const day = (await call('GET', `/vehicle/getItinerary?${query}`)).data
      const path = decode(
        (await call('GET', `/v2/vehicle/getPathDetail?${query}`)).data.followedPolyLine,
      )
      // The itinerary lists the latest stretch first, so index 0 is the end of the day and the
      // last element its beginning.
      const [last, first] = [day.itineraries[0], day.itineraries.at(-1)]
      expect(kmBetween({ lat: last.toLat, lng: last.toLng }, next)).toBeLessThan(0.05)
      next = { lat: first.fromLat, lng: first.fromLng }
      expect(kmBetween(path[0]!, next)).toBeLessThan(0.05)
      // The first stretch has to be clipped to the window, even if the truck was already driving
      // or standing before midnight.
      expect([path[0]!.time, first.fromTime]).toEqual([from, from])
      // Kilometres. A silence adds one point only, so the path runs straight across it while the
      // day's total counts the distance covered in it; hence the wide margin.
      expect(Math.abs(lengthOf(path) - day.totalDistance)).toBeLessThan(5)
    }
  },
)

test('a driving truck moves, a standing one stands, a silent one is where it was heard of last', async () => {
  const before = await Promise.all([drivingTruck, standingTruck, silentTruck].map(locationOf))
  pass(10)
  const after = await Promise.all([drivingTruck, standingTruck, silentTruck].map(locationOf))
  // Promise.all keeps the order of its input, so the same index means the same truck before and
  // after.
  const metres = before.map((location, i) => {
    return 1000 * kmBetween(location.latLngDTO, after[i].latLngDTO)
  })
  // 50 to 250 metres in ten seconds is 18 to 90 km/h.
  expect(metres[0]).toBeGreaterThan(50)
  expect(metres[0]).toBeLessThan(250)
  // Exactly zero: neither truck may drift between two requests.
  expect(metres.slice(1)).toEqual([0, 0])
  // The time belongs to the last report and not to the request, so it stays more than a minute
  // old.
  expect(after[2].latLngDTO.time).toBeLessThan(Date.now() / 1000 - 60)
})

test('a cut relay shows up after its delay and holds the truck, until it is released', async () => {
  await control('settings', { commandDelayMs: 20_000 })
  await call('GET', `/rest/orvane/vehicle/stopVehicle?vId=${drivingTruck}`)
  // One second short of the 20-second delay, so nothing may have changed yet.
  pass(19)
  expect((await locationOf(drivingTruck)).fuelOn).toBe(true)
  // Relay and fuel are opposites: a relay that is ON has cut the fuel.
  expect(await relayTile(drivingTruck)).toBe('OFF')
  // Now exactly 20 seconds have passed, and the command must count from that very second.
  pass(1)
  const stopped = await locationOf(drivingTruck)
  expect(stopped).toMatchObject({ fuelOn: false, mode: 'STOPPAGE', speed: '0' })
  expect(await relayTile(drivingTruck)).toBe('ON')
  pass(3600)
  expect((await locationOf(drivingTruck)).latLngDTO).toMatchObject({ lat: stopped.latLngDTO.lat })

  await call('GET', `/rest/orvane/vehicle/startVehicle?vId=${drivingTruck}`)
  // The release takes the same 20 seconds, which leaves ten for driving. Staying within 400 metres
  // shows that the truck resumes from where it was held and does not jump ahead to where an
  // unbroken drive would have brought it.
  pass(30)
  const released = await locationOf(drivingTruck)
  expect(released).toMatchObject({ fuelOn: true, mode: 'DRIVING' })
  expect(kmBetween(released.latLngDTO, stopped.latLngDTO)).toBeLessThan(0.4)
})

// Each row gives the truck, the settings and the status expected in the answer. An ignored command
// still answers DONE, so the status alone cannot tell whether the device obeyed; the siren is
// looked at as well.
test.each([
  ['refused', drivingTruck, { refuseCommands: true }, 'FAILED'],
  ['accepted but not followed', drivingTruck, { ignoreCommands: true }, 'DONE'],
  ['sent to a silent truck', silentTruck, {}, 'FAILED'],
])('a command that is %s changes nothing', async (_, truck, settings, status) => {
  await control('settings', settings)
  const path = `/rest/orvane/vehicle/${truck}/obd/change/siren`
  const answer = await call('POST', path, { old_status: 'OFF', duration: null })
  expect(answer.data.status).toBe(status)
  // A command takes effect only after a delay, so looking at once would prove nothing.
  pass(120)
  expect((await locationOf(truck)).vehicleSirenOn).toBe(false)
})

test('a geofence is listed and found around a truck until it is deleted', async () => {
  const { lat, lng } = (await locationOf(standingTruck)).latLngDTO
  // The order names the longitude long, whereas locations call it lng.
  const fence = { lat, long: lng, name: 'Tea stall', radius: 300, prevName: null, address: 'NH 48' }
  const names = async () => {
    const page = (await call('GET', '//rest/orvane/geofences/list?pageNo=0&pageSize=10')).data
    return page.geofences.map(({ name }: { name: string }) => name)
  }
  const path = '/rest/orvane/geofences'
  expect(await call('POST', path, fence)).toMatchObject({ success: true })
  // Sending the same fence again must be refused, not stored twice.
  expect(await call('POST', path, fence)).toMatchObject({ success: false })
  expect(await locationOf(standingTruck)).toMatchObject({ geofenceName: 'Tea stall' })

  // prevName tells which fence is meant, and name is what it is called from then on.
  await call('PUT', path, { ...fence, name: 'Dhaba', prevName: 'Tea stall' })
  expect(await names()).toContain('Dhaba')
  expect(await names()).not.toContain('Tea stall')

  await call('DELETE', `${path}?name=Dhaba`)
  expect(await names()).not.toContain('Dhaba')
  expect(await locationOf(standingTruck)).toMatchObject({ insideGeofence: false })
})

test('calls need the token of their session and a truck of its fleet', async () => {
  const path = '/services/s1/rest/orvane/vehicle/getCurrentLocation?vehicleId=1001'
  // Sent without the helper, which would add the matching token. The refusal must still be JSON
  // with a message.
  const foreign = await services.request(path, { headers: { token: 'token-s2' } })
  expect(foreign.status).toBe(401)
  expect(await foreign.json()).toMatchObject({ success: false, message: expect.any(String) })
  // These use ask and not call, as the status is what counts: 404 for a truck outside the fleet,
  // 400 for a missing time window and 400 for a missing body.
  expect((await ask('GET', '/orvane/vehicle/77/bottom-menu')).status).toBe(404)
  expect((await ask('GET', '/vehicle/getItinerary?vehicleId=1001')).status).toBe(400)
  expect((await ask('POST', '/rest/orvane/geofences')).status).toBe(400)
})

test('the latest override of a path wins, until it is taken back', async () => {
  // Doubled slashes, here and in the overrides below, must not keep a path from matching.
  const path = '//rest/orvane//geofences/list'
  const override = (pathStart: string, answer: unknown) => control('answers', { pathStart, answer })
  // An override applies to paths that begin with its pathStart, so this one covers the list as
  // well.
  await override('/rest/orvane/geofences', { status: 500 })
  await override('//rest/orvane/geofences/list', { body: { success: false } })
  expect(await call('GET', path)).toEqual({ success: false })
  // A null answer takes back the override of that path alone. The earlier and broader one is still
  // in place, so the list now answers 500.
  await override('/rest/orvane/geofences/list', null)
  expect((await ask('GET', path)).status).toBe(500)
  await override('/rest/orvane/geofences', null)
  expect(await call('GET', path)).toMatchObject({ success: true })
})

test('who listens hears of all requests, and of crashes of the session', async () => {
  await call('POST', '//setting', [{ name: 'GEOFENCE', notificationEnabled: false }])
  // The crash endpoint has no session in its path; the session is found in the query of the
  // reported page's address.
  const event = {
    level: 'fatal',
    exception: { values: [{ type: 'TypeError', value: 'x is undefined' }] },
    request: { url: 'http://localhost/index.html?session=s1' },
  }
  // An envelope is text of three lines: its header, the header of the item, and the item itself.
  const envelope = ['{}', '{"type":"event"}', JSON.stringify(event)].join('\n')
  await services.request('/api/1/envelope/', { method: 'POST', body: envelope })

  // The listener arrives after both events, so the stream has to hand over what happened earlier.
  const stream = (await services.request('/control/s1/events')).body!.pipeThrough(
    new TextDecoderStream(),
  )
  const reader = stream.getReader()
  // Each read is expected to bring one whole event. Without its "data: " prefix it is plain JSON,
  // and the line breaks after it do not disturb the parser.
  const heard = [await reader.read(), await reader.read()].map(({ value }) => {
    return JSON.parse(value!.replace('data: ', ''))
  })
  await reader.cancel()
  expect(heard).toMatchObject([
    { kind: 'request', method: 'POST', path: '/setting', body: [{ name: 'GEOFENCE' }] },
    { kind: 'crashReport', fatal: true, message: 'TypeError: x is undefined' },
  ])
})

test('seven weeks have scores in all zones, and gaps', async () => {
  let missing = 0
  for (let week = 0; week < 7; week++) {
    // 8 March 2026 is a Sunday. Week 0 runs from 02-03-2026 to 08-03-2026, and week 6 from
    // 19-01-2026 to 25-01-2026.
    const sunday = addDays(new Date('2026-03-08T12:00:00'), -7 * week)
    const [from, to] = [addDays(sunday, -6), sunday].map(date => format(date, 'dd-MM-yyyy'))
    const path = `/rest/haulvek/driver-score/all-vehicle?from-time=${from}&to-time=${to}&size=20&offset=0`
    const scores: any[] = (await call('GET', path)).data
    // Counts how far each week falls short of 14 scores. Over seven weeks some must be missing,
    // but fewer than 20 of the 98.
    missing += 14 - scores.length
    const zones = new Set(scores.map(({ zone }) => zone))
    // Comparing the sorted set requires all three zones in each week and rules out a fourth.
    expect([...zones].sort()).toEqual(['GREEN_ZONE', 'RED_ZONE', 'YELLOW_ZONE'])
    for (const { total_distance } of scores) expect(total_distance).toBeGreaterThan(1000)
  }
  expect(missing).toBeGreaterThan(0)
  expect(missing).toBeLessThan(20)
})

test('a day begins at midnight in India', () => {
  // 01:00 in India is still 19:30 of the previous day in UTC, so a midnight reckoned in UTC would
  // fail here.
  expect(midnight(Date.parse('2026-03-11T01:00+05:30') / 1000)).toBe(
    Date.parse('2026-03-11T00:00+05:30') / 1000,
  )
})

/**
 * Returns the raw response, for tests that look at the status. Without a body argument none is
 * sent, which differs from sending null.
 */
function ask(method: string, path: string, body?: unknown) {
  return services.request(`/services/s1${path}`, {
    method,
    headers: { token: 'token-s1' },
    body: body === undefined ? undefined : JSON.stringify(body),
  })
}

/**
 * Parses the answer whatever its status, so refusals can be examined like successes.
 */
async function call(method: string, path: string, body?: unknown): Promise<any> {
  return (await ask(method, path, body)).json()
}

async function locationOf(truck: number): Promise<any> {
  return (await call('GET', `/rest/orvane/vehicle/getCurrentLocation?vehicleId=${truck}`)).data
}

async function relayTile(truck: number): Promise<string> {
  const menus = (await call('GET', `/orvane/vehicle/${truck}/bottom-menu`)).data
  return menus.static_bottom_menu.items.find(({ key }: { key: string }) => key === 'RELAY').status
}

/**
 * Checks the 204 itself, so an order that was not accepted fails here and not in a later, puzzling
 * expectation.
 */
async function control(kind: string, order: unknown) {
  const options = { method: 'POST', body: JSON.stringify(order) }
  expect((await services.request(`/control/s1/${kind}`, options)).status).toBe(204)
}

/**
 * Moves the clock without firing timers: whatever changes with time has to be worked out from the
 * clock at the next request.
 */
function pass(seconds: number) {
  vi.setSystemTime(Date.now() + seconds * 1000)
}

/**
 * After slice(1), index i of the shortened list is the point before in the full one. A path of one
 * point or none has length 0.
 */
const lengthOf = (path: Position[]) =>
  path.slice(1).reduce((km, point, i) => km + kmBetween(path[i]!, point), 0)

/**
 * Undoes encodePath. The sums run on across points, because each number is a difference from the
 * same field of the point before. For example "gE" gives the groups 40 and 6; 40 carries the flag
 * 32, so the value is 8 + 6 * 32 = 200, which is even and means 100.
 */
function decode(text: string) {
  const sums = [0, 0, 0, 0]
  const points: { lat: number; lng: number; time: number; speed: number }[] = []
  let [value, unit, count] = [0, 1, 0]
  for (const letter of text) {
    const group = letter.charCodeAt(0) - 63
    value += (group % 32) * unit
    unit *= 32
    // A group of 32 or more says that the number goes on in the next letter.
    if (group >= 32) continue
    // Odd values are negative: 5 becomes -3, while 6 becomes 3.
    sums[count % 4]! += value % 2 ? -(value + 1) / 2 : value / 2
    ;[value, unit] = [0, 1]
    const [lat, lng, time, speed] = sums as [number, number, number, number]
    // Each fourth number completes a point. Only the coordinates were scaled; time and speed are
    // used as they are.
    if (++count % 4 === 0) points.push({ lat: lat / 1e5, lng: lng / 1e5, time, speed })
  }
  return points
}
