/*
 * Answers the plugins that hand something over to other apps: sharing, opening addresses and
 * opening settings. Nothing really opens; what was asked for is added to the phone's state.
 */
import type { ShareOptions } from '@capacitor/share'
import type { Phone } from '.'
import { type Plugin, PluginError } from './plugin'

/** What the phone's other apps do for this one. */

export const share: Plugin = {
  canShare: () => ({ value: true }),
  share({ state }, options: ShareOptions) {
    // Files must be listed in the state beforehand. Sharing text alone passes.
    if (options.files?.some(file => !state.files.includes(file)))
      throw new PluginError('Failed to find configured root that contains the file')
    state.shared = [...state.shared, options]
    return { activityType: '' }
  },
}

export const appLauncher: Plugin = {
  canOpenUrl: (phone, { url }) => ({ value: hasAppFor(phone, url) }),
  openUrl(phone, { url }) {
    // A refused address is reported as not completed and leaves no trace in `opened`.
    const completed = hasAppFor(phone, url)
    if (completed) open(phone, url)
    return { completed }
  },
}

export const nativeSettings: Plugin = {
  open: (phone, { optionAndroid }) => openSettings(phone, optionAndroid),
  openAndroid: (phone, { option }) => openSettings(phone, option),
}

function hasAppFor({ state }: Phone, url: string) {
  return state.whatsApp === 'installed' || !/^(whatsapp:|com\.whatsapp)/.test(url)
}

function openSettings(phone: Phone, page: string) {
  open(phone, `settings:${page}`)
  return { status: true }
}

/**
 * Hides the browser's global `open` within this module.
 */
function open({ state }: Phone, url: string) {
  state.opened = [...state.opened, url]
}
