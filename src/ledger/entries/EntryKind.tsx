/*
 * Lets the owner switch an entry between trip income and expense. The pressed tile is derived from
 * the draft, and a tap rewrites the kind there together with the fields that depend on it.
 */
import incomeIcon from '../assets/icons/green_icon_QV.svg'
import expenseIcon from '../assets/icons/grey_icon_QV.svg'
import { LedgerEvents } from '../ledgerAnalytics'
import type { EntryForm } from './useEntryForm'

const kinds = [
  { category: 'Income', label: 'Trip Income', icon: incomeIcon },
  { category: 'Expense', label: 'Expense', icon: expenseIcon },
]

type EntryKindProps = {
  form: EntryForm
  /** An entry in the khata keeps its kind. */
  isFixed: boolean
}

export function EntryKind({ form: { draft, change }, isFixed }: EntryKindProps) {
  // A draft whose category is unset, or anything but Expense, shows as trip income.
  const shown = draft.category === 'Expense' ? 'Expense' : 'Income'
  function choose(category: string) {
    if (category === 'Income') {
      change({ category, type: 'Income' })
      LedgerEvents.tripIncome()
    } else {
      LedgerEvents.expense()
      // An expense keeps no route, and its type is still to be chosen. Tapping Expense once more
      // clears a chosen type too.
      change({ category, type: null, source: null, destination: null })
    }
  }
  return (
    <fieldset aria-label="Kind of entry" className="flex gap-8">
      {kinds
        .filter(({ category }) => !isFixed || category === shown)
        .map(({ category, label, icon }) => (
          <button
            key={category}
            type="button"
            aria-pressed={category === shown}
            disabled={isFixed}
            className="option-tile regular-16 flex min-h-48 min-w-fit grow basis-0 items-center justify-center gap-6 px-8 aria-pressed:font-medium"
            onClick={() => choose(category)}
          >
            <img src={icon} alt="" className="size-24" />
            {label}
          </button>
        ))}
    </fieldset>
  )
}
