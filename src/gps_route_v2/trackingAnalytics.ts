import {
  AnalyticsTracker,
  type EventDetails,
  packMiscellaneous,
  sendAnalyticsEventToHost,
} from '../core/analytics'
import { launchContext } from './launchContext'

const tracker = new AnalyticsTracker('gps', sendAnalyticsEventToHost)

type Details = Omit<EventDetails, 'miscellaneous'> & {
  /** Defaults to the live screen. */
  screen?: string
  /** Packed into the event's miscellaneous text. */
  pairs?: Record<string, unknown>
}

/** Events of the vehicle screens. Each carries the truck's id unless it names another, or null. */
export const TrackingAnalytics = {
  trackClick(category: string, name: string, details: Details = {}): void {
    track(name, { category, ...details })
  },

  trackView(category: string, name: string, details: Details = {}): void {
    track(name, { category, action: 'view', ...details })
  },

  trackScreenView(screen: string, details: Details = {}): void {
    track('screen_view', { screen, action: 'view', ...details })
  },

  trackBackClick(screen: string, details: Details = {}): void {
    track('back_btn', { screen, category: 'top_nav', ...details })
  },
}

function track(name: string, { screen = 'vehicle_details_live', pairs, ...details }: Details) {
  tracker.trackEvent(name, screen, {
    vehicleId: vehicleIdText(),
    miscellaneous: pairs && packMiscellaneous(pairs),
    ...details,
  })
}

const vehicleIdText = () => launchContext().vId?.toString() ?? null
