/** The answer of the maker's services. `success` may be false in an answer that arrived well. */
export type ApiEnvelope<Data> = {
  message: string | null
  success: boolean | null
  data: Data | null
}

export type ApiResult<Answer> =
  { kind: 'ApiSuccess'; data: Answer } | { kind: 'ApiFailure'; error: RestError }

/** A call that did not come through: not connected, refused by its status, or answered no JSON. */
export class RestError extends Error {
  override name = 'RestError'

  constructor(
    readonly kind: 'connection' | 'status' | 'notJson',
    message: string,
    readonly response?: Response,
  ) {
    super(message)
  }
}

/** What the owner is told of a call that failed. */
export const failureMessage = (failure: unknown): string =>
  failure instanceof RestError && failure.kind === 'connection'
    ? 'Please check your internet connectivity'
    : 'Some error occurred!'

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

/** What an answer holds; nothing after a failure. */
export const dataOf = <Data>(result: ApiResult<ApiEnvelope<Data>>): Data | null =>
  result.kind === 'ApiSuccess' ? result.data.data : null
