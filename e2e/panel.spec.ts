/*
 * Drives the sliding panel with touch, mouse, keyboard and code, and checks where it comes to rest
 * and what it reports. The page under test puts its controller, a list of notices and a show
 * function on window.panel, and the helpers here reach them through evaluate. Position counts from
 * 0 (closed) to 1 (open), while edge measures the same in pixels from the bottom of the screen.
 * Reading the notices empties them, so the order of reads matters in each test.
 */
import { expect, type Page, test } from '@playwright/test'
import type { PanelPage } from './pages/panel'
import { drag } from './support/touch'

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true })

/** The panel shows 150 pixels when closed and 440 when open. */
const way = 290

test.beforeEach(async ({ page }) => {
  await page.goto('/e2e/pages/panel.html')
  await page.waitForFunction(() => window.panel)
})

/**
 * The functions given to evaluate run in the browser and see no variables of this file, which is
 * why values such as the changes and the target position are passed as arguments.
 */
const position = (page: Page) => page.evaluate(() => window.panel.controller.position)
/**
 * Takes the notices out of the list as it reads them. A poll therefore passes when one single read
 * holds just what is expected; notices taken by an earlier read do not come back.
 */
const notices = (page: Page) => page.evaluate(() => window.panel.notices.splice(0))
const show = (page: Page, changes: Parameters<PanelPage['show']>[0]) =>
  page.evaluate(changes => window.panel.show(changes), changes)
/**
 * Evaluate waits for a promise that its function returns, so the next step starts when the
 * animation call has settled.
 */
const moveTo = (page: Page, position: number) =>
  page.evaluate(position => window.panel.controller.animatePanelToPosition(position), position)
/**
 * Height of the panel's upper edge above the bottom of the 640 pixel high screen: a handle at y
 * 490 gives 150, the closed panel.
 */
const edge = async (page: Page) =>
  Math.round(640 - (await page.getByTestId('handle').boundingBox())!.y)

/**
 * Both numbers are shares of the way, and a negative move goes up. A slow drag ends at the nearer
 * end: 0.3 plus 0.1 makes 0.4 and closes, 1 less 0.35 makes 0.65 and opens. A flick goes on in its
 * own direction, even when it stops short of the middle, as 0.2 from closed does.
 */
const releases = [
  { from: 0, by: -0.65, flick: false, end: 1 },
  { from: 0, by: -0.4, flick: false, end: 0 },
  { from: 1, by: 0.35, flick: false, end: 1 },
  { from: 1, by: 0.65, flick: false, end: 0 },
  { from: 0.3, by: -0.1, flick: false, end: 0 },
  { from: 0, by: -0.2, flick: true, end: 1 },
  { from: 0, by: -0.45, flick: true, end: 1 },
  { from: 1, by: 0.45, flick: true, end: 0 },
  { from: 0.1, by: -0.4, flick: true, end: 1 },
]
test.describe('Let go', () => {
  test.describe.configure({ retries: 2 }) // a machine that stalls makes another move of a flick
  for (const { from, by, flick, end } of releases) {
    const name = `${flick ? 'flicked' : 'dragged'} by ${-by} from ${from}`
    test(`A panel ${name} ends ${end ? 'open' : 'closed'}`, async ({ page }) => {
      await moveTo(page, from)
      // Drops what the move to the starting position has reported, or it would mix with the notice
      // of the release.
      await notices(page)
      // The finger starts 130 pixels below the edge wherever the panel stands: y 620 with the edge
      // at 490, y 330 with the edge at 200.
      await drag(page, { from: { x: 180, y: 620 - from * way }, by: by * way, flick })
      await expect.poll(() => edge(page)).toBe(end ? 440 : 150)
      await expect.poll(() => notices(page)).toEqual([end ? 'opened' : 'closed'])
    })
  }

  test('A hard flick opens the panel, and leaves its list at the top', async ({ page }) => {
    await drag(page, { from: { x: 180, y: 620 }, by: -270, flick: true })
    await expect.poll(() => notices(page)).toEqual(['opened'])
    await page.waitForTimeout(500) // a fling would go on for longer
    await expect(page.getByRole('button', { name: 'Place 1', exact: true })).toBeInViewport()
  })
})

