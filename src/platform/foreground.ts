import type { AppPlugin } from '@capacitor/app'
import { AppWeb } from '@capacitor/app/dist/esm/web'
import { registerPlugin } from '@capacitor/core'

const App = registerPlugin<AppPlugin>('App', { web: () => new AppWeb() })

type Listener = (inForeground: boolean) => void
const listeners = new Set<Listener>()
let isListening = false
let isInFront = true

/** Tells when the owner leaves the app for another one, and when he is back. */
export function onForegroundChange(listener: Listener): () => void {
  listenToPhone()
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** For what the owner must not miss: waits until he sees a module. */
export async function inFront(): Promise<void> {
  await moduleShown()
  if (isInFront) return
  await new Promise<void>(returned => {
    const stop = onForegroundChange(now => {
      if (!now) return
      stop()
      returned()
    })
  })
}

/** The page lives on, hidden and empty, while the owner is on the host's own screens. */
function moduleShown(): Promise<void> {
  const app = document.getElementById('app')!
  return new Promise(resolve => {
    if (app.hasChildNodes()) return resolve()
    const opened = new MutationObserver(() => {
      opened.disconnect()
      resolve()
    })
    opened.observe(app, { childList: true })
  })
}

/** Once for all: in a long list each row may want to know. */
function listenToPhone() {
  if (isListening) return
  isListening = true
  const listening = App.addListener('appStateChange', ({ isActive }) => {
    isInFront = isActive
    for (const listener of listeners) listener(isActive)
  })
  listening.catch(error => {
    isListening = false
    reportError(error)
  })
}
