import { AppLauncher } from '@capacitor/app-launcher'
import { registerPlugin } from '@capacitor/core'
import type { AndroidSettings, IOSSettings, NativeSettingsPlugin } from 'capacitor-native-settings'
import type { LatLng } from './map/mapObjects'
import { hasPlugin } from './plugins'

/** 'needs tap': the owner's last tap is too long ago for this browser; open it again from a new one. */
export type LinkOutcome = 'opened' | 'needs tap' | 'unavailable'

const NativeSettings = registerPlugin<NativeSettingsPlugin>('NativeSettings')

const mapsHost = import.meta.env.VITE_MAPS_LINK_HOST || 'https://www.google.com'

/** Opens the phone's dialler with the first phone number of a text. */
export async function dial(text: string): Promise<LinkOutcome> {
  const number = firstPhoneNumber(text)
  return number ? launch(`tel:${number}`) : 'unavailable'
}

/** Some texts hold several numbers ("9876543210/9123456780"), others none ("NA"). */
export const firstPhoneNumber = (text: string): string | undefined =>
  text
    .split(/[/,;|&]|(?<=\d{10}\p{Cf}*)\s+(?=\p{Cf}*\d{10})/u)
    .map(phoneNumber)
    .find(Boolean)

/** A link that shows the way to a place. */
export function directionsLink(to: LatLng): string {
  return `${mapsHost}/maps?daddr=${encodeURIComponent(`${decimal(to.lat)},${decimal(to.lng)}`)}`
}

export function openDirections(to: LatLng): Promise<LinkOutcome> {
  return launch(directionsLink(to))
}

/** Starts the phone's guidance to a place; without an app for it, shows the way there. */
export async function openNavigation(to: LatLng): Promise<LinkOutcome> {
  const guidance = `google.navigation:q=${decimal(to.lat)},${decimal(to.lng)}`
  const started = hasPlugin('AppLauncher') && (await launchByPhone(guidance)) === 'opened'
  return started ? 'opened' : openDirections(to)
}

/** Shows a place in the phone's map app. */
export function openPlace(at: LatLng): Promise<LinkOutcome> {
  return launch(`${mapsHost}/maps/place/${decimal(at.lat)},${decimal(at.lng)}`)
}

/** Opens a web page or a document outside this app. */
export async function openOutside(address: string): Promise<LinkOutcome> {
  return /^https?:\/\//i.test(address) ? launch(address) : 'unavailable'
}

/** A browser can't tell; there WhatsApp's own page takes over where the app is missing. */
export async function isWhatsAppInstalled(): Promise<boolean> {
  if (!hasPlugin('AppLauncher')) return true
  try {
    return (await AppLauncher.canOpenUrl({ url: 'com.whatsapp' })).value
  } catch {
    return false
  }
}

/** Opens WhatsApp with a text, in the chat with `number`; without one the owner picks the chat. */
export async function openWhatsApp(text: string, number?: string): Promise<LinkOutcome> {
  const phone = number === undefined ? '' : whatsAppNumber(number)
  if (phone === undefined) return 'unavailable'
  const message = `text=${encodeURIComponent(text)}`
  if (!hasPlugin('AppLauncher')) return launch(`https://wa.me/${phone}?${message}`)
  return launch(`whatsapp://send?${phone && `phone=${phone}&`}${message}`)
}

/** Opens the phone's settings of this app, or those of its location. */
export async function openSettings(page: 'app' | 'location'): Promise<LinkOutcome> {
  try {
    await NativeSettings.open({
      optionAndroid: (page === 'app' ? 'application_details' : page) as AndroidSettings,
      optionIOS: 'app' as IOSSettings,
    })
    return 'opened'
  } catch {
    return 'unavailable'
  }
}

async function launch(address: string): Promise<LinkOutcome> {
  if (hasPlugin('AppLauncher')) return launchByPhone(address)
  if (address.startsWith('tel:')) {
    location.href = address
    return 'opened'
  }
  if (!navigator.userActivation.isActive) return 'needs tap'
  window.open(address, '_blank', 'noreferrer')
  return 'opened'
}

async function launchByPhone(address: string): Promise<LinkOutcome> {
  try {
    const { completed } = await AppLauncher.openUrl({ url: address })
    return completed ? 'opened' : 'unavailable'
  } catch {
    return 'unavailable'
  }
}

/**
 * The digits of a number, with its "+", without dashes and the invisible marks that chats put around it.
 * Codes with "*" or "#" steer the phone or its network.
 */
function phoneNumber(text: string): string | undefined {
  const number = text.replace(/[\s().\p{Pd}\u2212\p{Cf}]/gu, '')
  return /^\+?\d{3,15}$/.test(number) ? number : undefined
}

/** With the country code, which is India's for ten digits. */
function whatsAppNumber(text: string): string | undefined {
  const digits = phoneNumber(text)?.replace(/^(\+|0+)/, '')
  return digits?.length === 10 ? `91${digits}` : digits
}

function decimal(degrees: number): string {
  return Number.isInteger(degrees) ? degrees.toFixed(1) : String(degrees)
}
