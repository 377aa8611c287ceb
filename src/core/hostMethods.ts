import {
  ApiHeadersRequest,
  HostUrlRequest,
  NativeAppChannel,
  readText,
  readTextMap,
  type TextMap,
} from './hostRequest'
import type { RestConnection } from './rest/restClient'
import { settings } from './settings'

/** Asks the host by a method of its own, as some modules do. Nothing after a failure. */
export const askHost = (method: string, args?: unknown): Promise<unknown> =>
  NativeAppChannel.invoke(method, args).catch(() => undefined)

export const askText = async (method: string, args?: unknown): Promise<string | undefined> =>
  readText(await askHost(method, args))

/** Where the services of a module answer. */
export const askHostUrl = async (): Promise<string> =>
  (await askText('getHostUrl')) || settings.restHost

/** How a module reaches its services, with the headers of the session. */
export async function askConnection(): Promise<RestConnection> {
  const [baseUrl, headers] = await Promise.all([
    askText('getHostUrl'),
    askHost('getApiHeaderData').then(readTextMap),
  ])
  return connectionOf(baseUrl, headers, askConnection)
}

/** The same, asked by requests as some modules do. */
export async function requestConnection(): Promise<RestConnection> {
  const [baseUrl, headers] = await Promise.all([HostUrlRequest.send(), ApiHeadersRequest.send()])
  const isDefault = headers === ApiHeadersRequest.defaultAnswer
  return connectionOf(baseUrl, isDefault ? undefined : headers, requestConnection)
}

const connectionOf = (
  baseUrl: string | undefined,
  headers: TextMap | undefined,
  askAgain: () => Promise<RestConnection>,
): RestConnection => ({
  baseUrl: baseUrl || settings.restHost,
  headers: { ...(headers ?? ApiHeadersRequest.defaultAnswer), 'Content-Type': 'application/json' },
  isIncomplete: !(baseUrl && headers),
  askAgain,
})
