import { StatusBar, Style } from '@capacitor/status-bar'
import { hasPlugin } from './plugins'

/** Lets pages reach below the phone's status bar, with dark icons on them. They keep their content out of it themselves. */
export async function clearStatusBar(): Promise<void> {
  if (!hasPlugin('StatusBar')) return
  await Promise.allSettled([
    StatusBar.setOverlaysWebView({ overlay: true }),
    StatusBar.setStyle({ style: Style.Light }), // named for what lies below the icons
  ])
}
