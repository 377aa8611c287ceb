import { type ApiEnvelope, type ApiResult, dataOf, dataOrNull } from '../../../core/rest/apiResult'

/** What a search has found: the service may hand it over with a refusal. */
export const foundIn = <Data>(result: ApiResult<ApiEnvelope<Data>>): Data | null =>
  dataOrNull(result) ?? dataOf(result)
