import { HelpSectionDataRequest } from '../core/hostRequest'
import { read, text } from '../core/rest/kinds'
import { settings } from '../core/settings'

/** What the host said at the latest start. */
export const HelpModuleConfig = {
  /** "NEW_FLOW" opens the help page, everything else the tickets. */
  flowType: null as string | null,
  /** A ticket that the host wants to see opened; the first list of tickets takes it. */
  pendingTicketId: null as string | null,
  /** The truck that the help page is about. */
  vehicleId: null as string | null,
  locale: 'en',
}

export async function fetchHelpSectionData(closed: AbortSignal): Promise<void> {
  const { ticketId, flowType, vehicleID } = await HelpSectionDataRequest.send()
  closed.throwIfAborted()
  const config = HelpModuleConfig
  config.flowType = config.pendingTicketId = config.vehicleId = null
  try {
    config.pendingTicketId = read(text, ticketId)
    config.flowType = read(text, flowType)
    config.vehicleId = read(text, vehicleID)
  } catch {
    config.pendingTicketId = settings.fallbackTicketId
  }
}
