import type { Page } from '@playwright/test'
import { openSimulator } from './openModule'

type Opened = Awaited<ReturnType<typeof openSimulator>>

/** Hints that the phone shows once would lie over the page. */
export const skipHints = (host: Opened['host']) =>
  host.setPhone({
    preferences: { flutterShowNotificationCoachMark: 'true', flutterShowSellerCoachMark: 'true' },
  })

/** The buyer is not asked for his wishes before the test is over. */
export const calmSettings = {
  flutter_filter_deploy_time: 600_000,
  cv_bs: 1000,
  bs_v_visible_percentage: 50,
}

/** Opens the marketplace for an owner who has seen its hints. */
export async function openMarketplace(
  page: Page,
  answers: Record<string, unknown> = {},
): Promise<Opened> {
  const opened = await openSimulator(page)
  await skipHints(opened.host)
  await opened.host.answer({ flutterRemoteConfig: JSON.stringify(calmSettings), ...answers })
  await opened.host.routeTo('buynsell')
  return opened
}
