/*
 * Feeds a small animation to a test page and reads the transform of a group in its SVG to see
 * whether it moves. Both tests call open first and then poll placeOfTruck, since the picture
 * appears some time after the page has loaded.
 */
import { expect, type Page, test } from '@playwright/test'

test('an animation plays until its screen closes', async ({ page }) => {
  await open(page, truck)
  const first = await placeOfTruck(page)
  await expect.poll(() => placeOfTruck(page)).not.toBe(first)
  await page.getByRole('button', { name: 'Close' }).click()
  await expect(page.locator('svg')).toHaveCount(0)
})

test('owners who want less motion see a still picture', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await open(page, truck)
  await expect.poll(() => placeOfTruck(page)).toContain('50,50')
  // A playing animation would pass the middle too, so the place is read again: in 300 ms it would
  // have gone on by 30 of its 100 units.
  await page.waitForTimeout(300)
  expect(await placeOfTruck(page)).toContain('50,50')
})

async function open(page: Page, animation: object) {
  // The animation has another origin than the page, so without this header the browser would keep
  // the answer from the page's script.
  const headers = { 'access-control-allow-origin': '*' }
  await page.route('https://animations.test/**', route =>
    route.fulfill({ headers, json: animation }),
  )
  await page.goto('/e2e/pages/lottieAnimation.html')
}

const placeOfTruck = (page: Page) => page.locator('svg g g').first().getAttribute('transform')

/** A square that moves from one corner to the other in a second. */
const still = (k: number | number[]) => ({ a: 0, k })
const truck = {
  v: '5.7.0',
  fr: 60,
  ip: 0,
  op: 60,
  w: 100,
  h: 100,
  assets: [],
  layers: [
    {
      ty: 1,
      ind: 1,
      ip: 0,
      op: 60,
      st: 0,
      sw: 20,
      sh: 20,
      sc: '#0066ff',
      ks: {
        o: still(100),
        r: still(0),
        a: still([0, 0, 0]),
        s: still([100, 100, 100]),
        p: {
          a: 1,
          k: [
            { t: 0, s: [0, 0, 0], e: [100, 100, 0], i: { x: 1, y: 1 }, o: { x: 0, y: 0 } },
            { t: 60, s: [100, 100, 0] },
          ],
        },
      },
    },
  ],
}
