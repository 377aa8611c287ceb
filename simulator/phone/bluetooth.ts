/*
 * Simulates the Bluetooth LE plugin with the fleet's trackers in reach. Each phone has a `Radio`
 * that holds what is scanned, connected and under way, while switches such as `tracker` and
 * `bluetooth` are read from the phone's state. The calls need an order: `initialize`, then
 * `connect`, then `startNotifications`, then `write`; `ready` and `connected` refuse those that
 * come too early. A tracker's answers don't return from `write` but arrive later as events.
 */
import { trucks } from '../tracking/fleet'
import { refusingReply, unlockOrder, unlockReply } from '../tracking/tracker'
import type { Phone } from '.'
import { type Plugin, PluginError, unanswered } from './plugin'

/** How long radio takes here. */
const RADIO_MS = 300

/**
 * Puts a short id into the long form: `1800` becomes `00001800-0000-1000-8000-00805f9b34fb`.
 */
const idOf = (short: string) => `0000${short}-0000-1000-8000-00805f9b34fb`
const service = idOf(unlockOrder.serviceId)
const characteristic = idOf(unlockOrder.charId)

/**
 * Writes `A1B2C3` as `A1:B2:C3`. Trucks without a `macId` add nothing.
 */
const trackers = trucks.flatMap(({ macId }) => macId?.match(/../g)?.join(':') ?? [])
/**
 * A device that is no tracker. Scans find it even when the trackers are missing.
 */
const earphones = '5C:FB:7C:11:0E:92'

/** What a phone keeps of its Bluetooth while the app runs. */
class Radio {
  isReady = false
  /** A question for the exact location alone was passed over. */
  isLocationIgnored = false
  isScanning = false
  /** The latest attempt for each device. */
  readonly connecting = new Map<string, object>()
  readonly connected = new Set<string>()
  notifies = false
  #running?: { what: string; isLost: boolean }

