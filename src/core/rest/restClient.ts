import { isMap, readText } from '../hostRequest'
import { isNamed, isOtherOwner, learnOwner, ownerOf } from '../owners'
import { settings } from '../settings'
import { type ApiResult, isOffline, Refusal, RestError, safeApiCall, unanswered } from './apiResult'
import { chooseResponseType, type Endpoint } from './endpoints'
import { HeaderMapInterceptor, type Interceptor } from './interceptors'
import { read } from './kinds'
import { restLog } from './restLog'

/** What a module learns from the host at its start. */
export type RestConnection = {
  /** Paths are appended to it. */
  baseUrl: string
  headers: Record<string, string>
  /** The host has left something open. After any failed call it is asked again: it may answer by then. */
  isIncomplete?: boolean
  /** Asks the host anew, as when the token has run out. */
  askAgain?: () => Promise<RestConnection>
}

/** An owner, and the newest connection that he has. */
export class Owner {
  /** Before its next call the host is asked anew. */
  isStale = false
  constructor(
    public connection: RestConnection,
    /** Who opened the module, where the host doesn't say whose its newest token is. */
    private readonly opener?: Owner,
  ) {}

  /** Whose payments and orders the open module finds. */
  get known(): Owner {
    return this.opener ?? this
  }

  get token(): string | undefined {
    return this.connection.headers.token
  }

  /** Ask when it matters: the host may name an owner only later. */
  isSame(other: Owner): boolean {
    return this === other || ownerOf(this.token) === ownerOf(other.token)
  }
}

export type CallOptions = {
  /** Gives the call up, which then throws. */
  signal?: AbortSignal
  /** Sends it for the owner who began the work. */
  owner?: Owner
}

/** So long a question waits. One that hangs must not take the connections that a command to the truck needs. */
const PATIENCE_MS = 30_000
/** By then nobody will answer a change any more, and others wait for its end. */
const CHANGE_MS = 120_000

/** Sends the calls of one module: for the owner who is signed in, unless they name the one who began the work. */
export class RestClient {
  #owner = new Owner({ baseUrl: '', headers: {} })

  constructor(private readonly more: Interceptor[] = []) {}

  /** Who is signed in. What outlives its module goes on for the one who was when it began. */
  get owner(): Owner {
    return this.#owner
  }

