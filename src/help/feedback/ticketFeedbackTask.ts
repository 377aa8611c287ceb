import { mapInText } from '../../core/hostRequest'
import { answerOf, RestError } from '../../core/rest/apiResult'
import { onNetworkChange } from '../../platform/network'
import { Preferences } from '../../platform/preferences'
import { SubmitTicketFeedbackUseCase } from '../api/ticketService'
import type { TicketFeedbackRequest } from '../api/tickets'
import { joinSession } from '../helpSession'

const KEY = 'help_ticket_feedback'
/** Refusals that pass: the session had run out, or the service was busy. */
const PASSING = [401, 403, 408, 429]

/** By ticket. */
type Answers = Record<string, TicketFeedbackRequest['request']>

/** Tickets that a list may still ask about, although the owner has answered. */
const answered = new Set<string>()
const underway = new Set<string>()
let latestChange: Promise<unknown> = Promise.resolve()
let followsNetwork = false

/**
 * Answers given offline wait on the phone, without any secret, until the service has taken them or
 * refused them for good. They go out with the session of that moment.
 */
export const TicketFeedbackTask = {
  /** Sends what still waits, now and whenever the network comes back. */
  async start(): Promise<void> {
    if (!followsNetwork) onNetworkChange(online => online && void sendWaiting())
    followsNetwork = true
    answered.clear()
    for (const ticketId of Object.keys(await waitingAnswers().catch(() => ({}))))
      answered.add(ticketId)
    void sendWaiting()
  },

  async schedule({ tId, request }: TicketFeedbackRequest): Promise<void> {
    await changeWaiting(answers => ({ ...answers, [tId]: request }))
    answered.add(tId)
  },

  /** Gives the service's thanks. An answer that does not arrive is asked for again. */
  async send(feedback: TicketFeedbackRequest): Promise<string | undefined> {
    answered.add(feedback.tId)
    try {
      return await submit(feedback)
    } catch (error) {
      answered.delete(feedback.tId)
      throw error
    }
  },

  hasAnswer: (ticketId: string): boolean => answered.has(ticketId),
}

const submit = async (feedback: TicketFeedbackRequest) =>
  answerOf(await SubmitTicketFeedbackUseCase.call(feedback))?.feedbackTxt

async function sendWaiting(): Promise<void> {
  const due = Object.entries(await waitingAnswers()).filter(([tId]) => !underway.has(tId))
  if (due.length === 0) return
  const joined = joinSession()
  await Promise.all(due.map(([tId, request]) => deliver({ tId, request }, joined)))
}

async function deliver(feedback: TicketFeedbackRequest, joined: Promise<void>): Promise<void> {
  const { tId } = feedback
  underway.add(tId)
  try {
    await joined
    if (await isSettled(feedback)) await changeWaiting(({ [tId]: _, ...others }) => others)
  } finally {
    underway.delete(tId)
  }
}

async function isSettled(feedback: TicketFeedbackRequest): Promise<boolean> {
  try {
    await submit(feedback)
    return true
  } catch (error) {
    if (!(error instanceof RestError)) return true // it has answered, if not in its usual form
    const status = error.response?.status ?? 400
    return error.kind === 'status' && status < 500 && !PASSING.includes(status)
  }
}

async function waitingAnswers(): Promise<Answers> {
  return mapInText((await Preferences.get({ key: KEY })).value) as Answers
}

/** One change after the other: each builds on what the one before has stored. */
function changeWaiting(change: (answers: Answers) => Answers): Promise<void> {
  const changed = latestChange.then(async () => {
    const value = JSON.stringify(change(await waitingAnswers()))
    await Preferences.set({ key: KEY, value })
  })
  latestChange = changed.catch(() => {})
  return changed
}
