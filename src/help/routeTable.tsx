/*
 * Ties the two help routes to their screens and gives routeTable a fallback page. HelpPageScreen
 * comes with this module, while the ticket list's code is imported only when lateScreen asks for
 * it.
 */
import { lateScreen } from '../toolkit/lateScreen'
import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { HelpPageScreen } from './page/HelpPageScreen'
import { type HelpRoutes, routePrefix } from './routes'

const TicketStatusScreen = lateScreen(
  async () => (await import('./tickets/TicketStatusScreen')).TicketStatusScreen,
)

export const generateHelpRoute = routeTable<HelpRoutes>(
  {
    ticket_status: () => <HelpPageScreen />,
    ticket_status_revamp: () => <TicketStatusScreen />,
  },
  buildUndefinedRoutePage,
  routePrefix,
)
