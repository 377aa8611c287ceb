import { Hono } from 'hono'
import type { Session } from './session'

/** Receives the envelopes of the crash client, for the session that the page was opened with. */
export function crashReportsOf(sessionOf: (name: string) => Session): Hono {
  const crashReports = new Hono()
  crashReports.post('/:project/envelope/', async c => {
    for (const event of eventsIn(await c.req.text())) {
      const session = new URL(event.request?.url ?? c.req.url).searchParams.get('session')
      if (!session) continue
      const { type, value } = event.exception?.values?.[0] ?? {}
      const message = event.message ?? `${type}: ${value}`
      sessionOf(session).tell({
        kind: 'crashReport',
        fatal: event.level === 'fatal',
        message,
        event,
      })
    }
    return c.json({})
  })
  return crashReports
}

interface CrashEvent {
  level?: string
  message?: string
  exception?: { values?: { type?: string; value?: string }[] }
  request?: { url?: string }
}

/** An envelope has a line about itself, then two for each item: one about it and its content. */
function eventsIn(envelope: string): CrashEvent[] {
  const [, ...lines] = envelope.split('\n').filter(Boolean)
  const events: CrashEvent[] = []
  for (let i = 0; i + 1 < lines.length; i += 2) {
    if (JSON.parse(lines[i]!).type === 'event') events.push(JSON.parse(lines[i + 1]!))
  }
  return events
}
