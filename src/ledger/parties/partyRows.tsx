/*
 * Draws the rows for parties, trips, received payments and settled trips. The first three share
 * one full-width button that hands the tap to the caller, while a settled trip is a plain list
 * item without a tap. Days arrive as text and go through the formatters of partyDates, either
 * stacked in a column or joined in one line.
 */
import { Check, ChevronRight, IndianRupee, Truck, UserRound } from 'lucide-react'
import type { ReactNode } from 'react'
import { formatAmountWithCommas } from '../../core/formats'
import type { PartyPendingEntry, PendingTrip } from '../api/parties'
import type { ReceivedPayment, SettlePreviewTrip } from '../api/payments'
import { formatDay, formatDayMonth, formatMonth } from './partyDates'

/** A settled amount stands back. */
const Pending = ({ amount }: { amount: number | null }) => (
  <span className={`medium-16 shrink-0 ${amount === 0 ? '' : 'text-success'}`}>
    ₹{formatAmountWithCommas(amount ?? 0)}
  </span>
)

/**
 * The whole row is a button, so its children are spans and icons: block elements or a second
 * button inside it would be invalid HTML.
 */
const Row = ({ onTap, children }: { onTap: () => void; children: ReactNode }) => (
  <button
    type="button"
    className="flex min-h-64 w-full items-center gap-12 border-b border-line px-16 py-8 text-left"
    onClick={onTap}
  >
    {children}
  </button>
)

export function PartyRow({ party, onTap }: { party: PartyPendingEntry; onTap: () => void }) {
  // The icon goes by the exact name, but the phone number goes by the id: party 0 shows none,
  // whatever it is called.
  const { partyId, name, phoneNo, pendingAmount } = party
  return (
    <Row onTap={onTap}>
      <span className="flex size-40 shrink-0 items-center justify-center rounded-full bg-brand-soft text-brand">
        {name === 'Other Trips' ? <Truck size={20} /> : <UserRound size={20} />}
      </span>
      <span className="min-w-0 grow">
        <span className="medium-16 line-clamp-2 wrap-anywhere">{name}</span>
        {partyId !== 0 && <span className="regular-14 block text-grey">{phoneNo}</span>}
      </span>
      <Pending amount={pendingAmount} />
      <ChevronRight size={20} className="shrink-0 text-muted" />
    </Row>
  )
}

/** The day stands over its month. */
export const DayColumn = ({ date }: { date: string | null }) => (
  <span className="medium-12 w-28 shrink-0 text-center text-muted">
    <span className="medium-16 block leading-tight">{formatDay(date)}</span>
    {formatMonth(date)}
  </span>
)

/**
 * A null amount becomes 0 before it reaches Pending and is therefore drawn like a settled one,
 * without the success colour. The vehicle line is left out when the number is empty or null, so
 * the row gets shorter and not blank.
 */
export const TripSummaryRow = ({ trip, onTap }: { trip: PendingTrip; onTap: () => void }) => (
  <Row onTap={onTap}>
    <DayColumn date={trip.date} />
    <span className="min-w-0 grow">
      <span className="medium-14 line-clamp-2">
        {trip.from} - {trip.to}
      </span>
      {trip.vehicleNo && (
        <span className="regular-12 block wrap-anywhere text-grey">{trip.vehicleNo}</span>
      )}
    </span>
    <Pending amount={trip.pendingAmount ?? 0} />
    <ChevronRight size={20} className="shrink-0 text-muted" />
  </Row>
)

type ReceivedPaymentRowProps = { payment: ReceivedPayment; onTap: () => void }

/**
 * The wording is the same for every payment; the day, the amount and the tap are what differ. A
 * null amount reads as + ₹0.
 */
export const ReceivedPaymentRow = ({ payment, onTap }: ReceivedPaymentRowProps) => (
  <Row onTap={onTap}>
    <DayColumn date={payment.date} />
    <IndianRupee size={20} className="shrink-0 text-success" aria-hidden />
    <span className="medium-14 grow">Payment received</span>
    <span className="medium-16 shrink-0">+ ₹{formatAmountWithCommas(payment.amount ?? 0)}</span>
  </Row>
)

/** How much of a trip an amount settles. */
export const SettledTripRow = ({ trip }: { trip: SettlePreviewTrip }) => (
  <li className="flex items-center gap-8 border-b border-line py-8">
    <Check size={18} className="shrink-0 text-success" aria-hidden />
    <span className="min-w-0 grow">
      <span className="medium-14 line-clamp-2">
        {trip.from} - {trip.to}
      </span>
      <span className="regular-12 text-grey">{formatDayMonth(trip.date)}</span>
    </span>
    <span className="medium-14 shrink-0 rounded-6 border border-line px-8 py-4">
      <span className="text-success">₹ {formatAmountWithCommas(trip.settleAmount ?? 0)} </span>/{' '}
      {formatAmountWithCommas(trip.pendingAmount ?? 0)}
    </span>
  </li>
)
