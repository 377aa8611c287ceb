/** Texts on the port: a call, or the reply to one. */
type Call = { id: number; channel: string; method: string; args: unknown }
type Reply = { replyTo: number; result?: unknown; error?: string }

type Handler = (args: any) => unknown

const PATIENCE_MS = 8000

let calls = 0
const waiting = new Map<
  number,
  { resolve: (result: any) => void; reject: (error: Error) => void }
>()
const channels = new Map<string, MethodChannel>()

let connect: (port: MessagePort) => void
const connected = new Promise<MessagePort>(resolve => {
  connect = resolve
})

/** A named channel to the host. All channels share the one port that the host hands over. */
export class MethodChannel {
  #handlers = new Map<string, Handler>()
  #others?: (args: unknown, method: string) => unknown

  private constructor(readonly name: string) {}

  static named(name: string): MethodChannel {
    let channel = channels.get(name)
    if (!channel) channels.set(name, (channel = new MethodChannel(name)))
    return channel
  }

  /** The host's answer. Fails with the host's error, or when it stays silent. */
  invoke<Result = unknown>(method: string, args: unknown = null): Promise<Result> {
    const id = ++calls
    return new Promise<Result>((resolve, reject) => {
      const silence = setTimeout(() => {
        waiting.delete(id)
        reject(new Error(`The host did not answer "${method}"`))
      }, PATIENCE_MS)
      const settled = <T>(settle: (value: T) => void) => {
        return (value: T) => {
          clearTimeout(silence)
          settle(value)
        }
      }
      waiting.set(id, { resolve: settled(resolve), reject: settled(reject) })
      const call: Call = { id, channel: this.name, method, args }
      const text = JSON.stringify(call)
      void connected.then(port => port.postMessage(text))
    })
  }

  /** Answers one method; the latest handler of a method takes its place. */
  handle(method: string, handler: Handler): () => void {
    this.#handlers.set(method, handler)
    return () => {
      if (this.#handlers.get(method) === handler) this.#handlers.delete(method)
    }
  }

  /** Answers every method that has no handler of its own. */
  handleOthers(handler: (args: unknown, method: string) => unknown): void {
    this.#others = handler
  }

  /** What nobody answers is ignored. */
  async answer(method: string, args: unknown): Promise<unknown> {
    const handler = this.#handlers.get(method)
    if (handler) return handler(args)
    let refusal: unknown
    try {
      if (this.#others) return await this.#others(args, method)
    } catch (error) {
      refusal = error
    }
    await opening
    const late = this.#handlers.get(method)
    if (late) return late(args)
    if (refusal) throw refusal
  }
}

let opening: Promise<void> | undefined

/** A call that nothing answers yet waits for the module that is opening: its script may bring the handler. */
export function awaitHandlersOf(module: Promise<void>): void {
  opening = module
}

/**
 * Waits for the host's port. It carries the session token and opens engine controls, so only the
 * host may hand it over. In a frame that is our own page. A web view's host has neither source nor
 * origin; a page whose frame has gone since has no source either, but an origin.
 */
export function listenForHost(): void {
  const accept = (event: MessageEvent) => {
    const framed = window.parent !== window
    const fromHost = framed
      ? event.source === window.parent && event.origin === location.origin
      : event.source === null && event.origin === ''
    const port = event.ports[0]
    if (!fromHost || !port) return
    window.removeEventListener('message', accept)
    port.onmessage = message => void receive(port, message.data)
    connect(port)
  }
  window.addEventListener('message', accept)
}

async function receive(port: MessagePort, text: string) {
  const message: Call | Reply = JSON.parse(text)
  if ('replyTo' in message) {
    const call = waiting.get(message.replyTo)
    waiting.delete(message.replyTo)
    if (message.error === undefined) call?.resolve(message.result ?? null)
    else call?.reject(new Error(message.error))
    return
  }
  const reply: Reply = { replyTo: message.id }
  try {
    const channel = MethodChannel.named(message.channel)
    reply.result = (await channel.answer(message.method, message.args)) ?? null
  } catch (error) {
    reply.error = error instanceof Error ? error.message : String(error)
  }
  port.postMessage(JSON.stringify(reply))
}
