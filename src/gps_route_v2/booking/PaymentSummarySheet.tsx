import { format } from 'date-fns'
import { TriangleAlert } from 'lucide-react'
import { realText } from '../../core/rest/kinds'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppButton } from '../../widgets/AppButton'
import { CloseableBottomSheet } from '../../widgets/CloseableBottomSheet'
import { Spinner } from '../../widgets/Spinner'
import { bookingEvents } from './bookingEvents'
import { EscalationBookingController } from './escalationBookingController'
import { priceOf } from './visitOrder'

/** What the visit costs, and the button that orders it. */
export function PaymentSummarySheet() {
  const booking = useHolder(EscalationBookingController)
  const { payment, isBusy } = useHolderState(booking)
  useOpened(bookingEvents.summaryShown)
  if (!payment) return null

  const { packageDTO: visit, freeVisitValidTill: lastDay } = payment
  const price = priceOf(payment)
  const isFree = price <= 0
  const amount = realText(isFree ? (visit.discount ?? 0) : price)
  const order = () => {
    if (isFree) bookingEvents.submit()
    else bookingEvents.pay()
    booking.add({ kind: 'CreateOrder' })
  }
  const label = isFree ? 'Submit' : `Pay ₹${amount}`
  return (
    <CloseableBottomSheet>
      <h2 className="semiBold-16 p-16">Payment Summary</h2>
      <div className="mx-16 rounded-12 border border-line p-16">
        <PaymentSummaryRow label={visit.name ?? ''} value={`₹ ${amount}`} />
        <PaymentSummaryRow label="Does not include any parts or device cost" className={SMALL} />
        {isFree && (
          <>
            <PaymentSummaryRow
              label="Free visit"
              value={`- ₹ ${amount}`}
              className="regular-14 mt-16 text-safe"
            />
            <PaymentSummaryRow
              label={`Free visits are applicable till ${lastDay ? format(lastDay * 1000, 'dd/MM/yyyy') : ''}`}
              className={SMALL}
            />
          </>
        )}
        <hr className="my-16 border-line" />
        <PaymentSummaryRow label="Total" value={`₹ ${isFree ? 0 : amount}`} className="medium-14" />
      </div>
      <VisitChargeNote isFree={isFree} />
      <div className="border-t border-line p-16">
        <AppButton.filled aria-label={label} onTap={order}>
          {isBusy ? <Spinner className="size-24 text-white" /> : label}
        </AppButton.filled>
      </div>
    </CloseableBottomSheet>
  )
}

const SMALL = 'regular-12 text-faint'

type PaymentSummaryRowProps = { label: string; value?: string; className?: string }

const PaymentSummaryRow = ({ label, value, className = 'regular-14' }: PaymentSummaryRowProps) => (
  <p className={`flex items-center justify-between gap-12 ${className}`}>
    <span>{label}</span>
    {value && <span className="shrink-0">{value}</span>}
  </p>
)

const VisitChargeNote = ({ isFree }: { isFree: boolean }) =>
  isFree ? (
    <p className="regular-14 mx-16 mt-16 mb-40 flex items-center gap-12 rounded-8 bg-[#fdf3da] p-12 text-[#bf9636]">
      <TriangleAlert size={20} aria-hidden className="shrink-0" />
      From next time you will be charged ₹300 for a visit
    </p>
  ) : (
    <p className="regular-14 mt-40 bg-brand-soft p-8 text-center text-brand">
      Amount will be refunded if resolved without visit
    </p>
  )
