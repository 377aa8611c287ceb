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

export const askEntries = <Answer>(call: Endpoint<Answer>, closed?: AbortSignal) =>
  exchange(entryClient, call, closed)

export const askParties = <Answer>(call: Endpoint<Answer>, closed?: AbortSignal) =>
  exchange(partyClient, { ...call, query: { ...call.query, t: Date.now() } }, closed)

/** A write that is answered with "success: false" was refused, whatever its status. */
async function exchange<Answer>(
  client: RestClient,
  call: Endpoint<Answer>,
  closed?: AbortSignal,
): Promise<Answer> {
  const answer = await client.send({ ...call, answer: z.unknown(), accepts: [200] }, closed)
  if (call.method !== 'GET' && isMap(answer) && answer.success === false) {
    throw new RestError('status', readText(answer.message) ?? 'The service refused')
  }
  return read(call.answer, answer)
}
