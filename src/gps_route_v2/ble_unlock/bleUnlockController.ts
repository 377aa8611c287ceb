import {
  askDevice,
  connectDevice,
  type DeviceOrder,
  disconnectDevice,
  findDevice,
  followBluetooth,
  switchBluetoothOn,
} from '../../platform/bluetooth'
import { StateHolder } from '../../toolkit/stateHolder'

export type BleUnlockEvent =
  | { kind: 'BlePermissionGranted' | 'BleTurnOnRequested' }
  | { kind: 'BleAdapterStateChanged'; isOn: boolean }
  | { kind: 'BleConnectRequested'; deviceAddress: string }
  | ({ kind: 'BleWriteCommandRequested'; deviceAddress: string } & DeviceOrder)

export type BleFailure =
  'scanTimeout' | 'scanError' | 'connectionTimeout' | 'connectionError' | 'permissionError'

export type BleUnlockState =
  | { kind: 'BleIdle' | 'BleScanning' | 'BleReplyReceived' }
  | { kind: 'BleAdapterState'; isOn: boolean }
  | { kind: 'BleDeviceFound' | 'BleConnected'; deviceAddress: string }
  | { kind: 'BleFailed'; reason: BleFailure }

const SCAN_MS = 30_000
const CONNECT_MS = 30_000
const REPLY_MS = 30_000

/** Brings a command to a truck's tracker over Bluetooth, and its reply back. */
export class BleUnlockController extends StateHolder<BleUnlockEvent, BleUnlockState> {
  /** None until the phone has told. */
  #isOn?: boolean
  #search?: AbortController
  /** How many times the command was written since the last reply. */
  #writes = 0

  /** `takeReply` gets the reply also when the page has gone. */
  constructor(private readonly takeReply: (reply: string) => void) {
    super({ kind: 'BleIdle' })
  }

  override close(): void {
    super.close()
    this.#search?.abort()
  }

  protected async onEvent(event: BleUnlockEvent) {
    switch (event.kind) {
      case 'BlePermissionGranted':
        return this.#follow()
      case 'BleTurnOnRequested':
        return switchBluetoothOn().catch(() => this.#fail('permissionError'))
      case 'BleAdapterStateChanged':
        if (event.isOn === this.#isOn) return
        this.#isOn = event.isOn
        if (!event.isOn) this.#endSearch()
        return this.emit({ kind: 'BleAdapterState', isOn: event.isOn })
      case 'BleConnectRequested':
        return this.#connect(event.deviceAddress)
      case 'BleWriteCommandRequested':
        return this.#write(event.deviceAddress, event)
    }
  }

  async #follow() {
    this.#isOn = undefined
    const tell = (isOn: boolean) => this.add({ kind: 'BleAdapterStateChanged', isOn })
    await followBluetooth(tell, this.closed).catch(() => this.#fail('connectionError'))
  }

  /** One search at a time: a second request waits for the outcome of the first. */
  async #connect(deviceAddress: string) {
    if (this.#search) return
    this.emit({ kind: 'BleScanning' })
    if (!this.#isOn) return this.#follow()
    const search = new AbortController()
    this.#search = search
    const outcome = await this.#reach(deviceAddress, search.signal)
    if (search !== this.#search) return
    this.#search = undefined
    this.emit(outcome)
  }

  async #reach(deviceAddress: string, search: AbortSignal): Promise<BleUnlockState> {
    const patience = new AbortController()
    const late = setTimeout(() => patience.abort(), SCAN_MS)
    search.addEventListener('abort', () => patience.abort())
    try {
      await findDevice(deviceAddress, patience.signal)
    } catch {
      return { kind: 'BleFailed', reason: patience.signal.aborted ? 'scanTimeout' : 'scanError' }
    } finally {
      clearTimeout(late)
    }
    if (!search.aborted) this.emit({ kind: 'BleDeviceFound', deviceAddress })
    return connectDevice(deviceAddress, CONNECT_MS).then(
      () => ({ kind: 'BleConnected', deviceAddress }),
      () => ({ kind: 'BleFailed', reason: 'connectionTimeout' }),
    )
  }

  /** A second press writes again; whichever reply comes first counts for both. */
  async #write(deviceAddress: string, order: DeviceOrder) {
    this.#writes++
    try {
      await connectDevice(deviceAddress, CONNECT_MS) // it may be lost since
      const reply = await askDevice(deviceAddress, order, REPLY_MS)
      if (this.#writes === 0) return
      this.#writes = 0
      this.takeReply(reply)
      this.emit({ kind: 'BleReplyReceived' })
    } catch {
      if (this.#writes === 0 || --this.#writes > 0) return
      await disconnectDevice(deviceAddress) // before the next try finds it still connected
      this.#fail('connectionError')
    }
  }

  #endSearch() {
    this.#search?.abort()
    this.#search = undefined
  }

  #fail(reason: BleFailure) {
    this.emit({ kind: 'BleFailed', reason })
  }
}
