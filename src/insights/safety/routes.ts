import type { SafetyWeek } from './safetyWeekDates'

export const fleetRoute = 'android/torvique/vorn2/vehicle_score'
export const vehicleRoute = 'android/torvique/vorn2/vehicle_safety_meter_screen'

/** What the page of one truck opens with. */
export type VehicleScoreArgs = SafetyWeek & { vehicleNumber: string }
