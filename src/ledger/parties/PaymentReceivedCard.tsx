import { useState } from 'react'
import { formatAmountWithCommas } from '../../core/formats'
import type { LinkedPayment } from '../api/parties'
import { formatDayMonth } from './partyDates'
import { DayColumn } from './partyRows'

/** A payment that a trip takes along. Tapped, it shows the trips that it has settled. */
export function PaymentReceivedCard({ payment }: { payment: LinkedPayment }) {
  const [isOpen, setOpen] = useState(false)
  const amount = `₹${formatAmountWithCommas(payment.paymentAmount ?? 0)}`
  return (
    <button
      type="button"
      aria-expanded={isOpen}
      className="regular-14 flex w-full shrink-0 gap-12 rounded-12 border border-line p-12 text-left"
      onClick={() => setOpen(!isOpen)}
    >
      <DayColumn date={payment.paymentDate} />
      <span className="min-w-0 grow">
        <span className="flex justify-between gap-8">
          Payment received
          <span className={isOpen ? 'medium-16' : 'medium-14 text-brand'}>
            {isOpen ? amount : 'View & Delete'}
          </span>
        </span>
        {!isOpen && <span className="medium-16">{amount}</span>}
        {isOpen &&
          payment.trips.map((trip, i) => (
            <span
              key={String(i)}
              className="mt-4 flex justify-between gap-8 border-l-2 border-line pl-8 text-muted"
            >
              <span className="truncate">
                {trip.from} - {trip.to} • {formatDayMonth(trip.date)}
              </span>
              <span className="shrink-0">₹{formatAmountWithCommas(trip.tripAmount ?? 0)}</span>
            </span>
          ))}
      </span>
    </button>
  )
}
