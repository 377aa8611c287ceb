import { CallFailure } from '../../toolkit/requestHolder'

/** The answer of the maker's services. `success` may be false in an answer that arrived well. */
export type ApiEnvelope<Data> = {
  message: string | null
  success: boolean | null
  data: Data | null
}

export type ApiResult<Answer> =
  { kind: 'ApiSuccess'; data: Answer } | { kind: 'ApiFailure'; error: RestError }

/** A call that did not come through: not connected, refused by its status, or answered no JSON. */
export class RestError extends CallFailure {
  override name = 'RestError'

  constructor(
    readonly kind: 'connection' | 'status' | 'notJson',
    message: string,
    readonly response?: Response,
  ) {
    super(message)
  }
}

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
export function answerOf<Data>(result: ApiResult<ApiEnvelope<Data>>): Data | null {
  if (result.kind === 'ApiFailure') throw result.error
  const { data, success, message } = result.data
  if (!data && success === false) throw new RestError('status', message ?? 'The service refused')
  return data
}

/** An answer without the common frame. Fails where the service refused. */
export function acceptedAnswer<Answer extends { success: boolean | null; message: string | null }>(
  result: ApiResult<Answer>,
): Answer {
  if (result.kind === 'ApiFailure') throw result.error
  const { success, message } = result.data
  if (success === false) throw new RestError('status', message ?? 'The service refused')
  return result.data
}

/** What an answer holds; nothing after a failure. */
export const dataOf = <Data>(result: ApiResult<ApiEnvelope<Data>>): Data | null =>
  result.kind === 'ApiSuccess' ? result.data.data : null
