import type { Page } from '@playwright/test'
import { openModule } from './openModule'

/** Hints that the phone shows once would lie over the page. */
export function skipHints(page: Page) {
  return page.addInitScript(() => {
    for (const hint of ['flutterShowNotificationCoachMark', 'flutterShowSellerCoachMark'])
      localStorage.setItem(`CapacitorStorage.${hint}`, 'true')
  })
}

/** Opens the marketplace for an owner who has seen its hints. */
export async function openMarketplace(page: Page, answers?: Record<string, unknown>) {
  await skipHints(page)
  return openModule(page, 'buynsell', answers)
}
