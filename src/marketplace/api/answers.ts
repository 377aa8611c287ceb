import * as z from 'zod/mini'
import { isMap } from '../../core/hostRequest'
import { type ApiEnvelope, type ApiResult, answerOf, RestError } from '../../core/rest/apiResult'

/** An answer that is its record. Only a refusal comes in the common frame. */
export const bare = <Answer>(record: z.ZodMiniType<Answer>) =>
  z.pipe(
    z.transform((answer: unknown) => {
      if (isMap(answer) && answer.success === false && !answer.data)
        throw new RestError('status', String(answer.message ?? 'The service refused'))
      return answer
    }),
    record,
  )

/** The answer of a call; throws where it failed. */
export async function answerTo<Answer>(call: Promise<ApiResult<Answer>>): Promise<Answer> {
  const result = await call
  if (result.kind === 'ApiFailure') throw result.error
  return result.data
}

/** What the common frame of an answer holds. An empty one counts as failed. */
export async function dataIn<Data>(call: Promise<ApiResult<ApiEnvelope<Data>>>): Promise<Data> {
  const data = answerOf(await call)
  if (data === null) throw new RestError('status', 'The answer is empty')
  return data
}
