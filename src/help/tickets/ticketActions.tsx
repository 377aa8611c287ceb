/*
 * Turns the action code in a ticket's `am` into one button. The code picks an entry from a map
 * that holds a fallback label, a tracking call and what to run: dialling, a host screen or
 * payment. Payment differs from the rest, because its state decides whether the button can still
 * be tapped and what it says.
 */
import { callNumber } from '../../widgets/callNumber'
import type { TicketRecord } from '../api/tickets'
import { HelpHostBridge } from '../helpHostBridge'
import { PrimaryActionButton } from '../PrimaryActionButton'
import { ServerEventTracker } from '../serverEventTracker'
import { type PayForTicket, useIsPaid, useTicketPayment } from './ticketPayment'

type Action = {
  /** For a ticket that has no words of its own for it. */
  label: string
  track: (ticketId: string | null) => void
  /**
   * `pay` is handed in because it comes from a hook, which entries of a module-level map can't
   * call themselves.
   */
  run: (ticket: TicketRecord, pay: PayForTicket) => unknown
}

const call = ({ am }: TicketRecord) => callNumber(am?.ad?.mobile_number ?? '')

/**
 * The ticket's own fields are spread last, so they replace fields of the same name in `am`. A
 * ticket without `am` passes on that missing value instead of an object with ids only.
 */
const openHostFlow = ({ am, vNum, vId, escId, tId }: TicketRecord) =>
  HelpHostBridge.startHelpActivity(am && { ...am, vNum, vId, escId, tId })

const orderOf = ({ tId, am }: TicketRecord) => ({ tId, orderId: am?.ad?.orderId })

/** What a ticket can ask of the owner. */
const actions = new Map<string | null | undefined, Action>([
  [
    'doc_upload',
    { label: 'Upload document', track: ServerEventTracker.trackUploadDocument, run: openHostFlow },
  ],
  ['call_to', { label: 'Call us', track: ServerEventTracker.trackCallUs, run: call }],
  [
    'call_installer',
    { label: 'Call installer', track: ServerEventTracker.trackCallInstaller, run: call },
  ],
  [
    'generate_otp',
    {
      label: 'Get OTP',
      track: ServerEventTracker.trackGenerateOtp,
      run: ({ escId }) => HelpHostBridge.openTagTransferOtpFlow(escId),
    },
  ],
  [
    'OPEN_PAYMENT_GATEWAY',
    {
      label: 'Pay',
      track: ServerEventTracker.trackPayClick,
      // The host flow is passed as a callback, so `pay` decides whether it opens. After a paid or
      // uncertain earlier try it shows a message instead.
      run: (ticket, pay) => pay(orderOf(ticket), () => openHostFlow(ticket)),
    },
  ],
  [
    'OPEN_ORDER_TRANSACTION_DETAIL_PAGE',
    {
      label: 'View transactions',
      track: ServerEventTracker.trackViewTransactions,
      run: openHostFlow,
    },
  ],
])

type TicketActionButtonProps = { ticket: TicketRecord; disabled?: boolean }

export function TicketActionButton({ ticket, disabled }: TicketActionButtonProps) {
  const pay = useTicketPayment()
  const { at, ad } = ticket.am ?? {}
  // The hook has to run before the early return below, as React needs the same hooks on each
  // render. Its answer counts only for the payment action, so a "Call us" button stays usable
  // after the order is paid.
  const isPaid = useIsPaid(orderOf(ticket)) && at === 'OPEN_PAYMENT_GATEWAY'
  const action = actions.get(at)
  // `||` also passes over an empty `btn_txt`, where `??` would keep it and leave the button out.
  const label = ad?.btn_txt || action?.label
  if (!at || !label) return null
  const run = () => {
    action?.track(ticket.tId)
    action?.run(ticket, pay)
  }
  return (
    <PrimaryActionButton
      label={isPaid ? 'Payment received' : label}
      disabled={disabled || isPaid || ad?.isDisabled === true}
      onTap={run}
      className="medium-14 min-h-44"
    />
  )
}
