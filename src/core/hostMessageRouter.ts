import { type AnyMap, isMap, NativeAppChannel } from './hostRequest'

/** Takes the host's messages of one path. */
export type HostRouteListener = {
  pathName: string
  onMessage: (at: string | null, ad: unknown) => void
}

const listeners: HostRouteListener[] = []

/** Gives each message of the host to the first listener of its path. */
export const HostMessageRouter = {
  addListener(listener: HostRouteListener): () => void {
    NativeAppChannel.handleOthers(dispatch)
    listeners.push(listener)
    return () => void listeners.splice(listeners.indexOf(listener), 1)
  },
}

function dispatch(message: unknown): void {
  if (!isMap(message) || !isTextOrNone(message.path)) throw new Error('Pattern matching error')
  const { path, at = null, ad = null } = message
  if (!isTextOrNone(at)) throw new Error('"at" is not a text')
  listeners.find(listener => listener.pathName === path)?.onMessage(at ?? null, ad)
}

const isTextOrNone = (value: unknown): value is string | null | undefined =>
  value == null || typeof value === 'string'

/** What a native screen of the host gave back. */
export type ActivityResult = { success: boolean; data: AnyMap }

/**
 * Results go to the first registrant that is still open; a screen that closes must unregister.
 */
export function registerActivityResultHandler(
  callback: (result: ActivityResult) => void,
): () => void {
  return HostMessageRouter.addListener({
    pathName: 'onActivityResult',
    onMessage(_at, ad) {
      if (!isMap(ad)) return
      const { resultStatus, data } = ad
      if (!isTextOrNone(resultStatus) || !isTextOrNone(data))
        throw new Error('An activity result holds texts')
      callback({ success: resultStatus === 'true', data: decodeData(data) })
    },
  })
}

function decodeData(text: string | null | undefined): AnyMap {
  if (!text) return {}
  const data: unknown = JSON.parse(text)
  if (!isMap(data)) throw new Error('The data of an activity result is no JSON object')
  return data
}
