import { answerOf } from '../../core/rest/apiResult'
import { StateHolder } from '../../toolkit/stateHolder'
import { defaultMediaConfig, type VideoMediaConfig } from '../api/mediaConfig'
import { MarketplaceRepository } from '../api/repositories'

/** The videos that a seller may add; usual ones until the service tells. */
export class VideoMediaConfigStore extends StateHolder<'LoadMediaConfig', VideoMediaConfig> {
  constructor() {
    super(defaultMediaConfig)
    this.add('LoadMediaConfig')
  }

  protected async onEvent() {
    try {
      const { data } = answerOf(
        await MarketplaceRepository.fetchMediaConfig({ signal: this.closed }),
      )
      this.emit(data.video_config)
    } catch {
      // The usual ones stay.
    }
  }
}