  connect(connection: RestConnection): void {
    void learnOwner(connection.headers.token)
    const next = new Owner(connection)
    const { known } = this.#owner
    this.#owner = next.isSame(known) ? known : next
    renew(this.#owner, connection)
  }

  /** Fails with a `RestError` when the call does not come through. */
  async send<Answer>(
    endpoint: Endpoint<Answer>,
    { signal, owner }: CallOptions = {},
  ): Promise<Answer> {
    return read(endpoint.answer, await this.#exchange(endpoint, owner, signal))
  }

  async #exchange(endpoint: Endpoint<unknown>, begun?: Owner, signal?: AbortSignal) {
    let owner = begun && !begun.isSame(this.#owner) ? begun : this.#owner
    if (isNamed(owner.token) && !owner.isSame(owner.known)) owner = owner.known // it was another's
    if (owner.isStale) {
      const next = await this.#askAnew(owner)
      if (!begun) owner = next
    }
    signal?.throwIfAborted()
    const exchange = new AbortController()
    const giveUp = () => exchange.abort()
    signal?.addEventListener('abort', giveUp)
    const deadline = setTimeout(giveUp, patienceWith(endpoint))
    const headers = HeaderMapInterceptor(request => headersOf(request, endpoint, owner))
    const interceptors = [...restLog, headers, ...this.more]
    const wasOffline = isOffline()
    let hasLeft = false
    try {
      const request = new Request(urlOf(endpoint, owner), {
        method: endpoint.method,
        body: endpoint.body,
        cache: 'no-store',
        signal: exchange.signal,
      })
      for (const { onRequest } of interceptors) await onRequest?.(request, endpoint)
      hasLeft = true
      const response = await fetch(request)
      const { accepts = [200, 201, 204] } = endpoint
      if (!accepts.includes(response.status)) throw await refusalOf(response)
      for (const { onResponse } of interceptors) await onResponse?.(response, endpoint)
      return await bodyOf(response, chooseResponseType(endpoint))
    } catch (error) {
      signal?.throwIfAborted()
      const isLost = hasLeft && !isRepeatable(endpoint) && !(wasOffline && isOffline())
      const failure = asRestError(error, isLost)
      owner.isStale ||= owner.connection.isIncomplete || failure.response?.status === 401
      for (const { onError } of interceptors) await onError?.(failure, endpoint)
      throw failure
    } finally {
      clearTimeout(deadline)
      signal?.removeEventListener('abort', giveUp)
    }
  }

  /**
   * Takes the host's newest token, unless another owner is signed in by now. One that the host doesn't name
   * may be another's: only the open module goes on with it. Answers for whom that does.
   */
  async #askAnew(owner: Owner): Promise<Owner> {
    const { connection, known } = owner
    if (owner !== this.#owner && !isNamed(known.token)) return owner
    const newest = await connection.askAgain?.().catch(() => undefined)
    if (!newest) return owner
    const { token } = newest.headers
    const isOther = await isOtherOwner(token, known.token)
    if (owner.connection !== connection) return owner // a later start has its own
    if (!isOther) renew(owner, newest)
    else if (!isNamed(token)) {
      if (owner === this.#owner) renew((this.#owner = new Owner(newest, known)), newest)
      if (this.#owner.token === token) return this.#owner
    }
    return owner
  }

  /** The address that paths are appended to. */
  get baseUrl(): string {
    return baseUrlOf(this.#owner)
  }
}

/** A host where nobody is signed in gives no token. The owner keeps his: it tells whose work this is. */
function renew(owner: Owner, connection: RestConnection): void {
  const headers = { ...connection.headers }
  if (owner.token) headers.token ||= owner.token
  const sendable = Object.entries(headers).filter(isSendable)
  owner.connection = { ...connection, headers: Object.fromEntries(sendable) }
  owner.isStale = false
}

const baseUrlOf = ({ connection }: Owner) => combineBaseUrl(settings.restHost, connection.baseUrl)

function urlOf({ path, query = {} }: Endpoint<unknown>, owner: Owner) {
  const address = isAbsolute(path) ? path : joinPath(baseUrlOf(owner), path)
  const given = Object.entries(query).filter(([, value]) => value != null)
  const search = String(new URLSearchParams(given.map(([key, value]) => [key, String(value)])))
  return `${address}${search && `?${search}`}`
}

/** The owner's headers are for the module's own services only. */
function headersOf(request: Request, { body, headers }: Endpoint<unknown>, owner: Owner) {
  const own = new Request(baseUrlOf(owner)) // which may be relative to the page
  const isOwn = new URL(request.url).origin === new URL(own.url).origin
  const all = new Headers(isOwn ? owner.connection.headers : {})
  if (body instanceof FormData)
    all.delete('content-type') // the browser names the form's own
  else if (body) all.set('content-type', 'application/json')
  for (const [name, value] of Object.entries(headers ?? {})) all.set(name, value)
  return Object.fromEntries(all)
}

const isRepeatable = ({ method, isRepeatable = method === 'GET' }: Endpoint<unknown>) =>
  isRepeatable

/** When a call is given up. */
const patienceWith = (endpoint: Endpoint<unknown>) =>
  endpoint.patienceMs ?? (isRepeatable(endpoint) ? PATIENCE_MS : CHANGE_MS)

/** Exactly one "/" lies between them. */
export const joinPath = (base: string, path: string) =>
  `${base.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}`

/** Where a module's calls go: to its own address, read as part of the general one unless absolute. */
export function combineBaseUrl(general: string, own: string): string {
  if (!own.trim()) return general
  return isAbsolute(own) || !general ? own : new URL(own, general).href
}

/** One value that no request can carry, such as a Hindi word, would fail every call. */
function isSendable(header: [name: string, value: string]): boolean {
  try {
    new Headers([header])
    return true
  } catch {
    reportError(new Error(`The header "${header[0]}" can't be sent`))
    return false
  }
}

const isAbsolute = (address: string) => /^[a-z][a-z\d+.-]*:/i.test(address)

/** Browsers drop the body of a 204: such an answer says nothing but "done". */
async function bodyOf(response: Response, type: 'text' | 'json'): Promise<unknown> {
  const text = await response.text()
  if (type === 'text') return text
  if (response.status === 204) return {}
  return text ? JSON.parse(text) : undefined
}

/** In the service's own words, if it has any. */
async function refusalOf(response: Response): Promise<RestError> {
  const { status } = response
  const body = await bodyOf(response.clone(), 'json').catch(() => undefined)
  const words = (isMap(body) && readText(body.message)) || undefined
  if (status >= 400 && status < 500) return new Refusal(words, response)
  return new RestError('status', words ?? `The service answered ${status}`, response)
}

function asRestError(error: unknown, isLost: boolean): RestError {
  if (error instanceof RestError) return error
  if (error instanceof SyntaxError) return new RestError('notJson', 'The answer is no JSON')
  return isLost ? unanswered() : new RestError('connection', 'No connection to the service')
}

type Endpoints = Record<string, (...args: any[]) => Endpoint<any>>
type AnswerOf<Call> = Call extends (...args: any[]) => Endpoint<infer Answer> ? Answer : never

/**
 * The calls of a table. Each takes its options after the arguments of its endpoint, which are counted: none
 * of them may have a default.
 */
type Repository<Table extends Endpoints> = {
  [Name in keyof Table]: (
    ...args: [...Parameters<Table[Name]>, options?: CallOptions]
  ) => Promise<ApiResult<AnswerOf<Table[Name]>>>
}

export function repositoryOf<Table extends Endpoints>(client: RestClient, table: Table) {
  const calls = Object.entries(table).map(([name, endpoint]) => [
    name,
    (...args: any[]) => safeApiCall(() => client.send(endpoint(...args), args[endpoint.length])),
  ])
  return Object.fromEntries(calls) as Repository<Table>
}
