import { type Ref, useState } from 'react'
import { flushSync } from 'react-dom'
import { useNavigator } from '../../toolkit/navigator'
import { ApiPagedList } from '../../widgets/ApiPagedList'
import { failureText } from '../../widgets/LoadView'
import { PullToRefresh } from '../../widgets/PullToRefresh'
import type { PagingController } from '../../widgets/pagingController'
import { Spinner } from '../../widgets/Spinner'
import type { SlidingPanelController } from '../../widgets/slidingPanelController'
import type { LedgerEntry } from '../api/entries'
import { LedgerEvents } from '../ledgerAnalytics'
import { EntriesOfDay } from './EntriesOfDay'
import { EntryDeleteDialog } from './EntryDeleteDialog'
import { ExpandableEntryCard } from './ExpandableEntryCard'

type EntryListProps = {
  entries: PagingController<LedgerEntry>
  /** What it scrolls in. */
  panel: SlidingPanelController
  /** Where the name of a day comes to rest while its entries scroll below it. */
  top: number
  /** Gets what stands here instead of entries, which must not be covered. */
  message: Ref<HTMLDivElement>
  onRetry: () => void
}

/** The entries day by day. One of them can be open. */
export function EntryList({ entries, panel, top, message, onRetry }: EntryListProps) {
  const navigator = useNavigator()
  const [openId, setOpenId] = useState<number | null>(null)

  /** One above it may close, and the tapped entry stays under the finger all the same. */
  function toggle(id: number | null, row: HTMLElement) {
    const { top } = row.getBoundingClientRect()
    flushSync(() => setOpenId(id === openId ? null : id))
    panel.keepInSight(row.getBoundingClientRect().top - top)
  }
  async function confirmDelete(entry: LedgerEntry) {
    const view = <EntryDeleteDialog entry={entry} />
    const isDeleted = await navigator.push<boolean>({ sheet: true, view }).result
    LedgerEvents.entryDelete(isDeleted === true)
    if (isDeleted) void entries.remove(entry.id!)
    setOpenId(null)
  }
  return (
    <PullToRefresh onRefresh={entries.refresh}>
      <ApiPagedList
        controller={entries}
        hasStickyHeadings
        className="px-16 pb-80"
        // Where the first day will stand, clear of the button of the page.
        loading={<Spinner className="mt-4 size-36 text-brand" />}
        failed={failure => (
          <div
            ref={message}
            className="medium-14 flex flex-wrap items-center justify-center text-center"
          >
            {failureText(failure)}
            <button type="button" className="min-h-44 px-16 text-brand" onClick={onRetry}>
              Retry
            </button>
          </div>
        )}
        empty={
          <p ref={message} role="status" className="medium-14 text-center text-muted">
            <span className="medium-16 mb-4 block">No Entries</span>
            Tap on ADD ENTRY below to
            <br />
            add any expense or income,
          </p>
        }
        // The first entry of a day draws all of it.
        row={({ date }, i) =>
          date !== entries.shown.rows[i - 1]?.date && (
            <EntriesOfDay entries={entries} first={i} openId={openId} top={top}>
              {entry => (
                <ExpandableEntryCard
                  key={entry.id}
                  entry={entry}
                  isOpen={entry.id !== null && entry.id === openId}
                  onTap={row => {
                    LedgerEvents.entryClick(entry)
                    toggle(entry.id, row)
                  }}
                  onDelete={() => void confirmDelete(entry)}
                />
              )}
            </EntriesOfDay>
          )
        }
      />
    </PullToRefresh>
  )
}
