/*
 * Plays the booking of an installer's visit: finding a place, choosing a day and a slot, seeing
 * the price and placing the order. The places are built once, when the module loads, from the
 * towns of the sample roads: towns give states, then cities, then areas, joined by state ids. The
 * session's `installerVisit` switch decides whether the visit is free, paid or refused.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { refuse, type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { now } from '../services/session'
import { midnight } from './fleet'
import { awayFrom, type Town, towns } from './roads'

/**
 * Shared by all sessions and back at 0 when the process restarts. The first order gets the ids
 * 300001, 500001 and 700001.
 */
let orders = 0

/** Raising a complaint, and booking an installer's visit for it. */
export const escalations = new Hono<ServiceEnv>()

escalations.post('/escalations/create-order', async c => {
  const order = visitOrder.parse(await c.req.json())
  // The checks come before the counter moves, so a refused order uses up no number.
  if (!/^\d{10}$/.test(order.driverNumber ?? '')) return refuse(c, 'Enter a valid driver number')
  if (order.availableTime < now()) return refuse(c, 'Choose a time that is still to come')
  if (c.env.switches.installerVisit === 'refused')
    return refuse(c, 'No installer is free at that time')
  const number = ++orders
  return succeed(c, {
    escalationId: 300_000 + number,
    orderId: 500_000 + number,
    ticketId: 700_000 + number,
    installerDetailText: 'The installer will call your driver an hour before the visit',
  })
})

escalations.get('/escalations/payment-flow-details', c => {
  // Any other value of the switch, or none, means the full price of 499 without a discount.
  const isFree = c.env.switches.installerVisit === 'free'
  return succeed(c, {
    packageDTO: {
      id: 41,
      name: 'Installer visit',
      price: isFree ? 0 : 499,
      discount: isFree ? 300 : 0,
      preSelected: true,
      gstBreakdown: null,
      campaignId: null,
      deleted: false,
    },
    isPaymentFlow: true,
    isAmountRefundable: true,
    freeVisitValidTill: midnight(now()) + 30 * 86400,
  })
})

escalations.get('/rest/zintaro/escalations/location-search/v2', c => {
  const { stateId, text } = areaSearch.parse(c.req.query())
  // An omitted text defaults to an empty one, which every area contains, so the state alone then
  // decides.
  const found = areas.filter(
    ({ sid, a }) => sid === stateId && a.toLowerCase().includes(text.toLowerCase()),
  )
  return succeed(c, found.slice(0, 20))
})

escalations.get('/rest/zintaro/escalations/known-locations/v2', c => {
  // With three areas for each city, these are all of the first city and one of the second.
  return succeed(c, areas.slice(0, 4))
})

escalations.get('/rest/zintaro/escalations/cities', c => {
  const stateId = wholeNumber.parse(c.req.query('stateId'))
  return succeed(
    c,
    cities.filter(city => city.stateId === stateId),
  )
})

escalations.get('/rest/zintaro/escalations/states/v2', c => succeed(c, states))

/** Visits are made from 9 to 18 o'clock, and the second slot of each day is taken. */
escalations.get('/rest/zintaro/escalations/get-time-slots', c => {
  const day = wholeNumber.parse(c.req.query('epochTime'))
  const slots = [9, 12, 15].map((start, i) => {
    // `b` tells whether the slot can be booked: its start must still lie ahead. At 10 o'clock on
    // the day itself, 9 to 12 has begun, 12 to 15 is the taken one, and 15 to 18 is left.
    return { s: start, e: start + 3, b: i !== 1 && midnight(day) + start * 3600 > now() }
  })
  return succeed(c, slots)
})

/** The coming five days without Sundays, and the choice that the truck is elsewhere. */
escalations.get('/rest/zintaro/escalations/get-day-slots', c => {
  const days = [1, 2, 3, 4, 5].map(ahead => {
    const dt = midnight(now()) + ahead * 86400
    const label = dayLabel.format(dt * 1000)
    // A Sunday stays in the list with `b` false, so there are always five days before the last
    // choice.
    return { dt, d: label, b: !label.startsWith('Sun') }
  })
  return succeed(c, [...days, { dt: null, d: 'Vehicle not available', b: true }])
})

/**
 * Midnight in India is 18:30 of the day before in UTC, so without this time zone a server
 * elsewhere could name the wrong weekday.
 */
const dayLabel = new Intl.DateTimeFormat('en-IN', {
  timeZone: 'Asia/Kolkata',
  weekday: 'long',
})

const areaSearch = z.object({ stateId: wholeNumber, text: z.string().default('') })

const visitOrder = z.object({
  driverNumber: z.string().nullish(),
  availableTime: z.int(),
  availableToTime: z.int(),
  cityId: z.int(),
  sid: z.int().nullish(),
})

/**
 * One entry for each name: a repeated town keeps its first place in the order but takes the data
 * of its last entry.
 */
const townsByName = [...new Map<string, Town>(towns.map(town => [town.name, town])).values()]
/**
 * Ids follow the alphabet from 1, so a town in a new state can shift the ids of the states after
 * it.
 */
const states = [...new Set(townsByName.map(({ state }) => state))].sort().map((name, i) => {
  return { id: i + 1, name }
})
const cities = townsByName.map(({ name, state, lat, lng }, i) => {
  // The inner `name` is the state's and hides the city's. The search can't fail, as the states
  // come from these same towns.
  const stateId = states.find(({ name }) => name === state)!.id
  return { name, state, stateId, id: i + 101, latitude: lat, longitude: lng }
})
const areas = cities.flatMap(({ name, state, stateId, id, latitude, longitude }) => {
  return ['Transport Nagar', 'Bus Stand', 'Industrial Area'].map((area, i) => {
    // The three areas get distances 1, 2 and 3 and angles 0, 120 and 240, which keeps them apart
    // on the map. The first city's have the `pid`s "101-0" to "101-2".
    const { lat, lng } = awayFrom({ lat: latitude, lng: longitude }, i + 1, i * 120)
    return {
      city: name,
      state,
      pid: `${id}-${i}`,
      a: `${area}, ${name}, ${state}`,
      alat: lat,
      alon: lng,
      sid: stateId,
    }
  })
})
