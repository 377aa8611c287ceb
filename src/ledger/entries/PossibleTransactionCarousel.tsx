import { useEffect, useRef, useState } from 'react'
import { useNavigator, useOnTop, usePage } from '../../toolkit/navigator'
import { loads } from '../../toolkit/requestHolder'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { Carousel } from '../../widgets/carousel/Carousel'
import { hideSnackBar, showSnackBar } from '../../widgets/snackBar'
import {
  DisablePossibleTransactionApi,
  type LedgerEntry,
  PossibleTransactionApi,
} from '../api/entries'
import { LedgerEvents } from '../ledgerAnalytics'
import { useLedgerRoutes } from '../routes'
import { ProposalCard } from './ProposalCard'

export class PossibleTransactionsController extends loads(
  'PossibleTransactions',
  PossibleTransactionApi.fetchPossibleTransactions,
) {}

const failed = () => showSnackBar('some error on possible card')

/** Offers what the service has noticed, as soon as nothing else lies over the page. */
export function useProposals(): void {
  const navigator = useNavigator()
  const controller = useHolder(PossibleTransactionsController)
  const state = useHolderState(controller)
  const isOnTop = useOnTop()
  const isOffered = useRef(false)
  useOpened(() => controller.send(undefined))
  useHolderListener(controller, next => next.kind === 'PossibleTransactionsFailed' && failed())
  useEffect(() => {
    if (isOffered.current || !isOnTop) return
    if (state.kind !== 'PossibleTransactionsLoaded' || state.data.length === 0) return
    isOffered.current = true
    const view = <PossibleTransactionCarousel proposals={state.data} />
    navigator.push({ sheet: true, view })
  }, [state, isOnTop])
}

/** One card at a time: to be corrected and added, or to be closed for good. */
function PossibleTransactionCarousel({ proposals }: { proposals: LedgerEntry[] }) {
  const page = usePage()
  const { open } = useLedgerRoutes()
  const [entries, setEntries] = useState(proposals)
  const [shown, setShown] = useState(0)

  function remove(entry: LedgerEntry) {
    const left = entries.filter(other => other !== entry)
    setEntries(left)
    setShown(Math.min(shown, left.length - 1))
    if (left.length === 0) page.close()
  }
  function edit(entry: LedgerEntry) {
    const kind = kindOf(entry)
    if (kind) LedgerEvents.proposal('trigger_edit', entry, kind)
    hideSnackBar()
    open('expense_entry_screen', { entry, onAdded: () => remove(entry) })
  }
  function disable(entry: LedgerEntry) {
    const kind = kindOf(entry)
    if (kind) LedgerEvents.proposal('trigger_close', entry, kind.toLowerCase())
    DisablePossibleTransactionApi.disablePossibleTransaction(entry.id).catch(failed)
    remove(entry)
  }
  return (
    <div className="absolute inset-0">
      <button
        type="button"
        aria-label="Close"
        className="absolute inset-0 bg-linear-to-t from-black/87 via-black/54 to-white/12"
        onClick={() => page.close()}
      />
      <div className="absolute inset-x-0 bottom-[calc(75px+env(safe-area-inset-bottom))]">
        <Carousel
          label="Possible entries"
          arrows
          index={shown}
          onSlide={next => {
            setShown(next)
            LedgerEvents.proposal('trigger_swipe', entries[next]!)
          }}
        >
          {entries.map(entry => (
            <ProposalCard
              key={entry.id}
              entry={entry}
              onEdit={() => edit(entry)}
              onClose={() => disable(entry)}
            />
          ))}
        </Carousel>
      </div>
    </div>
  )
}

const kindOf = ({ category, type }: LedgerEntry) =>
  category === 'Income' ? 'trip_income' : category === 'Expense' && (type ?? 'driver_kisht')
