import { AnalyticsTracker, HostEventSender } from '../core/analytics'

const tracker = new AnalyticsTracker('buy_and_sell', HostEventSender)

type Pairs = Record<string, unknown>

/** What the owner does on a page. The category names the part of the page that he uses. */
export const MarketplaceTracker = {
  trackClick: (name: string, screen: string, category = '', pairs?: Pairs): void =>
    track(name, screen, 'click', category, pairs),

  trackView: (name: string, screen: string, category = '', pairs?: Pairs): void =>
    track(name, screen, 'view', category, pairs),

  trackScroll: (name: string, screen: string, category: string, pairs: Pairs): void =>
    track(name, screen, 'scroll', category, pairs),

  /** A search that was proposed has found trucks. */
  trackSearchSuccess: (suggestion: string, pairs: Pairs): void =>
    tracker.trackEvent('search_success', 'buy_search', {
      category: 'top_nav',
      entity: suggestion,
      pairs,
    }),

  trackScreenView: (screen: string): void => tracker.trackScreenView(screen),

  trackBackButton: (screen: string, source?: string): void =>
    track('back_btn', screen, 'click', 'top_nav', { src_str: source }),

  /** The close button of a page or sheet. */
  trackCrossButton: (category: string, screen: string, vehicleNumber?: string): void =>
    track(
      'cross_btn',
      screen,
      'click',
      category,
      vehicleNumber === undefined ? undefined : { vehicle_number: vehicleNumber },
    ),
}

function track(name: string, screen: string, action: string, category: string, pairs?: Pairs) {
  tracker.trackEvent(name, screen, { action, category, pairs })
}
