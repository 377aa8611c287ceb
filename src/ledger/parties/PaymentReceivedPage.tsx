import { IndianRupee } from 'lucide-react'
import { soon } from '../../core/rest/changes'
import { ApiPagedList } from '../../widgets/ApiPagedList'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import { pageOf, usePagingController } from '../../widgets/pagingController'
import { showSnackBar } from '../../widgets/snackBar'
import { PrimaryActionButton } from '../actionButtons'
import { fetchPaymentsReceived, type ReceivedPayment } from '../api/payments'
import { deletionFailureText, useBookChanges } from '../bookChanges'
import { type LedgerRoutes, type SettleOutcome, useLedgerRoutes } from '../routes'
import { ReceivedPaymentRow } from './partyRows'
import { usePendingAmount } from './partyTripsController'

type PartyPayments = LedgerRoutes['payment_received_screen']

/** What came in from a party. */
export function PaymentReceivedPage({ partyId, pendingAmount }: PartyPayments) {
  const { open } = useLedgerRoutes()
  const payments = usePagingController(
    async (page, closed) => pageOf(await fetchPaymentsReceived(partyId, page, closed)),
    ({ paymentId }) => paymentId,
  )
  useBookChanges(() => void payments.refreshAll())

  /** The list follows at once. A payment that can't be deleted is back then. */
  async function edit({ paymentId, date, amount }: ReceivedPayment) {
    const id = paymentId ?? 0
    const outcome = await open<'settle_amount_screen', SettleOutcome>('settle_amount_screen', {
      kind: 'payment',
      partyId,
      paymentId: id,
      date,
      amount: amount ?? 0,
    }).result
    if (!outcome) return
    if ('saved' in outcome)
      return payments.change(id, payment => ({ ...payment, ...outcome.saved }))
    payments.remove(id, soon(outcome.deletion)).catch(error => {
      showSnackBar(deletionFailureText(error, 'payment'))
    })
  }
  return (
    <PageFrame appBar={<AppBar title="Payment Received" />}>
      <ApiPagedList
        controller={payments}
        empty={<NoPaymentsView partyId={partyId} pendingAmount={pendingAmount} />}
        row={payment => <ReceivedPaymentRow payment={payment} onTap={() => void edit(payment)} />}
      />
    </PageFrame>
  )
}

function NoPaymentsView(party: PartyPayments) {
  const { partyId } = party
  const { open } = useLedgerRoutes()
  const pendingAmount = usePendingAmount(party)
  return (
    <div className="flex flex-col items-center gap-12 p-24 pt-60 text-center">
      <span className="flex size-100 items-center justify-center rounded-full bg-line text-muted">
        <IndianRupee size={48} strokeWidth={1.5} aria-hidden />
      </span>
      <p className="bold-18">
        Uh Oh!
        <br />
        No payments received
      </p>
      <hr className="w-full max-w-280 border-line" />
      <p className="regular-14">All your settled amounts will be reflected here</p>
      {partyId !== 0 && (
        <PrimaryActionButton
          label="Settle Amount"
          onTap={() => void open('settle_amount_screen', { kind: 'party', partyId, pendingAmount })}
        />
      )}
    </div>
  )
}
