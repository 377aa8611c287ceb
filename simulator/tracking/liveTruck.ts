import type { Truck } from './fleet'
import { Journey } from './journey'

export type Control = 'engineLock' | 'siren' | 'serviceMode' | 'relay'

/** A truck of one session: where it is, and what its owner made it do. */
export class LiveTruck {
  readonly journey: Journey
  readonly controls: Record<Control, Switch> = {
    engineLock: new Switch(),
    siren: new Switch(),
    serviceMode: new Switch(),
    relay: new Switch(),
  }

  constructor(
    readonly truck: Truck,
    fleetStart: number,
  ) {
    this.journey = new Journey(truck.trip, fleetStart)
  }

  /** The small trucks carry a plain tracker without engine lock, siren and service mode. */
  get hasControls(): boolean {
    return !this.truck.model.startsWith('6')
  }

  turn(control: Control, on: boolean, at: number): void {
    this.controls[control].turn(on, at)
    // A truck with a locked engine or without fuel stands.
    const { engineLock, relay } = this.controls
    const changes = [...engineLock.changes, ...relay.changes]
      .map(change => change.at)
      .sort((a, b) => a - b)
    this.journey.halts = changes
      .map((from, i) => ({ from, to: changes[i + 1] ?? Number.POSITIVE_INFINITY }))
      .filter(({ from }) => engineLock.isOn(from) || relay.isOn(from))
  }
}

/** Off at first; a change may lie ahead, and a newer one replaces it. */
class Switch {
  changes: { at: number; on: boolean }[] = []

  isOn(at: number): boolean {
    return this.changes.findLast(change => change.at <= at)?.on ?? false
  }

  isTurningOff(at: number): boolean {
    return this.isOn(at) && this.changes.some(change => change.at > at && !change.on)
  }

  turn(on: boolean, at: number): void {
    this.changes = [...this.changes.filter(change => change.at < at), { at, on }]
  }
}
