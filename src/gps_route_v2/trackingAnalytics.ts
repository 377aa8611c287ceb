import { AnalyticsTracker, type EventDetails, sendAnalyticsEventToHost } from '../core/analytics'
import { launchContext } from './launchContext'

const tracker = new AnalyticsTracker('gps', sendAnalyticsEventToHost)

type Details = EventDetails & {
  /** Defaults to the live screen. */
  screen?: string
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

function track(name: string, { screen = 'vehicle_details_live', ...details }: Details) {
  tracker.trackEvent(name, screen, {
    vehicleId: vehicleIdText(),
    ...details,
  })
}

const vehicleIdText = () => launchContext().vId?.toString() ?? null
