import * as z from 'zod/mini'
import { flag, list, nested, orElse, text, untyped, whole } from '../../core/rest/kinds'

/** An entry of the bottom bar, or a filter that the buyer's page offers. */
export const NavigationTab = z.object({
  id: whole,
  created: text,
  updated: text,
  deleted: flag,
  name: z.string(),
  defaultLabel: z.string(),
  label: untyped,
  icon: orElse(z.string(), ''),
  activeIcon: orElse(z.string(), ''),
  inactiveIcon: orElse(z.string(), ''),
})
export type NavigationTab = z.infer<typeof NavigationTab>

export const MarketplaceNavigationData = z.object({
  bottom_nav: list(NavigationTab),
  filter_nav: list(NavigationTab),
})
export type MarketplaceNavigationData = z.infer<typeof MarketplaceNavigationData>

const NotificationFilterPayload = z.object({
  /** "BUY_AND_SELL_SELLER_LISTING", "BUY_AND_SELL_BUYER_LISTING", "BUY_AND_SELL_SELLER_CONTACT" … */
  action: text,
  metadata: nested(z.object({ orderID: text, getPreference: flag })),
})

/** A notification about a truck for sale. */
export const NotificationAction = z.object({
  action: text,
  filter: nested(
    z.pipe(
      z.pipe(
        z.string(),
        z.transform((filter: string) => JSON.parse(filter)),
      ),
      NotificationFilterPayload,
    ),
  ),
})
export type NotificationAction = z.infer<typeof NotificationAction>
