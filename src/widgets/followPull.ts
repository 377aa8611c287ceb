type Pull = {
  /** Pixels above the place where the pointer was pressed. */
  onPull: (up: number) => void
  /** Upwards, in pixels a second; 0 when the pointer rested before. */
  onRelease: (speed: number) => void
}

/** Follows a pressed pointer that is pulled up or down. What it lies on is not clicked then. */
export function followPull(press: PointerEvent, element: Element, pull: Pull): void {
  const end = new AbortController()
  let pulling = false
  let speed = 0
  let last = press
  const onMove = (event: PointerEvent) => {
    if (event.pointerId !== press.pointerId) return
    const up = press.clientY - event.clientY
    if (!pulling) {
      const aside = Math.abs(press.clientX - event.clientX)
      if (Math.max(Math.abs(up), aside) < 5) return
      if (aside > Math.abs(up)) return end.abort()
      pulling = true
      element.setPointerCapture(press.pointerId)
    }
    const time = event.timeStamp - last.timeStamp
    if (time > 0) {
      speed = (speed + ((last.clientY - event.clientY) / time) * 1000) / 2
      last = event
    }
    pull.onPull(up)
  }
  const onEnd = (event: PointerEvent) => {
    if (event.pointerId !== press.pointerId) return
    end.abort()
    if (pulling) pull.onRelease(event.timeStamp - last.timeStamp > 80 ? 0 : speed)
  }
  window.addEventListener('pointermove', onMove, end)
  window.addEventListener('pointerup', onEnd, end)
  window.addEventListener('pointercancel', onEnd, end)
}
