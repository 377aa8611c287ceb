/*
 * Plays the service side of unlocking an engine, in two ways. The owner's phone fetches the order
 * for the device and reports the device's reply, which takes the engine lock off. Or a link is
 * made, kept in the session under its token and checked by that token until it expires. Calls that
 * name a device are first checked against the truck's own.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { refuse, type ServiceEnv, succeed } from '../services/envelope'
import { now, type Session } from '../services/session'
import { unlockOrder, unlockReply } from './tracker'

/** Unlocking an engine over Bluetooth, from the owner's phone or by a link from the driver's. */
export const driverLinks = new Hono<ServiceEnv>()

driverLinks.post('/app/device/command', async c => {
  if (!isKnownDevice(c.env, device.parse(await c.req.json()))) return refuse(c, noDevice)
  return succeed(c, unlockOrder)
})

// Both paths take the same report and have the same effect, so they share one handler.
for (const path of ['/app/device/command/response', '/app/driver/command/status']) {
  driverLinks.post(path, async c => {
    const report = deviceReport.parse(await c.req.json())
    if (!isKnownDevice(c.env, report)) return refuse(c, noDevice)
    if (report.deviceResponse !== unlockReply)
      return refuse(c, 'The device did not unlock the engine')
    // Reached only when the device's reply equals `unlockReply`; a null reply or another text
    // leaves the lock as it was.
    c.env.truck(report.vehicleId).turn('engineLock', false, now())
    return succeed(c, null)
  })
}

driverLinks.post('/app/driver/generate-link', async c => {
  const order = linkOrder.parse(await c.req.json())
  if (!isKnownDevice(c.env, order)) return refuse(c, noDevice)
  const link = makeLink(c.env, order.vehicleId, null)
  return succeed(c, {
    messageText: `Unlock the engine of ${order.vehicleNo} with this link: ${link}`,
  })
})

driverLinks.post('/app/driver/share-link', async c => {
  const order = linkOrder.parse(await c.req.json())
  if (!isKnownDevice(c.env, order)) return refuse(c, noDevice)
  // The schema lets the number be absent, so this check is what makes `phoneNum!` below hold. It
  // must come before `makeLink`, which would otherwise store a link for a refused order.
  if (!/^\d{10}$/.test(order.phoneNum ?? '')) return refuse(c, 'Enter a valid phone number')
  makeLink(c.env, order.vehicleId, order.phoneNum!)
  return succeed(c, null, 'Link sent to the driver')
})

driverLinks.post('/app/link/share/screen', async c => {
  const order = device.parse(await c.req.json())
  if (!isKnownDevice(c.env, order)) return refuse(c, noDevice)
  // A Map keeps the order of insertion, so this finds the truck's newest link. Without one, the
  // end time and phone number are null.
  const link = [...c.env.driverLinks.values()].findLast(({ truck }) => truck.id === order.vehicleId)
  // The path starts with a slash, so only the origin of the request's address is kept.
  const content = new URL('/static-content/new_structure/operator/gps/', c.req.url).href
  return succeed(c, {
    endTime: link?.endTime ?? null,
    phoneNum: link?.phone ?? null,
    videoUrl: `${content}video/driver_unlock.mp4`,
    thumbnail: `${content}img/gps_unlock.png`,
  })
})

driverLinks.post('/app/driver/verify-token/', c => {
  const link = c.env.driverLinks.get(c.req.query('token') ?? '')
  // The end is exclusive: a link whose `endTime` equals the present second is already refused.
  return link && link.endTime > now() ? succeed(c, null) : refuse(c, 'The link is no longer valid')
})

const device = z.object({ vehicleId: z.int(), macId: z.string(), feature: z.literal('UNLOCK') })
const deviceReport = device.extend({ deviceResponse: z.string().nullable() })
const linkOrder = device.extend({ phoneNum: z.string().nullish(), vehicleNo: z.string() })
const noDevice = 'This vehicle has no Bluetooth device with that address'

/**
 * Colons are dropped because the fleet stores its addresses without them; upper and lower case
 * still count as different. A truck without a device has `undefined` here and never matches, while
 * an unknown vehicle id throws a 404 from `session.truck`.
 */
function isKnownDevice(session: Session, { vehicleId, macId }: z.infer<typeof device>): boolean {
  return session.truck(vehicleId).truck.macId === macId.replaceAll(':', '')
}

function makeLink(session: Session, vehicleId: number, phone: string | null): string {
  const token = crypto.randomUUID()
  const { truck } = session.truck(vehicleId)
  // Valid for half an hour in whole seconds: made at 1000.7, a link ends at 2800.
  session.driverLinks.set(token, { truck, phone, endTime: Math.floor(now()) + 30 * 60 })
  return `https://fleet.example/unlock?token=${token}`
}
