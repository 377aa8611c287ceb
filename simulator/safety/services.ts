/*
 * Serves safety scores for a period, as pages over all trucks or in full for one truck. Both
 * routes check the query, then let `scoreOf` work out the numbers from the truck's journey and
 * from chance seeded with its number and the first day. Nothing is stored, yet the score for the
 * same truck and first day comes out the same each time.
 */
import { Hono } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { z } from 'zod'
import { chance } from '../services/chance'
import { type ServiceEnv, wholeNumber } from '../services/envelope'
import { now } from '../services/session'
import type { LiveTruck } from '../tracking/liveTruck'
import { tenths } from '../tracking/tracking'

/** How safely the trucks were driven. These answers come without an envelope. */
export const services = new Hono<ServiceEnv>()

services.get('/rest/haulvek/driver-score/all-vehicle', c => {
  const { offset, size, ...week } = page.parse(c.req.query())
  // Trucks without a score drop out before the paging, so they leave no holes in a page. Offset 2
  // with size 10 gives the scores at indexes 20 to 29.
  const scores = c.env.trucks
    .map(truck => scoreOf(truck, week))
    .filter(score => score !== undefined)
  const data = scores.slice(offset * size, (offset + 1) * size).map(score => ({
    zone: score.zone,
    from_time: score.from_time,
    to_time: score.to_time,
    vehicle_number: score.vehicle_number,
    total_distance: score.total_distance,
    driver_score: score.driver_score,
  }))
  return c.json({ data, success: true, code: 200, message: 'Success' })
})

// This path also matches 'all-vehicle', so it has to be registered after that route.
services.get('/rest/haulvek/driver-score/:number', c => {
  const truck = c.env.trucks.find(({ truck }) => truck.number === c.req.param('number'))
  if (!truck) throw new HTTPException(404, { message: 'Vehicle not found' })
  const week = period.parse(c.req.query())
  // A known truck without a score is still a success, with `driver_score` null; only an unknown
  // number gives 404.
  const score = scoreOf(truck, week) ?? {
    from_time: week['from-time'],
    to_time: week['to-time'],
    vehicle_number: truck.truck.number,
    driver_score: null,
  }
  return c.json({ ...score, success: true, code: 200, message: 'Success' })
})

const day = z.string().regex(/^\d\d-\d\d-\d{4}$/, 'Not a date of the form dd-MM-yyyy')
const period = z.object({ 'from-time': day, 'to-time': day })
/** The offset counts pages. */
const page = period.extend({ offset: wholeNumber.min(0), size: wholeNumber.min(1) })

/** The score of a period; now and then a truck has none, nor has it one of the days to come. */
function scoreOf({ truck, journey }: LiveTruck, week: z.infer<typeof period>) {
  // The last day counts in full, hence the 86400 seconds: the same day twice gives a period of 24
  // hours.
  const [from, to] = [startOf(week['from-time']), startOf(week['to-time']) + 86400]
  const luck = (what: string) => chance(truck.number, week['from-time'], what)
  if (from >= to || from > now() || luck('gap') < 0.08) return undefined

  // Drivers keep to their manner, good or bad, and vary a little from week to week.
  const manner = 25 + ((truck.id * 37) % 70)
  // The manner lies between 25 and 94, and luck moves it by up to 7 either way. Id 3 gives 25 +
  // 111 % 70 = 66, and a luck of 0.5 leaves it at 66, a yellow zone. The limits keep the score
  // within 5 to 99.
  const score = Math.round(Math.min(99, Math.max(5, manner + 14 * luck('score') - 7)))
  // The worse the score, the more incidents, times a factor from 0.5 up to 1.5. Score 60 with
  // `most` 20 and a luck of 0.5 gives 0.4 * 20 * 1 = '8'.
  const times = (what: string, most: number) => {
    return String(Math.round(((100 - score) / 100) * most * (0.5 + luck(what))))
  }
  // A period that is still running counts only up to now.
  const driven = journey
    .stretches(from, Math.min(to, now()))
    .filter(({ mode }) => mode !== 'STOPPAGE')
  const seconds = driven.reduce((sum, stretch) => sum + stretch.to - stretch.from, 0)
  return {
    zone: score < 45 ? 'RED_ZONE' : score < 70 ? 'YELLOW_ZONE' : 'GREEN_ZONE',
    from_time: week['from-time'],
    to_time: week['to-time'],
    total_distance: tenths(driven.reduce((sum, { km }) => sum + km, 0)),
    total_idle_time: hoursAndMinutes(seconds * 0.1 * luck('idle')),
    total_running_time: hoursAndMinutes(seconds),
    harsh_acceleration_instances: times('acceleration', 14),
    harsh_breaking_instances: times('braking', 20),
    overspeed_instances: times('overspeed', 25),
    cornering_instances: times('cornering', 9),
    max_speed: String(tenths(92 - score * 0.3 + 6 * luck('speed'))),
    driver_score: score,
    vehicle_number: truck.number,
  }
}

/**
 * Seconds since the epoch at which the day begins at UTC+05:30, whatever the zone of the machine.
 */
function startOf(date: string): number {
  const [day, month, year] = date.split('-')
  return Date.parse(`${year}-${month}-${day}T00:00+05:30`) / 1000
}

/**
 * Rounds down to whole minutes and doesn't turn hours into days: 3725 gives '1h 2m', 90000 gives
 * '25h 0m'.
 */
function hoursAndMinutes(seconds: number): string {
  return `${Math.floor(seconds / 3600)}h ${Math.floor((seconds % 3600) / 60)}m`
}
