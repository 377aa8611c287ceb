/*
 * Gives the simulated host its choices for the help module and the answers to that module's
 * requests. Some answers are read from the switches at the moment of the call, while others act:
 * one changes the language, and one opens a native screen and passes on its result.
 */
import CircleHelp from 'lucide-react/icons/circle-help'
import type { SimulatedHost } from '../host'
import type { Choices, HostSide } from '../moduleHost'

export const features = [{ key: 'ticket_status_revamp', name: 'Help', icon: CircleHelp }] as const

export const choices = {
  helpStart: {
    label: 'Help',
    options: { page: 'Help page', tickets: 'Tickets', ticket: 'One of the tickets' },
  },
  supportBy: {
    label: 'Support',
    options: { call: 'By phone', chat: 'By chat' },
  },
  languageChoice: {
    label: 'Language was',
    options: { made: 'Chosen', open: 'Never chosen' },
  },
} satisfies Choices

/**
 * Must be the id of a sample ticket. Those count down from 1921460, so this is the one at index
 * 11.
 */
const NAMED_TICKET = '1921449'

export const hostSide: HostSide = {
  requests: {
    'base.data.getHelpSectionData': ({ switches }) => ({
      flowType: switches.helpStart === 'page' ? 'NEW_FLOW' : 'OLD_FLOW',
      ticketId: switches.helpStart === 'ticket' ? NAMED_TICKET : null,
      vehicleID: String(switches.vehicle),
    }),
    'base.data.getAppServiceData': ({ switches }) => ({
      vCB: switches.supportBy === 'chat',
      ihcb: false,
    }),
    'base.data.getFirstTimeLangSelection': ({ switches }) => switches.languageChoice === 'open',
    'app.redirect.changeLocale'({ switches }, { localCode }) {
      switches.language = localCode
      // From now on getFirstTimeLangSelection answers false.
      switches.languageChoice = 'made'
    },
    'app.redirect.helpSectionStartActivity': (host, activity) =>
      host.openNativeScreen(activity?.at ?? 'Help', async success => {
        // The service is told first and awaited, so the ticket has changed before the module hears
        // of the result. A failed request is swallowed in tellService, so the module still gets
        // its answer.
        if (success && activity?.tId) await tellService(host, activity.tId)
        await host.tellActivityResult(success)
      }),
  },
}

/** The owner has paid on the host's screen, or sent his papers there. */
const tellService = ({ session }: SimulatedHost, ticketId: string) =>
  fetch(`/services/${session}/presigned/tickets/${ticketId}`, { method: 'POST' }).catch(() => {})
