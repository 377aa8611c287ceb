import { fetchUserScreen, HostRequest, NativeAppChannel } from './hostRequest'

/** One thing that the owner did or saw. */
export type AnalyticsEvent = {
  event_name: string
  event_action: string
  event_category: string
  entity: string | null
  screen_name: string
  vehicle_id: string | null
  miscellaneous: string | null
  target_product: string
}

export type EventDetails = {
  /** "click" unless said otherwise. */
  action?: string
  category?: string
  entity?: string | null
  vehicleId?: string | null
  /** More about it. Pairs without a value are left out. */
  pairs?: Record<string, unknown>
}

/**
 * Reports what happens in one product. Nothing waits for the host. A module lists its events in a table:
 *
 *     const tracker = new AnalyticsTracker('buy_and_sell', HostEventSender)
 *     export const MarketplaceTracker = {
 *       trackSortButton: () => tracker.trackEvent('sort_btn', 'buy_truck', { category: 'top_nav' }),
 *       trackBackButton: (screen: string, source = '') =>
 *         tracker.trackEvent('back_btn', screen, { category: 'top_nav', pairs: { src_str: source } }),
 *     }
 */
export class AnalyticsTracker {
  constructor(
    readonly targetProduct: string,
    private readonly send: (event: AnalyticsEvent) => void,
  ) {}

  trackEvent(name: string, screen: string, details: EventDetails = {}): void {
    this.send({
      event_name: name,
      event_action: details.action ?? 'click',
      event_category: details.category ?? '',
      entity: details.entity ?? null,
      screen_name: screen,
      vehicle_id: details.vehicleId ?? null,
      miscellaneous: details.pairs ? packMiscellaneous(details.pairs) : null,
      target_product: this.targetProduct,
    })
  }

  trackScreenView(screen: string, details: EventDetails = {}): void {
    this.trackEvent('screen_view', screen, { ...details, action: 'view' })
  }
}

const AnalyticsEventRequest = new HostRequest('base.data.eventTrigger', () => undefined, undefined)

export function sendAnalyticsEventToHost(event: AnalyticsEvent): void {
  void AnalyticsEventRequest.sendVoid(event)
}

/** The form that some products' events take: one JSON text by a method of its own. */
export function HostEventSender(event: Partial<AnalyticsEvent>): void {
  NativeAppChannel.invoke('eventTrigger', JSON.stringify(event)).catch(() => {})
}

/** In one text: "key:value::key:value". */
function packMiscellaneous(pairs: Record<string, unknown>): string {
  return Object.entries(pairs)
    .filter(([key, value]) => key !== '' && value != null)
    .map(([key, value]) => `${key}:${value}`)
    .join('::')
}

export const GenericAnalyticsTracker = new AnalyticsTracker('generic', sendAnalyticsEventToHost)

export async function trackStoryTrayClick(story: {
  storyNumber: number
  seekType?: string
  clickType?: string
  product?: string
}): Promise<void> {
  const screen = (await fetchUserScreen()) ?? ''
  const { storyNumber, seekType, clickType, product } = story
  GenericAnalyticsTracker.trackEvent('story_tray', screen, {
    category: 'full_page_modal',
    pairs: { storynumber: storyNumber, seekType, clickType, product },
  })
}
