/*
 * Plays the native side of Capacitor for a page in a frame. `plugInto` puts a bridge on the page's
 * window; a call through it is reported to `onCall` and then answered from `plugins`, or from
 * `forListeners` when it removes listeners. The handlers read and change one watched state, whose
 * changes are told to the page's listeners and then to `onChange`. So a call such as `exitApp` can
 * come back to the page as events.
 */
import type { ShareOptions } from '@capacitor/share'
import { watched } from './watched'

export type PhoneState = {
  network: 'online' | 'offline'
  /** What the owner answers when asked for the position, or that the phone's location is off. */
  location: 'granted' | 'refused' | 'refused for good' | 'off'
  position: { latitude: number; longitude: number }
  whatsApp: 'installed' | 'missing'
  /** Whether the app is the one that the owner sees. */
  inFront: boolean
  shared: ShareOptions[]
  /** Addresses and settings pages that the phone was asked to open. */
  opened: string[]
}

export type PhoneCall = { to: 'phone'; method: string; args: any }

type Callback = (data: unknown, error?: unknown) => void
type Listener = { plugin: string; event: string; callback: Callback }
type PageWindow = Window & { Error?: typeof Error; Capacitor?: object }

/** The plugins of the owner's phone, as the page in the frame finds them. */
export class Phone {
  readonly state: PhoneState
  #page?: PageWindow
  /**
   * Keyed by the id that `nativeCallback` returned, which the page hands back to remove a
   * listener.
   */
  #listeners = new Map<string, Listener>()
  #ids = 0

  constructor(
    onChange: (changed: keyof PhoneState) => void,
    private readonly onCall: (call: PhoneCall) => void,
  ) {
    const state: PhoneState = {
      network: 'online',
      location: 'granted',
      position: { latitude: 28.4595, longitude: 77.0266 },
      whatsApp: 'installed',
      inFront: true,
      shared: [],
      opened: [],
    }
    // Handlers get this watched object and not the plain one, so what they assign is noticed like
    // a change made from outside.
    this.state = watched(state, name => {
      this.#tellListeners(name)
      onChange(name)
    })
  }

  /** Must come before the page's own scripts, which look for the phone when they load. */
  plugInto(page: PageWindow): void {
    this.#page = page
    // Callbacks of the page that was there before must not be called any more.
    this.#listeners.clear()
    // Capacitor reads from these headers which plugins and methods are native. `promise` methods
    // go through `nativePromise`, `callback` ones through `nativeCallback`.
    page.Capacitor = {
      PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
        name,
        methods: [
          ...Object.keys(methods).map(method => ({ name: method, rtype: 'promise' })),
          ...Object.keys(forListeners).map(method => ({ name: method, rtype: 'promise' })),
          { name: 'addListener', rtype: 'callback' },
          ...(name === 'Geolocation' ? [{ name: 'watchPosition', rtype: 'callback' }] : []),
        ],
      })),
      nativePromise: async (plugin: string, method: string, options: any = {}) => {
        this.onCall({ to: 'phone', method: `${plugin}.${method}`, args: options })
        // Looked up before the plugins, since these methods are the same for each plugin and need
        // the listeners, not the state.
        if (method in forListeners) return forListeners[method]!(this.#listeners, plugin, options)
        return this.#ask(plugin, method, options)
      },
      nativeCallback: async (plugin: string, method: string, options: any, callback: Callback) => {
        this.onCall({ to: 'phone', method: `${plugin}.${method}`, args: options })
        const id = String(++this.#ids)
        // A watch names no event, so it is filed under `position`, which `#tellListeners` looks
        // for.
        const event = method === 'watchPosition' ? 'position' : options.eventName
        this.#listeners.set(id, { plugin, event, callback })
        // A watcher gets the present position without waiting for a change.
        if (event === 'position') this.#tellPosition(callback)
        return id
      },
    }
  }

  isIn(page: PageWindow): boolean {
    return 'PluginHeaders' in (page.Capacitor ?? {})
  }

  /**
   * Expects handlers that answer or throw synchronously: the promise is returned without `await`,
   * so a later rejection would pass by the `catch`.
   */
  async #ask(plugin: string, method: string, options: unknown) {
    try {
      return plugins[plugin]![method]!(this.state, options)
    } catch (error) {
      const { message, code } = error as PluginError
      // A frame has its own `Error`, and `instanceof` in the page would fail for one made out
      // here. The code is copied over for the page to tell the cases apart.
      throw Object.assign(new this.#page!.Error!(message), { code }) // an error of the page's own kind
    }
  }

  #tellListeners(changed: keyof PhoneState) {
    const { state } = this
    if (changed === 'network') this.#tell('Network', 'networkStatusChange', networkStatus(state))
    // Leaving gives `appStateChange` with `isActive: false`, then `pause`; coming back gives
    // `true`, then `resume`.
    if (changed === 'inFront') {
      this.#tell('App', 'appStateChange', { isActive: state.inFront })
      this.#tell('App', state.inFront ? 'resume' : 'pause', {})
    }
    // A change of `location` counts too: when it is refused or switched off, watchers get an error
    // instead of a position.
    if (changed === 'position' || changed === 'location')
      for (const { event, callback } of this.#listeners.values())
        if (event === 'position') this.#tellPosition(callback)
  }

  #tell(plugin: string, event: string, data: unknown) {
    for (const listener of this.#listeners.values())
      if (listener.plugin === plugin && listener.event === event) listener.callback(data)
  }

  /**
   * Success calls back with the data alone, failure with null and the error.
   */
  #tellPosition(callback: Callback) {
    this.#ask('Geolocation', 'getCurrentPosition', {}).then(callback, error =>
      callback(null, error),
    )
  }
}

