import { PerfMonitor } from '../core/performanceTraces'

/** "buySell_F20": from a truck's number to its form. "buySell_F40": a listing that is loaded again. "buySell_F41": from confirming to the last page. "buySell_F52": the filter screen. */
export const marketplaceTraces = new PerfMonitor()
