import { registerPlugin } from '@capacitor/core'
import type { BluetoothLePlugin } from '@capacitor-community/bluetooth-le'

type BluetoothPermission = 'granted' | 'refused' | 'refused for good'

/** Takes and gives bytes as hexadecimal digits. */
const BluetoothLe = registerPlugin<
  BluetoothLePlugin & { checkPermissions: () => Promise<Record<string, string>> }
>('BluetoothLe')

/** How things stand, without a question to the owner. A phone without Bluetooth has nothing to ask. */
export async function bluetoothPermission(): Promise<BluetoothPermission> {
  const states = await BluetoothLe.checkPermissions().catch(() => ({}) as Record<string, string>)
  const isOldPhone = states.BLUETOOTH === 'granted' // before Android 12 the location is enough
  const missing = (isOldPhone ? needed.slice(0, 1) : needed)
    .map(name => states[name] ?? 'granted')
    .find(state => state !== 'granted')
  if (!missing) return 'granted'
  return missing === 'denied' ? 'refused for good' : 'refused'
}

const needed = ['ACCESS_FINE_LOCATION', 'BLUETOOTH_SCAN', 'BLUETOOTH_CONNECT']

/** The phone asks for what is not allowed yet. Nothing below works before. */
export async function askForBluetooth(): Promise<BluetoothPermission> {
  await BluetoothLe.initialize().catch(() => {})
  return bluetoothPermission()
}

/** Tells whether Bluetooth is on: first as it is, then with each change. */
export async function followBluetooth(
  tell: (isOn: boolean) => void,
  until: AbortSignal,
): Promise<void> {
  const stop = listen<{ value: boolean }>('onEnabledChanged', ({ value }) => tell(value))
  until.addEventListener('abort', stop)
  try {
    await BluetoothLe.startEnabledNotifications()
    tell((await BluetoothLe.isEnabled()).value)
  } catch (error) {
    stop()
    throw error
  }
}

/** Asks the owner to switch Bluetooth on. Fails when he refuses. */
export const switchBluetoothOn = (): Promise<void> => BluetoothLe.requestEnable()

/** Ends once the device is within reach: it advertises, or is still connected. */
export async function findDevice(address: string, until: AbortSignal): Promise<void> {
  const { devices } = await BluetoothLe.getConnectedDevices({ services: [] })
  if (devices.some(({ deviceId }) => deviceId === address)) return
  let stop = () => {}
  try {
    await new Promise<void>((found, fail) => {
      until.throwIfAborted()
      until.addEventListener('abort', () => fail(until.reason))
      stop = listen<{ device: { deviceId: string } }>('onScanResult', ({ device }) => {
        if (device.deviceId === address) found()
      })
      BluetoothLe.requestLEScan({}).catch(fail)
    })
  } finally {
    stop()
    await BluetoothLe.stopLEScan().catch(() => {})
  }
}

/** Does nothing while the device is connected. */
export const connectDevice = (deviceId: string, timeout: number): Promise<void> =>
  BluetoothLe.connect({ deviceId, timeout })

export const disconnectDevice = (deviceId: string): Promise<void> =>
  BluetoothLe.disconnect({ deviceId }).catch(() => {})

/** What to write, and where. The ids are in their shortest form, in lower case. */
export type DeviceOrder = { serviceId: string; charId: string; command: string }

/** Writes to a connected device, and gives its first answer that isn't an echo. */
export async function askDevice(
  deviceId: string,
  { serviceId, charId, command }: DeviceOrder,
  patienceMs: number,
): Promise<string> {
  if (!/^([\da-f]{2})+$/i.test(command)) throw new Error('The command is not hexadecimal')
  const { services } = await BluetoothLe.getServices({ deviceId })
  const service = services.find(({ uuid }) => shortId(uuid) === serviceId)
  const place = service?.characteristics.find(({ uuid }) => shortId(uuid) === charId)
  if (!service || !place) throw new Error('The device has no such service')

  const address = { deviceId, service: service.uuid, characteristic: place.uuid }
  const write = place.properties.writeWithoutResponse ? 'writeWithoutResponse' : 'write'
  const stops: (() => void)[] = []
  try {
    return await new Promise<string>((answer, fail) => {
      const news = `notification|${deviceId}|${service.uuid}|${place.uuid}`
      const late = setTimeout(fail, patienceMs, new Error('The device does not answer'))
      stops.push(
        () => clearTimeout(late),
        listen(`disconnected|${deviceId}`, () => fail(new Error('The device has gone'))),
        listen<{ value?: string }>(news, ({ value = '' }) => {
          const digits = value.toLowerCase()
          if (digits && digits !== command.toLowerCase()) answer(digits)
        }),
      )
      BluetoothLe.startNotifications(address)
        .then(() => BluetoothLe[write]({ ...address, value: command }))
        .catch(fail)
    })
  } finally {
    for (const stop of stops) stop()
  }
}

/** Ids of the Bluetooth standard are told by their first digits. */
function shortId(uuid: string): string {
  const [, short, long] = uuid.toLowerCase().match(standardId) ?? []
  return short ?? long ?? uuid.toLowerCase()
}
const standardId = /^(?:0000([\da-f]{4})|([\da-f]{8}))-0000-1000-8000-00805f9b34fb$/

function listen<Event>(name: string, listener: (event: Event) => void): () => void {
  const listening = BluetoothLe.addListener(name as 'onScanResult', listener as () => void)
  return () => void listening.then(handle => handle.remove())
}
