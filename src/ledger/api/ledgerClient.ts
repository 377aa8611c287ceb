import * as z from 'zod/mini'
import { isMap, readText } from '../../core/hostRequest'
import { RestError } from '../../core/rest/apiResult'
import type { Endpoint } from '../../core/rest/endpoints'
import { read } from '../../core/rest/kinds'
import { RestClient, type RestConnection } from '../../core/rest/restClient'

const entryClient = new RestClient()
const partyClient = new RestClient()

/** Income and expenses go out with the token alone, parties and payments with all headers of the host. */
export function registerLedgerServices({ baseUrl, headers }: RestConnection): void {
  entryClient.connect({ baseUrl, headers: { token: headers.token ?? '' } })
  partyClient.connect({ baseUrl, headers })
}

type Ask = <Answer>(call: Endpoint<Answer>, closed?: AbortSignal) => Promise<Answer>

export const askEntries: Ask = async (call, closed) =>
  read(call.answer, accepted(await answerTo(entryClient, call, closed)))

export const askParties: Ask = async (call, closed) =>
  read(call.answer, accepted(await answerTo(partyClient, timed(call), closed)))

/** A preview tells itself that an amount is refused. */
export const askPreview: Ask = async (call, closed) =>
  read(call.answer, await answerTo(partyClient, timed(call), closed))

const answerTo = (client: RestClient, call: Endpoint<unknown>, closed?: AbortSignal) =>
  client.send({ ...call, answer: z.unknown(), accepts: [200] }, closed)

/** Whatever keeps answers on the way has none for this moment. */
const timed = (call: Endpoint<unknown>) => ({ ...call, query: { ...call.query, t: Date.now() } })

/** "success: false" is a refusal, whatever the status. */
function accepted(answer: unknown): unknown {
  if (!isMap(answer) || answer.success !== false) return answer
  throw new RestError('status', readText(answer.message) ?? 'The service refused')
}
