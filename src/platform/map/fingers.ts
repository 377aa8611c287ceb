/**
 * Tells when the first finger goes down on an element and when the last one leaves it, be it lifted
 * or cancelled by the system.
 */
export function watchFingers(element: HTMLElement, notice: (touching: boolean) => void) {
  const down = new Set<number>()
  const stop = new AbortController()
  const { signal } = stop
  const onDown = (event: PointerEvent) => {
    if (event.isPrimary) down.clear() // the first finger: whatever is still noted was lifted unseen
    down.add(event.pointerId)
    if (down.size === 1) notice(true)
  }
  const onUp = (event: PointerEvent) => {
    if (down.delete(event.pointerId) && down.size === 0) notice(false)
  }
  element.addEventListener('pointerdown', onDown, { signal, capture: true })
  window.addEventListener('pointerup', onUp, { signal, capture: true })
  window.addEventListener('pointercancel', onUp, { signal, capture: true })
  return () => stop.abort()
}
