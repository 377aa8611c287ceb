import { answerOf } from '../../core/rest/apiResult'
import { read } from '../../core/rest/kinds'
import { loads } from '../../toolkit/requestHolder'
import { type DeviceCommandRequest, LinkShareScreenData } from '../api/driverLinks'
import { FetchLinkShareScreenUseCase } from '../api/useCases'

/** Whom the latest link went to, and how long it holds. */
export class LinkShareScreenController extends loads(
  'LinkShareScreen',
  async (request: DeviceCommandRequest, closed) =>
    answerOf(await FetchLinkShareScreenUseCase.call(request, { signal: closed })).data ??
    read(LinkShareScreenData, {}),
) {}
