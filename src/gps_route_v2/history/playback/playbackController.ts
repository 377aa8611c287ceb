import { StateHolder } from '../../../toolkit/stateHolder'

export const playbackSpeeds = [8, 4, 2, 1] as const
export type PlaybackSpeed = (typeof playbackSpeeds)[number]

/** Between two points of the path at 1x. */
export const STEP_MS = 240
/** What a phone is late because it draws slowly it makes up for, but not that it slept. */
const MOST_LATE_MS = 120

export type PlaybackEvent =
  | { kind: 'RouteChanged'; points: number }
  | { kind: 'PlayPauseTapped' }
  | { kind: 'StepDue'; due: number }
  /** A finger is on the slider, or the owner has left the app: the truck waits. */
  | { kind: 'Held'; held: boolean }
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
  #isHeld = false
  #next?: ReturnType<typeof setTimeout>

  constructor() {
    super({ playing: false, position: 0, truckAt: 0, speed: 1 })
  }

  protected onEvent(event: PlaybackEvent) {
    const { state } = this
    switch (event.kind) {
      case 'RouteChanged':
        this.#points = event.points
        return this.#begin({ ...state, playing: event.points > 0, position: 0, truckAt: 0 })
      case 'PlayPauseTapped':
        return this.#begin({ ...state, playing: !state.playing && this.#points > 0 })
      case 'StepDue':
        return this.#goOn(event.due)
      case 'Held':
        this.#isHeld = event.held
        return
      case 'PositionChosen': {
        const { position } = event
        return this.emit({ ...state, position, truckAt: state.playing ? state.truckAt : position })
      }
      case 'SpeedChosen': // counts from the next step on
        return this.emit({ ...state, speed: event.speed })
    }
  }

  #begin(next: PlaybackState) {
    this.#show(next)
    this.#goOn(performance.now() + STEP_MS / next.speed)
  }

  /** Shows every point that is due by now; a slow phone draws several at once. */
  #goOn(since: number) {
    clearTimeout(this.#next)
    const now = performance.now()
    let due = Math.max(since, now - MOST_LATE_MS)
    for (; this.state.playing && due <= now; due += STEP_MS / this.state.speed)
      this.#show(this.#afterStep())
    if (!this.state.playing) return
    this.#next = setTimeout(() => this.add({ kind: 'StepDue', due }), due - now)
  }

  #afterStep(): PlaybackState {
    const { state } = this
    const last = this.#points - 1
    if (this.#isHeld) return state // the truck goes to where the finger is
    if (state.truckAt === last && state.position === last)
      return { ...state, playing: false, position: 0 }
    return { ...state, position: Math.min(state.position + 1, last) }
  }

  #show(next: PlaybackState) {
    this.emit(next.playing ? { ...next, truckAt: next.position } : next)
  }
}
