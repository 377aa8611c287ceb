import type { ShareOptions } from '@capacitor/share'

/** What the owner answers when the phone asks whether the app may. */
export type Permission = 'granted' | 'refused' | 'refused for good'

export type PhoneState = {
  network: 'online' | 'offline'
  /** 'off': the phone itself doesn't look for its position. */
  location: Permission | 'off'
  position: { latitude: number; longitude: number }
  contacts: Permission
  camera: Permission
  whatsApp: 'installed' | 'missing'
  /** Whether the app is the one that the owner sees. */
  inFront: boolean
  shared: ShareOptions[]
  /** Addresses and settings pages that the phone was asked to open. */
  opened: string[]
  /** Milliseconds, or the kind of a short tap. */
  vibrations: (number | string)[]
  /** What the app keeps on the phone. */
  preferences: Record<string, string>
}

export const initialState = (): PhoneState => ({
  network: 'online',
  location: 'granted',
  position: { latitude: 28.4595, longitude: 77.0266 },
  contacts: 'granted',
  camera: 'granted',
  whatsApp: 'installed',
  inFront: true,
  shared: [],
  opened: [],
  vibrations: [],
  preferences: {},
})
