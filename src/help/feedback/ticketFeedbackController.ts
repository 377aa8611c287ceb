import { isOnline } from '../../platform/network'
import { saves } from '../../toolkit/requestHolder'
import type { TicketFeedbackRequest } from '../api/tickets'
import { supportNumber } from '../contact/supportNumber'
import { TicketFeedbackTask } from './ticketFeedbackTask'

/** Where the service has yet to say its thanks, or has none. */
const ownThanks = {
  Yes: 'Great ! thanks for your feedback',
  No: supportNumber
    ? `Thanks for your feedback, for any support call ${supportNumber}`
    : 'Thanks for your feedback',
}

async function giveFeedback(feedback: TicketFeedbackRequest) {
  const { request: answer } = feedback
  if (await isOnline())
    return { answer, thanks: (await TicketFeedbackTask.send(feedback)) || ownThanks[answer] }
  await TicketFeedbackTask.schedule(feedback)
  return { answer, thanks: ownThanks[answer] }
}

export class TicketFeedbackController extends saves(
  'TicketFeedback',
  'TicketFeedbackDone',
  giveFeedback,
) {}
