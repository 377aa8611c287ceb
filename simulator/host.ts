import { answerCall, type HostSwitches, initialSwitches } from './hostAnswers'
import { Phone, type PhoneCall } from './phone'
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

/** Plays the host app, for the buttons of its page and for the browser tests alike. */
export class SimulatedHost {
  readonly startedAt = Date.now()
  readonly messages: HostMessage[] = []
  /** All that passed between the system, the host, the phone and the services, in order. */
  readonly log: LogEntry[] = []
  /** What to answer instead, by request path or method: a value or a function of the arguments. */
  readonly answers: Record<string, unknown> = {}
  readonly preferences = new Map<string, string>()
  readonly switches: HostSwitches = watched({ ...initialSwitches }, () => {
    this.services.follow(this.switches)
    this.#changed()
  })
  readonly services: ServiceControl
  modulesLeft = 0
  /** The key of the module that has the phone; without one the host's home is shown. */
  openFeature?: string
  /** A screen of the host that lies over the module. */
  nativeScreen?: string

  #phone = new Phone(
    change => {
      if (change === 'network') this.services.settings.offline = this.phone.network === 'offline'
      this.#changed()
    },
    call => this.#addToLog(call),
  )
  #system = new SystemLink(call => this.#answer(call))
  #listeners = new Set<() => void>()
  #changes = 0

  constructor(readonly session: string) {
    this.services = new ServiceControl(
      session,
      request => this.#addToLog(request),
      () => this.#changed(),
    )
  }

  get phone() {
    return this.#phone.state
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
    if (method === 'routeTo') this.openFeature = args as string
    if (isRoute(args)) this.openFeature = args.at
    const message: HostMessage = { to: 'system', channel, method, args }
    return this.#record(message, this.#system.call(channel, method, args))
  }

  /** The phone's back key. */
  async back(): Promise<void> {
    if (this.nativeScreen) this.closeNativeScreen()
    else if (this.openFeature) await this.send('PAGE', 'back')
  }

  openNativeScreen(name: string): void {
    this.nativeScreen = name
    this.phone.inFront = false
    this.#changed()
  }

  closeNativeScreen(): void {
    this.nativeScreen = undefined
    this.phone.inFront = true
    this.#changed()
  }

  /** Closes the host's own screen with the result that the system waits for. */
  async finishNativeScreen(success: boolean): Promise<void> {
    const isPayment = this.nativeScreen === 'OPEN_PAYMENT_GATEWAY'
    this.closeNativeScreen()
    if (isPayment) await this.send('COMMUNICATION_WITH_FLUTTER', 'ON_ACTIVITY_RESULT', success)
    else
      await this.send('COMMUNICATION_WITH_NATIVE_APP', 'communication', {
        path: 'onActivityResult',
        at: '',
        ad: { resultStatus: String(success), data: '' },
      })
  }

  leaveModule(): void {
    this.modulesLeft++
    this.openFeature = undefined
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

  subscribe = (listener: () => void) => {
    this.#listeners.add(listener)
    return () => void this.#listeners.delete(listener)
  }

  changeCount = () => this.#changes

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
      this.#changed()
    }
  }

  #addToLog(entry: LogEntry) {
    this.log.push(entry)
    this.#changed()
  }

  #changed() {
    this.#changes++
    for (const listener of this.#listeners) listener()
  }
}

const isRoute = (message: any): message is { at: string } => message?.path === 'routeTo'
