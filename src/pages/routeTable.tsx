/*
 * Maps the module's route names to screens; StatusScreen comes by a dynamic import, and an unknown
 * route gets the page from buildUndefinedRoutePage.
 */
import { lateScreen } from '../toolkit/lateScreen'
import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { HomeScreen } from './HomeScreen'
import { type BannerRoutes, routePrefix } from './routes'

const StatusScreen = lateScreen(async () => (await import('./StatusScreen')).StatusScreen)

export const generateHomeRoute = routeTable<BannerRoutes>(
  {
    homeScreen: () => <HomeScreen />,
    statusScreen: first => <StatusScreen first={first} />,
  },
  buildUndefinedRoutePage,
  routePrefix,
)
