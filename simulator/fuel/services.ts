/*
 * Answers the requests of the fuel report: page descriptions by their name, and the data that
 * fills their sections. Each data route starts at tankOf, which checks the query, finds the truck
 * and works out its fuel stages up to now, so no fuel level is stored between calls. Routes that
 * show a period cut those stages with stagesBetween, while the others use the latest ones. Litres
 * and kilometres are rounded only when a reply is built, after the sums are done.
 */
import { type Context, Hono } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { z } from 'zod'
import { type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { now } from '../services/session'
import { addressOf } from '../tracking/fleet'
import { displayTime, tenths } from '../tracking/tracking'
import { pages } from './pages'
import { type Stage, stagesBetween, stagesOf, TANK_LITRES } from './tank'

/** The fuel report: its pages, and what their sections show of a truck. */
export const services = new Hono<ServiceEnv>()

services.get('/rest/palvex/pages/:name', c => {
  const name = c.req.param('name')
  // Object.hasOwn refuses inherited names such as 'toString', which a plain lookup would find. The
  // cast in the next step relies on this check.
  if (!Object.hasOwn(pages, name)) throw new HTTPException(404, { message: 'No such page' })
  return succeed(c, pages[name as keyof typeof pages]())
})

services.get('/rest/palvex/fuel/header', c => {
  const { truck } = tankOf(c)
  return succeed(c, { title: truck.truck.number, subtitle: `Updated ${displayTime(now())}` })
})

services.get('/rest/palvex/fuel/tank', c => {
  // Stages run from the oldest to the newest, so the end of the last one is the present level. The
  // `!` needs a history of at least one stage. A level of 310 L in a tank of 400 L shows as 78%.
  const litres = tankOf(c).stages.at(-1)!.after
  return succeed(c, {
    fault: c.env.switches.fuelSensor === 'faulty' && {
      title: 'The sensor sends no values',
      subtitle: 'Its wire may be cut.',
      textButton: 'Call us',
    },
    tank: {
      image: pictureOf(c, 'fuel_tank'),
      title: 'Fuel in the tank',
      subtitleMain: Math.round(litres),
      subtitleExtra: 'L',
      imageOverlayText: `${Math.round((100 * litres) / TANK_LITRES)}%`,
    },
  })
})

services.get('/rest/palvex/fuel/latest', c => {
  const { truck, stages } = tankOf(c)
  // Takes the last two events and turns them round, so that the newest comes first.
  const latest = stages.filter(isEvent).slice(-2).reverse()
  return succeed(c, {
    title: { sectionTitle: 'Latest events', textButton: 'View all' },
    events: latest.map(stage => eventCard(c, truck, stage)),
  })
})

services.get('/rest/palvex/fuel/events', c => {
  const { truck, stages, period } = tankOf(c)
  // Cutting comes before filtering, so an event across the edge of the period shows only its
  // share: a refill from 100 to 300 L that lies half inside counts as 100 L.
  const events = stagesBetween(stages, period.fromTime, period.toTime).filter(isEvent).reverse()
  const nothing = {
    emptyPlaceHolderTitle: 'No fuel events',
    emptyPlaceHolderSubtitle: 'Nothing was filled in or taken out in this month.',
  }
  // With no events `count` is false, and the list holds the placeholder instead of being empty.
  return succeed(c, {
    count: events.length > 0 && { text: `${events.length} events` },
    events: events.length ? events.map(stage => eventCard(c, truck, stage)) : [nothing],
  })
})

services.get('/rest/palvex/fuel/itinerary', c => {
  const { truck, stages, period } = tankOf(c)
  // Keeps the 60 latest stretches at most, the newest first.
  const shown = stagesBetween(stages, period.fromTime, period.toTime).slice(-60).reverse()
  // The title in `looks` is empty for 'used', so the distance decides: 12.4 km gives 'Drove 12
  // km', and 0 km gives 'Stood'.
  return succeed(c, {
    stretches: shown.map(stage => ({
      icon: pictureOf(c, stage.km ? 'truck' : 'parking'),
      title: looks[stage.kind].title || (stage.km ? `Drove ${Math.round(stage.km)} km` : 'Stood'),
      desc: addressOf(truck.journey.position(stage.to)).addr,
      subtitle: `${displayTime(stage.from)} – ${displayTime(stage.to)}`,
      dataPoint: `${tenths(stage.after - stage.before)} L`,
    })),
  })
})

services.get('/rest/palvex/fuel/usage', c => {
  const { stages, period } = tankOf(c)
  const { fromTime, toTime } = period
  const shown = stagesBetween(stages, fromTime, toTime)
  // Refills and thefts have no distance, so they stay out of the consumption. 100 km on 27 L is
  // about 3.7 km/L; with nothing driven `used` is 0, and a dash is shown instead of a division by
  // zero.
  const driven = shown.filter(({ km }) => km > 0)
  const km = driven.reduce((sum, stage) => sum + stage.km, 0)
  const used = driven.reduce((sum, stage) => sum + stage.before - stage.after, 0)
  return succeed(c, {
    title: { sectionTitle: 'Fuel and mileage' },
    used: { desc: 'Fuel used', dataPoint: Math.round(used), dataPointSuffix: 'L' },
    distance: { desc: 'Distance', dataPoint: Math.round(km), dataPointSuffix: 'km' },
    mileage: {
      desc: 'Mileage',
      dataPoint: used ? tenths(km / used) : '-',
      dataPointSuffix: 'km/L',
    },
    colours: Object.values(looks).map(({ labelText, color }) => ({ labelText, labelColor: color })),
    graph: {
      minX: fromTime,
      maxX: toTime,
      minY: 0,
      maxY: TANK_LITRES,
      YaxisLabels: 'L',
      graphData: shown.map(({ kind, from, to, before, after }) => ({
        x1: Math.round(from),
        x2: Math.round(to),
        y1: Math.round(before),
        y2: Math.round(after),
        color: looks[kind].color,
      })),
    },
    more: { text: 'View itinerary' },
  })
})

/**
 * Has an entry for each kind of stage, and their order is that of the graph's legend. Only a
 * refill needs a sign, because the difference of a theft is already negative.
 */
const looks = {
  used: { labelText: 'Used', color: '0xFFF7A541', title: '', sign: '' },
  refill: { labelText: 'Filled', color: '0xFF008800', title: 'Fuel filled', sign: '+' },
  theft: { labelText: 'Taken out', color: '0xFFD33636', title: 'Fuel taken out', sign: '' },
}

const isEvent = ({ kind }: Stage) => kind !== 'used'

/** The truck and the time that a call asks for; without a time it means this month. */
function tankOf(c: Context<ServiceEnv>) {
  const { vehicleId, ...period } = query.parse(c.req.query())
  const truck = c.env.truck(vehicleId)
  return { truck, stages: stagesOf(truck, c.env.startedAt, now()), period }
}

const query = z.object({
  vehicleId: wholeNumber,
  fromTime: wholeNumber.default(0),
  toTime: wholeNumber.default(0),
})

type Tank = ReturnType<typeof tankOf>

/**
 * Describes an event by the place and time of its start. A refill from 100 to 380 L reads '+280
 * L', a theft from 300 to 250 L reads '-50 L'.
 */
function eventCard(c: Context, { journey }: Tank['truck'], { kind, from, before, after }: Stage) {
  const place = journey.position(from)
  const { addr, city } = addressOf(place)
  const { title, sign } = looks[kind]
  return {
    icon: pictureOf(c, kind === 'theft' ? 'theft' : 'fuel'),
    title,
    desc: addr,
    subtitle: displayTime(from),
    dataPoint: `${sign}${Math.round(after - before)} L`,
    eventMap: { lat: place.lat, lng: place.lng },
    marker: `${title} near ${city}`,
    addnInfoText: 'In the tank afterwards',
    addnDataPoint: `${Math.round(after)} L`,
  }
}

/**
 * The origin comes from the request, so the address is absolute and follows the host and port that
 * were called.
 */
const pictureOf = (c: Context, name: string) =>
  `${new URL(c.req.url).origin}/static-content/new_structure/operator/gps/img/fuel/${name}.png`
