/*
 * Words the owner's steps through the report as analytics events and sends them by way of the
 * host. Event names and categories are fixed here, except for events that the server words itself.
 * Without a screen name nothing goes out, so callers may pass on whatever name the page has, even
 * null.
 */
import { AnalyticsTracker, HostEventSender } from '../../core/analytics'
import type { PageAnalyticsEvent } from './api/reportPage'
import type { ReportPeriod } from './reportDates'

const tracker = new AnalyticsTracker('fuel_guard', HostEventSender)

/** The page's name in events. Of a page without one the owner's choices are not told. */
type Screen = string | null | undefined

/**
 * The dates are made in local time, so the same month gives other numbers in another time zone.
 */
const inMilliseconds = ({ from, to }: ReportPeriod) => ({
  fromTime: from.getTime(),
  toTime: to.getTime(),
})

export const FuelGuardTracker = {
  /** An event as the server words it. It goes out only with its name, screen and action. */
  trackServerEvent(event: PageAnalyticsEvent | null | undefined): void {
    const { event_name: name, screen_name: screen, event_action: action } = event ?? {}
    if (!name || !screen || !action) return
    // The check above has ruled out a missing event, since its name would have been undefined;
    // that is why the assertion holds. Category and pairs may be absent and go out empty.
    const { event_category: category, miscellaneous: pairs } = event!
    tracker.trackEvent(name, screen, { action, category: category ?? '', pairs: pairs ?? {} })
  },

  trackAnalyticsCta(screen: Screen, value: string, period: ReportPeriod): void {
    const pairs = { value, ...inMilliseconds(period) }
    if (screen) tracker.trackEvent('analytics_cta', screen, { category: 'analytics_card', pairs })
  },

  trackMonthSheetView(screen: Screen): void {
    const details = { category: 'bottom_sheet', action: 'view' }
    if (screen) tracker.trackEvent('month_bottom_sheet', screen, details)
  },

  trackMonthSheetClose(screen: Screen): void {
    if (screen) tracker.trackEvent('cross_btn', screen, { category: 'month_bottom_sheet' })
  },

  trackSelectMonthTap(screen: Screen): void {
    if (screen) tracker.trackEvent('select_month_btn', screen, { category: 'top_nav' })
  },

  // Has the same event name as the tap that opens the sheet; the category and the period in its
  // pairs tell the two apart.
  trackMonthSelected(screen: Screen, month: ReportPeriod): void {
    const details = { category: 'month_bottom_sheet', pairs: inMilliseconds(month) }
    if (screen) tracker.trackEvent('select_month_btn', screen, details)
  },
}
