import { askHost } from '../../core/hostMethods'
import { readText } from '../../core/hostRequest'
import { ownerOf } from '../../core/owners'
import { PerfMonitor } from '../../core/performanceTraces'
import type { RestConnection } from '../../core/rest/restClient'

/** Outlives the module: a host that can't name a truck at the next start means the same one. */
export const SafetyScoreConfig = { vehicleNumber: null as string | null }

/** Whose truck it is. Another owner has others. */
let latestToken: string | undefined

export const safetyTraces = new PerfMonitor()

/** A truck that the host chooses meanwhile stands, unless the answer names another. */
export async function fetchVehicleNumber(connecting: Promise<RestConnection>): Promise<void> {
  let earlier = SafetyScoreConfig.vehicleNumber
  SafetyScoreConfig.vehicleNumber = null
  const [answer, { headers }] = await Promise.all([askHost('getVehicleNumber'), connecting])
  if (ownerOf(headers.token) !== ownerOf(latestToken)) earlier = null
  latestToken = headers.token
  SafetyScoreConfig.vehicleNumber =
    readText(answer) || SafetyScoreConfig.vehicleNumber || (answer === undefined ? earlier : null)
}