const forListeners: Record<
  string,
  (listeners: Map<string, Listener>, plugin: string, options: any) => void
> = {
  removeListener: (listeners, _, { callbackId }) => void listeners.delete(callbackId),
  clearWatch: (listeners, _, { id }) => void listeners.delete(id),
  removeAllListeners(listeners, plugin) {
    // Deleting from a map during its iteration is allowed. Position watches go too when the plugin
    // is Geolocation.
    for (const [id, listener] of listeners) if (listener.plugin === plugin) listeners.delete(id)
  },
}

class PluginError extends Error {
  constructor(
    message: string,
    readonly code: string,
  ) {
    super(message)
  }
}

const plugins: Record<string, Record<string, (phone: PhoneState, options: any) => unknown>> = {
  App: {
    getInfo: () => ({ name: 'Host', id: 'simulated.host', build: '1', version: '1.0.0' }),
    getState: phone => ({ isActive: phone.inFront }),
    getLaunchUrl: () => undefined,
    toggleBackButtonHandler: () => {},
    minimizeApp: leaveApp,
    exitApp: leaveApp,
  },
  Network: { getStatus: networkStatus },
  Share: {
    canShare: () => ({ value: true }),
    share(phone, options) {
      // A new array is assigned, as a `push` would change the list without assigning the field.
      phone.shared = [...phone.shared, options]
      return { activityType: '' }
    },
  },
  Geolocation: {
    checkPermissions: locationPermissions,
    requestPermissions: locationPermissions,
    getCurrentPosition(phone) {
      // Switched off and refused have separate codes; both kinds of refusal share the second one.
      if (phone.location === 'off')
        throw new PluginError('Request to enable location was denied.', 'OS-PLUG-GLOC-0009')
      if (phone.location !== 'granted')
        throw new PluginError('Location permission request was denied.', 'OS-PLUG-GLOC-0003')
      const coords = { ...phone.position, accuracy: 12, altitude: null, speed: null, heading: null }
      return { timestamp: Date.now(), coords }
    },
  },
  AppLauncher: {
    canOpenUrl: (phone, { url }) => ({ value: hasAppFor(phone, url) }),
    openUrl(phone, { url }) {
      const completed = hasAppFor(phone, url)
      if (completed) phone.opened = [...phone.opened, url]
      return { completed }
    },
  },
  NativeSettings: {
    open: (phone, { optionAndroid }) => openSettings(phone, optionAndroid),
    openAndroid: (phone, { option }) => openSettings(phone, option),
  },
}

function networkStatus({ network }: PhoneState) {
  const connected = network === 'online'
  return { connected, connectionType: connected ? 'cellular' : 'none' }
}

/**
 * Serves both checking and requesting, so a request changes nothing in the state. `refused`
 * becomes `prompt-with-rationale`, `refused for good` becomes `denied`, and `off` throws, which is
 * why the table lacks it.
 */
function locationPermissions({ location }: PhoneState) {
  if (location === 'off')
    throw new PluginError('Location services are not enabled.', 'OS-PLUG-GLOC-0007')
  const states = {
    granted: 'granted',
    refused: 'prompt-with-rationale',
    'refused for good': 'denied',
  }
  return { location: states[location], coarseLocation: states[location] }
}

/**
 * Only addresses that start with `whatsapp:` or `com.whatsapp` depend on the app. An https address
 * counts as openable even when WhatsApp is missing.
 */
function hasAppFor(phone: PhoneState, url: string) {
  return phone.whatsApp === 'installed' || !/^(whatsapp:|com\.whatsapp)/.test(url)
}

function openSettings(phone: PhoneState, page: string) {
  phone.opened = [...phone.opened, `settings:${page}`]
  return { status: true }
}

/**
 * Through the watched state this leads to the `pause` event.
 */
function leaveApp(phone: PhoneState) {
  phone.inFront = false
}
