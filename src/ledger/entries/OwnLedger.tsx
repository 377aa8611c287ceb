import { ChevronDown, ChevronUp } from 'lucide-react'
import { useRef, useState, useSyncExternalStore } from 'react'
import { SlidingPanel } from '../../widgets/SlidingPanel'
import { SlidingPanelController } from '../../widgets/slidingPanelController'
import { useSize } from '../../widgets/useSize'
import type { LedgerVehicle } from '../api/entries'
import { LedgerEvents } from '../ledgerAnalytics'
import { AddEntryButton } from './AddEntryButton'
import { EntryList } from './EntryList'
import { LedgerFilterPanel } from './LedgerFilterPanel'
import { rangeName } from './rangeNames'
import { SummaryHeader } from './SummaryHeader'
import type { useOwnLedger } from './useOwnLedger'
import { VehicleChooser } from './VehicleChooser'

/** What stays in sight of the totals when the list is drawn up over them. */
const TOP = 48
/** Room for the button at the bottom, so that it covers no choice and no message. */
const ADD_BUTTON = 72

/** The totals, and the list of entries in a panel over them. */
export function OwnLedger({ ledger }: { ledger: ReturnType<typeof useOwnLedger> }) {
  const { range, vehicle, filter, totals, summary, entries, reload, show } = ledger
  const [panel] = useState(() => new SlidingPanelController())
  const isOpen = useSyncExternalStore(panel.subscribe, () => panel.position > 0.5)
  const [page, { height: pageHeight }] = useSize()
  const [header, { height: headerHeight }] = useSize()
  const [filterPanel, { height: filterHeight }] = useSize()
  const [message, { height: messageHeight }] = useSize()
  const closedHeight = Math.max(
    filterHeight + messageHeight + ADD_BUTTON,
    pageHeight - headerHeight,
  )
  const list = useRef<HTMLDivElement>(null)
  const scrolled = useRef(0)

  function chooseVehicle(next: LedgerVehicle | null) {
    LedgerEvents.vehicleSelect('expense_summary', next?.vehicle_no, next?.vehicle_id)
    if (next?.vehicle_id !== vehicle?.vehicle_id) show({ vehicle: next })
  }
  /** Tells of each tenth pixel. */
  function trackScroll() {
    if (!list.current) return // the last scroll is told after the page has gone
    const bar = list.current.previousElementSibling!
    const { top } = list.current.getBoundingClientRect()
    const offset = Math.ceil(bar.getBoundingClientRect().bottom - top)
    if (offset !== scrolled.current && offset % 10 === 0) LedgerEvents.scroll()
    scrolled.current = offset
  }
  function toggle() {
    if (isOpen) return void panel.close()
    void panel.open()
    LedgerEvents.expand()
  }
  return (
    <div ref={page} className="isolate h-full" onScrollCapture={trackScroll}>
      <SlidingPanel
        controller={panel}
        collapsedHeight={closedHeight}
        openHeight={pageHeight - TOP}
        body={
          <div
            className="overflow-y-auto overscroll-contain"
            style={{ height: pageHeight - closedHeight }}
          >
            <div ref={header}>
              <SummaryHeader
                rangeName={rangeName(range)}
                totals={totals}
                summary={summary}
                onRetry={reload}
              >
                <VehicleChooser
                  title="Vehicle"
                  look="asList"
                  screen="expense_summary"
                  chosen={vehicle}
                  onChosen={chooseVehicle}
                />
              </SummaryHeader>
            </div>
          </div>
        }
      >
        <div ref={filterPanel} className="sticky top-0 z-2 rounded-t-12 bg-white">
          <button
            type="button"
            aria-label={isOpen ? 'Show less entries' : 'Show more entries'}
            className="mx-auto flex h-28 w-full items-center justify-center"
            onClick={toggle}
          >
            {isOpen ? <ChevronDown size={20} /> : <ChevronUp size={20} />}
          </button>
          <LedgerFilterPanel
            filter={filter}
            summary={summary}
            onChanged={filter => show({ filter })}
          />
        </div>
        <div ref={list}>
          {/* Heights are rounded: a pixel higher, no name covers the card below it. */}
          <EntryList
            entries={entries}
            panel={panel}
            top={filterHeight - 1}
            message={message}
            onRetry={reload}
          />
        </div>
      </SlidingPanel>
      <AddEntryButton />
    </div>
  )
}
