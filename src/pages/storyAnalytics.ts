import { type EventDetails, GenericAnalyticsTracker } from '../core/analytics'
import { fetchUserScreen } from '../core/hostRequest'
import type { PageComponent } from './bannerPage'

/** Events carry the screen of the host that the owner came from. */
async function track(name: string, details: EventDetails): Promise<void> {
  const screen = (await fetchUserScreen()) ?? ''
  GenericAnalyticsTracker.trackEvent(name, screen, { category: 'full_page_modal', ...details })
}

const idsOf = (stories: PageComponent[]) => stories.map(({ id }) => String(id)).join()

export function trackAwarenessPopupView(stories: PageComponent[], slotCount: number) {
  const pairs = { slotcount: slotCount, productload: idsOf(stories) }
  void track('awareness_popup', { action: 'view', pairs })
}

export function trackAwarenessPopupClick(
  dismissType: 'cross' | 'slot',
  selectedId: string | null,
  stories: PageComponent[],
  slotCount: number,
) {
  const pairs = {
    slotcount: slotCount,
    productload: idsOf(stories),
    dismissType,
    prodselected: selectedId,
  }
  void track('awareness_popup', { pairs })
}

/** The stories as the banner has them, and in the order in which they are shown. */
export function trackStoryTrayView(stored: PageComponent[], shown: PageComponent[]) {
  const pairs = { slotcount: stored.length, productload: idsOf(stored), Seqload: idsOf(shown) }
  void track('story_tray', { action: 'view', pairs })
}

/** The owner sees the button of a story. */
export function trackCtaView({ id }: PageComponent) {
  GenericAnalyticsTracker.trackEvent('cta_view', 'story_tray', {
    category: 'bottom_nav',
    action: 'view',
    pairs: { productload: id ?? '' },
  })
}
