import { registerPlugin } from '@capacitor/core'
import type { NetworkPlugin } from '@capacitor/network'
import { NetworkWeb } from '@capacitor/network/dist/esm/web'

// Left to itself, the plugin fetches its web version at first use, when the network may be gone.
const Network = registerPlugin<NetworkPlugin>('Network', { web: () => new NetworkWeb() })

/** A phone that can't tell counts as online. */
export async function isOnline(): Promise<boolean> {
  try {
    return (await Network.getStatus()).connected
  } catch {
    return true
  }
}

export function onNetworkChange(listener: (online: boolean) => void): () => void {
  const listening = Network.addListener('networkStatusChange', ({ connected }) =>
    listener(connected),
  )
  listening.catch(reportError)
  return () => void listening.then(({ remove }) => remove()).catch(() => {})
}
