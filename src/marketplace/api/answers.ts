import {
  type ApiEnvelope,
  type ApiResult,
  answerOf,
  arrivedAnswer,
  RestError,
} from '../../core/rest/apiResult'

/** The answer of a call; throws where it failed. */
export const answerTo = async <Answer>(call: Promise<ApiResult<Answer>>): Promise<Answer> =>
  arrivedAnswer(await call)

/** What the common frame of an answer holds. An empty one counts as failed. */
export async function dataIn<Data>(call: Promise<ApiResult<ApiEnvelope<Data>>>): Promise<Data> {
  const data = answerOf(await call)
  if (data === null) throw new RestError('status', 'The answer is empty')
  return data
}
