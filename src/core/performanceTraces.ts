import { HostRequest, NativeAppChannel } from './hostRequest'

const PerformanceMonitorRequest = new HostRequest(
  'base.data.performanceMonitor',
  () => undefined,
  undefined,
)

type PageRecord =
  | 'gps_route_itinerary_flutter_f1'
  | 'gps_route_play_flutter_f2'
  | 'helpSectionNewFlow'
  | 'helpSectionOldFlow'

/** The host measures how long a screen takes to become usable. */
export const PerformancePageRecords = {
  start: (key: PageRecord) => void PerformanceMonitorRequest.sendVoid({ key }, 'start'),
  stop: (key: PageRecord) => void PerformanceMonitorRequest.sendVoid({ key }, 'stop'),
}

/** A module's own open traces. Only the one opened last can be closed. */
export class PerfMonitor {
  #open: string[] = []

  startPerfTrace(name: string): void {
    if (this.#open.at(-1) === name) return
    this.#open.push(name)
    NativeAppChannel.invoke('startPerfMon', name).catch(() => {})
  }

  stopPerfTrace(name: string): void {
    if (this.#open.at(-1) !== name) return
    this.#open.pop()
    NativeAppChannel.invoke('stopPerfMon', name).catch(() => {})
  }
}
