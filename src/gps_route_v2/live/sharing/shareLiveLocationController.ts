import type { ShareViaEnum } from '../../../core/enums'
import { answerOf } from '../../../core/rest/apiResult'
import { settings } from '../../../core/settings'
import { CallFailure, loads } from '../../../toolkit/requestHolder'
import { FetchShareLinkUseCase } from '../../api/useCases'
import { launchContext } from '../../launchContext'

export type ShareChannel = ShareViaEnum | 'whatsapp'

/** What the owner wants to share, and for how many seconds. */
export type ShareChoices = { time: number; shareItinerary: boolean; shareDriver: boolean }

/** Fetches a link that lets others follow the opened truck. */
export class ShareLiveLocationController extends loads('ShareLink', fetchLink, 'ShareLinkReady') {}

async function fetchLink(
  query: { choices: ShareChoices; channel: ShareChannel },
  closed: AbortSignal,
) {
  const request = { vNo: launchContext().vNo ?? '', ...query.choices }
  const path = answerOf(await FetchShareLinkUseCase.call(request, closed))
  if (!path) throw new CallFailure('The service made no link')
  return { link: settings.shareLinkHost + path, channel: query.channel }
}
