import { GenericAnalyticsTracker } from '../../core/analytics'
import { trackServerEvent } from '../../widgets/serverDriven'
import type { PageAnalyticsEvent } from '../api/helpPage'

/** Tells what the owner did or saw in the words of the service. */
export function trackPageEvent(event: PageAnalyticsEvent | null | undefined): void {
  trackServerEvent(GenericAnalyticsTracker, {
    event_name: event?.event_name ?? '',
    event_action: event?.event_action ?? '',
    event_category: event?.event_category,
    entity: event?.entity ?? '',
    screen_name: event?.screen_name ?? '',
    vehicle_id: event?.vehicle_id ?? '',
    miscellaneous: event?.miscellaneous,
  })
}
