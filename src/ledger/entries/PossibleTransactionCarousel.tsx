import { useState } from 'react'
import { usePage } from '../../toolkit/navigator'
import { Carousel } from '../../widgets/carousel/Carousel'
import { hideSnackBar, showSnackBar } from '../../widgets/snackBar'
import { DisablePossibleTransactionApi, type LedgerEntry } from '../api/entries'
import { LedgerEvents } from '../ledgerAnalytics'
import { useLedgerRoutes } from '../routes'
import { ProposalCard } from './ProposalCard'

/** One card at a time: to be corrected and added, or to be closed for good. */
export function PossibleTransactionCarousel({ proposals }: { proposals: LedgerEntry[] }) {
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
    DisablePossibleTransactionApi.disablePossibleTransaction(entry.id).catch(() => {
      showSnackBar('some error on possible card')
    })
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
            if (entries[next]) LedgerEvents.proposal('trigger_swipe', entries[next])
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
