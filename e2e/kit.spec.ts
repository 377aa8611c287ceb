import { expect, type Page, test } from '@playwright/test'
import { barriersIn } from './support/barriers'
import { drag } from './support/touch'

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true })

test.beforeEach(({ page }) => page.goto('/e2e/pages/kit.html'))

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })

test('A button drops the taps that follow an accepted one too soon', async ({ page }) => {
  await button(page, 'Tap me').dblclick()
  await page.waitForTimeout(1050)
  await button(page, 'Tap me').click()
  await expect(page.getByText('2 late taps')).toBeVisible()
})

test('A button answers the finger before it leaves', async ({ page }) => {
  const snack = button(page, 'Snack')
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints })
  await expect(async () => {
    const { x, y } = (await snack.boundingBox())! // it may still move as the page loads
    await touch('touchStart', [{ x: x + 20, y: y + 20 }])
    try {
      await expect(snack).toHaveCSS('background-image', /gradient/, { timeout: 1000 })
    } finally {
      await touch('touchEnd', [])
    }
  }).toPass()
  await expect(snack).toHaveCSS('background-image', 'none')
})

const dismissals: Record<string, (page: Page) => Promise<unknown>> = {
  'the close button': page => button(page, 'Close').click(),
  'a tap outside': page => page.mouse.click(180, 100),
  'a tap beside the close button': async page => {
    const { x, y } = (await button(page, 'Close').boundingBox())!
    await page.mouse.click(x - 100, y + 10)
  },
  "the phone's back key": page => page.keyboard.press('F9'),
  Escape: page => page.keyboard.press('Escape'),
  'pulling it down': page => drag(page, { from: { x: 180, y: 500 }, by: 250 }),
}

for (const [way, dismiss] of Object.entries(dismissals)) {
  test(`A sheet closes by ${way}, and the focus goes back`, async ({ page }) => {
    await button(page, 'Warning').click()
    await expect(page.getByRole('dialog', { name: 'Nashik yard' })).toBeVisible()
    await settled(page)
    await dismiss(page)
    await expect(page.getByText('Warning closed: dismissed')).toBeVisible()
    await expect(page.getByRole('dialog')).toHaveCount(0)
    await expect(button(page, 'Warning')).toBeFocused()
  })
}

test('A sheet stays open after a short pull, scrolls what is too tall, and hands back a result', async ({
  page,
}) => {
  await button(page, 'Warning').click()
  await settled(page)
  await drag(page, { from: { x: 180, y: 500 }, by: 40 })
  await button(page, 'Delete').click()
  await expect(page.getByText('Warning closed: deleted')).toBeVisible()

  await button(page, 'Long sheet').click()
  await settled(page)
  expect(await barriersIn(page.locator('#app'))).toEqual([])
  await drag(page, { from: { x: 180, y: 500 }, by: -300 })
  await expect(page.getByText('Truck 1', { exact: true })).not.toBeInViewport()
  await drag(page, { from: { x: 180, y: 200 }, by: 200 })
  await page.setViewportSize({ width: 360, height: 340 }) // the keyboard opens
  await expect(button(page, 'Close')).toBeInViewport()
  await page.setViewportSize({ width: 360, height: 640 })
  await expect(button(page, 'Close')).toBeInViewport()
  await expect(page.getByRole('dialog')).toHaveCount(1)
})

test('An input applies its rules, but not to a word that is being composed', async ({ page }) => {
  const phone = page.getByPlaceholder('Enter Phone Number')
  await phone.focus()
  await page.keyboard.insertText('+91 98765-43210')
  await expect(phone).toHaveValue('9198765432')
  await phone.press('Home')
  await page.keyboard.press('Delete')
  await page.keyboard.press('Delete')
  await page.keyboard.type('x7')
  await page.keyboard.type('0') // the caret stayed where the owner types
  await expect(phone).toHaveValue('7098765432')

  const address = page.getByPlaceholder('Search address')
  await address.focus()
  const keyboard = await page.context().newCDPSession(page)
  for (const text of ['n', 'na', 'nas']) {
    await keyboard.send('Input.imeSetComposition', { text, selectionStart: 3, selectionEnd: 3 })
  }
  await expect(page.getByText('address NAS,')).toBeVisible()
  await expect(address).toHaveValue('nas')
  await keyboard.send('Input.insertText', { text: 'nashik' })
  await expect(address).toHaveValue('NASHIK')
  await keyboard.send('Input.imeSetComposition', { text: 'x', selectionStart: 1, selectionEnd: 1 })
  await expect(page.getByText('address NASHIKX,')).toBeVisible()
  await button(page, 'Clear').evaluate((clear: HTMLElement) => clear.click()) // the keyboard still composes
  await expect(address).toHaveValue('')
})

