import { Pause, Play } from 'lucide-react'
import { useEffect, useEffectEvent, useRef } from 'react'
import { onForegroundChange } from '../../../platform/foreground'
import { watchFingers } from '../../../platform/map/fingers'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { SliderDotThumb } from '../../../widgets/painters'
import { Slider } from '../../../widgets/Slider'
import { playbackEvents } from '../historyEvents'
import { placesOf } from '../historyMapObjects'
import { PlaybackController, STEP_MS } from './playbackController'
import { PlayRouteController } from './playRouteController'

/** Plays, pauses, and goes to any point of the way. */
export function PlaybackBar() {
  const playback = useHolder(PlaybackController)
  const { playing, position } = useHolderState(playback)
  const state = useHolderState(useHolder(PlayRouteController))
  const route = state.kind === 'PlayRouteLoaded' ? state.data : undefined
  const last = route ? route.path.positions.length - 1 : -1
  const left = remainingTime(last - position)
  const way = useRef<HTMLDivElement>(null)
  const hold = useEffectEvent((held: boolean) => playback.add({ kind: 'Held', held }))
  useEffect(() => watchFingers(way.current!, held => hold(held)), [])
  useEffect(() => onForegroundChange(inForeground => hold(!inForeground)), [])
  const goTo = (next: number) => playback.add({ kind: 'PositionChosen', position: next })
  return (
    <div className="relative flex min-h-64 items-center gap-12 px-12 shadow-bar">
      <button
        type="button"
        aria-label={playing ? 'Pause' : 'Play'}
        disabled={last < 0}
        className="flex size-44 shrink-0 items-center justify-center rounded-full bg-brand text-white disabled:bg-faint"
        onClick={() => {
          playback.add({ kind: 'PlayPauseTapped' })
          playing ? playbackEvents.paused() : playbackEvents.played()
        }}
      >
        {playing ? <Pause fill="currentColor" size={22} /> : <Play fill="currentColor" size={22} />}
      </button>
      <div ref={way} className="grow">
        {route && last < 0 ? (
          <p role="status" className="medium-14 text-balance">
            {placesOf(route.stops).length > 0
              ? 'Only the stops of this time are known'
              : 'No route in this time'}
          </p>
        ) : (
          <Slider
            label="Point of the way"
            min={0}
            max={Math.max(last, 1)}
            step={1}
            value={Math.min(position, Math.max(last, 0))}
            className="text-dim"
            handle={<SliderDotThumb className="bg-dim" />}
            onMove={next => {
              playbackEvents.moved()
              goTo(next)
            }}
            onRelease={goTo} // at the start, too, where the handle lies after the end
          />
        )}
      </div>
      <span className="medium-14 min-w-44 shrink-0 text-right tabular-nums">{left}</span>
    </div>
  )
}

/** How long so many steps take at 1x: "03:27". */
function remainingTime(steps: number): string {
  const seconds = Math.floor((Math.max(steps, 0) * STEP_MS) / 1000)
  return [Math.floor(seconds / 60), seconds % 60]
    .map(part => String(part).padStart(2, '0'))
    .join(':')
}
