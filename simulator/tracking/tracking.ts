/*
 * Answers where a truck is, what it did in a time window and which path it followed, all computed
 * from its journey at the moment of the request. The itinerary and the path both cut their window
 * at the present and take their stretches from the same journey, which keeps them consistent with
 * each other. Journeys and requests count in seconds; kilometres become tenths or metres only in
 * the answer. The path goes out as text, with each point written as differences from the one
 * before. readings, displayTime and tenths also serve the fleet's list.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { now, type Session } from '../services/session'
import { addressOf } from './fleet'
import { fenceAround } from './geofences'
import type { Journey, Movement, Sighting, Stretch } from './journey'

/** Where a truck is, what it did in a time, and the path that it followed. */
export const tracking = new Hono<ServiceEnv>()

tracking.get('/rest/orvane/vehicle/getCurrentLocation', c => {
  const { truck, journey, controls } = c.env.truck(wholeNumber.parse(c.req.query('vehicleId')))
  // One moment for the sighting and the controls, so that the answer cannot mix two states.
  const at = now()
  const seen = journey.sighting(at)
  const address = addressOf(seen)
  const fence = fenceAround(c.env, seen)
  // Only a truck that stands outside the fences gets a recommendation; a driving or silent one
  // gets null.
  const standsOutside = seen.mode === 'STOPPAGE' && !fence
  return succeed(c, {
    latLngDTO: { lat: seen.lat, lng: seen.lng, ...address, time: seen.time },
    recommendationDTO: standsOutside ? { lat: seen.lat, lng: seen.lng, addr: address.addr } : null,
    ...readings(seen),
    speed: String(seen.speed),
    fuelOn: !controls.relay.isOn(at),
    vehicleEngineLockOn: controls.engineLock.isOn(at),
    vehicleSirenOn: controls.siren.isOn(at),
    vehicleServiceOn: controls.serviceMode.isOn(at),
    insideGeofence: fence !== undefined,
    geofenceName: fence?.name ?? null,
    geofenceType: fence?.type ?? null,
    geofenceLong: fence?.centerLocation[0] ?? null,
    geofenceLat: fence?.centerLocation[1] ?? null,
    geofenceRadius: fence?.radius ?? null,
    isBle: truck.macId !== undefined,
    macId: truck.macId ?? null,
  })
})

tracking.get('/vehicle/getItinerary', c => {
  const { vehicleId, fromTime, toTime, showGeofenceData } = timeWindow.parse(c.req.query())
  const { journey } = c.env.truck(vehicleId)
  // The future has not happened: a window that ends later is cut at the present, though the answer
  // repeats the toTime that was asked for.
  const stretches = journey.stretches(fromTime, Math.min(toTime, now()))
  // Fences are shown unless the query says exactly 'false'; leaving the parameter out keeps them.
  const withFences = showGeofenceData !== 'false'
  // The result is taken apart in the order of the modes, so the two lists must stay in step.
  const [driving, standing, silent] = (['DRIVING', 'STOPPAGE', 'NO_INFO'] as const).map(mode => {
    return totalOf(stretches.filter(stretch => stretch.mode === mode))
  }) as [Total, Total, Total]
  // Totals are in kilometres, the entries in metres. Distance covered in silence counts towards
  // the total but not towards the running distance. Without any driving the average speed is 0,
  // which avoids dividing by zero.
  return succeed(c, {
    // The latest comes first.
    itineraries: stretches
      .map(stretch => itineraryEntry(c.env, journey, stretch, withFences))
      .reverse(),
    fromTime,
    toTime,
    totalDistance: tenths(driving.km + silent.km),
    stoppageTime: durationText(standing.seconds),
    runningTime: durationText(driving.seconds),
    noInfoTime: durationText(silent.seconds),
    totalRunningDistanceKM: tenths(driving.km),
    totalNoInfoDistanceKM: tenths(silent.km),
    totalStoppageDistanceKM: 0,
    avgSpeedKMH: driving.seconds ? tenths((driving.km * 3600) / driving.seconds) : 0,
    totalStoppage: standing.count,
  })
})

tracking.get('/v2/vehicle/getPathDetail', c => {
  const { vehicleId, fromTime, toTime } = timeWindow.parse(c.req.query())
  const { journey } = c.env.truck(vehicleId)
  const path = followedPath(journey, fromTime, Math.min(toTime, now()))
  return succeed(c, { fromTime, toTime, followedPolyLine: encodePath(path) })
})

/** What the device of a truck reports of itself. */
export function readings({ mode, heading, time }: Sighting) {
  // Voltage and signal are derived from the time of the sighting, so the same sighting gives the
  // same values. Voltage moves hourly between 78 and 97 percent, signal every ten minutes between
  // 60 and 99. At time 7200 they are 80% and 72%.
  return {
    ignState: mode === 'DRIVING' ? 'ON' : 'OFF',
    volt: `${78 + (Math.floor(time / 3600) % 20)}%`,
    gsm: mode === 'NO_INFO' ? '0%' : `${60 + (Math.floor(time / 600) % 40)}%`,
    mode: mode as string,
    angle: heading,
    offlineLocation: mode === 'NO_INFO',
  }
}

/**
 * Takes seconds, while the formatter expects milliseconds.
 */
export function displayTime(at: number): string {
  return clock.format(at * 1000)
}

export const tenths = (value: number) => Math.round(value * 10) / 10

/**
 * Pinned to Indian time, so the texts do not depend on the zone of the machine.
 */
