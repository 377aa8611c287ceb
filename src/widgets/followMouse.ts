type MousePull = {
  /** Pixels above the place where the mouse was pressed. */
  onPull: (up: number) => void
  /** Upwards, in pixels a second; 0 when the mouse rested before. */
  onRelease: (speed: number) => void
}

/** Follows a pressed mouse that is pulled up or down, as a finger would. What it lies on is not clicked then. */
export function followMouse(press: PointerEvent, element: Element, pull: MousePull): void {
  const end = new AbortController()
  let pulling = false
  let speed = 0
  let last = press
  const onMove = (event: PointerEvent) => {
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
    end.abort()
    if (pulling) pull.onRelease(event.timeStamp - last.timeStamp > 80 ? 0 : speed)
  }
  window.addEventListener('pointermove', onMove, end)
  window.addEventListener('pointerup', onEnd, end)
  window.addEventListener('pointercancel', onEnd, end)
}
