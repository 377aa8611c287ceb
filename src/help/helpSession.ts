import { requestConnection } from '../core/hostMethods'
import { setPageLanguage } from '../core/languages'
import { registerTicketServices } from './api/ticketService'
import { HelpModuleConfig } from './helpModuleConfig'

/** Follows the session that the host has by now: its services, its token and its language. */
export async function joinSession(closed?: AbortSignal): Promise<void> {
  const connection = await requestConnection()
  closed?.throwIfAborted()
  registerTicketServices(connection)
  const { locale = 'en', lang = locale } = connection.headers
  HelpModuleConfig.locale = locale
  setPageLanguage(lang)
}
