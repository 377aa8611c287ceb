import type { AnimationItem } from 'lottie-web'
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { useOnTop } from '../toolkit/navigator'

type LottieAnimationProps = {
  address: string
  width?: number | string
  height?: number | string
  /** Seen until the animation plays, and when it can't be loaded. */
  fallback?: ReactNode
}

/** Plays an animation over and over; a still picture of it for owners who want less motion. */
export function LottieAnimation({ address, width, height, fallback }: LottieAnimationProps) {
  const stage = useRef<HTMLDivElement>(null)
  const [animation, setAnimation] = useState<AnimationItem>()
  const onTop = useOnTop()

  useEffect(() => {
    const end = new AbortController()
    let playing: AnimationItem | undefined
    load(address, stage.current!, end.signal).then(
      loaded => setAnimation((playing = loaded)),
      () => {}, // the fallback stays
    )
    return () => {
      end.abort()
      playing?.destroy()
      setAnimation(undefined)
    }
  }, [address])

  useEffect(() => {
    if (!animation) return
    const still = matchMedia('(prefers-reduced-motion: reduce)').matches
    if (still)
      animation.goToAndStop(animation.totalFrames / 2, true) // the first frame is often empty
    else if (onTop) animation.play()
    else animation.pause()
  }, [animation, onTop])

  return (
    <div aria-hidden className="relative" style={{ width, height }}>
      <div ref={stage} className="size-full" />
      {!animation && fallback && (
        <div className="absolute inset-0 flex items-center justify-center">{fallback}</div>
      )}
    </div>
  )
}

async function load(address: string, container: Element, signal: AbortSignal) {
  const [{ default: lottie }, answer] = await Promise.all([
    import('lottie-web/build/player/lottie_light'),
    fetch(address, { signal }),
  ])
  if (!answer.ok) throw new Error(`The animation answered ${answer.status}`)
  const animationData = await answer.json()
  signal.throwIfAborted()
  return lottie.loadAnimation({ container, animationData, renderer: 'svg', autoplay: false })
}
