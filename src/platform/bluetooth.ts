import { type PermissionState, registerPlugin } from '@capacitor/core'
import type { BluetoothLePlugin } from '@capacitor-community/bluetooth-le'

type BluetoothPermission = 'granted' | 'refused' | 'refused for good'

type PermissionStates = Record<string, PermissionState>

/** Takes and gives bytes as hexadecimal digits. */
const BluetoothLe = registerPlugin<
  BluetoothLePlugin & {
    checkPermissions: () => Promise<PermissionStates>
    requestPermissions: (wanted: { permissions: string[] }) => Promise<PermissionStates>
  }
>('BluetoothLe')

/** How things stand, without a question to the owner. A phone without Bluetooth has nothing to ask. */
export const bluetoothPermission = (): Promise<BluetoothPermission> =>
  BluetoothLe.checkPermissions().then(answerIn, () => 'granted')

/**
 * The phone asks for all that is missing in one question. Left to itself the plugin asks for the exact
 * location alone, which some phones with Android 12 take for a refusal.
 */
export async function askForBluetooth(): Promise<BluetoothPermission> {
  const permissions = neededOn(await BluetoothLe.checkPermissions())
  await BluetoothLe.requestPermissions({ permissions }).catch(reportError)
  return bluetoothPermission()
}

function answerIn(states: PermissionStates): BluetoothPermission {
  const missing = neededOn(states).find(name => states[name] !== 'granted')
  if (!missing) return 'granted'
  return states[missing] === 'denied' ? 'refused for good' : 'refused'
}

/** Before Android 12, which no longer grants BLUETOOTH itself, the location is enough. */
const neededOn = ({ BLUETOOTH }: PermissionStates) =>
  BLUETOOTH === 'granted' ? locations : [...locations, 'BLUETOOTH_SCAN', 'BLUETOOTH_CONNECT']
const locations = ['ACCESS_FINE_LOCATION', 'ACCESS_COARSE_LOCATION']

/** Tells whether Bluetooth is on: first as it is, then with each change. Nothing below works before. */
export async function followBluetooth(
  tell: (isOn: boolean) => void,
  until: AbortSignal,
): Promise<void> {
  await BluetoothLe.initialize()
  listen<{ value: boolean }>('onEnabledChanged', ({ value }) => tell(value), until)
  await BluetoothLe.startEnabledNotifications()
  tell((await BluetoothLe.isEnabled()).value)
}

/** Asks the owner to switch Bluetooth on. Fails when he refuses. */
export const switchBluetoothOn = (): Promise<void> => BluetoothLe.requestEnable()

/** Ends once the device is within reach: it advertises, or is still connected. */
export async function findDevice(address: string, until: AbortSignal): Promise<void> {
  const { devices } = await BluetoothLe.getConnectedDevices({ services: [] })
  if (devices.some(({ deviceId }) => deviceId === address)) return
  const over = new AbortController()
  try {
    await new Promise<void>((found, fail) => {
      until.throwIfAborted()
      until.addEventListener('abort', () => fail(until.reason))
      const look = ({ device }: { device: { deviceId: string } }) => {
        if (device.deviceId === address) found()
      }
      listen('onScanResult', look, over.signal)
      BluetoothLe.requestLEScan({}).catch(fail)
    })
  } finally {
    over.abort()
    await BluetoothLe.stopLEScan().catch(() => {})
  }
}

/** While this is off, a phone finds no device and doesn't say why. */
export const isLocationOn = (): Promise<boolean> =>
  BluetoothLe.isLocationEnabled().then(
    ({ value }) => value,
    () => true,
  )

/** Does nothing while the device is connected. */
export async function connectDevice(deviceId: string, timeout: number): Promise<void> {
  await parting
  await BluetoothLe.connect({ deviceId, timeout })
}

/** Also ends an attempt to connect. */
export function disconnectDevice(deviceId: string): Promise<void> {
  parting = BluetoothLe.disconnect({ deviceId }).catch(() => {})
  return parting
}
/** Until it is over, a device still counts as connected. */
let parting = Promise.resolve()

/** What to write, and where. The ids are in their shortest form, in lower case. */
export type DeviceOrder = { serviceId: string; charId: string; command: string }

/** An order on its way to a device. */
export type DeviceQuestion = {
  /** The device's first answer that isn't an echo. */
  reply: Promise<string>
  /** Writes the order once more, unless the device has replied. */
  repeat: () => void
}

/** Writes to a device, and waits for its reply as long after each writing. */
export function askDevice(
  deviceId: string,
  order: DeviceOrder,
  patienceMs: number,
): DeviceQuestion {
  const over = new AbortController()
  let repeat!: () => void
  const reply = new Promise<string>((answer, fail) => {
    const write = connectDevice(deviceId, patienceMs) // it may be lost since
      .then(() => openPlace(deviceId, order, answer, fail, over.signal))
    let late: ReturnType<typeof setTimeout>
    // One after the other: the phone loses an answer when the same begins again meanwhile.
    let turn: Promise<unknown> = write
    repeat = () => {
      clearTimeout(late)
      late = setTimeout(fail, patienceMs, new Error('The device does not answer'))
      turn = turn.then(async () => over.signal.aborted || (await write)()).catch(fail)
    }
    repeat()
  }).finally(() => over.abort())
  return { reply, repeat }
}

/** Listens to the place that an order is for, and gives the way to write it there. */
async function openPlace(
  deviceId: string,
  { serviceId, charId, command }: DeviceOrder,
  answer: (digits: string) => void,
  fail: (reason: Error) => void,
  until: AbortSignal,
): Promise<() => Promise<void>> {
  if (!/^([\da-f]{2})+$/i.test(command)) throw new Error('The command is not hexadecimal')
  const { services } = await BluetoothLe.getServices({ deviceId })
  const service = services.find(({ uuid }) => shortId(uuid) === serviceId)
  const place = service?.characteristics.find(({ uuid }) => shortId(uuid) === charId)
  if (!service || !place) throw new Error('The device has no such service')

  const hear = ({ value = '' }: { value?: string }) => {
    const digits = value.toLowerCase()
    if (digits && digits !== command.toLowerCase()) answer(digits)
  }
  listen(`disconnected|${deviceId}`, () => fail(new Error('The device has gone')), until)
  listen(`notification|${deviceId}|${service.uuid}|${place.uuid}`, hear, until)
  const address = { deviceId, service: service.uuid, characteristic: place.uuid }
  await BluetoothLe.startNotifications(address)
  const write = place.properties.writeWithoutResponse ? 'writeWithoutResponse' : 'write'
  return () => BluetoothLe[write]({ ...address, value: command })
}

/** Ids of the Bluetooth standard are told by their first digits. */
function shortId(uuid: string): string {
  const [, short, long] = uuid.toLowerCase().match(standardId) ?? []
  return short ?? long ?? uuid.toLowerCase()
}
const standardId = /^(?:0000([\da-f]{4})|([\da-f]{8}))-0000-1000-8000-00805f9b34fb$/

function listen<Event>(name: string, listener: (event: Event) => void, until: AbortSignal): void {
  if (until.aborted) return
  const listening = BluetoothLe.addListener(name as 'onScanResult', listener as () => void)
  until.addEventListener('abort', () => void listening.then(handle => handle.remove()))
}
