import { type ApiEnvelope, type ApiResult, dataOf, RestError } from '../../core/rest/apiResult'

/** What an answer holds. An empty one counts as failed. */
export function filledDataOf<Data>(result: ApiResult<ApiEnvelope<Data>>): Data {
  const data = dataOf(result)
  if (data === null) throw new RestError('status', 'The answer is empty')
  return data
}
