import {
  ApiHeadersRequest,
  NativeAppChannel,
  readText,
  readTextMap,
  type TextMap,
} from '../../core/hostRequest'
import { PerfMonitor } from '../../core/performanceTraces'
import { settings } from '../../core/settings'

/** Outlives the module: a host that can't name a truck at the next start means the same one. */
export const SafetyScoreConfig = { vehicleNumber: null as string | null }

export const safetyTraces = new PerfMonitor()

/** This module's host answers plain methods, not requests. */
export const SafetyHostBridge = {
  async fetchHostUrl(): Promise<string> {
    return readText(await ask('getHostUrl')) || settings.restHost
  },

  async fetchApiHeaders(): Promise<TextMap> {
    const headers = readTextMap(await ask('getApiHeaderData')) ?? ApiHeadersRequest.defaultAnswer
    return { ...headers, 'Content-Type': 'application/json' }
  },

  /** A truck that the host chooses meanwhile stands, unless the answer names another. */
  async fetchVehicleNumber(): Promise<void> {
    const earlier = SafetyScoreConfig.vehicleNumber
    SafetyScoreConfig.vehicleNumber = null
    const answer = await ask('getVehicleNumber')
    SafetyScoreConfig.vehicleNumber =
      readText(answer) || SafetyScoreConfig.vehicleNumber || (answer === undefined ? earlier : null)
  },
}

/** Nothing after a failure. */
const ask = (method: string): Promise<unknown> =>
  NativeAppChannel.invoke(method).catch(() => undefined)
