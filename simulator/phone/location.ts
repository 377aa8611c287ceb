import type { Phone } from '.'
import { type Plugin, PluginError } from './plugin'

export const geolocation: Plugin = {
  checkPermissions: phone => permissions(phone, 'permission'),
  requestPermissions: phone => permissions(phone, 'ask'),
  getCurrentPosition: position,
}

export function position(phone: Phone) {
  const { location, position } = phone.state
  if (location === 'off')
    throw new PluginError('Request to enable location was denied.', 'OS-PLUG-GLOC-0009')
  if (phone.ask('location') !== 'granted')
    throw new PluginError('Location permission request was denied.', 'OS-PLUG-GLOC-0003')
  const coords = { ...position, accuracy: 12, altitude: null, speed: null, heading: null }
  return { timestamp: Date.now(), coords }
}

function permissions(phone: Phone, how: 'permission' | 'ask') {
  if (phone.state.location === 'off')
    throw new PluginError('Location services are not enabled.', 'OS-PLUG-GLOC-0007')
  const location = phone[how]('location')
  return { location, coarseLocation: location }
}
