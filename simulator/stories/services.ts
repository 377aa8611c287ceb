/*
 * Answers two calls of the stories: which page a button leads to, and the notice that a story was
 * closed. The first looks up the button's text and adds the session's first truck as the vehicle
 * to open the page for.
 */
import { Hono } from 'hono'
import { HTTPException } from 'hono/http-exception'
import { z } from 'zod'
import { type ServiceEnv, succeed } from '../services/envelope'

/** Where the buttons of the stories lead, and what the owner has seen. */
export const services = new Hono<ServiceEnv>()

const actions: Record<string, string> = {
  'Get a fuel sensor': 'VEHICLE_DETAILS_GPS_SUBSCRIPTION_PAGE',
  'Learn more': 'VEHICLE_DETAILS_PARKING_LOCK',
  'Sell a truck': 'BUY_SELL_SELL_PAGE',
}

services.get('/palvex/pages/awareness-redirection', c => {
  const at = actions[c.req.query('name') ?? '']
  if (!at) throw new HTTPException(404, { message: 'No such page' })
  const { id, number } = c.env.trucks[0]!.truck
  const vehicleData = { vId: id, vNumber: number }
  return succeed(c, { at, ad: { vehicleData, hardwareType: 'GPS' } })
})

services.post('/rest/palvex/pages/update-story', async c => {
  // Strict, so an additional field fails as well as another activity; `explainError` turns either
  // into a 400.
  z.strictObject({ activity: z.literal('CLOSED') }).parse(await c.req.json())
  return succeed(c, null)
})
