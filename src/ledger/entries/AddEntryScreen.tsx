/*
 * Shows one form for two jobs: without an entry it creates one, with an entry it changes that one.
 * The draft in form feeds the fields, and what they change flows back through form.change. Typed
 * amounts also go to check, and an objection from useEditCheck blocks saving an edit, while a new
 * entry is blocked by an overpaid advance. The kind in the draft decides whether expense types or
 * trip fields are shown.
 */
import { useState } from 'react'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { PageFrame } from '../../widgets/PageFrame'
import type { EditCheck } from '../api/parties'
import { LedgerEvents } from '../ledgerAnalytics'
import type { EditedEntry } from '../routes'
import { AmountBox, EntryDateLine } from './EntryFields'
import { EntryKind } from './EntryKind'
import { ExpenseTypes } from './ExpenseTypes'
import { draftOf, newDraft, pendingAmount, shownAmount } from './entryDraft'
import { KeptParty, PartyField } from './PartyField'
import { SaveBar } from './SaveBar'
import { AdvancePayment, TripLocation } from './TripSection'
import { useEditCheck } from './useEditCheck'
import { type EntryForm, useEntryForm } from './useEntryForm'
import { VehicleChooser } from './VehicleChooser'

/** Takes a new entry, or changes one. */
export function AddEntryScreen({ entry, shown }: Partial<EditedEntry>) {
  const { form, isComplete, create, update } = useEntryForm({
    screen: 'expense_add_entry_v1',
    open: () => (entry ? draftOf(entry) : newDraft()),
  })
  const { draft } = form
  const isExpense = draft.category === 'Expense'
  // The callback does the actual update. save calls saveOnceChecked only when there is an entry,
  // hence the entry! below.
  const { objection, savesNext, check, saveOnceChecked } = useEditCheck(entry, () => {
    LedgerEvents.addEntry('expense_edit_entry')
    update(entry!)
  })
  /** The amount that the owner touched last: what is wrong shows there. */
  const [active, setActive] = useState<EditCheck['field']>('adv')
  // Only trips can be overpaid. A pending amount of 0 still passes, -500 does not.
  const isOverpaid = !isExpense && pendingAmount(draft) < 0
  // An objection wins over the local text. Either one appears only at the field named by active.
  const message =
    objection ?? (isOverpaid ? 'Advance amount cannot be more than trip income' : undefined)
  useOpened(() => LedgerEvents.screenView('expense_add_entry_v1'))

  // The draft here is the one this render was drawn with, so the new part is laid over it: when
  // 500 grows to 5000, draft.amount is still 500 and check would otherwise judge the old amount.
  function onTyped(field: EditCheck['field'], part: Partial<typeof draft>) {
    setActive(field)
    check(field, { ...draft, ...part })
  }
  // An edit leaves before the overpaid test, since the objection decides there, just as in
  // isForbidden of the footer.
  function save() {
    if (!isComplete()) return
    if (entry) return saveOnceChecked()
    if (isOverpaid) return
    LedgerEvents.addEntry('expense_add_entry_v1')
    create()
  }

  const label = entry ? 'Edit Entry' : 'Add Entry'
  return (
    <PageFrame
      appBar={<AppBar title={label} />}
      footer={
        <SaveBar
          label={label}
          form={form}
          onTap={save}
          isForbidden={entry ? !!objection : isOverpaid}
          isWaiting={savesNext}
        />
      }
    >
      <div className="flex flex-col gap-20 px-16 pt-8 pb-24">
        <EntryDateLine form={form} otherwise={shown?.date} />
        <AmountBox
          form={form}
          shown={shownAmount(draft.amount, entry?.amount)}
          message={active === 'ti' ? message : undefined}
          onTap={() => setActive('ti')}
          onTyped={amount => onTyped('ti', { amount })}
        />
        <EntryKind form={form} isFixed={!!entry} />
        {isExpense ? (
          <ExpenseTypes form={form} />
        ) : (
          <>
            <TripLocation form={entry ? form : asTrip(form)} />
            <AdvancePayment
              form={form}
              shown={shownAmount(draft.advance, entry?.trip?.advanceAmount)}
              message={active === 'adv' ? message : undefined}
              pending={active === 'adv' ? pendingAmount(draft) : undefined}
              onTap={() => setActive('adv')}
              onTyped={advance => onTyped('adv', { advance })}
            />
            {entry ? <KeptParty id={entry.trip?.partyId ?? null} /> : <PartyField form={form} />}
          </>
        )}
        <VehicleChooser
          title="Select Vehicle"
          look="asBoxes"
          screen="expense_edit_entry"
          chosen={draft.vehicle ?? shown?.vehicle ?? null}
          onChosen={vehicle => form.change({ vehicle })}
        />
      </div>
    </PageFrame>
  )
}

/** A route makes a new entry a trip, also when the owner has not tapped its kind. */
const asTrip = (form: EntryForm): EntryForm => ({
  ...form,
  // part comes last, so a category or type that it carries itself would win over Income.
  change: part => form.change({ category: 'Income', type: 'Income', ...part }),
})
