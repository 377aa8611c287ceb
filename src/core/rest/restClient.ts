import ky from 'ky'
import { settings } from '../settings'
import { type ApiResult, RestError, safeApiCall } from './apiResult'
import type { Endpoint } from './endpoints'
import { HeaderMapInterceptor, type Interceptor } from './interceptors'
import { read } from './kinds'
import { restLog } from './restLog'

/** What a module learns from the host at its start. */
export type RestConnection = {
  /** Paths are appended to it. */
  baseUrl: string
  headers: Record<string, string>
}

/** Reads that hang must not take the connections that a command to the truck needs. */
const READ_MS = 30_000

/** Sends the calls of one module over the connection of its latest start. */
export class RestClient {
  #connection: RestConnection = { baseUrl: '', headers: {} }
  #interceptors: Interceptor[]
  #http: typeof ky

  constructor(more: Interceptor[] = []) {
    const headers = HeaderMapInterceptor(() => this.#connection.headers)
    this.#interceptors = [...restLog, headers, ...more]
    this.#http = ky.create({
      retry: 0,
      timeout: false,
      cache: 'no-store',
      throwHttpErrors: false,
      hooks: { beforeRequest: this.#interceptors.flatMap(({ onRequest }) => onRequest ?? []) },
    })
  }

  connect({ baseUrl, headers }: RestConnection): void {
    const sendable = Object.entries(headers).filter(isSendable)
    this.#connection = { baseUrl, headers: Object.fromEntries(sendable) }
  }

  /** Fails with a `RestError` when the call does not come through. */
  async send<Answer>(endpoint: Endpoint<Answer>, signal?: AbortSignal): Promise<Answer> {
    return read(endpoint.answer, await this.#exchange(endpoint, signal))
  }

  async #exchange(endpoint: Endpoint<unknown>, signal?: AbortSignal): Promise<unknown> {
    const { method, body } = endpoint
    try {
      const headers = body ? { 'content-type': 'application/json' } : undefined
      const timeout = method === 'GET' && READ_MS
      const options = { method, body, headers, signal, timeout }
      const response = await this.#http(this.#urlOf(endpoint), options)
      if (![200, 201, 204].includes(response.status)) {
        throw new RestError('status', `The service answered ${response.status}`, response)
      }
      for (const { onResponse } of this.#interceptors) await onResponse?.(response, method)
      return await bodyOf(response)
    } catch (error) {
      signal?.throwIfAborted()
      const failure = asRestError(error)
      for (const { onError } of this.#interceptors) await onError?.(failure, method)
      throw failure
    }
  }

  #urlOf({ path, query = {} }: Endpoint<unknown>) {
    const base = isAbsolute(path) ? '' : combineBaseUrl(settings.restHost, this.#connection.baseUrl)
    const given = Object.entries(query).filter(([, value]) => value != null)
    const search = String(new URLSearchParams(given.map(([key, value]) => [key, String(value)])))
    return `${base.replace(/\/$/, '')}${path}${search && `?${search}`}`
  }
}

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
async function bodyOf(response: Response): Promise<unknown> {
  if (response.status === 204) return {}
  const text = await response.text()
  return text ? JSON.parse(text) : undefined
}

function asRestError(error: unknown): RestError {
  if (error instanceof RestError) return error
  if (error instanceof SyntaxError) return new RestError('notJson', 'The answer is no JSON')
  return new RestError('connection', 'No connection to the service')
}

type Endpoints = Record<string, (...args: any[]) => Endpoint<any>>
type AnswerOf<Call> = Call extends (...args: any[]) => Endpoint<infer Answer> ? Answer : never

/** The calls of a table. A signal behind their arguments gives a call up, which then throws. */
export type Repository<Table extends Endpoints> = {
  [Name in keyof Table]: (
    ...args: [...Parameters<Table[Name]>, signal?: AbortSignal]
  ) => Promise<ApiResult<AnswerOf<Table[Name]>>>
}

export function repositoryOf<Table extends Endpoints>(client: RestClient, table: Table) {
  const calls = Object.entries(table).map(([name, endpoint]) => [
    name,
    (...args: any[]) =>
      safeApiCall(() => client.send(endpoint(...args), args[endpoint.length] as AbortSignal)),
  ])
  return Object.fromEntries(calls) as Repository<Table>
}
