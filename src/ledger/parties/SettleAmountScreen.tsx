import { CalendarDays, Trash2 } from 'lucide-react'
import { useId, useState } from 'react'
import { formatAmountWithCommas } from '../../core/formats'
import { useNavigator, usePage } from '../../toolkit/navigator'
import { AppBar } from '../../widgets/AppBar'
import { FieldError } from '../../widgets/FieldError'
import { FilteredInput } from '../../widgets/FilteredInput'
import { PageFrame } from '../../widgets/PageFrame'
import { AmountInput } from '../AmountInput'
import { DeletePaymentApi } from '../api/payments'
import { LedgerDates, monthName, twoDigits } from '../calendar/ledgerDates'
import { pickDate } from '../calendar/pickDate'
import type { SettleArgs, SettleOutcome } from '../routes'
import { showConfirmActionSheet } from './ConfirmActionSheet'
import { usePendingAmount } from './partyTripsController'
import { SettleBar } from './SettleBar'
import { SettledTrips, useSettlementPreview } from './SettledTrips'

/** Takes down money that came in, or corrects it. */
export function SettleAmountScreen(args: SettleArgs) {
  if (args.kind === 'party') return <PartySettlement {...args} />
  const amount = args.kind === 'payment' ? args.amount : args.pendingAmount
  return <SettleForm args={args} owed={amount} />
}

const PartySettlement = (party: SettleArgs & { kind: 'party' }) => (
  <SettleForm args={party} owed={usePendingAmount(party)} />
)

function SettleForm({ args, owed }: { args: SettleArgs; owed: number }) {
  const id = useId()
  /** What was owed when he tapped "Settle", until he can try again. The new amount may count that already. */
  const [settledFrom, setSettledFrom] = useState<number>()
  const offered = settledFrom ?? owed
  const [typed, setTyped] = useState<string>()
  const [date, setDate] = useState(
    () => (args.kind === 'payment' && LedgerDates.parseDate(args.date)) || new Date(),
  )
  const [remark, setRemark] = useState('')
  const amount = typed === undefined ? offered : amountOf(typed, offered)
  const { preview, ask } = useSettlementPreview(args, amount)

  const isTooMuch = args.kind !== 'payment' && amount > offered
  const isRefused = preview.kind === 'SettlementPreviewLoaded' && preview.data.success === false
  const message =
    settledFrom === undefined && amount > 0 && (isTooMuch || isRefused)
      ? (isRefused && preview.data.message) || 'Settled amount cannot be more than pending amount'
      : undefined
  /** A payment may lie on trips that owe nothing else: only the service knows how much it can be. */
  const isUnchecked = args.kind === 'payment' && !/(Loaded|Failed)$/.test(preview.kind)
  const settlement = { date: LedgerDates.formatPaymentDate(date), amount, remark }
  const shown = typed ?? formatAmountWithCommas(offered)
  return (
    <PageFrame
      appBar={
        <AppBar title={args.kind === 'payment' && 'Edit Payment'}>
          {args.kind === 'payment' && <DeletePayment payment={args} />}
        </AppBar>
      }
      footer={
        <SettleBar
          args={args}
          settlement={settlement}
          shown={shown}
          isForbidden={!(amount > 0) || !!message || isUnchecked}
          onSettling={isUnderWay => setSettledFrom(isUnderWay ? offered : undefined)}
        />
      }
    >
      <div className="flex flex-col gap-8 px-16 pb-24">
        <h1 className="medium-20">Settle Amount</h1>
        <label htmlFor={`${id}amount`} className="medium-14">
          Enter amount you received
        </label>
        <AmountInput
          id={`${id}amount`}
          aria-invalid={!!message}
          maxLength={10}
          value={shown}
          className="medium-20 border-outline"
          onChanged={setTyped}
        />
        {message && <FieldError>{message}</FieldError>}
        <PaymentDate date={date} onPicked={setDate} />
        {amount > 0 && <SettledTrips preview={preview} hasHeading={!isTooMuch} onRetry={ask} />}
        <label htmlFor={`${id}remark`} className="medium-14 mt-8">
          Remarks (Optional)
        </label>
        <FilteredInput
          id={`${id}remark`}
          placeholder="Type your comment..."
          maxLength={30}
          lines={2}
          value={remark}
          className="border-outline"
          onChanged={setRemark}
        />
      </div>
    </PageFrame>
  )
}

/** The whole rupees of what is offered mean all of it, with its paise. */
const amountOf = (typed: string, offered: number) =>
  typed === String(Math.round(offered)) ? offered : Number(typed)

function PaymentDate({ date, onPicked }: { date: Date; onPicked: (date: Date) => void }) {
  const navigator = useNavigator()
  async function change() {
    const picked = await pickDate(navigator, date)
    if (picked) onPicked(picked)
  }
  return (
    <>
      <p className="medium-14 mt-8">Select payment date</p>
      <button
        type="button"
        className="medium-14 flex min-h-48 items-center gap-12 rounded-4 border border-outline px-16 text-left"
        onClick={change}
      >
        <CalendarDays size={20} className="text-muted" aria-hidden />
        {twoDigits(date.getDate())} - {monthName(date)} - {date.getFullYear()}
      </button>
    </>
  )
}

function DeletePayment({ payment }: { payment: { partyId: number; paymentId: number } }) {
  const navigator = useNavigator()
  const page = usePage<SettleOutcome>()
  async function confirm() {
    const question = 'Are you sure, you want to delete this payment?'
    if (!(await showConfirmActionSheet(navigator, question))) return
    page.close({
      deletion: DeletePaymentApi.deletePayment(payment.paymentId, payment.partyId === 0),
    })
  }
  return (
    <button
      type="button"
      className="medium-14 flex min-h-44 items-center gap-4 px-12 text-danger"
      onClick={confirm}
    >
      <Trash2 size={18} aria-hidden />
      Delete
    </button>
  )
}
