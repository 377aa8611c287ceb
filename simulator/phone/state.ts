import type { ShareOptions } from '@capacitor/share'

/** What the owner answers when the phone asks whether the app may. */
export type Permission = 'granted' | 'refused' | 'refused for good'

export type PhoneState = {
  /** Its width and height. */
  screen: '320x568' | '360x640' | '360x800' | '412x915'
  network: 'online' | 'offline'
  /** 'off': the phone itself doesn't look for its position. */
  location: Permission | 'off'
  position: { latitude: number; longitude: number }
  contacts: Permission
  camera: Permission
  /** Only phones with Android 8 or 9 ask for it. */
  gallery: Permission
  /** Whether the app may look for other devices over Bluetooth. */
  nearbyDevices: Permission
  /** 'refused': it is off, and the owner doesn't switch it on when asked. */
  bluetooth: 'on' | 'off' | 'refused'
  /** What the trackers of trucks do that the phone looks for. */
  tracker: 'replies' | 'refuses' | 'silent' | 'disconnects' | 'missing'
  whatsApp: 'installed' | 'missing'
  /** Whether the app is the one that the owner sees. */
  inFront: boolean
  /** `overlays`: it lies over the page, which then reaches below it. */
  statusBar: { overlays: boolean; color: string; style: string }
  shared: ShareOptions[]
  /** Addresses and settings pages that the phone was asked to open. */
  opened: string[]
  /** Milliseconds, or the kind of a short tap. */
  vibrations: (number | string)[]
  /** Addresses of the files that the app has written. */
  files: string[]
  /** What the app keeps on the phone. */
  preferences: Record<string, string>
}

export const initialState = (): PhoneState => ({
  screen: '360x640',
  network: 'online',
  location: 'granted',
  position: { latitude: 28.4595, longitude: 77.0266 },
  contacts: 'granted',
  camera: 'granted',
  gallery: 'granted',
  nearbyDevices: 'granted',
  bluetooth: 'on',
  tracker: 'replies',
  whatsApp: 'installed',
  inFront: true,
  statusBar: { overlays: true, color: '#000000', style: 'DEFAULT' },
  shared: [],
  opened: [],
  vibrations: [],
  files: [],
  preferences: {},
})
