import { MethodChannel } from './hostChannel'
import { type AnyMap, isMap, mapInText, NativeAppChannel } from './hostRequest'

/** Takes the host's messages of one path. */
export type HostRouteListener = {
  pathName: string
  onMessage: (at: string | null, ad: unknown) => void
  /** The next listener gets the message too. */
  passesOn?: true
}

const listeners = new Set<HostRouteListener>()

/** Gives each message of the host to the first listener of its path that keeps it. */
export const HostMessageRouter = {
  addListener(listener: HostRouteListener): () => void {
    NativeAppChannel.handleOthers(dispatch)
    listeners.add(listener)
    return () => void listeners.delete(listener)
  },
}

function dispatch(message: unknown): void {
  if (!isMap(message) || !isTextOrNone(message.path)) throw new Error('Pattern matching error')
  const { path, at, ad = null } = message
  if (!isTextOrNone(at)) throw new Error('"at" is not a text')
  for (const { pathName, onMessage, passesOn } of [...listeners]) {
    if (pathName !== path) continue
    onMessage(at ?? null, ad)
    if (!passesOn) return
  }
}

const isTextOrNone = (value: unknown): value is string | null | undefined =>
  value == null || typeof value === 'string'

/** What a native screen of the host gave back. */
export type ActivityResult = { success: boolean; data: AnyMap }

/**
 * Results go to the first registrant that is still open; a screen that closes must unregister.
 */
export const registerActivityResultHandler = (callback: (result: ActivityResult) => void) =>
  HostMessageRouter.addListener(resultListener(callback))

/** Hears of results that others take. */
export const overhearActivityResults = (callback: (result: ActivityResult) => void) =>
  HostMessageRouter.addListener({ ...resultListener(callback), passesOn: true })

const resultListener = (callback: (result: ActivityResult) => void): HostRouteListener => ({
  pathName: 'onActivityResult',
  onMessage(_at, ad) {
    if (!isMap(ad)) return
    const { resultStatus, data } = ad
    if (!isTextOrNone(resultStatus) || !isTextOrNone(data))
      throw new Error('An activity result holds texts')
    callback({ success: resultStatus === 'true', data: mapInText(data) })
  },
})

/** The result of the payment screen for a visit comes on a channel of its own. The latest callback gets it. */
export const listenActivityResult = (callback: (result: unknown) => unknown) =>
  MethodChannel.named('COMMUNICATION_WITH_FLUTTER').handle('ON_ACTIVITY_RESULT', callback)
