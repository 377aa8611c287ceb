/*
 * Plays the host for unit tests over a message channel: stubs window, starts listenForHost, then
 * dispatches the event that hands over one port. That event is sent once, so listening has to
 * begin before it. Messages travel as JSON text, and a replyTo field tells a reply from a call.
 */
import { vi } from 'vitest'
import { listenForHost } from './hostChannel'

type HostCall = { id: number; channel: string; method: string; args: any }

/** A host for unit tests: answers calls, keeps them, and calls the system. */
export function connectTestHost(answer: (call: HostCall) => unknown = () => null) {
  const window = Object.assign(new EventTarget(), { parent: undefined as unknown })
  window.parent = window
  vi.stubGlobal('window', window)
  listenForHost()
  const { port1: port, port2 } = new MessageChannel()
  window.dispatchEvent(
    Object.assign(new Event('message'), { source: null, origin: '', ports: [port2] }),
  )

  const calls: HostCall[] = []
  const replies = new Map<number, (reply: { result?: unknown; error?: string }) => void>()
  port.onmessage = async ({ data }) => {
    const message = JSON.parse(data)
    if ('replyTo' in message) return replies.get(message.replyTo)!(message)
    // Kept before the answer is made, so a call whose answer throws is listed too.
    calls.push(message)
    try {
      port.postMessage(JSON.stringify({ replyTo: message.id, result: await answer(message) }))
    } catch (error) {
      port.postMessage(JSON.stringify({ replyTo: message.id, error: String(error) }))
    }
  }
  let sent = 0
  return {
    calls,
    answerWith(other: typeof answer) {
      answer = other
    },
    send(channel: string, method: string, args: unknown = null) {
      const id = ++sent
      port.postMessage(JSON.stringify({ id, channel, method, args }))
      // An error reply resolves the promise as well: tests read it from the error field.
      return new Promise<{ result?: unknown; error?: string }>(done => replies.set(id, done))
    },
    close: () => port.close(),
  }
}
