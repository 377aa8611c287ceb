/*
 * Takes orders that change how one session's services behave, and streams that session's events
 * back. Orders write straight to the session object, which is looked up by name for each call.
 */
import { Hono } from 'hono'
import { streamSSE } from 'hono/streaming'
import { z } from 'zod'
import type { Session, SessionEvent } from './session'

/** What the simulated host and the tests steer the services with. */
export function controlOf(sessionOf: (name: string) => Session): Hono {
  // None of the paths below names `session`, so this must be mounted under a path that has that
  // parameter.
  const control = new Hono()

  control.post('/answers', async c => {
    const { pathStart, answer } = overrideOrder.parse(await c.req.json())
    sessionOf(c.req.param('session')!).override(pathStart, answer)
    return c.body(null, 204)
  })

  control.post('/settings', async c => {
    // An unknown or wrong setting fails here, before anything changes. Settings that the order
    // leaves out keep their values.
    const changes = settingsOrder.parse(await c.req.json())
    Object.assign(sessionOf(c.req.param('session')!).settings, changes)
    return c.body(null, 204)
  })

  control.post('/switches', async c => {
    sessionOf(c.req.param('session')!).switches = await c.req.json()
    return c.body(null, 204)
  })

  control.get('/events', c => {
    const session = sessionOf(c.req.param('session')!)
    return streamSSE(c, async stream => {
      const send = (event: SessionEvent) => void stream.writeSSE({ data: JSON.stringify(event) })
      // Past events go first. Nothing is awaited before the listener is added, so no event can
      // slip in between.
      for (const event of session.events) send(event)
      session.listeners.add(send)
      // The stream would close if this function returned, so it waits until the client leaves.
      await new Promise<void>(resolve => stream.onAbort(resolve))
      session.listeners.delete(send)
    })
  })

  return control
}

const overrideOrder = z.strictObject({
  pathStart: z.string(),
  answer: z
    .strictObject({
      status: z.int().min(200).max(599).optional(),
      body: z.unknown().optional(),
      delay: z.number().optional(),
    })
    .nullable(),
})

const settingsOrder = z
  .strictObject({
    commandDelayMs: z.number().min(0),
    refuseCommands: z.boolean(),
    ignoreCommands: z.boolean(),
    offline: z.boolean(),
  })
  .partial()