const clock = new Intl.DateTimeFormat('en-IN', {
  timeZone: 'Asia/Kolkata',
  day: '2-digit',
  month: 'short',
  hour: '2-digit',
  minute: '2-digit',
  hour12: true,
})

/**
 * The limit is 92 days, or 7948800 seconds, measured on the window as asked, before it is cut at
 * the present.
 */
const timeWindow = z
  .object({
    vehicleId: wholeNumber,
    fromTime: wholeNumber,
    toTime: wholeNumber,
    showGeofenceData: z.string().optional(),
  })
  .refine(
    ({ fromTime, toTime }) => toTime - fromTime <= 92 * 86400,
    'At most three months at a time',
  )

/**
 * Unrounded sums; rounding is left to the answer so that errors do not add up. An empty list of
 * stretches gives zeros.
 */
interface Total {
  km: number
  seconds: number
  count: number
}

function totalOf(stretches: Stretch[]): Total {
  return {
    km: stretches.reduce((sum, { km }) => sum + km, 0),
    seconds: stretches.reduce((sum, { from, to }) => sum + to - from, 0),
    count: stretches.length,
  }
}

function itineraryEntry(session: Session, journey: Journey, stretch: Stretch, withFences: boolean) {
  const { from, to, mode, km } = stretch
  // Both ends are looked up in the journey, so an entry ends at the place where the following one
  // starts.
  const [start, end] = [journey.position(from), journey.position(to)]
  // Only stops are matched with a fence, and their start stands for the whole stop.
  const fence = withFences && mode === 'STOPPAGE' ? fenceAround(session, start) : undefined
  // The duration is rounded by itself and the two times are cut, so they can differ by a second:
  // from 10.9 to 20.1 gives 9, but the times 10 and 20.
  return {
    totalDistance: Math.round(km * 1000),
    totalTime: Math.round(to - from),
    fromLat: start.lat,
    fromLng: start.lng,
    fromLocName: addressOf(start).addr,
    fromTime: Math.floor(from),
    geoFenceResponse: fence
      ? {
          name: fence.name,
          type: fence.type,
          location: fence.centerLocation,
          radius: fence.radius,
          detailAddress: fence.address,
          operatorId: 501,
        }
      : null,
    fromDisplayTime: displayTime(from),
    toLat: end.lat,
    toLng: end.lng,
    toLocName: addressOf(end).addr,
    toTime: Math.floor(to),
    toDisplayTime: displayTime(to),
    mode: mode satisfies Movement,
    insideGeofence: fence !== undefined,
  }
}

function durationText(seconds: number): string {
  // Leftover seconds are dropped and hours do not roll over into days: 5459 gives "1 hrs : 30
  // min", 90000 gives "25 hrs : 0 min".
  const minutes = Math.floor(seconds / 60)
  return `${Math.floor(minutes / 60)} hrs : ${minutes % 60} min`
}

/** A point every 30 seconds of a drive, fewer in a long time, and one for a stop or a silence. */
function followedPath(journey: Journey, from: number, to: number): Sighting[] {
  // Up to 25 hours the pause stays at 30 seconds. Beyond that it grows with the window, to about
  // 2650 seconds for 92 days, which keeps the driving points near 3000 at most, plus one for each
  // stretch.
  const pause = Math.max(30, (to - from) / 3000)
  // Replaces the time of the sighting, which in a silence is that of the last report, with the
  // moment asked for. It is cut to whole seconds because the encoding works on integers.
  const seen = (at: number) => ({ ...journey.sighting(at), time: Math.floor(at) })
  const path: Sighting[] = []
  const stretches = journey.stretches(from, to)
  for (const stretch of stretches) {
    // An infinite step ends the loop after the first point.
    const step = stretch.mode === 'DRIVING' ? pause : Number.POSITIVE_INFINITY
    // The end is left out, since the next stretch begins with that very moment.
    for (let at = stretch.from; at < stretch.to; at += step) path.push(seen(at))
  }
  // Nothing follows the last stretch, so its end is added here, unless the truck was silent and
  // nothing is known of it.
  const last = stretches.at(-1)
  if (last && last.mode !== 'NO_INFO') path.push(seen(last.to))
  return path
}

/** Four numbers a point (place, time, speed), each as the difference from the point before. */
export function encodePath(path: Pick<Sighting, 'lat' | 'lng' | 'time' | 'speed'>[]): string {
  let text = ''
  let before = [0, 0, 0, 0]
  for (const { lat, lng, time, speed } of path) {
    // Rounded before subtracting, so rounding errors cannot pile up along the path.
    const point = [Math.round(lat * 1e5), Math.round(lng * 1e5), time, speed]
    // The first point is measured from zeros and so carries its full values.
    text += point.map((value, i) => encodeNumber(value - before[i]!)).join('')
    before = point
  }
  return text
}

/** In groups of five bits, with arithmetic as times outgrow the bit operators. */
function encodeNumber(value: number): string {
  // Folds the sign into the lowest bit: 3 becomes 6 and -3 becomes 5, so small steps either way
  // stay short.
  let rest = value < 0 ? -value * 2 - 1 : value * 2
  let text = ''
  // The lowest group comes first. Adding 32 says that more follows, and 63 moves the group into
  // printable characters. For -50 the rest is 99, which gives 3 + 32 + 63 = 98, "b", and then 3 +
  // 63 = 66, "B".
  for (; rest >= 32; rest = Math.floor(rest / 32))
    text += String.fromCharCode((rest % 32) + 32 + 63)
  return text + String.fromCharCode(rest + 63)
}
