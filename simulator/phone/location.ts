/*
 * Answers where the phone is, or fails with the plugin's error codes. `position` serves both the
 * single question and the phone's news to watching pages, so both fail alike.
 */
import type { Phone } from '.'
import { type Plugin, PluginError } from './plugin'

export const geolocation: Plugin = {
  checkPermissions: permissions,
  requestPermissions(phone) {
    if (phone.state.location !== 'off') phone.ask('location')
    return permissions(phone)
  },
  getCurrentPosition(phone) {
    phone.ask('location')
    return position(phone)
  },
}

export function position(phone: Phone) {
  const { location, position } = phone.state
  // The permission must be checked first. With location 'off', `permission` says 'granted' once
  // the phone has asked, so only the next check catches that case.
  if (phone.permission('location') !== 'granted')
    throw new PluginError('Location permission request was denied.', 'OS-PLUG-GLOC-0003')
  if (location === 'off')
    throw new PluginError('Request to enable location was denied.', 'OS-PLUG-GLOC-0009')
  const coords = { ...position, accuracy: 12, altitude: null, speed: null, heading: null }
  return { timestamp: Date.now(), coords }
}

function permissions(phone: Phone) {
  if (phone.state.location === 'off')
    throw new PluginError('Location services are not enabled.', 'OS-PLUG-GLOC-0007')
  const location = phone.permission('location')
  return { location, coarseLocation: location }
}
