/*
 * Tries tabs, choices, sliders, text fields and a list that can be pulled on a page of their own,
 * without a host. Keys, taps and raw touch events go in, and the page's own text or the state of
 * the control shows what was chosen. Much of it concerns what must not count as a choice, such as
 * a scroll, a second finger or an answer that comes too late.
 */
import { expect, type Page, test } from '@playwright/test'
import { barriersIn } from './support/barriers'
import { drag } from './support/touch'

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true })

test.beforeEach(({ page }) => page.goto('/e2e/pages/choices.html'))

const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click()

test('tabs and choices work by keyboard, and say what they are', async ({ page }) => {
  await page.getByRole('tab', { name: 'Choose' }).press('ArrowLeft')
  await expect(page.getByRole('tab', { name: 'Type' })).toBeFocused()
  await expect(page.getByRole('tabpanel', { name: 'Type' })).toBeVisible()
  await page.keyboard.press('ArrowRight')

  await page.getByRole('radio', { name: 'कीमत: कम से ज़्यादा' }).press('ArrowDown')
  await page.getByRole('checkbox', { name: 'CNG' }).press('Space')
  await page.getByRole('button', { name: 'Date range' }).press('Enter')
  // Diesel was chosen from the start, so CNG joins it instead of taking its place.
  await expect(page.getByText('कीमत: ज़्यादा से कम, Diesel,CNG, range')).toBeVisible()

  for (const name of ['Choose', 'Slide', 'Type']) {
    await openTab(page, name)
    expect(await barriersIn(page.locator('#app'))).toEqual([])
  }
})

test('letting go of a handle is a choice, also where it stood', async ({ page }) => {
  await openTab(page, 'Slide')
  await expect(page.getByRole('slider', { name: 'Far beyond' })).toBeInViewport({ ratio: 1 })
  // A tap does not move the handle, yet its value, 200000 km, has to be reported as a choice.
  await page.getByRole('slider', { name: 'Kilometres' }).tap()
  const price = page.getByRole('slider', { name: 'Price, lowest' })
  const { x, y } = (await price.boundingBox())!
  // Starts 12 pixels inside the handle and goes up far beyond the track. The lowest price stops at
  // 3700000, which is 300000 short of the highest.
  await drag(page, { from: { x: x + 12, y: y + 12 }, by: -400 })
  await expect(page.getByText('200000 km, 3700000 to 4000000')).toBeVisible()
  await price.press('Home')
  await expect(page.getByText('4000000, 0 to 4000000')).toBeVisible()
})

test('a finger that scrolls the page leaves a slider alone, as does a second one', async ({
  page,
}) => {
  // With so little height the page can scroll, so the drag below has something else to move than
  // the slider.
  await page.setViewportSize({ width: 360, height: 300 })
  await openTab(page, 'Slide')
  const km = page.getByRole('slider', { name: 'Kilometres' })
  const { x, y } = (await km.boundingBox())!
  // The finger lands beside the handle, 100 pixels to the right of where a drag of the handle
  // would start.
  await drag(page, { from: { x: x + 112, y: y + 12 }, by: -150 })
  await expect(km).not.toBeInViewport()
  await expect(km).toHaveAttribute('aria-valuenow', '200000')
  await page.setViewportSize({ width: 360, height: 640 })

  const lowest = (await page.getByRole('slider', { name: 'Price, lowest' }).boundingBox())!
  const at = (up: number, id: number) => ({ x: lowest.x + 12, y: lowest.y + 12 - up, id })
  const fingers = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: object[]) =>
    fingers.send('Input.dispatchTouchEvent', { type, touchPoints: touchPoints as never })
  await touch('touchStart', at(0, 1))
  // The first finger holds the handle still while the second lands 150 pixels higher.
  await touch('touchMove', at(0, 1), at(150, 2))
  // Now both move. The value has to follow the first finger, 54 pixels up, and not the second, 200
  // pixels up.
  await touch('touchMove', at(54, 1), at(200, 2))
  // Without any points left, this lifts both fingers at once.
  await touch('touchEnd')
  await expect(page.locator('output')).toHaveText('900000 to 4000000') // the only choice
})

test('suggestions belong to the latest text', async ({ page }) => {
  await openTab(page, 'Type')
  const field = page.getByPlaceholder('Search your city')
  const suggestions = page.getByRole('listitem')
  await field.pressSequentially('pun')
  await expect(suggestions).toHaveText(['Pune'])
  await field.press('Backspace')
  // Cities that begin with the text stand before Nagpur, which only contains it.
  await expect(suggestions).toHaveText(['Pune', 'Puri', 'Nagpur'])
  // A single letter is too short to bring suggestions.
  await field.press('Backspace')
  await expect(suggestions).toHaveCount(0)

  await field.fill('na')
  await expect(suggestions).toHaveText(['Nashik', 'Nagpur'])
  await field.press('g')
  await suggestions.filter({ hasText: 'Nagpur' }).click() // before "nag" is searched
  await expect(field).toHaveValue('Nagpur')
  await expect(field).toBeFocused()
  // The search for "nag" was still due when the city was tapped; it must not open the list again.
  await page.waitForTimeout(400) // longer than typing rests before a search
  await expect(suggestions).toHaveCount(0)
  // Leaves "Nag", which shows that typing after a choice searches again.
  for (let i = 0; i < 3; i++) await field.press('Backspace')
  await expect(suggestions).toHaveText(['Nagpur'])
  await page.getByRole('button', { name: 'Clear' }).click()
  await expect(field).toHaveValue('')
})

test('of a pasted phone number the last ten digits stay', async ({ page }) => {
  await openTab(page, 'Type')
  const field = page.getByPlaceholder("Driver's number")
  await field.focus()
  // The rows go into the same field one after another. The single "1" meets a full number and is
  // dropped, while the last row holds a whole number and replaces it.
  for (const [pasted, kept] of [
    ['+91 98765-43210', '9876543210'],
    ['1', '9876543210'],
    ['(0) 91234 56789', '9123456789'],
  ] as const) {
    await page.keyboard.insertText(pasted)
    await expect(field).toHaveValue(kept)
  }
})

test('a list that is pulled down shows that it loads until it has', async ({ page }) => {
  const loading = page.getByRole('status', { name: 'Loading' })
  await drag(page, { from: { x: 180, y: 300 }, by: 40 })
  // A pull of 40 pixels is too short to load anything; the one of 200 is enough.
  await expect(loading).toHaveCount(0)
  await drag(page, { from: { x: 180, y: 300 }, by: 200 })
  await expect(loading).toBeVisible()
  await page.getByRole('button', { name: 'Finish loading' }).click()
  await expect(loading).toHaveCount(0)

  // The list is scrolled 200 pixels away from its top, so pulling 100 back does not reach the top
  // and must not load.
  await drag(page, { from: { x: 180, y: 400 }, by: -200 })
  await drag(page, { from: { x: 180, y: 200 }, by: 100 }) // scrolls back only
  await expect(loading).toHaveCount(0)
})
