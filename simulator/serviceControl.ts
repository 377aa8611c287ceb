import type { ModuleSwitches } from './modules'
import type { Settings } from './services/session'
import { watched } from './watched'

export type ServiceRequest = {
  method: string
  path: string
  query: Record<string, string>
  headers: Record<string, string>
  body: any
}

export type ServiceAnswer = { status?: number; body?: unknown; delay?: number }

type CrashReport = { fatal: boolean; [detail: string]: unknown }

type ServiceEvent = ({ kind: 'request' } & ServiceRequest) | ({ kind: 'crashReport' } & CrashReport)

/** Watches and steers the stand-in services of one session. */
export class ServiceControl {
  readonly requests: ServiceRequest[] = []
  readonly crashReports: CrashReport[] = []
  readonly settings: Partial<Settings> = watched({}, () => {
    void this.#order('settings', this.settings)
    this.onChange()
  })
  #lastOrder: Promise<unknown>

  constructor(
    private readonly session: string,
    private readonly onRequest: (request: ServiceRequest) => void,
    private readonly onChange: () => void,
  ) {
    const events = new EventSource(`/control/${session}/events`)
    events.onmessage = ({ data }) => this.#take(JSON.parse(data))
    this.#lastOrder = new Promise(watching => {
      events.onopen = () => {
        this.requests.length = this.crashReports.length = 0 // all are told again
        watching(null)
      }
    })
  }

  /** What requests to paths that start so are answered; `null` takes it back. */
  answer(pathStart: string, answer: ServiceAnswer | null): Promise<void> {
    return this.#order('answers', { pathStart, answer })
  }

  /** Tells the services what is chosen on the simulator's page. */
  follow(switches: ModuleSwitches): void {
    void this.#order('switches', switches)
  }

  /** The services watch and follow all orders so far. */
  async settled(): Promise<void> {
    await this.#lastOrder
  }

  /** Orders go out one by one, so that none overtakes another. */
  #order(kind: 'answers' | 'settings' | 'switches', order: unknown): Promise<void> {
    const body = JSON.stringify(order)
    const done = this.#lastOrder.then(async () => {
      const headers = { 'Content-Type': 'application/json' }
      const address = `/control/${this.session}/${kind}`
      const { ok, status } = await fetch(address, { method: 'POST', headers, body })
      if (!ok) throw new Error(`The services refused the order: ${status}`)
    })
    this.#lastOrder = done.catch(() => {})
    return done
  }

  #take(event: ServiceEvent) {
    if (event.kind === 'crashReport') {
      this.crashReports.push(event)
      return this.onChange()
    }
    this.requests.push(event)
    this.onRequest(event)
  }
}
