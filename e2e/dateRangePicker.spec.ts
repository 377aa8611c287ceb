/*
 * Checks the limits of a date range on a page that shows the picker alone: its greatest length,
 * and an end that would come before the start. The clock is fixed and the sheet has to be at rest
 * before a test begins.
 */
import { expect, type Page, test } from '@playwright/test'

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true })

test.beforeEach(async ({ page }) => {
  // Months count from 0, so this is 15 March 2024.
  await page.clock.setFixedTime(new Date(2024, 2, 15, 9, 41, 7))
  await page.goto('/e2e/pages/picker.html')
  await page.getByRole('button', { name: 'Date range' }).click()
  await sheetAtRest(page)
})

/** The top sheet, once it has slid in. */
async function sheetAtRest(page: Page) {
  const sheet = page.getByRole('dialog').last()
  await expect(sheet.getByRole('button', { name: 'Done' })).toBeInViewport({ ratio: 1 })
  return sheet
}

test('a range has a start and an end, at most 30 days apart', async ({ page }) => {
  const day = (name: string) => page.getByRole('button', { name })
  await day('Friday, 15 March 2024').click()
  // From here to 15 March are 43 days, which is refused. The first of February stays chosen, and 1
  // March, 29 days on, completes the range.
  await day('Thursday, 1 February 2024').click()
  const notice = page.getByRole('dialog', { name: 'Select Date within 30 days' })
  await notice.getByRole('button', { name: 'OK' }).click()
  await expect(notice).toHaveCount(0)

  await day('Friday, 1 March 2024').click()
  await page.getByRole('button', { name: 'Done' }).click()
  await expect(page.getByRole('status')).toHaveText('01/02/2024, 00:00:00 – 01/03/2024, 23:59:59')
})

test('an end that is set before the start moves to the start', async ({ page }) => {
  // The start becomes 12:00 PM and the end 11:59 AM, one minute too early, so the end is moved to
  // 12:00 PM.
  for (const [end, half] of [
    ['From: 12:00 AM', 'PM'],
    ['To: 11:59 PM', 'AM'],
  ] as const) {
    await page.getByRole('button', { name: end }).click()
    await expect(page.getByRole('spinbutton', { name: 'Hours' })).toBeVisible()
    const sheet = await sheetAtRest(page)
    await sheet.getByText(half, { exact: true }).click()
    await sheet.getByRole('button', { name: 'Done' }).click()
    // The sheet with the wheels is gone and the one with the days is left.
    await expect(page.getByRole('dialog')).toHaveCount(1)
  }
  await expect(page.getByText('End Time can not be before start time')).toBeVisible()
  await expect(page.getByRole('button', { name: 'To: 12:00 PM' })).toBeVisible()
})
