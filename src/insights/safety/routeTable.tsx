import type { Route } from '../../toolkit/navigator'
import { Provide } from '../../toolkit/scope'
import { buildUndefinedRoutePage } from '../../widgets/buildUndefinedRoutePage'
import { FleetSafetyMeterScreen } from './FleetSafetyMeterScreen'
import { fleetRoute, type VehicleScoreArgs, vehicleRoute } from './routes'
import { SafetyScoreConfig } from './safetyScoreConfig'
import { defaultWeek } from './safetyWeekDates'
import { VehicleSafetyScoreScreen } from './VehicleSafetyScoreScreen'
import { VehicleScoreController } from './vehicleScoreController'

/** The page of a route name. The host names no arguments: it means its own truck, last week. */
export function generateVehicleScoreRoute(name: string, args?: unknown): Route {
  if (name === vehicleRoute) {
    const vehicle = (args as VehicleScoreArgs | undefined) ?? hostVehicle()
    if (vehicle) return vehiclePage(vehicle)
  } else if (name !== fleetRoute) return buildUndefinedRoutePage()
  return { view: <FleetSafetyMeterScreen /> }
}

function hostVehicle(): VehicleScoreArgs | null {
  const { vehicleNumber } = SafetyScoreConfig
  return vehicleNumber ? { vehicleNumber, ...defaultWeek() } : null
}

const vehiclePage = (vehicle: VehicleScoreArgs): Route => ({
  view: (
    <Provide holders={[[VehicleScoreController, () => new VehicleScoreController()]]}>
      <VehicleSafetyScoreScreen {...vehicle} />
    </Provide>
  ),
})
