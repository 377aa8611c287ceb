import { expect, type Locator } from '@playwright/test'

/**
 * Taps something on a map, which may not be drawn yet, until that opens. What a tap opens is in the page at
 * once, so no second tap hits it.
 */
export async function tapUntilOpen(opened: Locator, tap: () => Promise<void>): Promise<void> {
  await expect(async () => {
    await tap()
    expect(await opened.count()).toBe(1)
  }).toPass()
  await expect(opened).toBeVisible()
}
