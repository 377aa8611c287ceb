import { Changes } from './changes'
import { answerCall, type HostSwitches, initialSwitches } from './hostAnswers'
import { Phone, type PhoneCall, type Picker } from './phone'
import { ServiceControl, type ServiceRequest } from './serviceControl'
import { type Call, SystemLink } from './systemLink'
import { watched } from './watched'

export type HostMessage = {
  to: 'host' | 'system'
  channel: string
  method: string
  args: any
  reply?: unknown
  error?: string
}

export type LogEntry = HostMessage | PhoneCall | ServiceRequest

type NativeScreen = { name: string; tellResult: (success: boolean) => Promise<unknown> }

/** Plays the host app, for the buttons of its page and for the browser tests alike. */
export class SimulatedHost {
  readonly startedAt = Date.now()
  readonly messages: HostMessage[] = []
  /** All that passed between the system, the host, the phone and the services, in order. */
  readonly log: LogEntry[] = []
  logChanges = 0
  /** Of all but the log. */
  readonly changes = new Changes()
  /** What to answer instead, by request path or method: a value or a function of the arguments. */
  readonly answers: Record<string, unknown> = {}
  readonly preferences = new Map<string, string>()
  readonly switches: HostSwitches = watched({ ...initialSwitches }, () => {
    this.services.follow(this.switches)
    this.changes.tell()
  })
  readonly services: ServiceControl
  modulesLeft = 0
  /** The key of the module that has the phone; without one the host's home is shown. */
  openFeature?: string

  #screen?: NativeScreen
  #phone = new Phone(
    change => {
      if (change === 'network') this.services.settings.offline = this.phone.network === 'offline'
      this.changes.tell()
    },
    call => this.#addToLog(call),
  )
  #system = new SystemLink(call => this.#answer(call))

  constructor(readonly session: string) {
    this.services = new ServiceControl(
      session,
      request => this.#addToLog(request),
      () => this.changes.tell(),
    )
  }

  get phone() {
    return this.#phone.state
  }

  /** All that can be chosen on the page. */
  get chosen() {
    const { switches, phone, services } = this
    return { switches, phone: { ...phone, inFront: true }, settings: services.settings }
  }

  choose({ switches, phone, settings }: SimulatedHost['chosen']): void {
    Object.assign(this.switches, switches)
    Object.assign(this.phone, phone)
    Object.assign(this.services.settings, settings)
  }

  /** A screen of the phone that lies over the module. */
  get picker(): Picker | undefined {
    return this.#phone.picker
  }

  /** The name of the screen that lies over the module, of the host or of the phone. */
  get nativeScreen(): string | undefined {
    return this.picker?.title ?? this.#screen?.name
  }

  get crashReports() {
    return this.services.crashReports
  }

  /** Opens the module of a feature key. */
  async routeTo(key: string): Promise<unknown> {
    await this.services.settled()
    this.closeNativeScreen()
    return this.send('UMBRELLA_METHOD_CHANNEL', 'routeTo', key)
  }

  async send(channel: string, method: string, args: unknown = null): Promise<unknown> {
    if (method === 'routeTo') this.#open(args as string)
    if (isRoute(args)) this.#open(args.at)
    const message: HostMessage = { to: 'system', channel, method, args }
    return this.#record(message, this.#system.call(channel, method, args))
  }

  /** The phone's back key. */
  async back(): Promise<void> {
    if (this.nativeScreen) this.closeNativeScreen()
    else if (this.openFeature) await this.send('PAGE', 'back')
  }

  /** Opens a screen of the host's own, that tells its result when it is finished. */
  openNativeScreen(name: string, tellResult = this.tellActivityResult): void {
    this.#screen = { name, tellResult }
    this.phone.inFront = false
    this.changes.tell()
  }

  closeNativeScreen(): void {
    this.picker?.finish([])
    this.#screen = undefined
    this.phone.inFront = true
    this.changes.tell()
  }

  /** Closes the screen over the module with the result that the system waits for, or gets late. */
  async finishNativeScreen(success: boolean, lateMs = 0): Promise<void> {
    const { picker } = this
    if (picker) return picker.finish(success ? picker.choices.slice(0, 1) : [])
    const tellResult = this.#screen?.tellResult
    this.closeNativeScreen()
    if (lateMs) await new Promise(resolve => setTimeout(resolve, lateMs))
    await tellResult?.(success)
  }

  leaveModule(): void {
    this.modulesLeft++
    this.#open(undefined)
  }

  /** Must come before the page's scripts run. */
  plugPhoneInto(page: Window): void {
    this.#phone.plugInto(page)
  }

  hasPhone(page: Window): boolean {
    return this.#phone.isIn(page)
  }

  /** Hands a loaded page its port. */
  connect(page: Window): void {
    this.#system.connect(page)
  }

  #open(feature: string | undefined) {
    this.openFeature = feature
    this.changes.tell()
  }

  tellActivityResult = (success: boolean) =>
    this.send('COMMUNICATION_WITH_NATIVE_APP', 'communication', {
      path: 'onActivityResult',
      at: '',
      ad: { resultStatus: String(success), data: '' },
    })

  #answer({ channel, method, args }: Call) {
    return this.#record({ to: 'host', channel, method, args }, answerCall(this, method, args))
  }

  async #record(message: HostMessage, answer: Promise<unknown>) {
    this.messages.push(message)
    this.#addToLog(message)
    try {
      message.reply = (await answer) ?? null
      return message.reply
    } catch (error) {
      message.error = (error as Error).message
      throw error
    } finally {
      this.logChanges++
    }
  }

  #addToLog(entry: LogEntry) {
    this.log.push(entry)
    this.logChanges++
  }
}

const isRoute = (message: any): message is { at: string } => message?.path === 'routeTo'
