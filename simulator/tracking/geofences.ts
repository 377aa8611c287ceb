/*
 * Keeps an owner's geofences and alert switches in the session and serves them over HTTP. Bodies
 * and paging queries pass a zod schema first, then the handlers read or change the session's map
 * of fences, keyed by name, or its set of switched-off alerts. The map's insertion order matters:
 * the list shows it backwards, and fenceAround takes the first match. Recommendations join the
 * trucks' journeys with the map, leaving out stops that a fence already covers.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { refuse, type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { now, type Session } from '../services/session'
import { addressOf } from './fleet'
import { kmBetween, type Position } from './roads'

export interface Geofence {
  name: string
  /** Longitude first. */
  centerLocation: [number, number]
  /** In metres. */
  radius: number
  address: string
  type: string | null
}

/** The owner's named places, and the alerts about them. */
export const geofences = new Hono<ServiceEnv>()

geofences.use('/rest/orvane/geofences/*', async (c, next) => {
  c.env.of(SavedPlaces)
  await next()
})

geofences.post('/rest/orvane/geofences', async c => {
  const order = fenceOrder.parse(await c.req.json())
  if (c.env.geofences.has(order.name)) return refuse(c, 'A geofence with this name already exists')
  c.env.geofences.set(order.name, fenceFrom(order))
  return succeed(c, {})
})

geofences.put('/rest/orvane/geofences', async c => {
  const order = fenceOrder.parse(await c.req.json())
  // Without a prevName the fence keeps its name and is looked up by it.
  const before = order.prevName ?? order.name
  if (!c.env.geofences.has(before)) return refuse(c, 'Geofence not found')
  // A rename must not overwrite another fence, while saving under the same name is no clash.
  if (order.name !== before && c.env.geofences.has(order.name)) {
    return refuse(c, 'A geofence with this name already exists')
  }
  // Both refusals come before this, so a refused change leaves the map as it was. Deleting first
  // also moves the fence to the end of the map, and so to the top of the list.
  c.env.geofences.delete(before)
  c.env.geofences.set(order.name, fenceFrom(order))
  return succeed(c, {})
})

geofences.delete('/rest/orvane/geofences', c => {
  const known = c.env.geofences.delete(c.req.query('name') ?? '')
  return known ? succeed(c, {}) : refuse(c, 'Geofence not found')
})

geofences.get('/rest/orvane/geofences/list', c => {
  const { pageNo, pageSize } = page.parse(c.req.query())
  // A Map yields its oldest entry first; reversed, page 0 starts with the newest. Page 1 of size
  // 10 is slice(10, 20), and a page past the end is empty but still tells the full count.
  const fences = [...c.env.geofences.values()].reverse()
  return succeed(c, {
    geofences: fences.slice(pageNo * pageSize, (pageNo + 1) * pageSize),
    totalCount: fences.length,
  })
})

/** Places where the fleet stood for an hour in the last three days. */
geofences.get('/rest/orvane/geofences/recommendation', c => {
  const at = now()
  // Stretches are cut to the three days, so a stop that began earlier counts from the window's
  // start. The index runs over one truck's long stops: the third of truck 7 gets id 702. Three
  // days hold fewer than 100 stops of over an hour, so ids of different trucks don't collide.
  const stops = c.env.trucks.flatMap(({ truck, journey }) => {
    return journey
      .stretches(at - 3 * 86400, at)
      .filter(({ mode, from, to }) => mode === 'STOPPAGE' && to - from > 3600)
      .map(({ from }, i) => ({ id: truck.id * 100 + i, ...journey.position(from) }))
  })
  const suggestions = stops.filter(stop => !fenceAround(c.env, stop)).slice(0, 10)
  return succeed(
    c,
    suggestions.map(({ id, lat, lng }) => {
      const { addr, city } = addressOf({ lat, lng })
      return {
        latitude: lat,
        longitude: lng,
        stoppage_name: `Stop near ${city}`,
        address: addr,
        id,
      }
    }),
  )
})

geofences.get('/rest/orvane/geofences/geofence-location', c => {
  return succeed(
    c,
    Object.entries(locationTypes).map(([code, label]) => ({ [code]: label })),
  )
})

geofences.get('/setting', c => {
  return succeed(
    c,
    alertKinds.map(name => ({
      name,
      value: name === 'OVERSPEED' ? '70' : null,
      userCode: 501,
      smsEnabled: false,
      emailEnabled: false,
      notificationEnabled: !c.env.alertsOff.has(name),
      appNotificationEnabled: true,
      valueEnabled: name === 'OVERSPEED',
    })),
  )
})

geofences.post('/setting', async c => {
  // The whole body is parsed before the loop starts, so one unknown name rejects the order with no
  // switch changed. Alerts that aren't mentioned keep their state.
  for (const { name, notificationEnabled } of alertOrder.parse(await c.req.json())) {
    if (notificationEnabled) c.env.alertsOff.delete(name)
    else c.env.alertsOff.add(name)
  }
  return succeed(c, {})
})

/**
 * The first fence in map order whose circle holds the place, its edge included, or undefined.
 * Kilometres become metres for the comparison: 0.45 km is 450, inside a radius of 500.
 */
export function fenceAround({ geofences }: Session, place: Position): Geofence | undefined {
  return [...geofences.values()].find(({ centerLocation: [lng, lat], radius }) => {
    return kmBetween(place, { lat, lng }) * 1000 <= radius
  })
}

/** As many as are chosen on the simulator's page when the first call comes. */
class SavedPlaces {
  /**
   * Choices other than 'none' and 'many' leave the session's fences as they are. 'many' needs a
   * fence in the map already, as the copies take their centre, radius and address from it.
   */
  constructor({ geofences, switches }: Session) {
    if (switches.savedPlaces === 'none') geofences.clear()
    if (switches.savedPlaces !== 'many') return
    const [sample] = geofences.values()
    for (let i = 1; i <= 30; i++) geofences.set(`Yard ${i}`, { ...sample!, name: `Yard ${i}` })
  }
}

const locationTypes = {
  LOADING: 'Loading point',
  UNLOADING: 'Unloading point',
  PARKING: 'Parking',
  FUEL_PUMP: 'Fuel pump',
  GARAGE: 'Garage',
  OFFICE: 'Office',
  HOME: 'Home',
  OTHER: 'Other',
}

const alertKinds = ['GEOFENCE', 'OVERSPEED', 'IGNITION', 'LONG_STOP', 'WIRE_CUT'] as const

const alertOrder = z.array(z.object({ name: z.enum(alertKinds), notificationEnabled: z.boolean() }))

const page = z.object({
  pageNo: wholeNumber.min(0).default(0),
  pageSize: wholeNumber.min(1).default(10),
})

/**
 * The name is trimmed before its length is checked, so blanks alone are refused and ' Depot '
 * clashes with 'Depot'.
 */
const fenceOrder = z.object({
  lat: z.number().min(-90).max(90),
  long: z.number().min(-180).max(180),
  name: z.string().trim().min(1),
  radius: z.int().min(1),
  prevName: z.string().nullish(),
  address: z.string().nullish(),
  subType: z.string().nullish(),
  type: z.string().nullish(),
})

/**
 * Builds a whole new fence, so a change that leaves out the address empties it instead of keeping
 * the old one. The centre turns round to longitude first.
 */
function fenceFrom(order: z.infer<typeof fenceOrder>): Geofence {
  return {
    name: order.name,
    centerLocation: [order.long, order.lat],
    radius: order.radius,
    address: order.address ?? '',
    // What the owner calls a place of another kind stands for its kind.
    type: order.subType || order.type || null,
  }
}
