import { mapInText } from '../../core/hostRequest'
import { learnOwner, storedNames } from '../../core/owners'
import { dataOf, RestError } from '../../core/rest/apiResult'
import type { Owner } from '../../core/rest/restClient'
import { onNetworkChange } from '../../platform/network'
import { Preferences } from '../../platform/preferences'
import { currentOwner, SubmitTicketFeedbackUseCase } from '../api/ticketService'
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
 * refused them for good. They go out when the owner who gave them is signed in.
 */
export const TicketFeedbackTask = {
  /** Sends what still waits, now and whenever the network comes back. */
  async start(): Promise<void> {
    if (!followsNetwork) onNetworkChange(online => online && void sendWaiting())
    followsNetwork = true
    answered.clear()
    await learnOwner(currentOwner().token)
    for (const ticketId of Object.keys(await waitingAnswers(currentOwner()).catch(() => ({}))))
      answered.add(ticketId)
    void sendWaiting()
  },

  async schedule({ tId, request }: TicketFeedbackRequest): Promise<void> {
    await changeWaiting(currentOwner().known, answers => ({ ...answers, [tId]: request }))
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

const submit = async (feedback: TicketFeedbackRequest, owner?: Owner) =>
  dataOf(await SubmitTicketFeedbackUseCase.call(feedback, { owner }))?.feedbackTxt

async function sendWaiting(): Promise<void> {
  if (Object.keys(await allWaiting()).length === 0) return
  await joinSession()
  const owner = currentOwner().known
  await learnOwner(owner.token)
  const waiting = Object.entries(await waitingAnswers(owner))
  const due = waiting.filter(([tId]) => !underway.has(tId))
  await Promise.all(due.map(([tId, request]) => deliver({ tId, request }, owner)))
}

async function deliver(feedback: TicketFeedbackRequest, owner: Owner): Promise<void> {
  const { tId } = feedback
  underway.add(tId)
  try {
    if (await isSettled(feedback, owner))
      await changeWaiting(owner, ({ [tId]: _, ...others }) => others)
  } finally {
    underway.delete(tId)
  }
}

async function isSettled(feedback: TicketFeedbackRequest, owner: Owner): Promise<boolean> {
  try {
    await submit(feedback, owner)
    return true
  } catch (error) {
    if (!(error instanceof RestError)) return true // it has answered, if not in its usual form
    return error.kind === 'refused' && !PASSING.includes(error.response?.status ?? 200)
  }
}

/** By owner. */
async function allWaiting(): Promise<Record<string, Answers>> {
  return mapInText((await Preferences.get({ key: KEY })).value) as Record<string, Answers>
}

const waitingAnswers = async (owner: Owner): Promise<Answers> =>
  answersOf(await allWaiting(), await namesOf(owner))

const namesOf = ({ token }: Owner) => storedNames(token)

/** What he gave before the host named him counts too. */
const answersOf = (all: Record<string, Answers>, names: string[]): Answers =>
  Object.assign({}, ...names.map(name => all[name]))

/** One change after the other: each builds on what the one before has stored. */
function changeWaiting(owner: Owner, change: (answers: Answers) => Answers): Promise<void> {
  const changed = latestChange.then(async () => {
    const names = await namesOf(owner)
    const all = await allWaiting()
    const answers = change(answersOf(all, names))
    for (const name of names) delete all[name]
    if (Object.keys(answers).length > 0) all[names[0]!] = answers
    await Preferences.set({ key: KEY, value: JSON.stringify(all) })
  })
  latestChange = changed.catch(() => {})
  return changed
}
