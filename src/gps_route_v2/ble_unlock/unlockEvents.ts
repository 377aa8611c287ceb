import { launchContext } from '../launchContext'
import { TrackingAnalytics } from '../trackingAnalytics'

const { trackClick, trackView, trackScreenView } = TrackingAnalytics

/** These screens name truck "0" where none is known. */
const knownVehicle = () => ({ vehicleId: launchContext().vId?.toString() ?? '0' })

const UNLOCKING = { screen: 'unlocking_engine' }
const FAILED = { screen: 'bluetooth_failed' }
const POPUP = 'bluetooth_permission_pop_up'

export const ownerUnlockEvents = {
  connecting: () => trackScreenView(UNLOCKING.screen, knownVehicle()),
  bluetoothOff: () => trackView('', POPUP, UNLOCKING),
  bluetoothOn: () => trackClick(POPUP, 'allow_cta', UNLOCKING),
  bluetoothRefused: () => trackClick(POPUP, 'notallow_cta', UNLOCKING),
  failed: () => trackScreenView(FAILED.screen, { pairs: { type: 'OP' } }),
  enableDriver: () => trackClick('bottom_nav', 'enable_driver_cta', FAILED),
  retry: () => trackClick('bottom_nav', 'retry_cta', { ...FAILED, pairs: { type: 'OP' } }),
  raiseTicket: () => trackClick('bottom_nav', 'raise_ticket_cta', FAILED),
  unlocked: () => trackView('toast', 'unlocked_successfully_toast'),
}

const ADAPTER = { screen: 'bluetooth_adapter' }
const ADAPTER_OFF = { screen: 'bluetooth_adapter_off' }
const BUTTON = { screen: 'engine_unlock' }

export const driverUnlockEvents = {
  linkValid: () => trackScreenView(ADAPTER.screen, knownVehicle()),
  linkExpired: () => trackScreenView('expired_link', knownVehicle()),
  bluetoothOn: () => trackClick('pop_up', 'allow_cta', ADAPTER),
  bluetoothRefused() {
    trackClick('pop_up', 'notallow_cta', ADAPTER)
    trackScreenView(ADAPTER_OFF.screen)
  },
  turnOn: () => trackView('bottom_nav', 'turn_on_cta', ADAPTER_OFF),
  connecting: () => trackScreenView('connecting_screen', knownVehicle()),
  connected: (endTime: number) => trackScreenView(BUTTON.screen, { pairs: { time: endTime } }),
  unlock: (endTime: number) =>
    trackClick('', 'engine_unlock_cta', { ...BUTTON, pairs: { time: endTime } }),
  failed: () => trackScreenView(FAILED.screen, { pairs: { type: 'OP' } }),
  retry: () => trackClick('bottom_nav', 'retry_cta', { ...FAILED, pairs: { type: 'DRIVER' } }),
  ended: (isUnlocked: boolean) =>
    trackScreenView('unlocking_result', {
      action: 'click',
      pairs: { result: isUnlocked ? '1' : '0' },
    }),
}

const FORM = { screen: 'link_generation' }
const RESULT = { screen: 'link_generation_result' }

export const driverLinkEvents = {
  formShown: (isResend: boolean) =>
    trackScreenView(FORM.screen, { pairs: { resend: isResend ? '1' : '0' } }),
  contacts: () => trackClick('top_nav', 'contact_cta', FORM),
  whatsApp: () => trackClick('bottom_nav', 'whatsapp_cta', FORM),
  share: (number: string) => trackClick('bottom_nav', 'share_link', { ...FORM, pairs: { number } }),
  invalidNumber: (number: string) =>
    trackView('top_nav', 'invalid_number', { ...FORM, pairs: { number } }),
  result: (number: string, isSent: boolean) =>
    trackScreenView(RESULT.screen, { pairs: { number, link_result: isSent ? '1' : '0' } }),
  resend: () => trackClick('bottom_nav', 'resend_link', RESULT),
}

const SHARED = { screen: 'link_shared_details' }

export const sharedLinkEvents = {
  shown: (shared_via: string, time: number) =>
    trackScreenView(SHARED.screen, { pairs: { shared_via, time } }),
  edit: (shared_via: string, time: number) =>
    trackClick('top_nav', 'edit_cta', { ...SHARED, pairs: { shared_via, time } }),
  play: () => trackClick('video_view', 'play_cta', SHARED),
  done: (time: number) => trackClick('bottom_nav', 'done_cta', { ...SHARED, pairs: { time } }),
}
