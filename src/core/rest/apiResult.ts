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
  /** Trying again does no harm: nothing was sent, or the call without an answer `isRepeatable`. */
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
  /** The phone was, when the call failed. */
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
export const isUnanswered = (failure: unknown): boolean =>
  failure instanceof RestError && failure.kind === 'unanswered'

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

/** The whole answer. Throws where the call failed or the service refused. */
export function answerOf<Answer>(result: ApiResult<Answer>): Answer {
  if (result.kind === 'ApiFailure') throw result.error
  return accepted(result.data)
}

/** What an answer holds, or null where there is nothing to tell. Throws like `answerOf`. */
export const dataOf = <Data>(result: ApiResult<ApiEnvelope<Data>>): Data | null =>
  answerOf(result).data

/** What an answer holds, or null, also after a failure. */
export const dataOrNull = <Data>(result: ApiResult<ApiEnvelope<Data>>): Data | null =>
  result.kind === 'ApiSuccess' ? result.data.data : null
