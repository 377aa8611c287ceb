import {
  type AnyMap,
  ApiHeadersRequest,
  NativeAppChannel,
  readMap,
  readText,
  readTextMap,
} from './hostRequest'
import type { RestConnection } from './rest/restClient'
import { settings } from './settings'

/** Asks the host by a method of its own, as some modules do. Nothing after a failure. */
export const askHost = (method: string, args?: unknown): Promise<unknown> =>
  NativeAppChannel.invoke(method, args).catch(() => undefined)

export const askText = async (method: string, args?: unknown): Promise<string | undefined> =>
  readText(await askHost(method, args))

const askMap = async (method: string, args?: unknown): Promise<AnyMap | undefined> =>
  readMap(await askHost(method, args))

/** Of the owner who is signed in. Some hosts write "null" where they know none. */
export async function askOwnNumber(): Promise<string | undefined> {
  const number = readText((await askMap('operatorInfo'))?.number)
  return number === 'null' ? undefined : number
}

/** Of the owners since the page opened, by their tokens. */
const numbers = new Map<string, string>()

/** Names the owner who is signed in by his number, or else by a trace of his token, which opens nothing. */
export async function ownerBy(number: string | undefined, token = ''): Promise<string> {
  if (number && token) numbers.set(token, number)
  const known = number || numbers.get(token) // the host may not say it at every start
  if (known) return known
  const trace = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(token))
  return btoa(String.fromCharCode(...new Uint8Array(trace)))
}

/** Where the services of a module answer. */
export const askHostUrl = async (): Promise<string> =>
  (await askText('getHostUrl')) || settings.restHost

/** How a module reaches its services, with the headers of the session. */
export async function askConnection(): Promise<RestConnection> {
  const [baseUrl, headers] = await Promise.all([
    askText('getHostUrl'),
    askHost('getApiHeaderData').then(readTextMap),
  ])
  return {
    baseUrl: baseUrl || settings.restHost,
    headers: {
      ...(headers ?? ApiHeadersRequest.defaultAnswer),
      'Content-Type': 'application/json',
    },
    askAgain: baseUrl && headers ? undefined : askConnection,
  }
}
