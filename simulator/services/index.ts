import { setTimeout as wait } from 'node:timers/promises'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { type Context, Hono } from 'hono'
import { cors } from 'hono/cors'
import { HTTPException } from 'hono/http-exception'
import { mapServer } from '../map'
import { controlOf } from './control'
import { crashReportsOf } from './crashReports'
import { driverLinks } from './driverLinks'
import { driverScores } from './driverScores'
import { explainError, type ServiceEnv } from './envelope'
import { escalations } from './escalations'
import { geofences } from './geofences'
import { nearby } from './nearby'
import { places } from './places'
import { plainPath, Session } from './session'
import { staticContent } from './staticContent'
import { tracking } from './tracking'
import { vehicleControls } from './vehicleControls'
import { vehicles } from './vehicles'

/** Stand-ins for all services that the system calls, with one living fleet for each session. */
export function createServices(): Hono {
  const sessions = new Map<string, Session>()
  const sessionOf = (name: string) => {
    const session = sessions.get(name) ?? new Session(name)
    sessions.set(name, session)
    return session
  }

  const app = new Hono()
  app.use(cors())
  app.onError(explainError)
  app.all('/services/:session/*', c => answerCall(c, sessionOf(c.req.param('session'))))
  app.route('/control/:session', controlOf(sessionOf))
  app.route('/api', crashReportsOf(sessionOf))
  app.route('/static-content', staticContent)
  app.route('/', mapServer)
  return app
}

async function answerCall(c: Context, session: Session) {
  if (session.settings.offline) return hangUp(c)
  const path = pathOfCall(c.req.raw)
  const text = await c.req.text()
  session.tell({
    kind: 'request',
    method: c.req.method,
    path,
    query: c.req.query(),
    headers: c.req.header(),
    body: jsonOrText(text),
  })
  const answer = session.overriddenAnswer(path)
  // Even without a delay, who listens hears of the request before it is answered.
  await wait(answer?.delay ?? 0)
  if (answer?.body !== undefined) return c.json(answer.body, (answer.status ?? 200) as 200)
  if (answer?.status) return c.body(null, answer.status as 200)
  if (c.req.header('token') !== `token-${session.name}`) {
    throw new HTTPException(401, { message: 'Please log in again' })
  }
  const body = c.req.method === 'GET' ? undefined : text
  return calls.fetch(new Request(c.req.url, { method: c.req.method, body }), session)
}

const calls = new Hono<ServiceEnv>({ getPath: pathOfCall })
calls.onError(explainError)
calls.notFound(c => explainError(new HTTPException(404, { message: 'No such service' }), c))
for (const family of [
  tracking,
  vehicles,
  vehicleControls,
  geofences,
  places,
  nearby,
  driverLinks,
  driverScores,
  escalations,
]) {
  calls.route('/', family)
}

/** The path as the system means it, without the session before it. */
function pathOfCall({ url }: Request): string {
  return plainPath(new URL(url).pathname.replace(/^\/services\/[^/]+/, ''))
}

function hangUp(c: Context) {
  if (!c.env?.outgoing) return c.body(null, 503)
  c.env.outgoing.destroy()
  return RESPONSE_ALREADY_SENT
}

function jsonOrText(text: string): unknown {
  if (text === '') return null
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
