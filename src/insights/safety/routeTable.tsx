/*
 * Maps the module's route names to screens, and decides whether a route without arguments shows
 * the host's truck or the fleet.
 */
import { lateScreen } from '../../toolkit/lateScreen'
import { routeTable } from '../../toolkit/routes'
import { buildUndefinedRoutePage } from '../../widgets/buildUndefinedRoutePage'
import { FleetSafetyMeterScreen } from './FleetSafetyMeterScreen'
import { routePrefix, type SafetyRoutes, type VehicleScoreArgs } from './routes'
import { SafetyScoreConfig } from './safetyScoreConfig'
import { defaultWeek } from './safetyWeekDates'

/**
 * The dynamic import keeps the screen's code out of the first load until it is needed.
 */
const VehicleSafetyScoreScreen = lateScreen(
  async () => (await import('./VehicleSafetyScoreScreen')).VehicleSafetyScoreScreen,
)

export const generateVehicleScoreRoute = routeTable<SafetyRoutes>(
  {
    vehicle_score: () => <FleetSafetyMeterScreen />,
    // The default applies only when the arguments are undefined; a truck tapped in the list brings
    // its own week.
    vehicle_safety_meter_screen: (vehicle = hostVehicle()) =>
      vehicle ? <VehicleSafetyScoreScreen {...vehicle} /> : <FleetSafetyMeterScreen />,
  },
  buildUndefinedRoutePage,
  routePrefix,
)

/**
 * Reads the config at each call, so a truck that the host names later is found. Null or an empty
 * text gives undefined, which leads to the fleet.
 */
function hostVehicle(): VehicleScoreArgs | undefined {
  const { vehicleNumber } = SafetyScoreConfig
  return vehicleNumber ? { vehicleNumber, ...defaultWeek() } : undefined
}
