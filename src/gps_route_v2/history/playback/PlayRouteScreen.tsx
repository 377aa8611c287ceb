import { ArrowLeft } from 'lucide-react'
import { useState } from 'react'
import { PerformancePageRecords } from '../../../core/performanceTraces'
import { useNavigator, usePage } from '../../../toolkit/navigator'
import { Provide, useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import { PageFrame } from '../../../widgets/PageFrame'
import { playbackEvents } from '../historyEvents'
import { openRangeCalendar } from '../openRangeCalendar'
import { RangeChips } from '../RangeChips'
import {
  captionOf,
  isMapAvailable,
  type QuickRange,
  quickWindow,
  secondsOf,
  type TrackWindow,
} from '../trackWindow'
import { OldDaysCover } from './OldDaysCover'
import { PlaybackBar } from './PlaybackBar'
import { PlaybackMap, type TappedPlace } from './PlaybackMap'
import { PlaybackController } from './playbackController'
import type { PlayRouteArgs } from './playRouteArgs'
import { PlayRouteController } from './playRouteController'

/** Plays back where the truck has been, today or on the days given. */
export function PlayRouteScreen(args: Partial<PlayRouteArgs>) {
  return (
    <Provide
      holders={[
        [PlayRouteController, () => new PlayRouteController()],
        [PlaybackController, () => new PlaybackController()],
      ]}
    >
      <PlayRoute {...args} />
    </Provide>
  )
}

function PlayRoute({ window, onRangePicked }: Partial<PlayRouteArgs>) {
  const page = usePage()
  const days = usePlayedDays(window)
  const { refused } = days
  const [tapped, setTapped] = useState<TappedPlace>()
  useOpened(() => {
    PerformancePageRecords.stop('gps_route_play_flutter_f2')
    days.load()
    playbackEvents.opened()
  })
  const topBar = (
    <div className="flex items-center pl-4">
      <button
        type="button"
        aria-label="Back"
        className="flex size-44 shrink-0 items-center justify-center"
        onClick={() => {
          playbackEvents.back()
          page.close()
        }}
      >
        <span className="floating flex size-36 items-center justify-center rounded-full">
          <ArrowLeft size={20} />
        </span>
      </button>
      <RangeChips
        selected={refused ? 'DATE_RANGE' : days.loaded.kind}
        caption={days.caption}
        onQuickRange={days.chooseQuickRange}
        onCalendar={() => {
          setTapped(undefined)
          days.openCalendar()
        }}
      />
    </div>
  )
  return (
    <>
      <div inert={refused !== undefined}>
        <PageFrame footer={<PlaybackBar />}>
          <PlaybackMap
            header={topBar}
            tapped={tapped}
            onTapped={setTapped}
            onRetry={() => days.load()}
          />
        </PageFrame>
      </div>
      {refused && (
        <OldDaysCover
          onClose={days.leaveRefused}
          onItinerary={
            onRangePicked &&
            (() => {
              playbackEvents.itineraryInstead()
              onRangePicked(refused)
              page.close()
            })
          }
        />
      )}
    </>
  )
}

/** The days that play, and those that the owner has chosen although they can't. */
function usePlayedDays(first?: TrackWindow) {
  const navigator = useNavigator()
  const route = useHolder(PlayRouteController)
  const playback = useHolder(PlaybackController)
  const { kind: loading } = useHolderState(route)
  const [loaded, setLoaded] = useState(() => first ?? quickWindow('TODAY'))
  const [refused, setRefused] = useState<TrackWindow>()
  const [caption, setCaption] = useState(() => captionOf(loaded))

  const load = (next = loaded, nextCaption = captionOf(next)) => {
    setLoaded(next)
    setRefused(undefined)
    setCaption(nextCaption)
    route.send(secondsOf(next))
  }
  return {
    loaded,
    refused,
    caption,
    load,
    chooseQuickRange(kind: QuickRange, label: string) {
      if (kind === loaded.kind && loading !== 'PlayRouteLoaded') return
      playbackEvents.chosen(kind === 'TODAY' ? 'today' : label)
      load(quickWindow(kind))
      playbackEvents.shown(true)
    },
    openCalendar() {
      openRangeCalendar(navigator, 'play_route', (picked, today) => {
        const isPlayable = isMapAvailable(picked, today)
        playbackEvents.shown(isPlayable)
        if (isPlayable) {
          load(picked)
          return playbackEvents.chosen(captionOf(picked))
        }
        route.reset()
        playback.add({ kind: 'RouteChanged', points: 0 })
        setRefused(picked)
        setCaption(captionOf(picked))
      })
    },
    leaveRefused() {
      playbackEvents.oldWindowClosed()
      load(loaded, loaded.kind === 'DATE_RANGE' ? undefined : 'Date Range')
    },
  }
}
