import { Map as MapIcon } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { PerformancePageRecords } from '../../core/performanceTraces'
import type { LatLng } from '../../platform/map/mapObjects'
import { useBackKey, useNavigator, usePage } from '../../toolkit/navigator'
import { useHolder } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { AppButton } from '../../widgets/AppButton'
import { showCoachMarks } from '../../widgets/coachMarks'
import { MapLayout } from '../../widgets/MapLayout'
import { PageFrame } from '../../widgets/PageFrame'
import { SlidingPanel } from '../../widgets/SlidingPanel'
import { SlidingPanelController } from '../../widgets/slidingPanelController'
import { useScreenHeight } from '../../widgets/useScreenHeight'
import { useSize } from '../../widgets/useSize'
import { launchContext } from '../launchContext'
import { PlayRouteButton, PlayRouteExpandingButton } from '../live/menus/PlayRouteButton'
import { useTrackingRoutes } from '../routes'
import { ScreenMemory } from '../screenMemory'
import { HistoryMap } from './HistoryMap'
import { historyEvents } from './historyEvents'
import { ItineraryPanel } from './ItineraryPanel'
import { MapUnavailable } from './MapUnavailable'
import { RangeChips } from './RangeChips'
import { type ShownDays, useShownDays } from './useShownDays'
import { VehicleHistoryController } from './vehicleHistoryController'
import { useWarningBanner } from './WarningBanner'

/** Pixels of the screen that stay above the open panel. */
const MAP_ROOM = 200
const PEEK_ROOM = 400
const PEEK_MS = 1700
/** Of the screen, that the closed panel leaves to the words in place of a map. */
const NOTICE_ROOM = 290

/** Where the truck has been: on a map, and as a list of stops and drives. */
export function VehicleHistoryScreen() {
  const history = useHolder(VehicleHistoryController)
  const page = usePage()
  const [panel] = useState(() => new SlidingPanelController())
  const [isFull, setFull] = useState(false)
  const [place, setPlace] = useState<LatLng>()
  const days = useShownDays(isOnMap => {
    setFull(!isOnMap && panel.isPanelOpen)
    setPlace(undefined)
  })
  const warning = useWarningBanner()
  const peek = usePeek(panel)
  const calendarChip = useRef<HTMLButtonElement>(null)
  const hintsOver = useFirstHint(calendarChip)
  const screenHeight = useScreenHeight()
  const [noticeBox, { height: noticeHeight }] = useSize()

  useOpened(() => {
    PerformancePageRecords.stop('gps_route_itinerary_flutter_f1')
    days.load()
    historyEvents.opened()
  })
  const leave = () => {
    history.add({ kind: 'ResetHistory' })
    page.close()
  }
  useBackKey(leave)

  const chips = (
    <RangeChips
      selected={days.chip}
      caption={days.caption}
      calendarChip={calendarChip}
      onQuickRange={(range, label) =>
        days.chooseQuickRange(range, range === 'TODAY' && !isFull ? 'today' : label)
      }
      onCalendar={() => {
        setPlace(undefined)
        days.openCalendar()
      }}
    />
  )
  const header = (
    <>
      {warning}
      {!isFull && chips}
    </>
  )
  const room = isFull || !days.isOnMap ? 0 : peek.isOpen ? PEEK_ROOM : MAP_ROOM
  const closedHeight = Math.max(145, Math.min(noticeHeight, screenHeight - room))
  return (
    <PageFrame
      appBar={
        <AppBar
          title={launchContext().vNo}
          onBack={() => {
            historyEvents.back()
            history.add({ kind: 'StopPolling' })
            leave()
          }}
        />
      }
    >
      <SlidingPanel
        controller={panel}
        initialState={peek.isOpen ? 'OPEN' : 'CLOSED'}
        openHeight={screenHeight - room}
        collapsedHeight={days.isOnMap ? closedHeight : Math.min(450, screenHeight - NOTICE_ROOM)}
        onOpened={() => {
          historyEvents.itineraryOpened()
          if (!days.isOnMap) setFull(true)
        }}
        onScrolled={() => {
          peek.end()
          setFull(true)
        }}
        onClosed={() => {
          peek.end()
          setFull(false)
        }}
        cornerRadius={isFull ? 0 : 12}
        footer={isFull && <BackToMap onTap={() => void panel.close()} />}
        body={
          days.isOnMap ? (
            <HistoryMap
              header={header}
              playButton={
                <PlayRoute days={days} expands={hintsOver} onPlay={() => setPlace(undefined)} />
              }
              hasTruck={days.window.to > new Date()}
              place={place}
              onPlace={setPlace}
            />
          ) : (
            <MapLayout header={header}>
              <div className="absolute inset-0 bg-black/70 pt-76">
                <MapUnavailable />
              </div>
            </MapLayout>
          )
        }
      >
        <ItineraryPanel
          days={days}
          panel={panel}
          fullHeader={isFull && chips}
          noticeBox={noticeBox}
          onOpen={() => {
            peek.end()
            void panel.open()
          }}
        />
      </SlidingPanel>
    </PageFrame>
  )
}

/** On his first visits the owner sees that the panel holds more. */
function usePeek(panel: SlidingPanelController) {
  const memory = useHolder(ScreenMemory)
  const [isOpen, setOpen] = useState(memory.state.playRouteOpenCount > 0)
  useOpened(() => {
    const { playRouteOpenCount } = memory.state
    if (isOpen) memory.add({ playRouteOpenCount: playRouteOpenCount - 1 })
  })
  useEffect(() => {
    if (!isOpen) return
    const closing = setTimeout(() => void panel.close(), PEEK_MS)
    return () => clearTimeout(closing)
  }, [panel, isOpen])
  return { isOpen, end: () => setOpen(false) }
}

/** Points out to a new owner that he can choose other days. Tells when he has read it. */
function useFirstHint(calendarChip: React.RefObject<HTMLElement | null>): boolean {
  const navigator = useNavigator()
  const { isFirstTime } = launchContext()
  const [isOver, setOver] = useState(!isFirstTime)
  useOpened(() => {
    if (!isFirstTime) return
    const bubble = 'Use this filter to select \n a custom time duration'
    void showCoachMarks(navigator, [{ target: calendarChip, bubble }]).then(() => setOver(true))
  })
  return isOver
}

function PlayRoute({
  days,
  expands,
  onPlay,
}: {
  days: ShownDays
  expands: boolean
  onPlay: () => void
}) {
  const { open } = useTrackingRoutes()
  return (
    <AppButton
      aria-label="Play Route"
      className="rounded-full"
      onTap={() => {
        PerformancePageRecords.start('gps_route_play_flutter_f2')
        historyEvents.playRoute()
        onPlay()
        open('playroute', { window: days.window, onRangePicked: days.chooseRange })
      }}
    >
      {expands ? <PlayRouteExpandingButton /> : <PlayRouteButton />}
    </AppButton>
  )
}

function BackToMap({ onTap }: { onTap: () => void }) {
  return (
    <div className="pointer-events-none flex justify-end p-16">
      <AppButton
        label="Back to map"
        leading={<MapIcon size={18} aria-hidden />}
        className="medium-14 pointer-events-auto min-h-44 rounded-full bg-brand px-16 shadow-floating"
        onTap={() => {
          historyEvents.backToMap()
          onTap()
        }}
      />
    </div>
  )
}
