/*
 * Turns the action that the service attached to an element into a call: a help route, a phone
 * call, a payment or a flow of the host app. The hook collects what only a component can get, and
 * the function it returns looks the route up in hostActions. A missing action has the route null,
 * which the map lacks, so nothing happens.
 */
import { read } from '../../core/rest/kinds'
import { useHolder } from '../../toolkit/scope'
import { callNumber } from '../../widgets/callNumber'
import { type ClickAction, ClickActionMetaData } from '../api/helpPage'
import { TicketActionData } from '../api/tickets'
import { HelpHostBridge } from '../helpHostBridge'
import { useHelpRoutes } from '../routes'
import { type PayForTicket, useTicketPayment } from '../tickets/ticketPayment'
import { HelpPageController } from './helpPageController'

/** Gives what runs the action of a tapped element. Actions that this build doesn't know do nothing. */
export function useHelpAction(): (action: ClickAction | null | undefined) => void {
  const { open } = useHelpRoutes()
  const helpPage = useHolder(HelpPageController)
  const pay = useTicketPayment()
  // For help_section and chat_bot the page is asked for again right away, not on the way back: the
  // result of the host's call isn't awaited.
  return action => {
    const { route = null, metaData } = action ?? {}
    if (route === 'help_section') open('ticket_status_revamp')
    else hostActions.get(route)?.(metaData ?? noData, pay)
    // Tickets and chats change what the page says.
    if (route === 'help_section' || route === 'chat_bot') helpPage.send(undefined)
  }
}

const noData = read(ClickActionMetaData, {})

type HostAction = (data: ClickActionMetaData, pay: PayForTicket) => unknown

/**
 * An empty or missing number ends here without a call.
 */
const call: HostAction = ({ mobile_number }) => mobile_number && callNumber(mobile_number)

/**
 * The metadata is read a second time as TicketActionData to give ad, so both come from the same
 * object.
 */
const openHostFlow = (data: ClickActionMetaData) => {
  const { at, vNum, vId, escId, tId } = data
  const ad = read(TicketActionData, data)
  return HelpHostBridge.startHelpActivity({ at, ad, vNum, vId, escId, tId })
}

/**
 * The payment entry hands openHostFlow to pay as a callback instead of calling it itself.
 */
const hostActions = new Map<string | null, HostAction>([
  ['call_to', call],
  ['call_installer', call],
  ['doc_upload', openHostFlow],
  ['OPEN_PAYMENT_GATEWAY', (data, pay) => pay(data, () => openHostFlow(data))],
  ['OPEN_ORDER_TRANSACTION_DETAIL_PAGE', openHostFlow],
  ['generate_otp', ({ escId }) => HelpHostBridge.openTagTransferOtpFlow(escId)],
  ['chat_bot', ({ flowId, vId }) => HelpHostBridge.openChatFlow({ flowId, vId })],
  [
    'buy_new_gps',
    data => {
      const { at, escId, vId, vNum: vNo, tId, flowId } = data // "vNo" only here
      const ad = read(TicketActionData, data)
      return HelpHostBridge.startHelpActivity({ at, escId, vId, vNo, tId, flowId, ad })
    },
  ],
])
