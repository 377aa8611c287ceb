import { useState } from 'react'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { playbackEvents } from '../historyEvents'
import { PlaybackController, playbackSpeeds } from './playbackController'

/** Shows how fast the way plays; a tap offers the other speeds. */
export function SpeedSelector() {
  const playback = useHolder(PlaybackController)
  const { speed } = useHolderState(playback, (next, previous) => next.speed !== previous.speed)
  const [isOpen, setOpen] = useState(false)
  return (
    <div
      className={`floating w-44 overflow-hidden rounded-8 transition-[height] duration-200 ${isOpen ? 'h-176' : 'h-44'}`}
    >
      {isOpen ? (
        playbackSpeeds.map(times => (
          <button
            key={times}
            type="button"
            aria-pressed={times === speed}
            className="medium-14 block h-44 w-full aria-pressed:bg-brand-soft aria-pressed:text-brand"
            onClick={() => {
              playbackEvents.speedChosen(times)
              playback.add({ kind: 'SpeedChosen', speed: times })
              setOpen(false)
            }}
          >
            {times}x
          </button>
        ))
      ) : (
        <button
          type="button"
          aria-label={`Speed ${speed}x`}
          className="flex size-44 flex-col items-center justify-center leading-none"
          onClick={() => setOpen(true)}
        >
          <span className="medium-14 leading-none">{speed}x</span>
          <span className="text-[10px] text-dim">speed</span>
        </button>
      )}
    </div>
  )
}
