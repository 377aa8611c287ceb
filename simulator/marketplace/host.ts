/*
 * Describes the marketplace to the simulated host app: its menu entry, the switches a user can
 * set, and the methods that the module may call on the host. The switch `marketStart` decides how
 * the module opens, and `getOrderNumber` and `getBuySellNotificationData` turn its value into an
 * order number or a notice.
 */
import BadgeIndianRupee from 'lucide-react/icons/badge-indian-rupee'
import type { Choices, HostSide } from '../moduleHost'

/**
 * The keys are options of `marketStart`; "plain" and "unfinished" have no entry and so give no
 * notice. Order 9002 is the second listing that `Seller` creates, an approved one with contacts.
 */
const notices: Record<string, { action: string; metadata?: object }> = {
  ownTruck: { action: 'BUY_AND_SELL_SELLER_LISTING' },
  newTrucks: { action: 'BUY_AND_SELL_BUYER_LISTING', metadata: { getPreference: true } },
  contact: { action: 'BUY_AND_SELL_SELLER_CONTACT', metadata: { orderID: '9002' } },
}

export const features = [
  { key: 'buynsell', name: 'Buy and sell trucks', icon: BadgeIndianRupee },
] as const

/**
 * `satisfies` checks the shape yet keeps the literal keys. `ownTrucks` is read by the constructor
 * of `Seller`.
 */
export const choices = {
  marketStart: {
    label: 'Truck marketplace',
    options: {
      plain: 'Opened by itself',
      ownTruck: 'Notice: my listing',
      newTrucks: 'Notice: new trucks',
      contact: 'Notice: a buyer called',
      unfinished: 'Unfinished listing',
    },
  },
  ownTrucks: {
    label: 'My trucks for sale',
    options: { some: 'Some', none: 'None' },
  },
} satisfies Choices

export const hostSide: HostSide = {
  methods: {
    OpenNotificationPage: host => host.openNativeScreen('Notifications'),
    operatorInfo: () => ({
      number: '9876543210',
      name: 'Harpreet Singh',
      isBannerView: true,
      isListBreaker: true,
      isToggle: true,
      firstSession: false,
    }),
    // 9001 is the first number that `Seller` hands out, which belongs to its incomplete listing.
    getOrderNumber: ({ switches }) => (switches.marketStart === 'unfinished' ? '9001' : null),
    getBuySellNotificationData({ switches }) {
      const notice = notices[switches.marketStart]
      // `filter` is JSON within the answer, so the receiver has to parse it separately.
      return notice ? { action: 'BUY_AND_SELL', filter: JSON.stringify(notice) } : null
    },
    getUnreadBuyAndSellNotificationCount: () => 2,
  },
}
