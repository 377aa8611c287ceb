/*
 * Answers the page's calls about the app itself, the status bar, files, the network, vibration and
 * stored preferences. Nearly all of it reads or replaces a property of the phone's shared state,
 * and the phone turns changes of some properties, such as `inFront` and `network`, into events for
 * the page. The functions that tell about those two live here as well, so that a call and its
 * event agree.
 */
import type { Phone } from '.'
import type { Plugin } from './plugin'

export const app: Plugin = {
  getInfo: () => ({ name: 'Host', id: 'simulated.host', build: '1', version: '1.0.0' }),
  getState: phone => ({ isActive: phone.state.inFront }),
  getLaunchUrl: () => undefined,
  toggleBackButtonHandler: () => {},
  minimizeApp: leaveApp,
  exitApp: leaveApp,
}

export function tellWhetherInFront(phone: Phone): void {
  const { inFront } = phone.state
  phone.tell('App', 'appStateChange', { isActive: inFront })
  phone.tell('App', inFront ? 'resume' : 'pause', {})
}

export const statusBar: Plugin = {
  getInfo: ({ state }) => ({ ...state.statusBar, visible: true, height: 24 }),
  // A call without `overlay` counts as true. The spread keeps colour and style, as the three
  // setters share one state property.
  setOverlaysWebView: ({ state }, { overlay: overlays = true }) =>
    void (state.statusBar = { ...state.statusBar, overlays }),
  setBackgroundColor: ({ state }, { color }) =>
    void (state.statusBar = { ...state.statusBar, color }),
  setStyle: ({ state }, { style }) => void (state.statusBar = { ...state.statusBar, style }),
}

export const filesystem: Plugin = {
  writeFile({ state }, { path, directory }) {
    // Any directory other than 'CACHE', even none, lands in 'files'.
    const folder = directory === 'CACHE' ? 'cache' : 'files'
    // Encoding turns a slash into %2F, so 'bills/may.pdf' becomes one file name and not a folder
    // with a file.
    const uri = `file:///data/user/0/simulated.host/${folder}/${encodeURIComponent(path)}`
    state.files = [...state.files, uri]
    return { uri }
  },
}

export const network: Plugin = { getStatus: networkStatus }

export function networkStatus({ state }: Phone) {
  const connected = state.network === 'online'
  return { connected, connectionType: connected ? 'cellular' : 'none' }
}

export const haptics: Plugin = {
  vibrate: (phone, { duration = 300 }) => vibrate(phone, duration),
  impact: (phone, { style = 'HEAVY' }) => vibrate(phone, style),
  notification: (phone, { type = 'SUCCESS' }) => vibrate(phone, type),
  selectionStart: () => {},
  selectionChanged: phone => vibrate(phone, 'SELECTION'),
  selectionEnd: () => {},
}

export const preferences: Plugin = {
  // Only a missing key gives null; a stored empty string comes back as it is.
  get: ({ state }, { key }) => ({ value: state.preferences[key] ?? null }),
  set({ state }, { key, value }) {
    state.preferences = { ...state.preferences, [key]: value }
  },
  remove({ state }, { key }) {
    const { [key]: _, ...others } = state.preferences
    state.preferences = others
  },
  keys: ({ state }) => ({ keys: Object.keys(state.preferences) }),
  clear({ state }) {
    state.preferences = {}
  },
}

function leaveApp({ state }: Phone) {
  // This assignment is enough to make the page hear 'appStateChange' and then 'pause', as the
  // phone calls `tellWhetherInFront` when `inFront` changes.
  state.inFront = false
}

function vibrate({ state }: Phone, how: number | string) {
  state.vibrations = [...state.vibrations, how]
}
