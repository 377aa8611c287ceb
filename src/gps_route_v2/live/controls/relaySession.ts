import * as z from 'zod/mini'
import { HostPreferenceRequest } from '../../../core/hostRequest'
import { flag, list, read, text, whole } from '../../../core/rest/kinds'
import type { Owner } from '../../../core/rest/restClient'

export const RELAY_PATIENCE_MS = 180_000
const KEY = 'flutter_relay_session_data'
const EMPTY = '{"data":[]}'

const RelaySessionEntry = z.object({
  vNo: text,
  /** The relay was off, so the command turns it on. */
  oldRelayStatus: flag,
  /** Epoch milliseconds. */
  expiryEpocTime: whole,
})
export type RelaySessionEntry = z.infer<typeof RelaySessionEntry>
const RelaySessionRecord = z.object({ data: list(RelaySessionEntry) })

/** Relay commands of all trucks that may still take effect. The host keeps them over restarts. */
export const relaySession = {
  /** Takes the place of the truck's earlier command. */
  remember(vNo: string, relayWasOff: boolean): Promise<void> {
    const command = {
      vNo,
      oldRelayStatus: relayWasOff,
      expiryEpocTime: Date.now() + RELAY_PATIENCE_MS,
    }
    return change(entries => [...entries.filter(entry => entry.vNo !== vNo), command])
  },

  /** The command never reached the truck. Answers whether a screen is open that tells the owner. */
  forget(vNo: string, owner: Owner): boolean {
    void change(entries => entries.filter(entry => entry.vNo !== vNo))
    return [...forgetListeners].map(listener => listener(vNo, owner)).includes(true)
  },

  /** For a module that was opened anew since a command was sent. Answers whether it was for its truck. */
  onForget(listener: ForgetListener): () => void {
    forgetListeners.add(listener)
    return () => void forgetListeners.delete(listener)
  },

  /** The truck's live command, if any. Expired ones of all trucks are forgotten. */
  async pendingOf(vNo: string | null): Promise<RelaySessionEntry | undefined> {
    let live: RelaySessionEntry[] = []
    await change(entries => {
      live = entries.filter(isLive)
      return live
    })
    return live.findLast(entry => entry.vNo !== null && entry.vNo === vNo)
  },
}

/** A longer time left than a command can have comes from a clock that was wrong. */
function isLive({ expiryEpocTime }: RelaySessionEntry): boolean {
  const left = (expiryEpocTime ?? 0) - Date.now()
  return left >= 0 && left <= RELAY_PATIENCE_MS
}

type ForgetListener = (vNo: string, owner: Owner) => boolean
const forgetListeners = new Set<ForgetListener>()
let lastChange = Promise.resolve()

/** One change at a time. A text that can't be read is left alone: it holds other trucks' commands. */
function change(edit: (entries: RelaySessionEntry[]) => RelaySessionEntry[]): Promise<void> {
  lastChange = lastChange.then(async () => {
    try {
      const stored = (await HostPreferenceRequest.read(KEY)) ?? EMPTY
      const entries = read(RelaySessionRecord, JSON.parse(stored || EMPTY)).data
      const next = JSON.stringify({ data: edit(entries) })
      if (next !== stored) await HostPreferenceRequest.set(KEY, next)
    } catch (error) {
      console.log(`The relay commands are unreadable: ${error}`)
    }
  })
  return lastChange
}
