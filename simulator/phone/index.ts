import type { PermissionState } from '@capacitor/core'
import { watched } from '../watched'
import { appLauncher, nativeSettings, share } from './apps'
import { bluetoothLe, bluetoothNews } from './bluetooth'
import { camera } from './camera'
import { contacts } from './contacts'
import {
  app,
  filesystem,
  haptics,
  network,
  networkStatus,
  preferences,
  statusBar,
  tellWhetherInFront,
} from './device'
import { geolocation, position } from './location'
import type { Plugin, PluginError } from './plugin'
import { initialState, type Permission, type PhoneState } from './state'

export type { PhoneState } from './state'

export type PhoneCall = { to: 'phone'; method: string; args: any }

const plugins: Record<string, Plugin> = {
  App: app,
  AppLauncher: appLauncher,
  BluetoothLe: bluetoothLe,
  Camera: camera,
  Contacts: contacts,
  Filesystem: filesystem,
  Geolocation: geolocation,
  Haptics: haptics,
  NativeSettings: nativeSettings,
  Network: network,
  Preferences: preferences,
  Share: share,
  StatusBar: statusBar,
}

/** What the page hears when the phone changes. */
const news: Partial<Record<keyof PhoneState, (phone: Phone) => void>> = {
  network: phone => phone.tell('Network', 'networkStatusChange', networkStatus(phone)),
  inFront: tellWhetherInFront,
  position: tellPosition,
  location: tellPosition,
  bluetooth: bluetoothNews,
}

export type Choice = { name: string; note?: string; picture?: string }

type Asked = 'location' | 'contacts' | 'camera' | 'gallery' | 'nearbyDevices'

/** A screen of the phone that lies over the app, where the owner picks something or goes back. */
export type Picker = {
  title: string
  choices: Choice[]
  /** How many he may pick. */
  most: number
  /** Nothing picked: he went back. */
  finish: (picked: Choice[]) => void
}

type Callback = (data: unknown, error?: unknown) => void
type Listener = { plugin: string; event: string; callback: Callback }
type PageWindow = Window & { Error?: typeof Error; Capacitor?: object }

/** The plugins of the owner's phone, as the page in the frame finds them. */
export class Phone {
  readonly state: PhoneState
  picker?: Picker
  #page?: PageWindow
  #listeners = new Map<string, Listener>()
  #ids = 0
  #asked = new Set<Asked>()

  constructor(
    onChange: (changed: keyof PhoneState) => void,
    private readonly onCall: (call: PhoneCall) => void,
  ) {
    this.state = watched(initialState(), name => {
      news[name]?.(this)
      onChange(name)
    })
  }

  /** Must come before the page's own scripts, which look for the phone when they load. */
  plugInto(page: PageWindow): void {
    this.#page = page
    this.#listeners.clear()
    Object.defineProperty(page.navigator, 'onLine', { get: () => this.state.network === 'online' })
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
        if (method in forListeners) return forListeners[method]!(this.#listeners, plugin, options)
        try {
          return await plugins[plugin]![method]!(this, options)
        } catch (error) {
          throw this.#ofPage(error as PluginError)
        }
      },
      nativeCallback: async (plugin: string, method: string, options: any, callback: Callback) => {
        this.onCall({ to: 'phone', method: `${plugin}.${method}`, args: options })
        const id = String(++this.#ids)
        const event = method === 'watchPosition' ? 'position' : options.eventName
        this.#listeners.set(id, { plugin, event, callback })
        if (event === 'position') {
          this.ask('location')
          queueMicrotask(() => tellPosition(this))
        }
        return id
      },
    }
  }

  isIn(page: PageWindow): boolean {
    return 'PluginHeaders' in (page.Capacitor ?? {})
  }

  tell(plugin: string, event: string, data: unknown, error?: PluginError): void {
    for (const listener of this.#listeners.values())
      if (listener.plugin === plugin && listener.event === event)
        listener.callback(data, error && this.#ofPage(error))
  }

  /** How a permission stands. It's open until the phone has asked for it. */
  permission(name: Asked): PermissionState {
    const answer = this.state[name] === 'off' ? 'granted' : (this.state[name] as Permission)
    return answer === 'granted' && !this.#asked.has(name) ? 'prompt' : states[answer]
  }

  /**
   * Asks the owner for permissions, and tells whether all are granted. What he has refused for good the
   * phone answers itself. The app rests meanwhile, and hears that it is back after it has its answer.
   */
  ask(...names: Asked[]): boolean {
    const areGranted = () => names.every(name => this.permission(name) === 'granted')
    if (areGranted()) return true
    for (const name of names) this.#asked.add(name)
    setTimeout(tellWhetherInFront, 0, this)
    return areGranted()
  }

  /** Nothing picked: the owner went back. */
  letOwnerPick<T extends Choice>(title: string, choices: T[], most = 1): Promise<T[]> {
    return new Promise(resolve => {
      this.picker = {
        title,
        choices,
        most,
        finish: picked => {
          this.picker = undefined
          resolve(picked as T[])
          setTimeout(() => {
            this.state.inFront = true // after the app has its answer
          })
        },
      }
      setTimeout(() => {
        this.state.inFront = false // after the app is back from a question
      })
    })
  }

  /** An error of the page's own kind. */
  #ofPage({ message, code }: PluginError) {
    return Object.assign(new this.#page!.Error!(message), { code })
  }
}

const states: Record<Permission, PermissionState> = {
  granted: 'granted',
  refused: 'prompt-with-rationale',
  'refused for good': 'denied',
}

const forListeners: Record<
  string,
  (listeners: Map<string, Listener>, plugin: string, options: any) => void
> = {
  removeListener: (listeners, _, { callbackId }) => void listeners.delete(callbackId),
  clearWatch: (listeners, _, { id }) => void listeners.delete(id),
  removeAllListeners(listeners, plugin) {
    for (const [id, listener] of listeners) if (listener.plugin === plugin) listeners.delete(id)
  },
}

function tellPosition(phone: Phone) {
  try {
    phone.tell('Geolocation', 'position', position(phone))
  } catch (error) {
    phone.tell('Geolocation', 'position', null, error as PluginError)
  }
}
