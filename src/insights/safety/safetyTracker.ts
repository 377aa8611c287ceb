/*
 * Gathers the analytics events of the safety screens in one place, so that screens pass only what
 * varies, such as their name or a truck's number. The events go through one shared tracker.
 */
import { AnalyticsTracker, HostEventSender } from '../../core/analytics'

const tracker = new AnalyticsTracker('vehicle_score', HostEventSender)

export type SafetyScreenName = 'vehicle_safety_score' | 'vehicle_safety_meter'

/**
 * Both arrows send these same details; the event name tells them apart.
 */
const weekArrow = { category: 'top_nav', pairs: {} }

export const SafetyTracker = {
  trackScreenView: (screen: SafetyScreenName) => tracker.trackScreenView(screen),

  /** Back to the list is told under the list's route. */
  trackBack: (screen: SafetyScreenName | 'android/torvique/vorn2/vehicle_score') =>
    tracker.trackEvent('back_btn', screen, { action: 'view' }),

  trackForwardArrow: (screen: SafetyScreenName) =>
    tracker.trackEvent('forward_arrow', screen, weekArrow),

  trackBackwardArrow: (screen: SafetyScreenName) =>
    tracker.trackEvent('backward_arrow', screen, weekArrow),

  // The screen name is fixed, since only rows of the fleet list report this tap.
  trackVehicleClick: (vehicleNumber: string) =>
    tracker.trackEvent('vehicle_click', 'vehicle_safety_meter', {
      category: 'vehicle_list',
      pairs: { vehicle_id: vehicleNumber },
    }),
}
