import { StateHolder } from '../../toolkit/stateHolder'
import { answerTo } from '../api/answers'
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
      const { data } = await answerTo(MarketplaceRepository.fetchMediaConfig(this.closed))
      this.emit(data.video_config)
    } catch {
      // The usual ones stay.
    }
  }
}
