import type { Page } from '@playwright/test'
import { openSimulator } from './openModule'

type Opened = Awaited<ReturnType<typeof openSimulator>>

/** Hints that the phone shows once would lie over the page. */
export const skipHints = (host: Opened['host']) =>
  host.setPhone({
    preferences: { flutterShowNotificationCoachMark: 'true', flutterShowSellerCoachMark: 'true' },
  })

/** Opens the marketplace for an owner who has seen its hints. */
export async function openMarketplace(
  page: Page,
  answers: Record<string, unknown> = {},
): Promise<Opened> {
  const opened = await openSimulator(page)
  await skipHints(opened.host)
  await opened.host.answer(answers)
  await opened.host.routeTo('buynsell')
  return opened
}
