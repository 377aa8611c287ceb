/*
 * Fetches an animation and draws it as SVG into an empty element. One effect owns its life: it
 * loads the address, puts the result into state, and destroys it when the address changes or the
 * view goes. The other effect follows that state and whether the page is on top, and plays or
 * pauses it.
 */
import type { AnimationItem } from 'lottie-web'
import { useEffect, useRef, useState } from 'react'
import { useOnTop } from '../toolkit/navigator'

type LottieAnimationProps = {
  address: string
  width?: number | string
  height?: number | string
}

/** Plays an animation over and over; a still picture of it for owners who want less motion. */
export function LottieAnimation({ address, width, height }: LottieAnimationProps) {
  const stage = useRef<HTMLDivElement>(null)
  const [animation, setAnimation] = useState<AnimationItem>()
  const onTop = useOnTop()

  useEffect(() => {
    const end = new AbortController()
    // The cleanup sees the state of its own render only, so what this run loaded is kept here as
    // well.
    let playing: AnimationItem | undefined
    load(address, stage.current!, end.signal).then(
      loaded => setAnimation((playing = loaded)),
      () => {}, // its place stays empty
    )
    return () => {
      end.abort()
      playing?.destroy()
      setAnimation(undefined)
    }
  }, [address])

  useEffect(() => {
    if (!animation) return
    // With `true` the place counts in frames: of 120 frames, it stops at 60.
    const still = matchMedia('(prefers-reduced-motion: reduce)').matches
    if (still)
      animation.goToAndStop(animation.totalFrames / 2, true) // the first frame is often empty
    else if (onTop) animation.play()
    else animation.pause()
  }, [animation, onTop])

  return <div aria-hidden ref={stage} style={{ width, height }} />
}

async function load(address: string, container: Element, signal: AbortSignal) {
  const [{ default: lottie }, answer] = await Promise.all([
    import('lottie-web/build/player/lottie_light'),
    fetch(address, { signal }),
  ])
  if (!answer.ok) throw new Error(`The animation answered ${answer.status}`)
  const animationData = await answer.json()
  // The abort may come when the answer is already read. Without this check an animation would
  // start that no cleanup destroys.
  signal.throwIfAborted()
  return lottie.loadAnimation({ container, animationData, renderer: 'svg', autoplay: false })
}
