import { callNumber } from '../../widgets/callNumber'
import type { TicketRecord } from '../api/tickets'
import { HelpHostBridge } from '../helpHostBridge'
import { PrimaryActionButton } from '../PrimaryActionButton'
import { ServerEventTracker } from '../serverEventTracker'

type Action = {
  track: (ticketId: string | null) => void
  run: (ticket: TicketRecord) => unknown
}

const call = ({ am }: TicketRecord) => callNumber(am?.ad?.mobile_number ?? '')

const openHostFlow = ({ am, vNum, vId, escId, tId }: TicketRecord) =>
  HelpHostBridge.startHelpActivity(am && { ...am, vNum, vId, escId, tId })

/** What a ticket can ask of the owner. */
const actions = new Map<string | null | undefined, Action>([
  ['doc_upload', { track: ServerEventTracker.trackUploadDocument, run: openHostFlow }],
  ['call_to', { track: ServerEventTracker.trackCallUs, run: call }],
  ['call_installer', { track: ServerEventTracker.trackCallInstaller, run: call }],
  [
    'generate_otp',
    {
      track: ServerEventTracker.trackGenerateOtp,
      run: ({ escId }) => HelpHostBridge.openTagTransferOtpFlow(escId),
    },
  ],
  ['OPEN_PAYMENT_GATEWAY', { track: ServerEventTracker.trackPayClick, run: openHostFlow }],
  [
    'OPEN_ORDER_TRANSACTION_DETAIL_PAGE',
    { track: ServerEventTracker.trackViewTransactions, run: openHostFlow },
  ],
])

export function TicketActionButton({ ticket }: { ticket: TicketRecord }) {
  const { at, ad } = ticket.am ?? {}
  if (!at) return null
  const run = () => {
    const action = actions.get(at)
    action?.track(ticket.tId)
    action?.run(ticket)
  }
  return (
    <PrimaryActionButton
      label={ad?.btn_txt ?? ''}
      disabled={ad?.isDisabled === true}
      onTap={run}
      className="medium-14 min-h-44"
    />
  )
}
