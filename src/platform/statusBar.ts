import { StatusBar } from '@capacitor/status-bar'
import { hasPlugin } from './links'

/** Lets pages reach below the phone's status bar; they keep their content out of it themselves. */
export async function clearStatusBar(): Promise<void> {
  if (!hasPlugin('StatusBar')) return
  await StatusBar.setOverlaysWebView({ overlay: true }).catch(() => {})
}
