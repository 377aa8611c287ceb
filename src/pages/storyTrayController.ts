import { trackStoryTrayClick } from '../core/analytics'
import { StateHolder } from '../toolkit/stateHolder'
import { elementOf, type PageComponent } from './bannerPage'
import { trackCtaView } from './storyAnalytics'
import { StoryClock } from './storyClock'
import { type LoadedStoryMedia, loadStoryMedia, mediaOf } from './storyMedia'

/**
 * What a story waits for: the owner, who holds it or follows it; his return to the app; its video,
 * which loads or is over.
 */
type PauseReason = 'owner' | 'away' | 'video'

export type StoryTrayEvent =
  | { kind: 'StartStories' | 'NextStory' | 'PreviousStory' }
  /** The video of the current story is ready. */
  | { kind: 'SetStoryDuration'; seconds: number }
  | { kind: 'PauseStory' | 'ResumeStory'; reason: PauseReason }

export type StoryTrayState = { index: number } & (
  | { kind: 'StoryLoading' }
  /** `progress` goes from 0 to 1. A picture that can't be shown has no media. */
  | { kind: 'StoryPaused'; media?: LoadedStoryMedia; progress: number }
  | {
      kind: 'StoryRunning'
      media?: LoadedStoryMedia
      progress: number
      /** Seconds. */
      remaining: number
    }
)

const PICTURE_SECONDS = 30
/** After so long a picture counts as one that can't be shown, until it comes after all. */
const PATIENCE_MS = 15_000

/** Shows one story after the other, and keeps the clock of the current one. */
export class StoryTrayController extends StateHolder<StoryTrayEvent, StoryTrayState> {
  #index = 0
  #isShown = false
  #pauses = new Set<PauseReason>()
  #loads = new Map<number, Promise<void>>()
  #loaded = new Map<number, LoadedStoryMedia>()
  #clock = new StoryClock(() => this.trackClick('', 'auto'))

  constructor(readonly stories: PageComponent[]) {
    super({ kind: 'StoryLoading', index: 0 })
  }

  /** The current one. */
  get story(): PageComponent {
    return this.stories[this.#index]!
  }

  /** Tells what the owner did at the current story, or that its time is over. */
  trackClick(clickType: string, seekType = ''): void {
    const product = this.story.id ?? ''
    void trackStoryTrayClick({ storyNumber: this.#index + 1, seekType, clickType, product })
  }

  protected async onEvent(event: StoryTrayEvent) {
    switch (event.kind) {
      case 'StartStories':
        await this.#show(0)
        for (const index of [...this.stories.keys()].slice(1)) void this.#load(index)
        return
      case 'NextStory':
        return this.#show(this.#index + 1)
      case 'PreviousStory':
        return this.#show(this.#index - 1)
      case 'SetStoryDuration':
        this.#clock.set(event.seconds)
        this.#pauses.delete('video')
        return this.#tell()
      case 'PauseStory':
        this.#pauses.add(event.reason)
        return this.#tell()
      case 'ResumeStory':
        if (this.#pauses.delete(event.reason)) this.#tell()
    }
  }

  async #show(index: number) {
    const story = this.stories[index]
    if (!story) return
    const isLatest = this.newRequest()
    this.#index = index
    this.#isShown = false
    this.#clock.set(PICTURE_SECONDS)
    this.#pauses.delete('owner')
    this.#pauses.delete('video')
    if (mediaOf(story).kind === 'video') this.#pauses.add('video')
    if (elementOf(story, 'button')?.name) trackCtaView(story)
    if (!this.#loaded.has(index)) {
      this.emit({ kind: 'StoryLoading', index })
      const patience = new Promise(over => setTimeout(over, PATIENCE_MS))
      await Promise.race([this.#load(index), patience])
      if (!isLatest()) return
    }
    this.#isShown = true
    this.#tell()
  }

  /** Once for each story; one that failed is tried again when the owner comes back to it. */
  #load(index: number): Promise<void> {
    const load = this.#loads.get(index) ?? this.#loadAnew(index)
    this.#loads.set(index, load)
    return load
  }

  async #loadAnew(index: number) {
    if (this.closed.aborted) return
    const { loaded, release } = loadStoryMedia(mediaOf(this.stories[index]!))
    this.closed.addEventListener('abort', release)
    try {
      this.#loaded.set(index, await loaded)
      if (index === this.#index) this.#tell()
    } catch {
      this.#loads.delete(index)
    }
  }

  #tell() {
    if (!this.#isShown) return
    const runs = this.#pauses.size === 0
    if (runs) this.#clock.run()
    else this.#clock.rest()
    const { progress, remaining } = this.#clock
    const shown = { index: this.#index, media: this.#loaded.get(this.#index), progress }
    if (runs) this.emit({ kind: 'StoryRunning', ...shown, remaining })
    else this.emit({ kind: 'StoryPaused', ...shown })
  }

  override close() {
    this.#clock.rest()
    super.close()
  }
}
