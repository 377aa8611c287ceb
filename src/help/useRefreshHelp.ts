import { useHolder } from '../toolkit/scope'
import { HelpPageController } from './page/helpPageController'
import { TicketFilterController } from './tickets/ticketFilterController'

/** Gives what loads everything anew that the owner has opened, also what lies below. */
export function useRefreshHelp(): () => void {
  const tickets = useHolder(TicketFilterController)
  const helpPage = useHolder(HelpPageController)
  return () => {
    tickets.refresh()
    if (helpPage.state.kind !== 'HelpPageInitial') helpPage.send(undefined)
  }
}
