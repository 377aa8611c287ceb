import { askConnection } from '../../core/hostMethods'
import { ModulePages } from '../../toolkit/ModulePages'
import type { Navigator } from '../../toolkit/navigator'
import { registerSafetyScoreServices } from '../api/driverScore'
import { generateVehicleScoreRoute } from './routeTable'
import { SafetyHostCallHandler } from './safetyHostCalls'
import { fetchVehicleNumber, SafetyScoreConfig, safetyTraces } from './safetyScoreConfig'

/** Opens the week of the truck that the host names, or the list of the fleet. */
export default async function startSafetyScoreModule(navigator: Navigator) {
  safetyTraces.startPerfTrace(
    SafetyScoreConfig.vehicleNumber ? 'vehicle_safety_f1' : 'vehicle_safety_f2',
  )
  SafetyHostCallHandler.install(navigator)
  const connecting = askConnection()
  await fetchVehicleNumber(connecting)
  if (navigator.closed.aborted) return null
  registerSafetyScoreServices(await connecting)
  return <SafetyScoreApp />
}

/** Opens on what the host has asked for by the time it is drawn. */
function SafetyScoreApp() {
  return (
    <ModulePages first={SafetyHostCallHandler.hostRoute()} routes={generateVehicleScoreRoute} />
  )
}
