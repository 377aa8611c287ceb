/*
 * Checks the video page and the pinch gesture on a small touch screen, using a test page that
 * collects what its widgets report in window.notices. The video tests read these reports after
 * each step, while the picture test measures boxes on the screen.
 */
import { expect, type Page, test } from '@playwright/test'

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true })

/**
 * Takes the notices out as it reads them, so each check sees only what came since the last one.
 */
const notices = (page: Page) => page.evaluate(() => window.notices.splice(0))

async function openVideo(page: Page) {
  await page.getByRole('button', { name: 'Play video' }).tap()
  expect(await notices(page)).toEqual(['opened'])
}

test('A video plays on its own page, which tells how the owner left it', async ({ page }) => {
  await page.goto('/e2e/pages/media.html')
  const back = page.getByRole('button', { name: 'Back' })
  const video = page.locator('video')
  // Each key is also the first word of the notice expected for that way out.
  const leave = {
    close: () => back.click(),
    back: () => page.keyboard.press('F9'),
  }
  for (const [way, close] of Object.entries(leave)) {
    await openVideo(page)
    await expect(video).toBeVisible()
    await expect
      .poll(() => video.evaluate(({ currentTime }: HTMLVideoElement) => currentTime))
      .toBeGreaterThan(0)
    const length = await video.evaluate(({ duration }: HTMLVideoElement) => Math.round(duration))
    // Covers the browser's own `hidden` with a fixed true, which stays for the second round; the
    // event makes the page look at it.
    await page.evaluate(() => {
      Object.defineProperty(document, 'hidden', { value: true, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    })
    expect(await notices(page)).toEqual([`hidden ${length}`])
    await close()
    await expect(video).toHaveCount(0)
    expect(await notices(page)).toEqual([`${way} ${length}`])
  }
})

test('A video that does not load says so, and its page closes', async ({ page }) => {
  await page.goto('/e2e/pages/media.html#missing')
  await openVideo(page)
  await expect(page.getByText("This video can't be played right now")).toBeVisible()
  await page.getByRole('button', { name: 'Back' }).click()
  await expect(page.locator('video')).toHaveCount(0)
})

test('Two fingers enlarge a picture over the page, and it goes back to its place', async ({
  page,
}) => {
  await page.goto('/e2e/pages/media.html')
  const picture = page.getByText('Truck', { exact: true })
  await picture.hover() // waits until it takes touches
  const place = (await picture.boundingBox())!
  const fingers = await page.context().newCDPSession(page)
  // Puts two fingers around x = 180, the middle of the screen: 40 apart means 160 and 200. Without
  // a distance no points are sent, as for lifted fingers.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', apart?: number) =>
    fingers.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: apart
        ? [180 - apart / 2, 180 + apart / 2].map((x, id) => ({ x, y: place.y + 60, id }))
        : [],
    })
  await touch('touchStart', 40)
  await touch('touchMove', 80)
  await expect
    .poll(async () => (await picture.boundingBox())!.width)
    .toBeCloseTo(2 * place.width, 0)
  // It is neither clipped by its frame nor covered by what lies around.
  const covering = page.evaluate(y => document.elementFromPoint(180, y)!.textContent, place.y - 30)
  expect(await covering).toBe('Truck')
  // 200 / 40 would be five times the size, but the picture stops at three.
  await touch('touchMove', 200)
  await expect
    .poll(async () => (await picture.boundingBox())!.width)
    .toBeCloseTo(3 * place.width, 0)
  await touch('touchEnd')
  await expect.poll(() => picture.boundingBox()).toEqual(place)
})
