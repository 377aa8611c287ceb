import type { Choices, HostSide } from '../moduleHost'

export const choices = {} satisfies Choices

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
    getOrderNumber: () => null,
    getBuySellNotificationData: () => null,
    getUnreadBuyAndSellNotificationCount: () => 2,
  },
}
