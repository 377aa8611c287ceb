/*
 * Draws one ticket as a card with two separate targets: the large button opens the detail sheet,
 * and TicketActionButton below it carries the ticket's action. That action is drawn here only when
 * showButtonOnPopUp is null or missing; any other value, false included, leaves it out. While the
 * list refreshes, isOld disables the action and strips its data from what the sheet gets.
 */
import { ChevronRight } from 'lucide-react'
import { useNavigator } from '../../toolkit/navigator'
import { useHolder } from '../../toolkit/scope'
import { ServerPicture } from '../../widgets/serverDriven'
import type { TicketRecord } from '../api/tickets'
import { ServerEventTracker } from '../serverEventTracker'
import { ticketStatusColour } from '../ticketStatusColour'
import { openTicketDetailSheet } from './openTicketDetailSheet'
import { TicketActionButton } from './ticketActions'
import { TicketLookupController } from './ticketLookupController'

type TicketStatusCardProps = {
  ticket: TicketRecord
  /** Its news are on their way: until then it asks for nothing. */
  isOld: boolean
}

/** One ticket of the list. A tap tells more of it. */
export function TicketStatusCard({ ticket, isOld }: TicketStatusCardProps) {
  const navigator = useNavigator()
  const lookup = useHolder(TicketLookupController)
  const colour = ticketStatusColour(ticket.statusEnum)
  /** Some tickets keep their button for the sheet. */
  const showsAction = ticket.am?.ad?.showButtonOnPopUp == null

  function open() {
    ServerEventTracker.trackTicketCardClick(ticket.tId)
    // TicketListView opens a sheet once the host's ticket is found and nothing covers the list.
    // Without this reset, that sheet would still appear after the owner has closed the one chosen
    // here.
    lookup.reset() // the owner has chosen another one than the host
    // The spread makes a copy: setting am to null on the ticket itself would take the action from
    // the list's row too.
    openTicketDetailSheet(navigator, isOld ? { ...ticket, am: null } : ticket)
  }

  // The action sits outside the large button because buttons can't be nested. The large one holds
  // spans styled as blocks, since HTML allows no div in a button. The empty:hidden class drops the
  // padding when TicketActionButton draws nothing.
  return (
    <div className="mx-16 mt-16 rounded-12 border border-line bg-white">
      <button type="button" className="w-full rounded-12 py-16 text-left" onClick={open}>
        <span className="flex items-center gap-13 px-16">
          <ServerPicture address={ticket.imgUrl} width={40} height={40} />
          <span className="min-w-0 grow wrap-anywhere">
            <span className="medium-16 block">{ticket.title}</span>
            <span className="regular-12 block text-muted">
              {ticket.subTitle ?? 'General Ticket'}
            </span>
          </span>
          <ChevronRight size={20} className="shrink-0 text-muted" />
        </span>
        <span className="my-16 ml-16 block border-t border-line" />
        <span className="block border-l-2 px-16" style={{ borderColor: colour }}>
          <span className="bold-14 block" style={{ color: colour }}>
            {ticket.status}
          </span>
          <span className="regular-14 flex flex-wrap justify-between gap-x-16">
            <span className="text-muted">{ticket.tat}</span>
            <span>ID: {ticket.tId}</span>
          </span>
        </span>
      </button>
      {showsAction && (
        <div className="px-16 pb-16 empty:hidden">
          <TicketActionButton ticket={ticket} disabled={isOld} />
        </div>
      )}
    </div>
  )
}
