import { settings } from '../settings'
import { type ApiResult, RestError, safeApiCall } from './apiResult'
import { chooseResponseType, type Endpoint } from './endpoints'
import { HeaderMapInterceptor, type Interceptor } from './interceptors'
import { read } from './kinds'
import { restLog } from './restLog'

/** What a module learns from the host at its start. */
export type RestConnection = {
  /** Paths are appended to it. */
  baseUrl: string
  headers: Record<string, string>
  /** For a host that has left something open: by the next try it may answer. */
  askAgain?: () => Promise<RestConnection>
}

/** Reads that hang must not take the connections that a command to the truck needs. */
const READ_MS = 30_000

/** Sends the calls of one module over the connection of its latest start. */
export class RestClient {
  #connection: RestConnection = { baseUrl: '', headers: {} }
  #interceptors: Interceptor[]
  #hasFailed = false

  constructor(more: Interceptor[] = []) {
    const headers = HeaderMapInterceptor((request, call) => this.#headersOf(request, call))
    this.#interceptors = [...restLog, headers, ...more]
  }

  connect(connection: RestConnection): void {
    const sendable = Object.entries(connection.headers).filter(isSendable)
    this.#connection = { ...connection, headers: Object.fromEntries(sendable) }
    this.#hasFailed = false
  }

  /** Fails with a `RestError` when the call does not come through. */
  async send<Answer>(endpoint: Endpoint<Answer>, signal?: AbortSignal): Promise<Answer> {
    return read(endpoint.answer, await this.#exchange(endpoint, signal))
  }

  async #exchange(endpoint: Endpoint<unknown>, signal?: AbortSignal): Promise<unknown> {
    await this.#completeConnection()
    signal?.throwIfAborted()
    const exchange = new AbortController()
    const giveUp = () => exchange.abort()
    signal?.addEventListener('abort', giveUp)
    const { method, body, patienceMs = method === 'GET' ? READ_MS : undefined } = endpoint
    const deadline = patienceMs && setTimeout(giveUp, patienceMs)
    try {
      const request = new Request(this.#urlOf(endpoint), {
        method,
        body,
        cache: 'no-store',
        signal: exchange.signal,
      })
      for (const { onRequest } of this.#interceptors) await onRequest?.(request, endpoint)
      const response = await fetch(request)
      const { accepts = [200, 201, 204] } = endpoint
      if (!accepts.includes(response.status)) throw await refusalOf(response)
      for (const { onResponse } of this.#interceptors) await onResponse?.(response, endpoint)
      return await bodyOf(response, chooseResponseType(endpoint))
    } catch (error) {
      signal?.throwIfAborted()
      this.#hasFailed = true
      const failure = asRestError(error)
      for (const { onError } of this.#interceptors) await onError?.(failure, endpoint)
      throw failure
    } finally {
      clearTimeout(deadline)
      signal?.removeEventListener('abort', giveUp)
    }
  }

  async #completeConnection() {
    const incomplete = this.#connection
    if (!this.#hasFailed || !incomplete.askAgain) return
    const connection = await incomplete.askAgain()
    if (this.#connection === incomplete) this.connect(connection) // a later start has its own
  }

  /** The address that paths are appended to. */
  get baseUrl(): string {
    return combineBaseUrl(settings.restHost, this.#connection.baseUrl)
  }

  #urlOf({ path, query = {} }: Endpoint<unknown>) {
    const address = isAbsolute(path) ? path : joinPath(this.baseUrl, path)
    const given = Object.entries(query).filter(([, value]) => value != null)
    const search = String(new URLSearchParams(given.map(([key, value]) => [key, String(value)])))
    return `${address}${search && `?${search}`}`
  }

  /** The session's headers are for the module's own services only. */
  #headersOf(request: Request, { body, headers }: Endpoint<unknown>): Record<string, string> {
    const own = new Request(this.baseUrl) // which may be relative to the page
    const isOwn = new URL(request.url).origin === new URL(own.url).origin
    const all = new Headers(isOwn ? this.#connection.headers : {})
    if (body instanceof FormData)
      all.delete('content-type') // the browser names the form's own
    else if (body) all.set('content-type', 'application/json')
    for (const [name, value] of Object.entries(headers ?? {})) all.set(name, value)
    return Object.fromEntries(all)
  }
}

/** Exactly one "/" lies between them. */
const joinPath = (base: string, path: string) =>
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
  const body = await bodyOf(response.clone(), 'json').catch(() => undefined)
  const message = (body as { message?: unknown } | null | undefined)?.message
  const told = typeof message === 'string' && message
  return new RestError('status', told || `The service answered ${response.status}`, response)
}

function asRestError(error: unknown): RestError {
  if (error instanceof RestError) return error
  if (error instanceof SyntaxError) return new RestError('notJson', 'The answer is no JSON')
  return new RestError('connection', 'No connection to the service')
}

type Endpoints = Record<string, (...args: any[]) => Endpoint<any>>
type AnswerOf<Call> = Call extends (...args: any[]) => Endpoint<infer Answer> ? Answer : never

/** The calls of a table. A signal after their arguments gives a call up, which then throws. */
type Repository<Table extends Endpoints> = {
  [Name in keyof Table]: (
    ...args: [...Parameters<Table[Name]>, signal?: AbortSignal]
  ) => Promise<ApiResult<AnswerOf<Table[Name]>>>
}

export function repositoryOf<Table extends Endpoints>(client: RestClient, table: Table) {
  const calls = Object.entries(table).map(([name, endpoint]) => [
    name,
    (...all: any[]) => {
      const signal = all.find(isSignal)
      const args = all.filter(argument => !isSignal(argument))
      return safeApiCall(() => client.send(endpoint(...args), signal))
    },
  ])
  return Object.fromEntries(calls) as Repository<Table>
}

const isSignal = (argument: unknown) => argument instanceof AbortSignal
