import { useState } from 'react'
import { FilteredInput } from '../../widgets/FilteredInput'
import { LedgerEvents } from '../ledgerAnalytics'
import type { EntryForm } from './useEntryForm'

const types = ['Diesel', 'Toll', 'Kisht', 'Driver']

/** What the money went for. "Other" asks for a word, which goes into the note. */
export function ExpenseTypes({ form }: { form: EntryForm }) {
  const { draft, change, screen } = form
  const isOther = draft.type === 'Other'
  const [isTapped, setTapped] = useState(false)
  function choose(type: string) {
    setTapped(true)
    change({ type })
    LedgerEvents.expenseType(screen, type)
  }
  return (
    <fieldset className="grid grid-cols-2 gap-8">
      <legend className="medium-16 mb-8">Expense Type</legend>
      {types.map(type => (
        <button
          key={type}
          type="button"
          aria-pressed={draft.type === type}
          className="option-tile regular-16 min-h-44 aria-pressed:font-medium aria-pressed:text-brand"
          onClick={() => choose(type)}
        >
          {type}
        </button>
      ))}
      {isOther ? (
        <OtherExpenseTypeField
          autoFocus={isTapped}
          note={draft.note ?? ''}
          onTyped={note => change({ note })}
        />
      ) : (
        <button
          type="button"
          aria-pressed={false}
          className="option-tile regular-16 min-h-44"
          onClick={() => choose('Other')}
        >
          Other
        </button>
      )}
    </fieldset>
  )
}

type OtherExpenseTypeFieldProps = {
  autoFocus: boolean
  note: string
  onTyped: (note: string) => void
}

const OtherExpenseTypeField = ({ autoFocus, note, onTyped }: OtherExpenseTypeFieldProps) => (
  <FilteredInput
    aria-label="Other expense"
    placeholder="What for?"
    autoFocus={autoFocus}
    value={note}
    leading={<span>Other:</span>}
    className="medium-16 col-span-2 rounded-8 border-brand bg-brand-soft text-brand"
    onChanged={onTyped}
  />
)
