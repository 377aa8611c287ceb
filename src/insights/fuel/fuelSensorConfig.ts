import { PerfMonitor } from '../../core/performanceTraces'

/** The truck that the module was opened for. */
export const FuelSensorConfig = { vehicleId: '' }

/** How long the first page takes. */
const traces = new PerfMonitor()
export const fuelReportTrace = {
  start: () => traces.startPerfTrace('fuel_guard_flutter_f1'),
  stop: () => traces.stopPerfTrace('fuel_guard_flutter_f1'),
}
