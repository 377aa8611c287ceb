export type Call = { id: number; channel: string; method: string; args: any }
type Reply = { replyTo: number; result?: unknown; error?: string }
type Waiting = { resolve: (result: unknown) => void; reject: (error: Error) => void }

/** Carries calls to and from the system's page as JSON texts over a message port. */
export class SystemLink {
  #port?: MessagePort
  #connected: Promise<void>
  #connect!: () => void
  #calls = 0
  #waiting = new Map<number, Waiting>()

  /** `answer` gives the reply to a call of the system; a promise that stays open leaves it silent. */
  constructor(private readonly answer: (call: Call) => Promise<unknown>) {
    this.#connected = new Promise(connect => {
      this.#connect = connect
    })
  }

  /** Hands a loaded page its port. A page that loads again gets a new one. */
  connect(page: Window): void {
    const { port1, port2 } = new MessageChannel()
    port1.onmessage = ({ data }) => void this.#receive(port1, JSON.parse(data))
    page.postMessage('port', location.origin, [port2])
    for (const { reject } of this.#waiting.values()) reject(new Error('The page has gone'))
    this.#waiting.clear()
    this.#port = port1
    this.#connect()
  }

  async call(channel: string, method: string, args: unknown): Promise<unknown> {
    await this.#connected
    const call: Call = { id: ++this.#calls, channel, method, args }
    return new Promise((resolve, reject) => {
      this.#waiting.set(call.id, { resolve, reject })
      this.#port!.postMessage(JSON.stringify(call))
    })
  }

  async #receive(port: MessagePort, received: Call | Reply) {
    if ('replyTo' in received) {
      const waiting = this.#waiting.get(received.replyTo)
      this.#waiting.delete(received.replyTo)
      if (received.error === undefined) waiting?.resolve(received.result)
      else waiting?.reject(new Error(received.error))
      return
    }
    const reply: Reply = { replyTo: received.id }
    try {
      reply.result = (await this.answer(received)) ?? null
    } catch (error) {
      reply.error = error instanceof Error ? error.message : String(error)
    }
    port.postMessage(JSON.stringify(reply))
  }
}
