import type { ShareViaEnum } from '../../../core/enums'
import { dataOf } from '../../../core/rest/apiResult'
import { settings } from '../../../core/settings'
import type { MapController } from '../../../platform/map/mapController'
import { CallFailure, loads } from '../../../toolkit/requestHolder'
import { FetchShareLinkUseCase } from '../../api/useCases'
import { launchContext } from '../../launchContext'

export type ShareChannel = ShareViaEnum | 'whatsapp'

/** What the owner wants to share, and for how many seconds. */
export type ShareChoices = { time: number; shareItinerary: boolean; shareDriver: boolean }

export type ShareLink = { link: string; channel: ShareChannel; picture?: Blob }

/** Makes a link that lets others follow the opened truck, and a picture of the map to go with it. */
export class ShareLiveLocationController extends loads('ShareLink', makeLink, 'ShareLinkReady') {}

async function makeLink(
  {
    choices,
    channel,
    map,
  }: { choices: ShareChoices; channel: ShareChannel; map: MapController | undefined },
  closed: AbortSignal,
): Promise<ShareLink> {
  const request = { vNo: launchContext().vNo ?? '', ...choices }
  const path = dataOf(await FetchShareLinkUseCase.call(request, { signal: closed }))
  if (!path) throw new CallFailure('The service made no link')
  const link = settings.shareLinkHost + path
  if (channel === 'whatsapp') return { link, channel }
  return { link, channel, picture: await map?.snapshot().catch(() => undefined) }
}
