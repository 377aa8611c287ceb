/*
 * Opens and closes the same page four times and then checks, through weak references, that the
 * closed views can be collected.
 */
import { expect, test } from '@playwright/test'
import { openSelling } from './support/openSelling'

declare global {
  interface Window {
    closedPages?: WeakRef<Element>[]
  }
}

test('pages that were closed leave memory while their module is open', async ({ page }) => {
  const { phone, host } = await openSelling(page)
  const memory = await page.context().newCDPSession(page)
  const pages = phone.locator('#app > [tabindex]')
  for (let i = 0; i < 4; i++) {
    await phone.getByRole('button', { name: 'HR55' }).first().click()
    await expect(pages).toHaveCount(2)
    await pages.last().evaluate(view => {
      // A plain reference would itself keep the view in memory, so the list holds weak ones.
      window.closedPages = [...(window.closedPages ?? []), new WeakRef(view)]
    })
    await host.back()
    await expect(pages).toHaveCount(1)
  }
  await expect
    .poll(async () => {
      // Collects before each look, as a WeakRef stays filled until a collection has run.
      await memory.send('HeapProfiler.collectGarbage')
      return pages.evaluate(() => window.closedPages!.filter(view => view.deref()).length)
    })
    .toBeLessThan(2) // the last tap is still watched
})
