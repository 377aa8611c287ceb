import { StatusBar, Style } from '@capacitor/status-bar'
import { hasPlugin } from './plugins'

/** White with dark icons. Pages begin below it: not every web view tells them how high it is. */
export async function clearStatusBar(): Promise<void> {
  if (!hasPlugin('StatusBar')) return
  await Promise.allSettled([
    StatusBar.setOverlaysWebView({ overlay: false }),
    StatusBar.setBackgroundColor({ color: '#ffffff' }),
    StatusBar.setStyle({ style: Style.Light }), // named for what lies below the icons
  ])
}