// The first 290 of the 420 pixels open the panel, and the remaining 130 or so scroll the list. On
// the way back the list returns to its top first, and what is left of the 380 pixels pulls the
// panel past the middle, so that it closes.
test('One drag opens the panel and scrolls its list, and back', async ({ page }) => {
  // Without the exact match the name would also fit Place 10 and Place 100.
  const place1 = page.getByRole('button', { name: 'Place 1', exact: true })
  await drag(page, { from: { x: 180, y: 600 }, by: -420 })
  expect(await position(page)).toBe(1)
  await expect(place1).not.toBeInViewport()
  await drag(page, { from: { x: 180, y: 230 }, by: 380 })
  await expect(place1).toBeInViewport()
  await expect.poll(() => position(page)).toBe(0)
})

test('The map keeps its touches, and the chips on the edge follow the panel', async ({ page }) => {
  const chip = page.getByRole('button', { name: 'Share location' })
  // Space between the lower side of the chip and the edge of the panel.
  const gap = async () => {
    const { y, height } = (await chip.boundingBox())!
    return Math.round(640 - y - height) - (await edge(page))
  }
  await drag(page, { from: { x: 180, y: 300 }, by: 100 })
  // A drag makes an unknown number of moves, so the set compares the kinds of notices and not
  // their count.
  expect(new Set(await notices(page))).toEqual(new Set(['map down', 'map move', 'map up']))
  expect(await position(page)).toBe(0)

  expect(await gap()).toBe(12)
  await moveTo(page, 0.5)
  expect(await gap()).toBe(12)
  await chip.tap()
  // The tap on the chip does not reach the map beneath, which would have added its own notices.
  expect(await notices(page)).toEqual(['chip'])
})

test('Code opens, closes and peeks, and is told of every move', async ({ page }) => {
  const seen = await page.evaluate(async () => {
    const { controller, notices } = window.panel
    const seen: number[] = []
    controller.subscribe(position => seen.push(position))
    await controller.open()
    notices.push(`open ${controller.isPanelOpen}`)
    // A hair below 1 already counts as not open, yet the panel sends no notice for it: opened and
    // closed are told at the ends alone.
    await controller.animatePanelToPosition(0.999)
    notices.push(`open ${controller.isPanelOpen}`)
    await controller.close()
    await controller.animatePanelToPosition(0.3)
    return seen
  })
  // More than ten positions show that subscribers hear the steps of the animation and not just its
  // ends.
  expect(seen.length).toBeGreaterThan(10)
  expect(Math.min(...seen)).toBe(0)
  expect(Math.max(...seen)).toBe(1)
  const told = (await notices(page)).filter(notice => notice !== 'map move') // of the resting mouse
  expect(told).toEqual(['opened', 'open true', 'open false', 'closed'])

  await page.waitForTimeout(300)
  expect(await position(page)).toBe(0.3) // it peeks until the owner or code moves it
  await show(page, { openHeight: 540 })
  // The position is kept as a share when the heights change. The way is now 540 less 150, so 0.3
  // of 390 puts the edge at 267.
  await expect.poll(() => edge(page)).toBe(150 + 0.3 * 390)
})

test('New heights keep no panel from its end', async ({ page }) => {
  await page.evaluate(() => {
    const grow = () => window.panel.show({ openHeight: 540 })
    // Scroll events of inner elements do not bubble, so the window has to listen in the capture
    // phase. Waiting for touchend first makes the panel grow while it is settling, not while the
    // finger still pulls it.
    const onRelease = () => addEventListener('scroll', grow, { capture: true, once: true })
    addEventListener('touchend', onRelease, { once: true })
  })
  await drag(page, { from: { x: 180, y: 600 }, by: -100 })
  await expect.poll(() => notices(page)).toEqual(['closed'])
  expect(await edge(page)).toBe(150)

  // The open height is 540 by now, so both heights are equal and the panel has no way left.
  await show(page, { collapsedHeight: 540 }) // as on a small screen, where only its list can move
  await expect.poll(() => edge(page)).toBe(540)
  await drag(page, { from: { x: 180, y: 600 }, by: -100 })
  await expect(page.getByRole('button', { name: 'Place 1', exact: true })).not.toBeInViewport()
  await show(page, { collapsedHeight: 150 })
  await expect.poll(() => edge(page)).toBe(150)
})

