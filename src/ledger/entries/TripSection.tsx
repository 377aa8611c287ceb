import { useId } from 'react'
import { formatAmountWithCommas } from '../../core/formats'
import { FieldError } from '../../widgets/FieldError'
import { AmountInput } from '../AmountInput'
import { LedgerEvents } from '../ledgerAnalytics'
import { PlaceSearchField } from './PlaceSearchField'
import type { EntryForm } from './useEntryForm'

/** Where the truck went. */
export function TripLocation({ form }: { form: EntryForm }) {
  const { draft, change, screen } = form
  return (
    <section aria-label="Trip Location">
      <h2 className="medium-16 mb-8">Trip Location</h2>
      <div className="grid grid-cols-[12px_minmax(0,1fr)] gap-x-8">
        <RouteMark look="rounded-full bg-success" line="top-24 bottom-0" />
        <div className="pb-8">
          <PlaceSearchField
            hint="From"
            place={draft.source}
            onTap={() => LedgerEvents.tripOrigin(screen)}
            onChosen={source => change({ source })}
          />
        </div>
        <RouteMark look="bg-danger" line="top-0 h-24" />
        <PlaceSearchField
          hint="To"
          place={draft.destination}
          onTap={() => LedgerEvents.tripDestination(screen)}
          onChosen={destination => change({ destination })}
        />
      </div>
    </section>
  )
}

/** The line grows with the suggestions between the two fields. */
const RouteMark = ({ look, line }: { look: string; line: string }) => (
  <span aria-hidden className="relative">
    <span className={`absolute left-5 w-2 bg-ink ${line}`} />
    <span className={`absolute top-18 size-12 ${look}`} />
  </span>
)

type AdvancePaymentProps = {
  form: EntryForm
  shown: string
  onTyped: (advance: string) => void
  onTap: () => void
  /** What is wrong with the advance. */
  message?: string
  /** What the party still owes then. */
  pending?: number
}

export function AdvancePayment(props: AdvancePaymentProps) {
  const { form, shown, onTyped, onTap, message, pending } = props
  const id = useId()
  return (
    <section>
      <label htmlFor={id} className="medium-16 mb-8 block">
        Advance payment
      </label>
      <AmountInput
        id={id}
        aria-invalid={!!message}
        placeholder="Enter advanced payment amount"
        value={shown}
        className="regular-18 border-line has-[[aria-invalid=true]]:border-wrong [&_input]:scroll-mb-60 [&_input::placeholder]:text-[14px]"
        onClick={onTap}
        onChanged={advance => {
          form.change({ advance })
          onTyped(advance)
        }}
      />
      {message && <FieldError>{message}</FieldError>}
      {!message && pending !== undefined && (
        <p className="regular-12 mt-4 text-right text-dim">
          Pending payment: <span className="font-medium">₹{formatAmountWithCommas(pending)}</span>
        </p>
      )}
    </section>
  )
}
