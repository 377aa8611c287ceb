/*
 * Lists the trucks of a session page by page, with a search, and makes up links for sharing one of
 * them. Each truck on the page is summed up from its journey and controls at the moment of the
 * request, using the same readings and time format as the single location, so list and detail
 * agree. Contract, plan and banner data are fixed or counted from today's midnight.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { refuse, type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { now } from '../services/session'
import { addressOf, midnight } from './fleet'
import type { LiveTruck } from './liveTruck'
import { displayTime, readings, tenths } from './tracking'

/** The fleet's list, and links that let others follow one of its trucks. */
export const vehicles = new Hono<ServiceEnv>()

vehicles.get('/rest/orvane/app/vehicles/v2', c => {
  const { pageNo, size, searchText } = page.parse(c.req.query())
  // An empty search becomes an empty string, which is contained in any text, so the whole fleet is
  // found.
  const wanted = plain(searchText)
  // Number and driver are searched as one text, so either can be typed into the same field.
  const found = c.env.trucks.filter(({ truck }) =>
    plain(truck.number + truck.driver).includes(wanted),
  )
  // Pages count from 0: page 2 of size 10 holds the trucks 20 to 29. A page past the end is an
  // empty list, and only trucks on the page are summed up.
  return succeed(c, { list: found.slice(pageNo * size, (pageNo + 1) * size).map(summaryOf) })
})

vehicles.get('/app/share', c => {
  const { vNo } = shareOrder.parse(c.req.query())
  // Unlike the search, this needs the number exactly as stored, with its spaces and capitals.
  if (!c.env.trucks.some(({ truck }) => truck.number === vNo)) return refuse(c, 'Vehicle not found')
  // The first eight characters of a UUID are its first group, before any dash. Each call makes a
  // new link.
  return succeed(c, `/live/${crypto.randomUUID().slice(0, 8)}`)
})

/**
 * Query values arrive as text. The defaults make a request without parameters the first page of
 * ten, unfiltered.
 */
const page = z.object({
  pageNo: wholeNumber.min(0).default(0),
  size: wholeNumber.min(1).default(10),
  searchText: z.string().default(''),
})

/**
 * Flags stay the words 'true' and 'false', as the query sends them.
 */
const truth = z.enum(['true', 'false'])
/**
 * All four fields must be present for the order to be accepted, though only vNo decides the
 * answer.
 */
const shareOrder = z.object({
  vNo: z.string(),
  time: wholeNumber,
  shareItinerary: truth,
  shareDriver: truth,
})

/**
 * Applied to both sides of the search, so that "MH-12 ab" and "mh12AB" both become "mh12ab". The
 * underscore survives.
 */
const plain = (text: string) => text.toLowerCase().replace(/\W/g, '')

function summaryOf({ truck, journey, controls, hasControls }: LiveTruck) {
  // Sighting, distance and relay are all read at this one moment.
  const at = now()
  const seen = journey.sighting(at)
  // The distance runs from today's midnight in India. Renewal lies 120 days after that midnight
  // and the data begin 400 days before it, so both move along with the clock. A banner is laid
  // over noMessage, which fills the fields that it leaves out; a truck without one gets null.
  return {
    disInKM: tenths(journey.kmBetween(midnight(at), at)),
    drvName: truck.driver,
    drvNo: truck.driverPhone,
    mode: seen.mode,
    locDTO: {
      latLngDTO: {
        lat: seen.lat,
        lng: seen.lng,
        ...addressOf(seen),
        time: seen.time,
        displayTime: displayTime(seen.time),
      },
      ...readings(seen),
      fuelOn: !controls.relay.isOn(at),
      acState: false,
      speed: String(seen.speed),
      noInfoQVRemarks: seen.mode === 'NO_INFO' ? 'No signal in this area' : null,
      cautionMessage: null,
      lMode: 'GPS',
    },
    viewStatus: true,
    raiseEscalation: true,
    renewalStatus: 'ACTIVE',
    locStatus: seen.mode === 'NO_INFO' ? 'OFFLINE' : 'ONLINE',
    helpChatNumber: '9000010000',
    nextRenewalTime: Math.floor(midnight(at)) + 120 * 86400,
    hardwareType: hasControls ? 'OBD' : 'WIRED',
    bottomMessage: bottomMessages[truck.id] ? { ...noMessage, ...bottomMessages[truck.id] } : null,
    metadata: { dcp: '', pa: '', oa: '', pv: '', expiredMsg: '', mrp: [yearlyPlan] },
    dataSince: Math.floor(midnight(at)) - 400 * 86400,
    parkLockActive: false,
    parkLockLat: null,
    parkLockLng: null,
    modelProductType: truck.model,
    helplineNumber: '9000010000',
    vId: truck.id,
    vNo: truck.number,
  }
}

/**
 * Also the list of allowed fields: a banner naming any other key does not compile.
 */
const noMessage = {
  messageCategory: null,
  actionText: null,
  orderId: null,
  actionTextEnum: null,
  ticketStatus: null,
  state: null,
  showPenaltyElement: false,
  message: null,
  ticketId: [],
  templateVariables: [],
}

/** One truck for each banner that the live screen can show. */
const bottomMessages: Record<number, Partial<Record<keyof typeof noMessage, unknown>>> = {
  1002: {
    messageCategory: 'TICKET',
    message: 'GPS device check',
    ticketStatus: 'Installer assigned',
    ticketId: [70211],
  },
  1004: { messageCategory: 'ALERT', state: 'LOW_NETWORK', message: 'Low network' },
  1005: {
    messageCategory: 'PENALTY',
    showPenaltyElement: true,
    message: 'Recharge in 3 days to avoid a late fee',
  },
  1007: {
    messageCategory: 'TICKET',
    message: 'Device replacement',
    ticketStatus: 'Payment Pending',
    ticketId: [70245],
    orderId: 88120,
  },
  1009: { messageCategory: 'ALERT', state: 'GPS_ISSUES', message: 'GPS issue' },
  1012: { messageCategory: 'ALERT', state: 'WIRE_CUT', message: 'Wire cut' },
}

/**
 * The figures have to agree with each other: 4000 less the discount of 400 is the price of 3600.
 * Nothing computes them, so change them together.
 */
const yearlyPlan = {
  billingCycle: '12 months',
  price: 3600,
  extraDisPct: 0,
  basePrice: 4000,
  showMsg: false,
  extraDis: 0,
  absDisc: 400,
  hardwareType: 'OBD',
  cstPrYr: 3600,
  dS: false,
  mBc: false,
}
