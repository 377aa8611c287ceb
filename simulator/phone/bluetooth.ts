import { trucks } from '../tracking/fleet'
import { unlockOrder, unlockReply } from '../tracking/tracker'
import type { Phone } from '.'
import { type Plugin, PluginError } from './plugin'

/** How long radio takes here. */
const RADIO_MS = 300

const idOf = (short: string) => `0000${short}-0000-1000-8000-00805f9b34fb`
const service = idOf(unlockOrder.serviceId)
const characteristic = idOf(unlockOrder.charId)

const trackers = trucks.flatMap(({ macId }) => macId?.match(/../g)?.join(':') ?? [])
const earphones = '5C:FB:7C:11:0E:92'

/** What a phone keeps of its Bluetooth while the app runs. */
type Radio = { isReady: boolean; isScanning: boolean; connected: Set<string>; notifies: boolean }
const radios = new WeakMap<Phone, Radio>()

function radioOf(phone: Phone): Radio {
  const radio = radios.get(phone) ?? {
    isReady: false,
    isScanning: false,
    connected: new Set(),
    notifies: false,
  }
  radios.set(phone, radio)
  return radio
}

export const bluetoothLe: Plugin = {
  checkPermissions(phone) {
    const [location, nearby] = [phone.permission('location'), phone.permission('nearbyDevices')]
    return {
      ACCESS_COARSE_LOCATION: location,
      ACCESS_FINE_LOCATION: location,
      BLUETOOTH: 'prompt', // a phone from Android 12 on
      BLUETOOTH_ADMIN: 'prompt',
      BLUETOOTH_SCAN: nearby,
      BLUETOOTH_CONNECT: nearby,
    }
  },
  initialize(phone) {
    const answers = [phone.ask('nearbyDevices'), phone.ask('location')]
    if (answers.some(answer => answer !== 'granted')) throw new PluginError('Permission denied.')
    radioOf(phone).isReady = true
  },

  isEnabled: phone => ready(phone) && { value: phone.state.bluetooth === 'on' },
  startEnabledNotifications: phone => void ready(phone),
  async requestEnable(phone) {
    ready(phone)
    await radioTime()
    if (phone.state.bluetooth === 'refused') throw new PluginError('requestEnable failed.')
    phone.state.bluetooth = 'on'
  },

  /** Tells each device once, and goes on until it is stopped. */
  async requestLEScan(phone) {
    const radio = ready(phone)
    radio.isScanning = true
    void radioTime().then(() => {
      if (!radio.isScanning || phone.state.bluetooth !== 'on') return
      const within = phone.state.tracker === 'missing' ? [] : trackers
      for (const deviceId of [earphones, ...within])
        if (!radio.connected.has(deviceId))
          phone.tell('BluetoothLe', 'onScanResult', { device: { deviceId }, rssi: -61 })
    })
  },
  stopLEScan(phone) {
    ready(phone).isScanning = false
  },
  getConnectedDevices: phone => ({
    devices: [...ready(phone).connected].map(deviceId => ({ deviceId })),
  }),

  async connect(phone, { deviceId, timeout = 10_000 }) {
    const radio = ready(phone)
    if (radio.connected.has(deviceId)) return
    await radioTime()
    if (phone.state.tracker === 'missing' || phone.state.bluetooth !== 'on') {
      await new Promise(resolve => setTimeout(resolve, timeout))
      throw new PluginError('Connection timeout.')
    }
    radio.connected.add(deviceId)
  },
  async disconnect(phone, { deviceId }) {
    if (!ready(phone).connected.has(deviceId)) return
    await radioTime()
    lose(phone, deviceId)
  },

  getServices(phone, { deviceId }) {
    connected(phone, deviceId)
    const properties = { write: true, writeWithoutResponse: true, notify: true }
    return {
      services: [
        { uuid: idOf('1800'), characteristics: [] },
        { uuid: service, characteristics: [{ uuid: characteristic, properties, descriptors: [] }] },
      ],
    }
  },
  async startNotifications(phone, { deviceId }) {
    connected(phone, deviceId).notifies = true
    await radioTime()
  },
  stopNotifications(phone, { deviceId }) {
    connected(phone, deviceId).notifies = false
  },
  async write(phone, options) {
    await radioTime()
    receive(phone, options)
  },
  writeWithoutResponse: receive,
}

/** Switched off, the phone loses what it was connected with. */
export function bluetoothNews(phone: Phone): void {
  const isOn = phone.state.bluetooth === 'on'
  if (!isOn) for (const deviceId of radioOf(phone).connected) lose(phone, deviceId)
  phone.tell('BluetoothLe', 'onEnabledChanged', { value: isOn })
}

/** A tracker gets a command: it sends it back, and then its reply. */
function receive(phone: Phone, order: Record<string, string>) {
  const { deviceId = '', value = '' } = order
  const { notifies } = connected(phone, deviceId)
  if (order.service !== service || order.characteristic !== characteristic)
    throw new PluginError('Characteristic not found.')
  const tell = (value: string) => {
    if (!notifies || !radioOf(phone).connected.has(deviceId)) return
    const news = `notification|${deviceId}|${service}|${characteristic}`
    phone.tell('BluetoothLe', news, { value: value.toUpperCase() })
  }
  void radioTime().then(async () => {
    const { tracker } = phone.state
    if (tracker === 'disconnects') return lose(phone, deviceId)
    tell(value)
    await radioTime()
    const isUnlock = value.toLowerCase() === unlockOrder.command
    if (tracker === 'replies') tell(isUnlock ? unlockReply : 'ff')
  })
}

function lose(phone: Phone, deviceId: string) {
  radioOf(phone).connected.delete(deviceId)
  phone.tell('BluetoothLe', `disconnected|${deviceId}`, null)
}

function ready(phone: Phone): Radio {
  const radio = radioOf(phone)
  if (!radio.isReady) throw new PluginError('Bluetooth LE not initialized.')
  return radio
}

function connected(phone: Phone, deviceId: string): Radio {
  const radio = ready(phone)
  if (!radio.connected.has(deviceId)) throw new PluginError('Not connected to device.')
  return radio
}

const radioTime = () => new Promise(resolve => setTimeout(resolve, RADIO_MS))
