/*
 * Ties the route homeScreen to the report's screen, its argument being the page's name, with
 * buildUndefinedRoutePage as the fallback.
 */
import { routeTable } from '../../toolkit/routes'
import { buildUndefinedRoutePage } from '../../widgets/buildUndefinedRoutePage'
import { FuelReportScreen } from './FuelReportScreen'
import type { FuelReportRoutes } from './routes'

export const generateFuelReportRoute = routeTable<FuelReportRoutes>(
  { homeScreen: pageName => <FuelReportScreen pageName={pageName} /> },
  buildUndefinedRoutePage,
)
