import { expect, type Page, test } from '@playwright/test'

test.use({ viewport: { width: 360, height: 640 } })

test.beforeEach(async ({ page }) => {
  await page.goto('/e2e/pages/pagedList.html')
  await page.waitForFunction(() => window.list)
})

const expectAsked = (page: Page, pages: number[]) =>
  expect.poll(() => page.evaluate(() => window.list.asked)).toEqual(pages)
const answer = (page: Page, rows: number | 'failure' | 'no list', name?: string) =>
  page.evaluate(([rows, name]) => window.list.answer(rows, name), [rows, name] as const)
const scrollToEnd = (page: Page) => page.getByRole('article').last().scrollIntoViewIfNeeded()
const rows = (page: Page) => page.getByRole('article')

test('Pages load as the owner comes near their end, until one is short', async ({ page }) => {
  await expect(page.getByRole('status', { name: 'Loading' })).toBeVisible()
  for (const asked of [0, 1]) {
    await expectAsked(page, [asked])
    await answer(page, 10)
    await expect(rows(page)).toHaveCount(10 * (asked + 1))
    await expectAsked(page, [])
    await scrollToEnd(page)
  }
  await expectAsked(page, [2])
  await answer(page, 0)
  await expect(page.getByRole('status')).toHaveCount(0)
  await scrollToEnd(page)
  await expectAsked(page, [])
  await expect(rows(page)).toHaveCount(20)
})

test('The spinner at the end of a long list rests while it is far away', async ({ page }) => {
  const turns = () =>
    page
      .getByRole('status')
      .evaluate(spinner => spinner.checkVisibility({ contentVisibilityAuto: true }))
  for (const asked of [0, 1, 2]) {
    await expectAsked(page, [asked])
    await answer(page, 10)
    await scrollToEnd(page)
  }
  await expect.poll(turns).toBe(true)
  await rows(page).first().scrollIntoViewIfNeeded()
  await expect.poll(turns).toBe(false)
})

test('A failed page keeps the rows before it and loads on request', async ({ page }) => {
  await expectAsked(page, [0])
  await answer(page, 'failure')
  await page.getByRole('button', { name: 'Retry' }).click()
  await expectAsked(page, [0])
  await answer(page, 10)
  await scrollToEnd(page)
  await expectAsked(page, [1])
  await answer(page, 'no list')
  await expect(rows(page)).toHaveCount(10)
  await page.getByRole('button', { name: 'Retry' }).click()
  await expectAsked(page, [1])
  await answer(page, 4)
  await expect(rows(page)).toHaveCount(14)
})

test('A list that starts anew drops the answers to the one before', async ({ page }) => {
  await expectAsked(page, [0])
  await page.evaluate(() => window.list.refresh())
  await expectAsked(page, [0, 0])
  await answer(page, 3, 'Old yard')
  await answer(page, 0)
  await expect(page.getByText('No geofences yet')).toBeVisible()
  await expect(rows(page)).toHaveCount(0)
})
