import { type RefObject, useEffect, useRef, useState } from 'react'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { hideSnackBar, showSnackBar } from '../../widgets/snackBar'
import type { LedgerEntry } from '../api/entries'
import { isUnanswered } from '../bookChanges'
import type { LedgerScreen } from '../ledgerAnalytics'
import { useLedgerRoutes } from '../routes'
import { createRequestOf, type EntryDraft, updateRequestOf } from './entryDraft'
import { TransactionController, type TransactionState } from './transactionController'

/** A copy that the owner works on. Nothing changes in the khata until it is saved. */
export type EntryForm = {
  draft: EntryDraft
  change: (part: Partial<EntryDraft>) => void
  state: TransactionState
  amountField: RefObject<HTMLInputElement | null>
  /** The name of its screen in the events. */
  screen: LedgerScreen
}

type EntryFormOptions = {
  screen: LedgerScreen
  open: () => EntryDraft
  proposal?: LedgerEntry
  onCreated?: () => void
}

/** Each change is checked. The page closes once the entry is saved. */
export function useEntryForm({ screen, open, proposal, onCreated }: EntryFormOptions) {
  const routes = useLedgerRoutes()
  const transactions = useHolder(TransactionController)
  const state = useHolderState(transactions)
  const [draft, setDraft] = useState(open)
  const request = createRequestOf(draft, proposal)
  const check = () => transactions.add({ kind: 'ValidateTransaction', request })
  useEffect(check, [draft])

  useHolderListener(transactions, next => {
    if (next.kind === 'TransactionCreated') {
      onCreated?.()
      routes.replace('entry_saved_screen')
    }
    if (next.kind === 'TransactionUpdated') routes.openAlone('home_page')
    if (next.kind === 'TransactionCreateFailed' || next.kind === 'TransactionUpdateFailed') {
      showSnackBar(messageOf(next))
      check()
    }
  })
  const form: EntryForm = {
    draft,
    change: part => setDraft(draft => ({ ...draft, ...part })),
    state,
    amountField: useRef(null),
    screen,
  }
  return {
    form,
    /** Tells what is missing. */
    isComplete(): boolean {
      if (state.kind !== 'TransactionInvalid') return state.kind === 'TransactionValid'
      showSnackBar(state.message)
      form.amountField.current!.focus()
      return false
    },
    create() {
      hideSnackBar()
      transactions.add({ kind: 'CreateTransaction', request })
    },
    update(entry: LedgerEntry) {
      hideSnackBar()
      transactions.add({ kind: 'UpdateTransaction', request: updateRequestOf(draft, entry) })
    },
  }
}

/** An entry that got no answer may be in the khata: the owner must not add it twice. */
function messageOf({ kind, error }: Extract<TransactionState, { error: unknown }>): string {
  if (kind === 'TransactionUpdateFailed') return 'something went wrong!'
  return isUnanswered(error)
    ? 'No answer. The entry may have been saved: look at your khata before you add it again.'
    : 'An Error Occured'
}
