/*
 * Shows one ticket in a transparent bottom sheet. The sheet gets a few of the record's fields
 * under names of its own, while the action button takes the whole record, since it also needs the
 * action and order data. Closing reports to the event tracker.
 */
import type { PageOpener } from '../../toolkit/navigator'
import { showTransparentBottomSheet } from '../../widgets/showTransparentBottomSheet'
import type { TicketRecord } from '../api/tickets'
import { TicketFeedbackBlock } from '../feedback/TicketFeedbackBlock'
import { TicketFeedbackTask } from '../feedback/ticketFeedbackTask'
import { ServerEventTracker } from '../serverEventTracker'
import { TicketDetailSheet } from '../TicketDetailSheet'
import { TicketActionButton } from './ticketActions'

export function openTicketDetailSheet(navigator: PageOpener, ticket: TicketRecord): void {
  const { tId: ticketId, reviewTxt: question } = ticket
  // Feedback needs an id to file the answer under and a question to ask. When either is null or
  // empty, or an answer exists already, this is falsy and React draws nothing.
  const asks = ticketId && question && !TicketFeedbackTask.hasAnswer(ticketId)
  showTransparentBottomSheet(
    navigator,
    <TicketDetailSheet
      ticket={{
        ticketId,
        title: ticket.issue,
        subtitle: ticket.vNum,
        status: ticket.status,
        statusEnum: ticket.statusEnum,
        description: ticket.remarks,
        resolveByLabel: ticket.tat_head,
        resolveByValue: ticket.tat_value,
        picture: ticket.imgUrl,
      }}
      action={<TicketActionButton ticket={ticket} />}
      feedback={asks && <TicketFeedbackBlock ticketId={ticketId} question={question} />}
      onClose={ServerEventTracker.trackTicketDetailClose}
    />,
  )
}
