import {
  type AnyMap,
  ApiHeadersRequest,
  NativeAppChannel,
  readMap,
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

export const askMap = async (method: string, args?: unknown): Promise<AnyMap | undefined> =>
  readMap(await askHost(method, args))

/** How a module reaches its services. */
export async function askConnection(): Promise<RestConnection> {
  const [baseUrl, headers] = await Promise.all([askHostUrl(), askApiHeaders()])
  return { baseUrl, headers }
}

/** Where the services of a module answer. */
export const askHostUrl = async (): Promise<string> =>
  (await askText('getHostUrl')) || settings.restHost

/** The headers of the session. */
export const askApiHeaders = async (): Promise<TextMap> => ({
  ...(readTextMap(await askHost('getApiHeaderData')) ?? ApiHeadersRequest.defaultAnswer),
  'Content-Type': 'application/json',
})
