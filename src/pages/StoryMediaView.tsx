/*
 * Shows the current story's media and, for a video, keeps the tray's clock in step with the
 * player. Data flows down as `playing` and the poster; the player's events flow back to the tray
 * as its duration, pauses, resumes and the call for the next story.
 */
import { useState } from 'react'
import { InlineVideo } from '../widgets/InlineVideo'
import { BrokenPicture } from '../widgets/RemoteImage'
import { Spinner } from '../widgets/Spinner'
import { mediaOf } from './storyMedia'
import type { StoryTrayController, StoryTrayState } from './storyTrayController'

type StoryMediaViewProps = {
  tray: StoryTrayController
  /**
   * Callers have to rule out the loading state first, since only the others carry `media`.
   */
  state: Exclude<StoryTrayState, { kind: 'StoryLoading' }>
}

/** The picture or video of one story, darker towards its end. */
export function StoryMediaView({ tray, state }: StoryMediaViewProps) {
  const { url, kind } = mediaOf(tray.story)
  const picture = state.media?.picture
  return (
    <>
      <div className="flex h-full items-center justify-center">
        {kind === 'video' ? (
          <StoryVideo
            url={url}
            poster={picture}
            playing={state.kind === 'StoryRunning'}
            tray={tray}
          />
        ) : picture ? (
          <img src={picture} alt="" className="size-full object-cover" />
        ) : (
          <BrokenPicture />
        )}
      </div>
      <div className="absolute inset-0 bg-linear-to-b from-50% from-transparent to-black/68" />
    </>
  )
}

type StoryVideoProps = {
  url: string
  poster?: string
  playing: boolean
  tray: StoryTrayController
}

function StoryVideo({ url, poster, playing, tray }: StoryVideoProps) {
  // Starts as loading, so the spinner is there before the player's first event.
  const [load, setLoad] = useState<'loading' | 'ready' | 'failed'>('loading')
  // Pauses under the reason 'video', the same one that `onCanPlay` resumes with, so the two must
  // stay equal.
  const rest = () => tray.add({ kind: 'PauseStory', reason: 'video' })
  return (
    <>
      <InlineVideo
        src={url}
        poster={poster}
        playing={playing}
        className="object-cover"
        onLoadedMetadata={({ currentTarget: { duration } }) => {
          // A length of 12.7 seconds is passed on as 12. A length that is unknown or endless, as
          // with a live stream, becomes 0.
          const seconds = Number.isFinite(duration) ? Math.floor(duration) : 0
          tray.add({ kind: 'SetStoryDuration', seconds })
        }}
        onWaiting={() => {
          setLoad('loading')
          rest()
        }}
        onCanPlay={() => {
          setLoad('ready')
          tray.add({ kind: 'ResumeStory', reason: 'video' })
        }}
        onError={() => {
          // A failed video leaves the story paused. Its poster stays in sight if it has one;
          // otherwise the broken picture takes its place.
          setLoad('failed')
          rest()
        }}
        onEnded={() => {
          rest()
          tray.add({ kind: 'NextStory' })
        }}
      />
      <div className="absolute">
        {load === 'loading' && <Spinner />}
        {load === 'failed' && !poster && <BrokenPicture />}
      </div>
    </>
  )
}
