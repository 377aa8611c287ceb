import { CircleMinus, CirclePlus } from 'lucide-react'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { AppButton } from '../../widgets/AppButton'
import { PageFrame } from '../../widgets/PageFrame'
import { LedgerEvents } from '../ledgerAnalytics'
import type { LedgerRoutes } from '../routes'
import { AmountBox, EntryDateLine } from './EntryFields'
import { ExpenseTypes } from './ExpenseTypes'
import { draftOf, shownAmount } from './entryDraft'
import { SaveBar } from './SaveBar'
import { TripLocation } from './TripSection'
import { useEntryForm } from './useEntryForm'
import { VehicleChooser } from './VehicleChooser'

const STEP = 500

/** Corrects an entry that the service proposes, and adds it. */
export function ExpenseEntryScreen({ entry, onAdded }: LedgerRoutes['expense_entry_screen']) {
  const { form, isComplete, create } = useEntryForm({
    screen: 'expense_edit_entry',
    proposal: entry,
    onAdded,
    open() {
      const draft = draftOf(entry)
      // What the owner can't see here doesn't go into his khata.
      const unseen = { advance: '', party: { id: '0', name: null } }
      return { ...draft, ...unseen, date: draft.date ?? new Date() }
    },
  })
  const { draft, change } = form
  const amount = Math.trunc(Number(draft.amount))
  useOpened(() => LedgerEvents.screenView('expense_edit_entry'))
  return (
    <PageFrame
      appBar={
        <AppBar
          title={
            <span className="no-scrollbar block overflow-x-auto whitespace-nowrap">
              Edit {entry.category === 'Expense' ? 'Entry' : (entry.title_text ?? 'Entry')}
            </span>
          }
        />
      }
      footer={<SaveBar label="Add Entry" form={form} onTap={() => isComplete() && create()} />}
    >
      <div className="flex flex-col gap-20 px-16 pt-8 pb-24">
        <EntryDateLine form={form} />
        <AmountBox
          form={form}
          shown={shownAmount(draft.amount, entry.amount, rupees => String(Math.trunc(rupees)))}
          leading={
            <AppButton.icon
              label={`${STEP} less`}
              className="text-brand"
              onTap={() => change({ amount: amount > STEP ? String(amount - STEP) : '' })}
            >
              <CircleMinus size={32} />
            </AppButton.icon>
          }
          trailing={
            <AppButton.icon
              label={`${STEP} more`}
              className="text-brand"
              onTap={() => change({ amount: String(amount + STEP) })}
            >
              <CirclePlus size={32} />
            </AppButton.icon>
          }
        />
        {entry.category === 'Income' ? <TripLocation form={form} /> : <ExpenseTypes form={form} />}
        <VehicleChooser
          title="Select Vehicle"
          look="asBoxes"
          screen="expense_edit_entry"
          chosen={draft.vehicle}
          onChosen={vehicle => {
            LedgerEvents.vehicleSelect(form.screen, entry.category, vehicle?.vehicle_id)
            change({ vehicle })
          }}
        />
      </div>
    </PageFrame>
  )
}
