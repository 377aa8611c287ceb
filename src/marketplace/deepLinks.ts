import type { ScreenNameEnum } from '../core/enums'
import type { NotificationAction } from './api/navigation'

/** Where a notification leads: to a tab, or to the buyers who contacted the owner about a truck. */
export type NotificationTarget = { tab: ScreenNameEnum } | { contactsOf: string | undefined }

export function notificationTarget(
  notification: NotificationAction | null,
): NotificationTarget | undefined {
  const { action, metadata } = notification?.filter ?? {}
  if (action === 'BUY_AND_SELL_BUYER_LISTING') return { tab: 'buyScreen' }
  if (action === 'BUY_AND_SELL_SELLER_LISTING') return { tab: 'sellScreen' }
  if (action === 'BUY_AND_SELL_SELLER_CONTACT')
    return { contactsOf: metadata?.orderID ?? undefined }
  return undefined
}
