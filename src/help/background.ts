import { TicketFeedbackTask } from './feedback/ticketFeedbackTask'

/** What can wait until the first screen is up. */
export function startInBackground(): void {
  void TicketFeedbackTask.start()
}
