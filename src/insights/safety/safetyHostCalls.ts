import { NativeAppChannel, readText } from '../../core/hostRequest'
import type { Navigator, Route } from '../../toolkit/navigator'
import { routePrefix } from './routes'
import { generateVehicleScoreRoute } from './routeTable'
import { SafetyScoreConfig } from './safetyScoreConfig'

/** The screen that the host asked for; without one it means its truck, or else the fleet. */
let askedRoute: string | undefined

/** Follows what the host asks for. Before the first screen is up, that becomes the first screen. */
export const SafetyHostCallHandler = {
  install(navigator: Navigator): void {
    askedRoute = undefined
    const showAlone = () => {
      if (navigator.pages.length > 0) navigator.openAlone(SafetyHostCallHandler.hostRoute())
    }
    const stopRoutes = NativeAppChannel.handle('navigateToRoute', name => {
      if (typeof name !== 'string') throw new Error('A route name is a text')
      askedRoute = name
      showAlone()
    })
    const stopNumbers = NativeAppChannel.handle('vehicleNumber', number => {
      SafetyScoreConfig.vehicleNumber = readText(number) || null
      askedRoute = undefined
      showAlone()
    })
    navigator.closed.addEventListener('abort', () => {
      stopRoutes()
      stopNumbers()
    })
  },

  hostRoute: (): Route => ({
    ...generateVehicleScoreRoute(askedRoute ?? `${routePrefix}vehicle_safety_meter_screen`),
    enter: 'in place',
  }),
}
