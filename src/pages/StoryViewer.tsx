/*
 * Draws the current story of the tray controller and turns touches into events for it. The
 * controller's state decides what is on the card: a spinner while a story loads, then its media
 * and the button that leads on. Pauses carry a reason, and the story runs only once no reason is
 * left, so a return to the app can't start a video that is still loading.
 */
import { type PointerEvent, useEffect, useRef } from 'react'
import { sendActionResponse } from '../core/hostRequest'
import { useHolderListener, useHolderState, useOwn } from '../toolkit/scope'
import { AppButton } from '../widgets/AppButton'
import { failureText } from '../widgets/LoadView'
import { Spinner } from '../widgets/Spinner'
import { ToastService } from '../widgets/toastService'
import { useInFront } from '../widgets/useWhileInSight'
import { AwarenessRedirectionController } from './awarenessRedirectionController'
import { elementOf } from './bannerPage'
import { StoryMediaView } from './StoryMediaView'
import { mediaOf } from './storyMedia'
import type { StoryTrayController } from './storyTrayController'

/** The current story on its card: a tap on one half leads back, on the other one on. */
export function StoryViewer({ tray }: { tray: StoryTrayController }) {
  // Kept here and not in StoryAction, which leaves the card whenever a story loads.
  const redirection = useOwn(() => new AwarenessRedirectionController())
  const state = useHolderState(tray)
  // While a story loads, only the way back can be tapped; the right half and the button wait until
  // the state changes.
  const isLoading = state.kind === 'StoryLoading'
  useRestWhileAway(tray)
  return (
    <div className="@container-size flex grow items-center justify-center">
      <div className="relative aspect-9/16 w-[min(100cqw,56.25cqh)] overflow-hidden rounded-12">
        {isLoading ? (
          <div className="flex h-full items-center justify-center">
            <Spinner />
          </div>
        ) : (
          <StoryMediaView key={state.index} tray={tray} state={state} />
        )}
        <StoryHalf tray={tray} side="left" />
        {!isLoading && <StoryHalf tray={tray} side="right" />}
        {!isLoading && <StoryAction tray={tray} redirection={redirection} />}
      </div>
    </div>
  )
}

/** Back in the app, the owner wants to go on, whatever he had stopped the story for. */
function useRestWhileAway(tray: StoryTrayController) {
  const isHere = useInFront()
  useEffect(() => {
    if (!isHere) return tray.add({ kind: 'PauseStory', reason: 'away' })
    // Following the button leaves an 'owner' pause behind, so both reasons are lifted. A reason
    // that isn't held changes nothing, as when this first runs.
    tray.add({ kind: 'ResumeStory', reason: 'owner' })
    tray.add({ kind: 'ResumeStory', reason: 'away' })
  }, [isHere, tray])
}

const halves = {
  left: { label: 'Previous story', event: 'PreviousStory', place: 'left-0' },
  right: { label: 'Next story', event: 'NextStory', place: 'right-0' },
} as const

/** Longer than a tap: the owner holds a video to look at it. */
const HOLD_MS = 300

/** Half of the card. */
function StoryHalf({ tray, side }: { tray: StoryTrayController; side: keyof typeof halves }) {
  const pressedAt = useRef(0)
  const { label, event, place } = halves[side]
  const letGo = () => tray.add({ kind: 'ResumeStory', reason: 'owner' })
  return (
    <button
      type="button"
      aria-label={label}
      className={`absolute inset-y-0 w-1/2 touch-none ${place}`}
      onPointerDown={({ timeStamp }: PointerEvent) => {
        pressedAt.current = timeStamp
        // A held picture goes on running; its release then finds no pause to lift.
        if (mediaOf(tray.story).kind === 'video') tray.add({ kind: 'PauseStory', reason: 'owner' })
      }}
      onPointerUp={letGo}
      onPointerCancel={letGo}
      onClick={({ timeStamp, detail }) => {
        // A click by key has detail 0 and no press before it, so the time since pressedAt would
        // mean nothing.
        const isKey = detail === 0
        // Pressed at 1000 and let go at 1250, it is a tap; at 1400 it was a hold, and letGo has
        // already asked the story to go on. Exactly 300 still counts as a tap.
        if (!isKey && timeStamp - pressedAt.current > HOLD_MS) return
        // Reads the current story, so it comes before the event that moves to another.
        tray.trackClick(side, 'manual')
        // Before the first story and after the last one there is none to show, and the controller
        // stays where it is.
        tray.add({ kind: event })
      }}
    />
  )
}

type StoryActionProps = {
  tray: StoryTrayController
  redirection: AwarenessRedirectionController
}

/** The button of a story that leads somewhere: the service knows where, and the host takes the owner there. */
function StoryAction({ tray, redirection }: StoryActionProps) {
  const { kind } = useHolderState(redirection)
  useHolderListener(redirection, next => {
    if (next.kind === 'AwarenessRedirectionLoaded') {
      // The pause from `follow` stays in place here, while a failure lifts it at once, as the
      // owner is still at the story.
      void sendActionResponse(next.data.at, next.data.ad)
    } else if (next.kind === 'AwarenessRedirectionFailed') {
      tray.add({ kind: 'ResumeStory', reason: 'owner' })
      ToastService.show(failureText(next.error))
    }
  })
  const button = elementOf(tray.story, 'button')
  // The name is also what the service is asked with. The hooks stand above this return, since
  // their order must not change between renders.
  if (!button?.name) return null
  const follow = () => {
    tray.trackClick('CTA', 'manual')
    // Stops the clock before the request goes out, so that waiting for the answer costs the story
    // no time.
    tray.add({ kind: 'PauseStory', reason: 'owner' })
    redirection.send(button.name!)
  }
  return (
    <>
      <div className="absolute inset-x-12 bottom-25 flex justify-center">
        {/* 48.5 away from both sides, unless its words are long. */}
        <AppButton.filled
          label={button.name}
          onTap={follow}
          className="w-auto min-w-[calc(100%-73px)] wrap-anywhere"
        />
      </div>
      {kind === 'AwarenessRedirectionLoading' && (
        <div className="absolute inset-0 flex items-center justify-center bg-white/60">
          <Spinner />
        </div>
      )}
    </>
  )
}
