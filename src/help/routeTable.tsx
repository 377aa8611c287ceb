import { routeTable } from '../toolkit/routes'
import { buildUndefinedRoutePage } from '../widgets/buildUndefinedRoutePage'
import { HelpPageScreen } from './page/HelpPageScreen'
import { type HelpRoutes, routePrefix } from './routes'
import { TicketStatusScreen } from './tickets/TicketStatusScreen'

export const generateHelpRoute = routeTable<HelpRoutes>(
  {
    ticket_status: () => <HelpPageScreen />,
    ticket_status_revamp: () => <TicketStatusScreen />,
  },
  buildUndefinedRoutePage,
  routePrefix,
)
