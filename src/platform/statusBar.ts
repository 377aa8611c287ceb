import { hasPlugin } from './links'

/** Lets pages reach below the phone's status bar; they keep their content out of it themselves. */
export async function clearStatusBar(): Promise<void> {
  if (!hasPlugin('StatusBar')) return
  const { StatusBar } = await import('@capacitor/status-bar')
  await StatusBar.setOverlaysWebView({ overlay: true }).catch(() => {})
}
