/*
 * Flings the hours wheel of a picker by touch and checks the value on which it comes to rest.
 */
import { expect, test } from '@playwright/test'
import { drag } from './support/touch'

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true })

test('a flung wheel goes three items further and rests on a whole one', async ({ page }) => {
  await page.goto('/e2e/pages/picker.html')
  await page.getByRole('button', { name: 'Date range' }).click()
  await page.getByRole('button', { name: 'From: 12:00 AM' }).click()
  const hours = page.getByRole('spinbutton', { name: 'Hours' })
  await hours.hover() // waits until it takes touches
  const before = Number(await hours.getAttribute('aria-valuenow'))
  const { x, y } = (await hours.boundingBox())!
  await drag(page, { from: { x: x + 20, y: y + 100 }, by: -40, flick: true })
  // The finger itself moves the wheel one item and the fling adds three. The hours wrap at 12, so
  // a wheel at 10 ends at (10 + 4) % 12 = 2.
  await expect(hours).toHaveAttribute('aria-valuenow', String((before + 4) % 12))
})
