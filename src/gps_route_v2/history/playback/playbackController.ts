import { StateHolder } from '../../../toolkit/stateHolder'

export const playbackSpeeds = [8, 4, 2, 1] as const
export type PlaybackSpeed = (typeof playbackSpeeds)[number]

/** Between two points of the path at 1x. */
export const STEP_MS = 240

export type PlaybackEvent =
  | { kind: 'RouteChanged'; points: number }
  | { kind: 'PlayPauseTapped' | 'StepDue' }
  | { kind: 'PositionChosen'; position: number }
  | { kind: 'SpeedChosen'; speed: PlaybackSpeed }

export type PlaybackState = {
  playing: boolean
  /** Both are points of the path. At the end of the way the truck stays, and the next play-back begins at 0. */
  position: number
  truckAt: number
  speed: PlaybackSpeed
}

/** Takes the truck along its path, one point a step. A new path plays by itself. */
export class PlaybackController extends StateHolder<PlaybackEvent, PlaybackState> {
  #points = 0
  #next?: ReturnType<typeof setTimeout>

  constructor() {
    super({ playing: false, position: 0, truckAt: 0, speed: 1 })
  }

  protected onEvent(event: PlaybackEvent) {
    const { state } = this
    switch (event.kind) {
      case 'RouteChanged':
        this.#points = event.points
        return this.#go({ ...state, playing: event.points > 0, position: 0, truckAt: 0 })
      case 'PlayPauseTapped':
        return this.#go({ ...state, playing: !state.playing && this.#points > 0 })
      case 'StepDue':
        if (state.position < this.#points - 1)
          return this.#go({ ...state, position: state.position + 1 })
        return this.#go({ ...state, playing: false, position: 0 })
      case 'PositionChosen': {
        const { position } = event
        return this.emit({ ...state, position, truckAt: state.playing ? state.truckAt : position })
      }
      case 'SpeedChosen': // counts from the next step on
        return this.emit({ ...state, speed: event.speed })
    }
  }

  #go(next: PlaybackState) {
    clearTimeout(this.#next)
    this.emit(next.playing ? { ...next, truckAt: next.position } : next)
    if (!next.playing) return
    this.#next = setTimeout(() => this.add({ kind: 'StepDue' }), STEP_MS / next.speed)
  }
}
