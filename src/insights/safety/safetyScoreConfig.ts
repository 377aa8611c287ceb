import { askHost } from '../../core/hostMethods'
import { readText } from '../../core/hostRequest'
import { PerfMonitor } from '../../core/performanceTraces'

/** Outlives the module: a host that can't name a truck at the next start means the same one. */
export const SafetyScoreConfig = { vehicleNumber: null as string | null }

export const safetyTraces = new PerfMonitor()

/** A truck that the host chooses meanwhile stands, unless the answer names another. */
export async function fetchVehicleNumber(): Promise<void> {
  const earlier = SafetyScoreConfig.vehicleNumber
  SafetyScoreConfig.vehicleNumber = null
  const answer = await askHost('getVehicleNumber')
  SafetyScoreConfig.vehicleNumber =
    readText(answer) || SafetyScoreConfig.vehicleNumber || (answer === undefined ? earlier : null)
}
