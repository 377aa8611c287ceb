/*
 * Plays one video over a whole page, with a load view in its place until it is ready or has
 * failed. The arrow and the back key both go through `leave`, which calls its own listener for
 * each and then closes the page. Going to the background only tells a listener; the page stays
 * open.
 */
import { ArrowLeft } from 'lucide-react'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { onForegroundChange } from '../platform/foreground'
import { useBackKey, usePage } from '../toolkit/navigator'
import { InlineVideo } from './InlineVideo'
import { LoadView } from './LoadView'
import { PageFrame } from './PageFrame'

/** Hears where the video stands. Its duration is not a number until it has loaded. */
type VideoListener = (video: HTMLVideoElement) => void

export type FullScreenVideoPageProps = {
  videoUrl: string
  /** The page's own arrow was tapped. */
  onClose?: VideoListener
  /** The phone's back key was pressed. */
  onBack?: VideoListener
  /** The owner left the app. */
  onHidden?: VideoListener
}

export function FullScreenVideoPage({
  videoUrl,
  onClose,
  onBack,
  onHidden,
}: FullScreenVideoPageProps) {
  const page = usePage()
  const video = useRef<HTMLVideoElement>(null)
  // The video stays mounted in all three states and is merely invisible, because it has to load
  // and `retry` needs the element.
  const [load, setLoad] = useState<'loading' | 'loaded' | 'failed'>('loading')
  const leave = (listener?: VideoListener) => {
    // Comes before closing, while the element is still there to tell its position; on unmounting,
    // `InlineVideo` takes its source away.
    listener?.(video.current!)
    page.close()
  }
  useBackKey(() => leave(onBack))
  // Calls the latest `onHidden`, although the effect below subscribes only once.
  const onForeground = useEffectEvent((inForeground: boolean) => {
    if (!inForeground) onHidden?.(video.current!)
  })
  useEffect(() => onForegroundChange(inForeground => onForeground(inForeground)), [])

  const retry = () => {
    setLoad('loading')
    // After an error the element doesn't try again by itself; this starts it over from its source.
    video.current!.load()
  }
  return (
    <PageFrame>
      <InlineVideo
        ref={video}
        src={videoUrl}
        controls
        playing
        className={`absolute inset-0 bg-black ${load === 'loaded' ? '' : 'invisible'}`}
        onLoadedMetadata={() => setLoad('loaded')}
        onError={() => setLoad('failed')}
      />
      {load !== 'loaded' && (
        <LoadView
          message="This video can't be played right now"
          onRetry={load === 'failed' ? retry : undefined}
        />
      )}
      <button
        type="button"
        aria-label="Back"
        className={`absolute top-0 left-0 flex size-48 items-center justify-center ${load === 'loaded' ? 'text-white' : ''}`}
        onClick={() => leave(onClose)}
      >
        <ArrowLeft size={24} />
      </button>
    </PageFrame>
  )
}
