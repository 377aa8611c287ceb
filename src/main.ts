/*
 * Sets up the app's script side as it loads: crash reports first, then the handlers for the host's
 * requests. Both ways in for `routeTo` end in `openFeature`. `listenForHost` comes last, when the
 * handlers are in place.
 */
import { startCrashReports } from './core/crashReports'
import { listenForHost, MethodChannel } from './core/hostChannel'
import { HostMessageRouter } from './core/hostMessageRouter'
import { openFeature } from './featureSwitch'
import { listenForPayments } from './paymentResults'

const componentVersionTable = {
  'qv_pkg_core:': 'v1.0.1',
  'qv_pkg_rest:': 'v1.3.1',
  'qv_pkg_widget:': 'v1.2.1',
  'qv_pkg_lytic:': 'v1.0.1',
  'qv_file_manager:': 'v1.2.0',
  'qv_pkg_lang:': 'v1.1.1',
}

startCrashReports()

const UmbrellaChannel = MethodChannel.named('UMBRELLA_METHOD_CHANNEL')
UmbrellaChannel.handle('routeTo', key => {
  if (typeof key !== 'string') throw new Error('A feature key is a text')
  try {
    openFeature(key)
  } catch {
    console.log('couldnt navigate to route')
  }
})
// The table goes out as a call of its own under the same name; the handler itself returns nothing.
UmbrellaChannel.handle('getFlutterPackageVersions', () => {
  UmbrellaChannel.invoke('getFlutterPackageVersions', componentVersionTable).catch(() => {})
})

HostMessageRouter.addListener({ pathName: 'routeTo', onMessage: key => openFeature(key ?? '') })
listenForPayments()

listenForHost()