test('A gated screen gives way while offline and is built afresh online', async ({
  page,
  context,
}) => {
  await button(page, 'Gated').click()
  await expect(page.getByPlaceholder('Gated note')).toBeFocused()
  await page.keyboard.type('lost')
  await context.setOffline(true)
  await expect(page.getByText('Please check your internet settings')).toBeVisible()
  await context.setOffline(false)
  await expect(page.getByPlaceholder('Gated note')).toHaveValue('')
})

test('The phone can not leave a page that is blocked', async ({ page }) => {
  const refusal = page.waitForEvent('console', message => message.text().startsWith('called will'))
  await button(page, 'Block').click()
  await page.keyboard.press('F9')
  await refusal
  await expect(page.getByRole('alertdialog')).toBeVisible()
  await expect(page.getByRole('alertdialog')).toBeHidden()
  await expect(button(page, 'Block')).toBeFocused()
})

test('A toast outlives its page and gives way only to its own next message', async ({ page }) => {
  await page.clock.install()
  await page.reload()
  const unlocked = page.getByText('Vehicle Unlocked Successfully')
  const visibility = page.getByText('Nearby geofence visibility ON')
  await button(page, 'Map toast').click()
  expect(await visibility.evaluate(text => text.scrollWidth <= text.clientWidth)).toBe(true) // whole
  await button(page, 'Toast').click()
  await page.clock.runFor(1500)
  await button(page, 'Toast').click()
  await button(page, 'Failed').click()
  await expect(unlocked).toHaveCount(1)
  await page.clock.runFor(1000)
  await expect(visibility).toHaveCount(0)
  await expect(unlocked).toBeVisible()
  await page.clock.runFor(1000)
  await expect(unlocked).toHaveCount(0)
})

test('A message that has been read makes way for what the owner taps next', async ({ page }) => {
  await page.clock.install({ time: 0 })
  await page.reload()
  await page.clock.pauseAt(10_000)
  const saved = page.getByText('Added to saved')
  await button(page, 'Saved').click()
  await button(page, 'Toast').click()
  await expect(saved).toBeVisible()
  await page.clock.runFor(1000)
  await button(page, 'Warning').click()
  await expect(page.getByRole('dialog')).toBeVisible()
  await expect(saved).toHaveCount(0)
})

for (const name of ['Toast', 'Saved', 'Snack']) {
  test(`"${name}" leaves the main button free`, async ({ page }) => {
    await page.clock.install({ time: 0 })
    await page.reload()
    await page.clock.pauseAt(10_000) // the message stays until it has been looked at
    await button(page, name).click()
    const save = (await button(page, 'Save').boundingBox())!
    const bottomOf = async () => {
      const { y, height } = (await page.getByRole('alert').boundingBox())!
      return y + height
    }
    await expect.poll(bottomOf).toBeLessThan(save.y)
  })
}

test('Messages that come together cover neither each other nor the main button', async ({
  page,
}) => {
  await page.clock.install({ time: 0 })
  await page.reload()
  await page.clock.pauseAt(10_000)
  await button(page, 'Snack').click()
  await button(page, 'Saved').click()
  await page.clock.runFor(300)
  const message = (text: string) => page.getByRole('alert').filter({ hasText: text })
  const below = [message('Added to saved'), message('Unable to fetch'), button(page, 'Save')]
  await expect(async () => {
    const [later, earlier, save] = await Promise.all(below.map(view => view.boundingBox()))
    expect(later!.y + later!.height).toBeLessThan(earlier!.y)
    expect(earlier!.y + earlier!.height).toBeLessThan(save!.y)
  }).toPass({ timeout: 20_000 })
})

/** What lies over all pages keeps taps from a page that has just opened. */
const settled = (page: Page) => expect(page.locator('#app > :last-child')).toBeHidden()
