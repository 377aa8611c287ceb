import { askOwnNumber, ownerBy } from '../core/hostMethods'
import { ApiHeadersRequest, HostUrlRequest } from '../core/hostRequest'
import { setPageLanguage } from '../core/languages'
import type { RestConnection } from '../core/rest/restClient'
import { registerTicketServices } from './api/ticketService'
import { HelpModuleConfig } from './helpModuleConfig'

/** Follows the session that the host has by now: its services, its token and its language. */
export async function joinSession(closed?: AbortSignal): Promise<void> {
  const connection = await askConnection()
  closed?.throwIfAborted()
  registerTicketServices(connection)
  const { locale = 'en', lang = locale } = connection.headers
  HelpModuleConfig.locale = locale
  setPageLanguage(lang)
}

/** After a failed call it's asked again: a token that has run out may have been renewed. */
async function askConnection(): Promise<RestConnection> {
  const [baseUrl, headers, number] = await Promise.all([
    HostUrlRequest.send(),
    ApiHeadersRequest.send(),
    askOwnNumber(),
  ])
  return {
    baseUrl,
    owner: await ownerBy(number, headers.token),
    headers: { ...headers, 'Content-Type': 'application/json' },
    askAgain: askConnection,
  }
}
