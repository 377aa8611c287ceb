import type { Page } from '@playwright/test'

type Drag = {
  from: { x: number; y: number }
  /** Pixels downwards. */
  by?: number
  /** Pixels to the right. */
  across?: number
  /** A flick lets go in full motion; otherwise the finger rests before it leaves. */
  flick?: boolean
}

/** One finger on the screen, as the browser gets it from a phone. */
export async function drag(
  page: Page,
  { from: { x, y }, by = 0, across = 0, flick = false }: Drag,
) {
  const finger = await page.context().newCDPSession(page)
  const steps = 12
  const end = Date.now() / 1000
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', step: number) =>
    finger.send('Input.dispatchTouchEvent', {
      type,
      touchPoints:
        type === 'touchEnd' ? [] : [{ x: x + (across * step) / steps, y: y + (by * step) / steps }],
      // Sent at once and dated back, for a busy machine would slow a flick down.
      timestamp: flick ? end - (steps - step) * 0.008 : undefined,
    })
  const moves = [touch('touchStart', 0)]
  for (let step = 1; step <= steps; step++) {
    moves.push(touch('touchMove', step))
    if (!flick) await page.waitForTimeout(16)
  }
  await Promise.all(moves)
  if (!flick) await page.waitForTimeout(200)
  await touch('touchEnd', steps)
}
