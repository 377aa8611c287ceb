/*
 * Takes an answer about a ticket and ends with words of thanks: online it is sent at once, offline
 * it is stored to go out later.
 */
import { saves } from '../../core/rest/changes'
import { isOnline } from '../../platform/network'
import { failureText } from '../../widgets/LoadView'
import { ToastService } from '../../widgets/toastService'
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
  const told = (await isOnline())
    ? await TicketFeedbackTask.send(feedback)
    : await TicketFeedbackTask.schedule(feedback)
  // Storing gives no words back and the service may leave them out or empty, so || falls back to
  // the app's own, chosen by the answer.
  return { answer, thanks: told || ownThanks[answer] }
}

/**
 * When sending or storing fails, giveFeedback rejects and the owner reads why in a toast.
 */
export class TicketFeedbackController extends saves(
  'TicketFeedback',
  'TicketFeedbackDone',
  giveFeedback,
  error =>
    ToastService.show(failureText(error, 'Your feedback could not be sent. Please try again.')),
) {}