test('A tap on a moving panel does not stop it', async ({ page }) => {
  // The void keeps evaluate from waiting for the panel to open, so the tap comes while it is still
  // moving.
  await page.evaluate(() => void window.panel.controller.open())
  await page.touchscreen.tap(180, 600)
  await expect.poll(() => position(page)).toBe(1)
})

test('A panel without a way, or one that is not draggable, ignores drags', async ({ page }) => {
  await show(page, { draggable: false })
  await drag(page, { from: { x: 180, y: 600 }, by: -300 })
  expect(await edge(page)).toBe(150)
  // Turning off dragging binds the finger, not the code.
  await page.evaluate(() => window.panel.controller.open())
  expect(await edge(page)).toBe(440)

  await show(page, { draggable: true, collapsedHeight: 440 })
  // Clears the notice of the opening above, so that the empty list below speaks for the drag
  // alone.
  await notices(page)
  await drag(page, { from: { x: 180, y: 300 }, by: 200 })
  expect(await edge(page)).toBe(440)
  expect(await notices(page)).toEqual([])
})

test('A panel may start open, and its footer stays at the bottom', async ({ page }) => {
  // Going straight to the address with the hash would only change the hash of the loaded page. The
  // blank page between forces a new load.
  await page.goto('about:blank')
  await page.goto('/e2e/pages/panel.html#open')
  await page.waitForFunction(() => window.panel)
  expect(await edge(page)).toBe(440)
  const footer = page.getByRole('button', { name: 'Back to map' })
  const bottom = async () => {
    const { y, height } = (await footer.boundingBox())!
    return y + height
  }
  // One row leaves the panel mostly empty and a hundred overflow it; the footer has to hold its
  // place in both cases.
  for (const rows of [1, 100]) {
    await show(page, { footer: true, rows })
    await expect.poll(bottom).toBe(640)
  }
  await page.evaluate(() => window.panel.controller.close())
  expect(await bottom()).toBe(640)
  const seen = await notices(page)
  expect(seen.filter(notice => notice !== 'map move')).toEqual(['closed']) // the resting mouse "moves" when the page does
})

test('A mouse pulls and wheels the panel', async ({ page }) => {
  await page.mouse.move(180, 600)
  await page.mouse.down()
  await page.mouse.move(180, 400, { steps: 10 })
  // Resting before the release takes the speed out of the pull. The 200 pixels are 0.69 of the
  // way, enough to open without a flick.
  await page.waitForTimeout(100)
  await page.mouse.up()
  await expect.poll(() => position(page)).toBe(1)
  const seen = await notices(page)
  expect(seen.filter(notice => notice !== 'map move')).toEqual(['opened']) // and no row was clicked
  await page.mouse.wheel(0, -100)
  await expect.poll(() => position(page)).toBe(0)
  // The closed panel begins at y 490, so a pointer left at y 400 would now turn its wheel over the
  // map.
  await page.mouse.move(180, 600)
  await page.mouse.wheel(0, 100)
  await expect.poll(() => position(page)).toBe(1)
})

test('A key leads to the end of the list, whose height is no whole number', async ({ page }) => {
  const place = (n: number) => page.getByRole('button', { name: `Place ${n}`, exact: true })
  // A quarter of a pixel in one row makes the whole list end between two pixels, where a scroll
  // position may never equal the computed end.
  await place(1).evaluate(({ style }) => {
    style.height = '56.25px'
  })
  await page.evaluate(() => window.panel.controller.open())
  await place(2).focus()
  await page.keyboard.press('End')
  await expect(place(100)).toBeInViewport()
})
