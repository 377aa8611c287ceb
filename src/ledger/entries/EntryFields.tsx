/*
 * Draws the date line and the amount box of an entry form. Both write the owner's input into the
 * form with form.change. The box takes the text it shows from its caller and tells it of taps and
 * typing, so the caller can check the amount and send back a message.
 */
import { ChevronDown } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { useNavigator } from '../../toolkit/navigator'
import { FieldError } from '../../widgets/FieldError'
import { AmountInput } from '../AmountInput'
import { monthName } from '../calendar/ledgerDates'
import { pickDate } from '../calendar/pickDate'
import { LedgerEvents } from '../ledgerAnalytics'
import type { EntryForm } from './useEntryForm'

type EntryDateLineProps = {
  form: EntryForm
  /** The day of an entry whose own one is not known here. */
  otherwise?: Date
}

export function EntryDateLine({ form, otherwise = new Date() }: EntryDateLineProps) {
  const navigator = useNavigator()
  // The draft's own day comes first, then the one from the caller, then today.
  const shown = form.draft.date ?? otherwise
  async function change() {
    LedgerEvents.calendar(form.screen)
    const date = await pickDate(navigator, shown)
    // Dismissing the dialog gives undefined, and the draft then keeps its day, even an unset one.
    if (date) form.change({ date })
  }
  return (
    <button
      type="button"
      className="medium-16 mx-auto flex min-h-44 items-center gap-6 border-b-2 border-brand px-8"
      onClick={change}
    >
      {shown.getDate()} {monthName(shown)}, {shown.getFullYear()}
      <ChevronDown size={18} aria-hidden />
    </button>
  )
}

type AmountBoxProps = {
  form: EntryForm
  shown: string
  onTap?: () => void
  onTyped?: (amount: string) => void
  /** What is wrong with the amount. */
  message?: string
  leading?: ReactNode
  trailing?: ReactNode
}

export function AmountBox(box: AmountBoxProps) {
  const { form, shown, onTap, onTyped, message, leading, trailing } = box
  // Ties the label to the input, so a tap anywhere in the bordered box puts the cursor into the
  // amount.
  const id = useId()
  return (
    <div>
      <label
        htmlFor={id}
        className="flex min-h-80 cursor-text items-center justify-center gap-8 rounded-6 border border-outline px-12 has-[[aria-invalid=true]]:border-wrong"
      >
        {leading}
        <AmountInput
          id={id}
          aria-label="Amount"
          aria-invalid={!!message}
          value={shown}
          placeholder="0"
          size={Math.max(2, shown.length)}
          leading={<span className="text-ink">₹</span>}
          className="medium-24 border-none px-0 *:field-sizing-content"
          ref={form.amountField}
          onClick={() => {
            LedgerEvents.amount(form.screen)
            onTap?.()
          }}
          onChanged={amount => {
            // The form gets the amount before onTyped runs, but the caller sees the new draft only
            // with its next render, so the amount is passed along as well.
            form.change({ amount })
            onTyped?.(amount)
          }}
        />
        {trailing}
      </label>
      {message && <FieldError>{message}</FieldError>}
    </div>
  )
}
