/** Farther than this, a finger pulls or scrolls. */
export const SLOP = 10
/** A quick tap is seen for so long after it. */
const AFTERGLOW_MS = 100

/** Marks what a finger presses. The browser's own `:active` waits until the finger has left. */
export function showPresses(within: HTMLElement): void {
  within.addEventListener('pointerdown', start => {
    const pressed = (start.target as Element).closest('button, a, label')
    if (!pressed || pressed.matches(':disabled, [aria-disabled]')) return
    const end = new AbortController()
    const release = (afterMs: number) => {
      end.abort()
      setTimeout(() => pressed.removeAttribute('data-pressed'), afterMs)
    }
    const onMove = ({ clientX, clientY }: PointerEvent) => {
      const way = Math.hypot(clientX - start.clientX, clientY - start.clientY)
      if (way > SLOP) release(0)
    }
    pressed.setAttribute('data-pressed', '')
    addEventListener('pointermove', onMove, end)
    addEventListener('pointerup', () => release(AFTERGLOW_MS), end)
    addEventListener('pointercancel', () => release(0), end)
  })
}
