import { bare, type Endpoint } from '../../core/rest/endpoints'
import { type Owner, RestClient, type RestConnection } from '../../core/rest/restClient'

const entryClient = new RestClient()
const partyClient = new RestClient()

/** Income and expenses go out with the token alone, parties and payments with all headers of the host. */
export function registerLedgerServices(connection: RestConnection): void {
  entryClient.connect(withTokenAlone(connection))
  partyClient.connect(connection)
}

const withTokenAlone = ({ headers, askAgain, ...others }: RestConnection): RestConnection => ({
  ...others,
  headers: { token: headers.token ?? '' },
  askAgain: askAgain && (async () => withTokenAlone(await askAgain())),
})

/** Who is signed in, for a call that goes out again later. */
export const entryOwner = () => entryClient.owner
export const partyOwner = () => partyClient.owner

type Ask = <Answer>(call: Endpoint<Answer>, closed?: AbortSignal, owner?: Owner) => Promise<Answer>

export const askEntries: Ask = (call, closed, owner) =>
  entryClient.send({ ...call, answer: bare(call.answer), accepts }, { signal: closed, owner })

export const askParties: Ask = (call, closed, owner) =>
  askPreview({ ...call, answer: bare(call.answer) }, closed, owner)

/** A preview tells itself that an amount is refused. Whatever keeps answers on the way has none for this moment. */
export const askPreview: Ask = (call, closed, owner) =>
  partyClient.send(
    { ...call, query: { ...call.query, t: Date.now() }, accepts },
    { signal: closed, owner },
  )

const accepts = [200]
