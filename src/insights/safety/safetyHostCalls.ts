import { NativeAppChannel, readText } from '../../core/hostRequest'
import type { Navigator, Route } from '../../toolkit/navigator'
import { vehicleRoute } from './routes'
import { generateVehicleScoreRoute } from './routeTable'
import { SafetyScoreConfig } from './safetyScoreConfig'

/** The screen that the host asked for; without one it means its truck, or else the fleet. */
let askedRoute: string | undefined

/** Follows what the host asks for. Before the first screen is up, that becomes the first screen. */
export const SafetyHostCallHandler = {
  install(navigator: Navigator): void {
    askedRoute = undefined
    const showAlone = () => {
      const covered = navigator.pages
      if (covered.length === 0) return
      navigator.push(SafetyHostCallHandler.hostRoute())
      for (const page of covered) page.close()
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
    ...generateVehicleScoreRoute(askedRoute ?? vehicleRoute),
    enter: 'in place',
  }),
}
