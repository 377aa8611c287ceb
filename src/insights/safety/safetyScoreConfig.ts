import { askHost, askOwnNumber, ownerBy } from '../../core/hostMethods'
import { readText } from '../../core/hostRequest'
import { PerfMonitor } from '../../core/performanceTraces'
import type { RestConnection } from '../../core/rest/restClient'

/** Outlives the module: a host that can't name a truck at the next start means the same one. */
export const SafetyScoreConfig = { vehicleNumber: null as string | null }

/** Whose truck it is. Another owner has others. */
let latestOwner: string | undefined

export const safetyTraces = new PerfMonitor()

/** A truck that the host chooses meanwhile stands, unless the answer names another. */
export async function fetchVehicleNumber(connecting: Promise<RestConnection>): Promise<void> {
  let earlier = SafetyScoreConfig.vehicleNumber
  SafetyScoreConfig.vehicleNumber = null
  const [answer, number, { headers }] = await Promise.all([
    askHost('getVehicleNumber'),
    askOwnNumber(),
    connecting,
  ])
  const owner = await ownerBy(number, headers.token)
  if (owner !== latestOwner) earlier = null
  latestOwner = owner
  SafetyScoreConfig.vehicleNumber =
    readText(answer) || SafetyScoreConfig.vehicleNumber || (answer === undefined ? earlier : null)
}
