import { type RefObject, useEffect, useRef, useState } from 'react'
import { formatAmountWithCommas } from '../../core/formats'
import { useOnTop } from '../../toolkit/navigator'
import { useHolderListener, useHolderState, useOwn } from '../../toolkit/scope'
import { failureText } from '../../widgets/LoadView'
import { hideSnackBar, showSnackBar } from '../../widgets/snackBar'
import type { LedgerEntry } from '../api/entries'
import type { LedgerScreen } from '../ledgerAnalytics'
import { useLedgerRoutes } from '../routes'
import { createRequestOf, type EntryDraft, updateRequestOf } from './entryDraft'
import { mayBeInKhata, TransactionController, type TransactionState } from './transactionController'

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
  /** The new entry is in the khata, or may be. */
  onAdded?: () => void
}

/** Each change is checked. The page closes once what it holds is saved. */
export function useEntryForm({ screen, open, proposal, onAdded }: EntryFormOptions) {
  const routes = useLedgerRoutes()
  const transactions = useOwn(() => new TransactionController())
  const state = useHolderState(transactions)
  const [draft, setDraft] = useState(open)
  const isOnTop = useOnTop()
  const request = createRequestOf(draft, proposal)
  const [sent, setSent] = useState(request)
  const check = () => transactions.add({ kind: 'ValidateTransaction', request })
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each change of the draft
  useEffect(check, [draft])

  useHolderListener(transactions, next => {
    if (mayBeInKhata(next)) return onAdded?.()
    if (next.kind === 'TransactionCreated') {
      onAdded?.()
      routes.replace('entry_saved_screen')
    }
    if (next.kind === 'TransactionUpdated') {
      const holdsSent = JSON.stringify(request) === JSON.stringify(sent)
      if (isOnTop && holdsSent) return void routes.openAlone('home_page')
      // The answer is late, and he has gone on.
      showSnackBar(`The entry is saved with ₹${formatAmountWithCommas(Number(sent.amount))}`)
      check()
    }
    if (next.kind === 'TransactionCreateFailed') {
      showSnackBar(failureText(next.error, 'An Error Occured'))
      check()
    }
    if (next.kind === 'TransactionUpdateFailed') {
      showSnackBar(failureText(next.error, 'something went wrong!'))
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
      setSent(request)
      transactions.add({ kind: 'UpdateTransaction', request: updateRequestOf(draft, entry) })
    },
  }
}
