import type { AppPlugin } from '@capacitor/app'
import { AppWeb } from '@capacitor/app/dist/esm/web'
import { registerPlugin } from '@capacitor/core'

const App = registerPlugin<AppPlugin>('App', { web: () => new AppWeb() })

/** Tells when the owner leaves the app for another one, and when he is back. */
export function onForegroundChange(listener: (inForeground: boolean) => void): () => void {
  const listening = App.addListener('appStateChange', ({ isActive }) => listener(isActive))
  listening.catch(reportError)
  return () => void listening.then(({ remove }) => remove()).catch(() => {})
}
