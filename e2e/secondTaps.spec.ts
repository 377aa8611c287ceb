/*
 * Taps, drags and clicks the controls of a test page in a small touch viewport and checks which of
 * them count when the page has just changed under the finger. A test measures a spot with middleOf
 * before the change and reuses it afterwards, so that later taps land on whatever has moved there.
 * The taps of finger carry their own timestamps, counted from the moment finger was called and not
 * from the tap before; 60_000 therefore means a minute later without a minute's wait.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { drag } from './support/touch'

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true })

test.beforeEach(async ({ page }) => {
  await page.goto('/e2e/pages/taps.html')
  await expect(page.locator('#app > :last-child')).toBeHidden() // it keeps taps from a page that has just opened
})

/**
 * The exact match matters, as the page has names that contain each other, such as Lock, Unlock and
 * Lock engine, or Confirm and Confirmed.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
/**
 * Matches a part of the text, so "1 km" is also found in "1 km, 1 places".
 */
const shows = (page: Page, text: string) => expect(page.getByText(text)).toBeVisible()

test('a second tap takes away nothing that has moved up, and the list scrolls at once', async ({
  page,
}) => {
  // Measured once, before the list moves. With Truck 2 gone, the same point lies on the button of
  // Truck 3.
  const at = await middleOf(button(page, 'Remove Truck 2'))
  const below = { x: at.x, y: at.y + 40 }
  const tap = await finger(page)
  await tap(at)
  await shows(page, '29 trucks')
  // The taps at 200 and 400 must do nothing, while the one 40 pixels lower counts and removes
  // Truck 4. That leaves 28 trucks with Truck 3 still among them.
  await tap(at, 200) // on Truck 3 by now
  await tap(at, 400)
  await tap(below, 500) // another place
  await shows(page, '28 trucks')
  await expect(button(page, 'Remove Truck 3')).toBeVisible()
  await expect(button(page, 'Remove Truck 4')).toHaveCount(0)

  // A minute later the same spot counts again, and now Truck 3 goes: 28 becomes 27.
  await tap(at, 60_000)
  await shows(page, '27 trucks')
  await expect(button(page, 'Remove Truck 3')).toHaveCount(0)
  await drag(page, { from: at, by: -120 })
  await expect(button(page, 'Remove Truck 1')).not.toBeInViewport()
})

test('an answer that comes as the finger taps again is not confirmed unread', async ({ page }) => {
  const at = await middleOf(button(page, 'Ask'))
  const tap = await finger(page)
  await tap(at)
  // The empty evaluate waits only until the element is in the document, not until it can be seen
  // or tapped, so the next tap comes as early as it can.
  await page.getByText('Confirm', { exact: true }).evaluate(() => {}) // as soon as it is there
  await tap(at, 1050)
  // This tap is a marker: once "1 km" shows, the tap before it has been handled too. Without it,
  // Confirm could still be visible merely because the test looked too soon.
  await tap(await middleOf(button(page, 'More')), 1060)
  await shows(page, '1 km')
  await expect(button(page, 'Confirm')).toBeVisible()
  await tap(at, 60_000)
  await expect(button(page, 'Confirmed')).toBeVisible()
})

test('quick taps on what stays all count', async ({ page }) => {
  const tap = await finger(page)
  const more = await middleOf(button(page, 'More'))
  // Three taps on More and one on Less within 300 ms give 3 - 1 = 2 km; a swallowed tap would give
  // another number.
  for (const after of [0, 100, 200]) await tap(more, after)
  await tap(await middleOf(button(page, 'Less')), 300)
  await shows(page, '2 km')
})

test('a wheel turns with each tap on its next item', async ({ page }) => {
  const month = page.getByRole('spinbutton', { name: 'Month' })
  const { x, y } = await middleOf(month)
  for (const next of ['Feb', 'Mar', 'Apr', 'May']) {
    // The point stays the same while the items move under it, 40 pixels below the middle, and no
    // pause is made beyond waiting for the new value.
    await page.touchscreen.tap(x, y + 40)
    await expect(month).toHaveAttribute('aria-valuetext', next)
  }
})

test('a slider can be pulled right after a tap has moved it', async ({ page }) => {
  const price = page.getByRole('slider', { name: 'Price' })
  const start = await middleOf(price)
  const at = { x: start.x + 150, y: start.y }
  await page.touchscreen.tap(at.x, at.y)
  await expect(price).toHaveAttribute('aria-valuetext', 'high')
  // The drag begins where the tap has just put the slider, 150 pixels right of its middle, and
  // must not be dropped as a second touch at that place.
  await drag(page, { from: at, across: -120 })
  await expect(price).toHaveAttribute('aria-valuetext', 'low')
})

test('the wait ends although the finger goes on tapping', async ({ page }) => {
  const at = await middleOf(button(page, 'Ask'))
  const tap = await finger(page)
  await tap(at)
  await expect(button(page, 'Confirm')).toBeVisible()
  // Twelve taps, from 1050 to 4900 ms and 350 ms apart. A wait that began anew with each tap would
  // never end here, and Confirm would stay.
  for (let after = 1050; after < 5000; after += 350) await tap(at, after)
  await expect(button(page, 'Confirmed')).toBeVisible()
})

