import type { FrameLocator } from '@playwright/test'

/**
 * Watches for a short message from now on; what it answers waits until the message has come. A busy
 * machine may draw a map for as long as the message stays, so that looking for it now and then misses it.
 */
export async function watchFor(phone: FrameLocator, message: string): Promise<() => Promise<void>> {
  const watch = await phone.locator('body').evaluateHandle((body, message) => {
    const told = new Promise<void>(tell => {
      new MutationObserver((_, observer) => {
        if (!body.textContent!.includes(message)) return
        observer.disconnect()
        tell()
      }).observe(body, { childList: true, subtree: true, characterData: true })
    })
    return { told }
  }, message)
  return () => watch.evaluate(({ told }) => told)
}
