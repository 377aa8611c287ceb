import { useRoutes } from '../../toolkit/routes'
import type { SafetyWeek } from './safetyWeekDates'

/** What the page of one truck opens with. */
export type VehicleScoreArgs = SafetyWeek & { vehicleNumber: string }

export type SafetyRoutes = {
  vehicle_score: undefined
  /** The host names no arguments: it means its own truck, last week. */
  vehicle_safety_meter_screen: VehicleScoreArgs | undefined
}

export const routePrefix = 'android/torvique/vorn2/'
export const useSafetyRoutes = () => useRoutes<SafetyRoutes>(routePrefix)