for (const part of ['label', 'box']) {
  test(`a second tap on the ${part} of a choice does not take it back`, async ({ page }) => {
    const box = page.getByLabel('Share')
    const at = await middleOf(part === 'box' ? box : page.getByText('Share'))
    const tap = await finger(page)
    await tap(at)
    await expect(box).toBeChecked()
    await tap(at, 200)
    // Marks that the tap at 200 has been handled, so that the box is not checked too early.
    await tap(await middleOf(button(page, 'More')), 300)
    await shows(page, '1 km')
    await expect(box).toBeChecked()
    await tap(at, 60_000)
    await expect(box).not.toBeChecked()
  })
}

test('a mouse waits until it may click what has changed', async ({ page }) => {
  // The second click of the pair falls where Unlock has turned into Lock. Lock still being there
  // shows that it did not switch back.
  await button(page, 'Unlock').dblclick()
  await expect(button(page, 'Lock')).toBeVisible()
  // Playwright's click waits until the button itself would receive it, so it goes through as soon
  // as the page allows it.
  await button(page, 'Lock').click()
  await expect(button(page, 'Unlock')).toBeVisible()
})

test('no click gets lost where it takes long to draw what has changed', async ({ page }) => {
  await page.evaluate(() => {
    const draw = () => {
      const start = performance.now()
      // Keeps the page's thread busy for half a second in the frame after each click, as a slow
      // phone would.
      while (performance.now() < start + 500);
    }
    addEventListener('click', () => requestAnimationFrame(draw))
  })
  await button(page, 'Unlock').click()
  await button(page, 'Lock').click()
  await expect(button(page, 'Unlock')).toBeVisible()
})

test('a command that has changed by itself takes no tap at first', async ({ page }) => {
  const command = button(page, 'Lock engine')
  await button(page, 'Unlock').click()
  // All of this runs in one script in the page, so that only one frame passes between the change
  // and the look. The place is read before the change, and the result is false only if an element
  // lies there that is in no button.
  const takesTaps = await command.evaluate(async view => {
    const { x, y } = view.getBoundingClientRect()
    const other = [...document.querySelectorAll('button')].find(it => it.textContent === 'Lock')!
    other.click()
    await new Promise(requestAnimationFrame)
    return document.elementFromPoint(x + 50, y + 20)?.closest('button') !== null
  })
  expect(takesTaps).toBe(false)
  await button(page, 'Unlock engine').click()
  await expect(command).toBeVisible()
})

test('a command takes a tap of a thumb that slides a little', async ({ page }) => {
  const command = button(page, 'Unlock engine')
  await command.hover() // waits until it takes taps
  await drag(page, { from: await middleOf(command), across: 13 })
  await expect(button(page, 'Lock engine')).toBeVisible()
})

test('the map below what has gone hears no second tap', async ({ page }) => {
  const cover = button(page, 'Show the map')
  const at = await middleOf(cover)
  const tap = await finger(page)
  await tap(at)
  await expect(cover).toHaveCount(0)
  // Falls on the map that the cover has uncovered. Only the tap a minute later may add a place,
  // hence one and not two.
  await tap(at, 300)
  await tap(at, 60_000)
  await shows(page, '1 places')
})

test('two taps at one spot of a map that glides there are meant for one place', async ({
  page,
}) => {
  const cover = button(page, 'Show the map')
  const { x, y } = await middleOf(cover)
  const tap = await finger(page)
  await tap({ x, y })
  await expect(cover).toHaveCount(0)
  const at = { x: x + 100, y }
  await tap(at, 60_000)
  await shows(page, '1 places')
  await tap(at, 60_600) // sooner, it zooms
  // Once this tap shows as "1 km", the second tap on the map has been handled as well, and there
  // is still one place.
  await tap(await middleOf(button(page, 'More')), 61_000)
  await shows(page, '1 km, 1 places')
})

async function middleOf(view: Locator) {
  // A box is a snapshot that does not follow the element, and it is null for one that is not
  // drawn, in which case this line throws.
  const { x, y, width, height } = (await view.boundingBox())!
  return { x: x + width / 2, y: y + height / 2 }
}

/** Taps that come so many milliseconds after the first one, however busy the machine is. */
async function finger(page: Page) {
  // Playwright's own tap takes no time, so the touches go through the DevTools protocol, which
  // only Chromium offers.
  const session = await page.context().newCDPSession(page)
  const start = Date.now()
  return async (at: { x: number; y: number }, afterMs = 0) => {
    // The protocol wants seconds. For a tap at 200 the finger comes down at start + 200 ms and
    // leaves at start + 250 ms, each divided by 1000. An ending touch must list no points.
    const touch = (type: 'touchStart' | 'touchEnd', later: number) =>
      session.send('Input.dispatchTouchEvent', {
        type,
        touchPoints: type === 'touchEnd' ? [] : [at],
        timestamp: (start + afterMs + later) / 1000,
      })
    // Both are sent at once and in this order; the 50 ms between them exist only in the
    // timestamps.
    await Promise.all([touch('touchStart', 0), touch('touchEnd', 50)])
  }
}