  /** One thing at a time. What begins meanwhile is refused, and takes the answer of its like along. */
  async carryOut(what: string): Promise<void> {
    if (this.#running) {
      // With writes begun at 0 and 100 ms, the second is refused and the first gets no answer
      // either. Starting notifications during a write is refused too, but the write still gets its
      // answer.
      if (this.#running.what === what) this.#running.isLost = true
      throw new PluginError(`${what} failed with status code 201.`)
    }
    const running = { what, isLost: false }
    this.#running = running
    await radioTime()
    // Cleared before the wait below, so that a lost answer does not block what comes next.
    this.#running = undefined
    if (running.isLost) await unanswered
  }
}
/**
 * Held weakly, so a radio goes when its phone does.
 */
const radios = new WeakMap<Phone, Radio>()

function radioOf(phone: Phone): Radio {
  const radio = radios.get(phone) ?? new Radio()
  radios.set(phone, radio)
  return radio
}

export const bluetoothLe: Plugin = {
  checkPermissions: permissions,
  requestPermissions(phone, { permissions: wanted }: { permissions: string[] }) {
    if (wanted.includes('BLUETOOTH'))
      throw new PluginError('Missing the following permissions in AndroidManifest.xml: BLUETOOTH')
    const asksForLocation = wanted.includes('ACCESS_COARSE_LOCATION')
    const asksForDevices = wanted.includes('BLUETOOTH_SCAN')
    // Both questions go into one `ask`, unlike in `initialize`.
    phone.ask(
      ...(asksForLocation ? (['location'] as const) : []),
      ...(asksForDevices ? (['nearbyDevices'] as const) : []),
    )
    return permissions(phone)
  },
  /** Asks for the exact location alone, which some phones with Android 12 take for a refusal. */
  initialize(phone) {
    const radio = radioOf(phone)
    // Noted before the question for nearby devices, which is put even if the missing location
    // makes the call fail anyway.
    radio.isLocationIgnored = phone.permission('location') !== 'granted'
    if (!phone.ask('nearbyDevices') || radio.isLocationIgnored)
      throw new PluginError('Permission denied.')
    radio.isReady = true
  },
  isLocationEnabled: phone => ({ value: phone.state.location !== 'off' }),

  // `ready` throws when it is too early, so the right side is reached whenever it returns.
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
    // Not awaited: the call is answered first and the devices follow 300 ms later. With Bluetooth
    // or location off by then, the scan finds nothing and reports no error.
    void radioTime().then(() => {
      const { bluetooth, location } = phone.state
      if (!radio.isScanning || bluetooth !== 'on' || location === 'off') return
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
    // An empty object that serves only as this attempt's identity. After the wait, no entry means
    // that `disconnect` cancelled it, and another object means that a newer attempt took over.
    // With attempts at 0 and 100 ms, the first stays unanswered and the second connects at 400 ms.
    const attempt = {}
    radio.connecting.set(deviceId, attempt)
    await radioTime()
    if (phone.state.tracker === 'missing' || phone.state.bluetooth !== 'on') {
      // Comes on top of the radio time, so by default the failure shows after 10.3 seconds.
      await new Promise(resolve => setTimeout(resolve, timeout))
      throw new PluginError('Connection timeout.')
    }
    const latest = radio.connecting.get(deviceId)
    if (!latest) throw new PluginError('Connection failed with status 22.')
    if (latest !== attempt) return unanswered
    radio.connecting.delete(deviceId)
    radio.connected.add(deviceId)
  },
  async disconnect(phone, { deviceId }) {
    const radio = ready(phone)
    // Also calls off an attempt under way, which then fails with status 22.
    radio.connecting.delete(deviceId)
    if (!radio.connected.has(deviceId)) return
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
    const radio = connected(phone, deviceId)
    await radio.carryOut('Setting notification')
    radio.notifies = true
  },
  stopNotifications(phone, { deviceId }) {
    connected(phone, deviceId).notifies = false
  },
  write,
  writeWithoutResponse: write,
}

function permissions(phone: Phone) {
  const [location, nearby] = [phone.permission('location'), phone.permission('nearbyDevices')]
  // While the location is not granted, the exact one shows as `denied` after `initialize` has
  // passed over it. Once it is granted, the mark no longer counts.
  const isIgnored = location !== 'granted' && radioOf(phone).isLocationIgnored
  return {
    ACCESS_COARSE_LOCATION: location,
    ACCESS_FINE_LOCATION: isIgnored ? 'denied' : location,
    BLUETOOTH: 'prompt', // a phone from Android 12 on
    BLUETOOTH_ADMIN: 'prompt',
    BLUETOOTH_SCAN: nearby,
    BLUETOOTH_CONNECT: nearby,
  }
}

/** Switched off, the phone loses what it was connected with. */
export function bluetoothNews(phone: Phone): void {
  const isOn = phone.state.bluetooth === 'on'
  // `lose` removes entries from the set being walked, which a `Set` allows. The page hears of the
  // lost devices before it hears that Bluetooth is off.
  if (!isOn) for (const deviceId of radioOf(phone).connected) lose(phone, deviceId)
  phone.tell('BluetoothLe', 'onEnabledChanged', { value: isOn })
}

/** A tracker gets a command: it sends it back, and then its reply. */
async function write(phone: Phone, order: Record<string, string>) {
  const { deviceId = '', value = '' } = order
  const radio = connected(phone, deviceId)
  if (order.service !== service || order.characteristic !== characteristic)
    throw new PluginError('Characteristic not found.')
  await radio.carryOut('Writing characteristic')
  const tell = (value: string) => {
    // Checked at each message: a connection lost after the echo silences the reply.
    if (!radio.notifies || !radio.connected.has(deviceId)) return
    const news = `notification|${deviceId}|${service}|${characteristic}`
    phone.tell('BluetoothLe', news, { value: value.toUpperCase() })
  }
  // Not awaited, so the write is answered first. For a write at 0 ms the answer comes at 300, the
  // echo at 600 and the reply at 900.
  void radioTime().then(async () => {
    // Read once, before the echo; switching the tracker between echo and reply has no effect on
    // this command.
    const { tracker } = phone.state
    if (tracker === 'disconnects') return lose(phone, deviceId)
    tell(value)
    await radioTime()
    const isUnlock = value.toLowerCase() === unlockOrder.command
    // Only the unlock command gets the unlock reply, any other gets `ff`. The value is lowered
    // first because hex may come in either case.
    if (tracker === 'replies') tell(isUnlock ? unlockReply : 'ff')
    if (tracker === 'refuses') tell(refusingReply)
  })
}

/**
 * Used for a wanted disconnect, a tracker that drops out and Bluetooth going off alike.
 * Notifications must be started again after it.
 */
function lose(phone: Phone, deviceId: string) {
  const radio = radioOf(phone)
  radio.connected.delete(deviceId)
  radio.notifies = false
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
