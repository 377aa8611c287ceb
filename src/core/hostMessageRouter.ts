import { type AnyMap, isMap, mapInText, NativeAppChannel } from './hostRequest'

/** Takes the host's messages of one path. */
export type HostRouteListener = {
  pathName: string
  onMessage: (at: string | null, ad: unknown) => void
}

const listeners = new Set<HostRouteListener>()

/** Gives each message of the host to the first listener of its path. */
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
  const first = [...listeners].find(({ pathName }) => pathName === path)
  first?.onMessage(at ?? null, ad)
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
      callback({ success: resultStatus === 'true', data: mapInText(data) })
    },
  })
}
