/*
 * Draws the progress of all stories from the tray's state. `fillOf` works out where a segment
 * stands and, if it is running, how long it still needs; the segment then leaves the movement to a
 * browser animation, so no render is needed for each step.
 */
import { useLayoutEffect, useRef } from 'react'
import type { StoryTrayState } from './storyTrayController'

type StoryProgressRowProps = { stories: number; state: StoryTrayState }

/** One segment for each story; that of the current one fills with its time. */
export function StoryProgressRow({ stories, state }: StoryProgressRowProps) {
  const { index } = state
  return (
    <div
      role="progressbar"
      aria-label="Stories"
      aria-valuemax={stories}
      aria-valuenow={index + 1}
      aria-valuetext={`Story ${index + 1} of ${stories}`}
      className="flex grow gap-6"
    >
      {[...Array(stories).keys()].map(place => (
        <StoryProgressSegment key={place} {...fillOf(place, state)} />
      ))}
    </div>
  )
}

type Fill = {
  /** From 0 to 1. */
  from: number
  /** How long it takes to fill up; it stands still without. */
  seconds?: number
}

function fillOf(place: number, state: StoryTrayState): Fill {
  // With the second of three stories current, the first segment is full and the third empty.
  if (place !== state.index) return { from: place < state.index ? 1 : 0 }
  if (state.kind === 'StoryLoading') return { from: 0 }
  return {
    from: state.progress,
    seconds: state.kind === 'StoryRunning' ? state.remaining : undefined,
  }
}

function StoryProgressSegment({ from, seconds }: Fill) {
  const bar = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    if (seconds === undefined) return
    // At 0.25 with 6 seconds left, the bar grows from a quarter to its full width in 6000 ms.
    const start = { transform: `scaleX(${from})` }
    const run = bar.current!.animate([start, { transform: 'none' }], {
      duration: seconds * 1000,
      fill: 'forwards',
    })
    // Cancelling also lifts the end position held by 'forwards', so a paused bar returns to the
    // inline style, which has the tray's progress.
    return () => run.cancel()
  }, [from, seconds])
  return (
    <div className="h-2 grow overflow-hidden rounded-3 bg-[#aeaeae]">
      <div
        ref={bar}
        className="h-full origin-left bg-brand"
        style={{ transform: `scaleX(${from})` }}
      />
    </div>
  )
}
