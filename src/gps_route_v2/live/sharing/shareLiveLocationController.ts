import type { ShareViaEnum } from '../../../core/enums'
import { settings } from '../../../core/settings'
import { StateHolder } from '../../../toolkit/stateHolder'
import type { LocationShareRequest } from '../../api/locationShare'
import { FetchShareLinkUseCase } from '../../api/useCases'
import { launchContext } from '../../launchContext'

export type ShareChannel = ShareViaEnum | 'whatsapp'

export type ShareLiveLocationEvent =
  | { kind: 'SelectShareDuration'; index: number }
  | { kind: 'SetShareItinerary' | 'SetShareDriver'; share: boolean }
  | { kind: 'CreateShareLink'; channel: ShareChannel }

export type ShareLiveLocationState =
  | {
      kind:
        | 'ShareLocationInitial'
        | 'ShareItineraryChanged'
        | 'ShareDriverChanged'
        | 'ShareDurationChanged'
        | 'ShareLinkRequested'
    }
  | { kind: 'ShareLinkReady'; link: string; channel: ShareChannel }
  | { kind: 'ShareLinkFailed'; message: string }

export const shareDurations = [
  { label: '2 hrs', seconds: 7200 },
  { label: '8 hrs', seconds: 28_800 },
  { label: '24 hrs', seconds: 86_400 },
  { label: '3 days', seconds: 259_200 },
]

/** What the owner wants to share of the opened truck, and for how long. */
export class ShareLiveLocationController extends StateHolder<
  ShareLiveLocationEvent,
  ShareLiveLocationState
> {
  /** Index in `shareDurations`. */
  selectedDuration = 0
  shareItinerary = true
  /** Where the link goes that the service is being asked for. */
  requested?: ShareChannel

  constructor(public shareDriver: boolean) {
    super({ kind: 'ShareLocationInitial' })
  }

  protected onEvent(event: ShareLiveLocationEvent) {
    switch (event.kind) {
      case 'SelectShareDuration':
        this.selectedDuration = event.index
        return this.emit({ kind: 'ShareDurationChanged' })
      case 'SetShareItinerary':
        this.shareItinerary = event.share
        return this.emit({ kind: 'ShareItineraryChanged' })
      case 'SetShareDriver':
        this.shareDriver = event.share
        return this.emit({ kind: 'ShareDriverChanged' })
      case 'CreateShareLink':
        return this.#createLink(event.channel)
    }
  }

  /** A new tap takes the place of an earlier one that is still waiting. */
  async #createLink(channel: ShareChannel) {
    const isLatest = this.newRequest()
    this.requested = channel
    this.emit({ kind: 'ShareLinkRequested' })
    const answer = await this.#fetchLink(channel)
    if (!isLatest()) return
    this.requested = undefined
    this.emit(answer)
  }

  async #fetchLink(channel: ShareChannel): Promise<ShareLiveLocationState> {
    const { shareItinerary, shareDriver } = this
    const request: LocationShareRequest = {
      vNo: launchContext().vNo ?? '',
      time: shareDurations[this.selectedDuration]!.seconds,
      shareItinerary,
      shareDriver,
    }
    try {
      const result = await FetchShareLinkUseCase.call(request, this.closed)
      if (result.kind === 'ApiSuccess' && result.data.data) {
        const link = settings.shareLinkHost + result.data.data
        return { kind: 'ShareLinkReady', link, channel }
      }
      if (result.kind === 'ApiFailure' && result.error.kind === 'connection')
        return { kind: 'ShareLinkFailed', message: 'Internet not connected!' }
    } catch (error) {
      if (!this.closed.aborted) reportError(error)
    }
    return { kind: 'ShareLinkFailed', message: 'Some error occurred!' }
  }
}
