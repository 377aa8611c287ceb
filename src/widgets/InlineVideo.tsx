import { type ComponentProps, useEffect, useImperativeHandle, useLayoutEffect, useRef } from 'react'
import { useWhileInSight } from './useWhileInSight'

type InlineVideoProps = Omit<ComponentProps<'video'>, 'autoPlay'> & {
  /** What the caller wants; `controls` let the owner change it. */
  playing?: boolean
}

/**
 * A video among other things. It rests while out of sight or covered, and plays without sound where
 * the phone refuses it. `onLoadedMetadata` tells that it is ready, `onError` that it can't be played,
 * `onWaiting` that it has to load more, `onEnded` its end.
 */
export function InlineVideo({ playing = false, ref, className = '', ...props }: InlineVideoProps) {
  const video = useRef<HTMLVideoElement>(null)
  useImperativeHandle(ref, () => video.current!, [])
  useLayoutEffect(() => {
    const shown = video.current!
    return () => {
      shown.removeAttribute('src')
      shown.load() // or it would load on when it has gone, and tell of it
    }
  }, [])
  const inSight = useRef(false)
  /** While out of sight: whether it goes on afterwards. */
  const goesOn = useRef(false)

  useEffect(() => {
    if (!inSight.current) goesOn.current = playing
    else if (playing) void play(video.current!)
    else video.current!.pause()
  }, [playing])

  useWhileInSight(video, 0.5, () => {
    const shown = video.current!
    inSight.current = true
    if (goesOn.current) void play(shown)
    return () => {
      inSight.current = false
      goesOn.current = !shown.paused
      shown.pause()
    }
  })
  return <video ref={video} playsInline className={`size-full ${className}`} {...props} />
}

async function play(video: HTMLVideoElement): Promise<void> {
  try {
    await video.play()
  } catch (error) {
    if ((error as DOMException).name !== 'NotAllowedError' || video.muted) return
    video.muted = true
    await play(video)
  }
}
