import { CallFailure } from '../../toolkit/requestHolder'
import { type AnyMap, isMap, readText } from '../hostRequest'

/** The answer of the maker's services. `success` may be false in an answer that arrived well. */
export type ApiEnvelope<Data> = {
  message: string | null
  success: boolean | null
  data: Data | null
}

export type ApiResult<Answer> =
  { kind: 'ApiSuccess'; data: Answer } | { kind: 'ApiFailure'; error: RestError }

type FailureKind =
  /** Trying again does no harm: nothing was sent, or what got no answer `isRepeatable`. */
  | 'connection'
  /** What was sent may have arrived. */
  | 'unanswered'
  /** The service has said no. */
  | 'refused'
  | 'status'
  | 'notJson'

/** A call that did not come through. */
export class RestError extends CallFailure {
  override name = 'RestError'
  /** Whether the phone was, when the call failed. */
  readonly offline = isOffline()
  constructor(
    readonly kind: FailureKind,
    message: string,
    readonly response?: Response,
  ) {
    super(message)
  }
}

export const unanswered = () => new RestError('unanswered', 'No answer from the service')
export const isOffline = () => globalThis.navigator?.onLine === false

export class Refusal extends RestError {
  constructor(
    /** Why, as the service says it to the owner. */
    readonly words?: string,
    response?: Response,
  ) {
    super('refused', words ?? 'The service refused', response)
  }
}

/** Whether a change may have been made all the same: the owner looks before he tries again. */
export const mayHaveArrived = (failure: unknown): boolean =>
  !(failure instanceof RestError && ['connection', 'refused'].includes(failure.kind))

/** The answer, unless it says itself that the service has refused. */
export function accepted<Answer>(answer: Answer): Answer {
  if (isRefusal(answer)) throw new Refusal(readText(answer.message) || undefined)
  return answer
}

export const isRefusal = (answer: unknown): answer is AnyMap =>
  isMap(answer) && (answer.success === false || answer.success === 'false')

/** An answer that does not fit its record still throws, and so does a call that was given up. */
export async function safeApiCall<Answer>(call: () => Promise<Answer>): Promise<ApiResult<Answer>> {
  try {
    return { kind: 'ApiSuccess', data: await call() }
  } catch (error) {
    if (error instanceof RestError) return { kind: 'ApiFailure', error }
    throw error
  }
}

/** What an answer holds; nothing where the service has nothing to tell. Fails where it refused. */
export const answerOf = <Data>(result: ApiResult<ApiEnvelope<Data>>): Data | null =>
  taken(result, answer => accepted(answer).data)

/** The same for questions whose refusal may hold an answer all the same. */
export const anyDataOf = <Data>(result: ApiResult<ApiEnvelope<Data>>): Data | null =>
  taken(result, answer => answer.data ?? accepted(answer).data)

/** An answer without the common frame. Fails where the service refused. */
export const acceptedAnswer = <Answer>(result: ApiResult<Answer>): Answer => taken(result, accepted)

/** Whatever has arrived, also a refusal. Fails where nothing did. */
export const arrivedAnswer = <Answer>(result: ApiResult<Answer>): Answer =>
  taken(result, answer => answer)

/** What an answer holds; nothing after a failure. */
export const dataOf = <Data>(result: ApiResult<ApiEnvelope<Data>>): Data | null =>
  result.kind === 'ApiSuccess' ? result.data.data : null

function taken<Answer, Taken>(result: ApiResult<Answer>, take: (answer: Answer) => Taken): Taken {
  if (result.kind === 'ApiFailure') throw result.error
  return take(result.data)
}
