import {
  askDevice,
  connectDevice,
  type DeviceOrder,
  type DeviceQuestion,
  disconnectDevice,
  findDevice,
  followBluetooth,
  isLocationOn,
  switchBluetoothOn,
} from '../../platform/bluetooth'
import { StateHolder } from '../../toolkit/stateHolder'

export type BleUnlockEvent =
  | { kind: 'BlePermissionGranted' | 'BleTurnOnRequested' }
  | { kind: 'BleAdapterStateChanged'; isOn: boolean }
  | { kind: 'BleConnectRequested'; deviceAddress: string }
  | ({ kind: 'BleWriteCommandRequested'; deviceAddress: string } & DeviceOrder)

export type BleFailure =
  | ('scanTimeout' | 'scanError' | 'connectionTimeout' | 'connectionError' | 'permissionError')
  /** The phone finds nothing before its location is switched on. */
  | 'locationOff'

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
  /** What the phone is connected with, or tries to be. */
  #device?: string
  /** The command on its way. */
  #question?: DeviceQuestion

  /** `takeReply` gets the reply also when the page has gone. */
  constructor(private readonly takeReply: (reply: string) => void) {
    super({ kind: 'BleIdle' })
  }

  override close(): void {
    super.close()
    this.#search?.abort()
    if (!this.#question) this.#letGo()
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
    const outcome = await this.#reach(deviceAddress, search)
    if (this.closed.aborted && outcome.kind === 'BleConnected') return this.#letGo()
    if (search !== this.#search) return
    this.#search = undefined
    this.emit(outcome)
  }

  async #reach(deviceAddress: string, search: AbortController): Promise<BleUnlockState> {
    const late = setTimeout(() => search.abort(), SCAN_MS)
    try {
      await findDevice(deviceAddress, search.signal)
      search.signal.throwIfAborted()
    } catch {
      if (!search.signal.aborted) return { kind: 'BleFailed', reason: 'scanError' }
      return { kind: 'BleFailed', reason: (await isLocationOn()) ? 'scanTimeout' : 'locationOff' }
    } finally {
      clearTimeout(late)
    }
    this.emit({ kind: 'BleDeviceFound', deviceAddress })
    this.#device = deviceAddress
    return connectDevice(deviceAddress, CONNECT_MS).then(
      () => ({ kind: 'BleConnected', deviceAddress }),
      () => ({ kind: 'BleFailed', reason: 'connectionTimeout' }),
    )
  }

  /** Further presses write again until the tracker replies. */
  async #write(deviceAddress: string, order: DeviceOrder) {
    if (this.#question) return this.#question.repeat()
    if (this.state.kind === 'BleReplyReceived') return
    this.#question = askDevice(deviceAddress, order, REPLY_MS)
    try {
      const reply = await this.#question.reply
      this.#question = undefined
      this.takeReply(reply)
      this.emit({ kind: 'BleReplyReceived' })
      if (this.closed.aborted) this.#letGo()
    } catch {
      this.#question = undefined
      await this.#letGo() // before the next try finds it still connected
      this.#fail('connectionError')
    }
  }

  /** Another phone finds the tracker only when this one is no longer connected. */
  async #letGo() {
    if (this.#device) await disconnectDevice(this.#device)
  }

  #endSearch() {
    this.#search?.abort()
    this.#search = undefined
  }

  #fail(reason: BleFailure) {
    this.emit({ kind: 'BleFailed', reason })
  }
}
