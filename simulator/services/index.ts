import { setTimeout as wait } from 'node:timers/promises'
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response'
import { type Context, Hono } from 'hono'
import { cors } from 'hono/cors'
import { HTTPException } from 'hono/http-exception'
import { services as fuel } from '../fuel/services'
import { services as help } from '../help/services'
import { services as ledger } from '../ledger/services'
import { mapServer } from '../map'
import { services as marketplace } from '../marketplace/services'
import { services as safety } from '../safety/services'
import { services as stories } from '../stories/services'
import { services as tracking } from '../tracking/services'
import { controlOf } from './control'
import { crashReportsOf } from './crashReports'
import { explainError, type ServiceEnv } from './envelope'
import { plainPath, Session } from './session'
import { staticContent } from './staticContent'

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
  // Some addresses begin at the host's root: they know the session by its token.
  app.get('/rest/palvex/*', c => {
    const [, session = 'unknown'] = c.req.header('token')?.match(/^token-(.+)/) ?? []
    return answerCall(c, sessionOf(session))
  })
  app.route('/control/:session', controlOf(sessionOf))
  app.route('/api', crashReportsOf(sessionOf))
  app.route('/static-content', staticContent)
  app.route('/', mapServer)
  return app
}

async function answerCall(c: Context, session: Session) {
  if (session.settings.offline) return hangUp(c)
  const { raw } = c.req
  const path = pathOfCall(raw)
  const body = await raw.arrayBuffer()
  session.tell({
    kind: 'request',
    method: raw.method,
    path,
    query: c.req.query(),
    headers: c.req.header(),
    body: readableBody(body, c.req.header('content-type')),
  })
  const answer = session.overriddenAnswer(path)
  // Even without a delay, who listens hears of the request before it is answered.
  await wait(answer?.delay ?? 0)
  if (answer?.body !== undefined) return c.json(answer.body, (answer.status ?? 200) as 200)
  if (answer?.status) return c.body(null, answer.status as 200)
  if (!path.startsWith(PRESIGNED) && c.req.header('token') !== `token-${session.name}`) {
    throw new HTTPException(401, { message: 'Please log in again' })
  }
  const { method, headers } = raw
  const sent = method === 'GET' || method === 'HEAD' ? undefined : body
  return calls.fetch(new Request(raw.url, { method, headers, body: sent }), session)
}

/** Addresses that carry their own right, as those that files are uploaded to. */
const PRESIGNED = '/presigned/'

const calls = new Hono<ServiceEnv>({ getPath: pathOfCall })
calls.onError(explainError)
calls.notFound(c => explainError(new HTTPException(404, { message: 'No such service' }), c))
for (const services of [tracking, ledger, marketplace, safety, fuel, help, stories]) {
  calls.route('/', services)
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

/** For the log: files only by their size. */
function readableBody(body: ArrayBuffer, type = ''): unknown {
  if (body.byteLength === 0) return null
  if (!/json|text|urlencoded|^$/.test(type)) return `${body.byteLength} bytes of ${type}`
  const text = new TextDecoder().decode(body)
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
