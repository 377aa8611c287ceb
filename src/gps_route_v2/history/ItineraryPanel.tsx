import { Download } from 'lucide-react'
import {
  memo,
  type ReactNode,
  type RefCallback,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { AppButton } from '../../widgets/AppButton'
import { EmptyView } from '../../widgets/EmptyView'
import { LoadView } from '../../widgets/LoadView'
import { NearScreen } from '../../widgets/NearScreen'
import type { SlidingPanelController } from '../../widgets/slidingPanelController'
import { Tabs } from '../../widgets/Tabs'
import { useSize } from '../../widgets/useSize'
import type { ItinerarySummary } from '../api/itinerary'
import { formatDuration, parseDurationSeconds } from './durations'
import { HistoryStopCard, type HistoryStopCardProps } from './HistoryStopCard'
import { historyEvents } from './historyEvents'
import { isStoppage } from './historyMapObjects'
import { openItineraryReport } from './itineraryReport'
import { RunStopChip } from './RunStopChip'
import type { ShownDays } from './useShownDays'
import { VehicleHistoryController } from './vehicleHistoryController'

/** Cards that are drawn together, once the owner comes near them. */
const BLOCK = 10
const CARD_HEIGHT = 108

type Tab = 'all' | 'stops'

/** What the truck did in the chosen days: the sums, then every stop and drive. */
export function ItineraryPanel({
  days,
  panel,
  onOpen,
  fullHeader,
  noticeBox,
}: {
  days: ShownDays
  panel: SlidingPanelController
  /** The owner wants to see more than the sums. */
  onOpen: () => void
  /** The panel covers the whole page, and with it what the map's header offers. */
  fullHeader: ReactNode
  /** Around what stands in for the list. The closed panel shows all of it. */
  noticeBox: RefCallback<HTMLElement>
}) {
  const state = useHolderState(useHolder(VehicleHistoryController))
  const [tab, setTab] = useState<Tab>('all')
  const [hintShown, setHintShown] = useState(false)
  const [head, { height }] = useSize()
  const choose = (next: Tab) => {
    if (next !== tab) panel.scrollToStart()
    setTab(next)
  }

  if (state.kind !== 'HistoryLoaded') {
    const failure = state.kind === 'HistoryFailed' ? state.error : undefined
    return (
      <div ref={noticeBox}>
        <DragHandle />
        {state.kind !== 'HistoryInitial' && (
          <LoadView failure={failure} onRetry={failure ? () => days.load() : undefined} />
        )}
      </div>
    )
  }
  const { itinerary } = state
  return (
    <div className="isolate" style={{ '--head': `${height}px` } as object}>
      <div ref={head} className="sticky top-0 z-1 rounded-t-12 bg-white">
        {fullHeader || (
          <>
            <DragHandle />
            <Sums
              itinerary={itinerary}
              tab={tab}
              onTap={next => {
                choose(next)
                onOpen()
              }}
            />
          </>
        )}
        <div className="flex min-h-48 items-center justify-between px-16">
          <h2 className="semiBold-16">Route history</h2>
          <AppButton
            label="Download"
            leading={<Download size={18} aria-hidden />}
            className="medium-14 min-h-44 gap-6 bg-page px-12 text-brand"
            onTap={() => {
              historyEvents.reportOpened()
              void openItineraryReport(days.window)
            }}
          />
        </div>
      </div>
      <Tabs
        label="What the list shows"
        className="sticky top-(--head) z-1 mx-16 bg-white"
        tabs={[
          { key: 'all', label: `All (${Math.trunc(itinerary.totalDistance ?? 0)}kms)` },
          { key: 'stops', label: `Stops (${itinerary.totalStoppage ?? 0})` },
        ]}
        selected={tab}
        onSelect={next => {
          historyEvents.tabChosen(next)
          choose(next)
        }}
      >
        <Itinerary
          itinerary={itinerary}
          tab={tab}
          panel={panel}
          hintShown={hintShown}
          onHint={setHintShown}
        />
      </Tabs>
    </div>
  )
}

const Itinerary = memo(function Itinerary({
  itinerary,
  tab,
  panel,
  ...hint
}: {
  itinerary: ItinerarySummary
  tab: Tab
  panel: SlidingPanelController
} & Pick<HistoryStopCardProps, 'hintShown' | 'onHint'>) {
  const entries = useMemo(() => {
    const all = itinerary.itineraries ?? []
    return tab === 'all' ? all : all.filter(isStoppage)
  }, [itinerary.itineraries, tab])
  const blocks = useMemo(() => inBlocks(entries), [entries])
  const list = useRef<HTMLDivElement>(null)
  const known = useRef(entries.length)
  const heightBefore = list.current?.offsetHeight ?? 0 // of what is still drawn
  // biome-ignore lint/correctness/useExhaustiveDependencies: only for a list that has changed
  useLayoutEffect(() => {
    // The truck has done more: the list has grown at its beginning.
    if (entries.length > known.current) panel.keepInSight(list.current!.offsetHeight - heightBefore)
    known.current = entries.length
  }, [entries])
  if (blocks.length === 0) {
    return (
      <div className="h-200">
        <EmptyView title={tab === 'all' ? 'No drives or stops in this time' : 'No stops yet'} />
      </div>
    )
  }
  return (
    <div
      ref={list}
      className="px-16 pt-16 pb-145 [&_button]:scroll-mt-[calc(var(--head)+64px)] [&_button]:scroll-mb-80"
    >
      {blocks.map((block, i) => (
        <NearScreen
          key={String(blocks.length - i)}
          room={i > 1 ? block.length * CARD_HEIGHT : undefined}
        >
          <ul>
            {block.map((entry, i) => (
              <HistoryStopCard key={String(block.length - i)} entry={entry} {...hint} />
            ))}
          </ul>
        </NearScreen>
      ))}
    </div>
  )
})

/** Counted from the oldest entry: a later one moves no other into the next block. */
function inBlocks<T>(entries: readonly T[]): T[][] {
  const blocks: T[][] = []
  for (let end = entries.length; end > 0; end -= BLOCK)
    blocks.unshift(entries.slice(Math.max(0, end - BLOCK), end))
  return blocks
}

function Sums({
  itinerary: { totalDistance, runningTime, noInfoTime, totalStoppage, stoppageTime },
  tab,
  onTap,
}: {
  itinerary: ItinerarySummary
  tab: Tab
  onTap: (tab: Tab) => void
}) {
  const seconds = parseDurationSeconds(noInfoTime ?? '') + parseDurationSeconds(runningTime ?? '')
  return (
    <div className="flex gap-12 px-16 pb-4">
      <RunStopChip
        kind="RUN"
        value={`${Math.trunc(totalDistance ?? 0)} KMS`}
        detail={formatDuration(seconds)}
        selected={tab === 'all'}
        onTap={() => onTap('all')}
      />
      <RunStopChip
        kind="STOP"
        value={`${totalStoppage ?? 0} Stops`}
        detail={stoppageTime ?? ''}
        selected={tab === 'stops'}
        onTap={() => onTap('stops')}
      />
    </div>
  )
}

const DragHandle = () => (
  <div className="flex justify-center pt-8 pb-10">
    <span className="h-3 w-50 rounded-4 bg-faint" />
  </div>
)
