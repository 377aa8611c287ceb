import { HTTPException } from 'hono/http-exception'
import type { ModuleSwitches } from '../modules'
import { addressOf, type Truck, trucks } from '../tracking/fleet'
import type { Geofence } from '../tracking/geofences'
import { LiveTruck } from '../tracking/liveTruck'
import { type Position, roads } from '../tracking/roads'

export interface Answer {
  status?: number
  body?: unknown
  delay?: number
}

export interface Settings {
  /** How long a truck takes to follow a command. */
  commandDelayMs: number
  /** Commands are answered with a refusal. */
  refuseCommands: boolean
  /** Commands are accepted, but the truck never follows them. */
  ignoreCommands: boolean
  /** Service calls find no connection. */
  offline: boolean
}

export type SessionEvent =
  | {
      kind: 'request'
      method: string
      path: string
      query: Record<string, string>
      headers: Record<string, string>
      body: unknown
    }
  | { kind: 'crashReport'; fatal: boolean; message: string; event: unknown }

/** The fleet of one user, with all that he did to it. */
export class Session {
  readonly startedAt = now()
  readonly trucks: LiveTruck[]
  readonly geofences = new Map<string, Geofence>()
  readonly alertsOff = new Set<string>()
  /** The unlock links sent to drivers, by token. */
  readonly driverLinks = new Map<string, { truck: Truck; phone: string | null; endTime: number }>()
  readonly events: SessionEvent[] = []
  readonly listeners = new Set<(event: SessionEvent) => void>()
  settings: Settings = {
    commandDelayMs: 15_000,
    refuseCommands: false,
    ignoreCommands: false,
    offline: false,
  }
  /** What is chosen on the simulator's page. */
  switches: Partial<ModuleSwitches> = {}
  #states = new Map<unknown, unknown>()
  #answers: { pathStart: string; answer: Answer }[] = []

  constructor(readonly name: string) {
    this.trucks = trucks.map(truck => new LiveTruck(truck, this.startedAt))
    this.#fence('Jaipur depot', roads.delhiMumbai.towns[5]!, 'Parking')
    this.#fence('Pune warehouse', roads.mumbaiChennai.towns[2]!, 'Unloading point')
    this.#fence('Red Hills yard', this.truck(1010).journey.position(this.startedAt), 'Parking')
  }

  truck(id: number): LiveTruck {
    const truck = this.trucks.find(({ truck }) => truck.id === id)
    if (!truck) throw new HTTPException(404, { message: 'Vehicle not found' })
    return truck
  }

  /** What a module's services remember of this user; made when it is first asked for. */
  of<State>(Kind: new (session: Session) => State): State {
    const state = (this.#states.get(Kind) as State | undefined) ?? new Kind(this)
    this.#states.set(Kind, state)
    return state
  }

  tell(event: SessionEvent): void {
    this.events.push(event)
    for (const listener of this.listeners) listener(event)
  }

  /** Answers so instead for all paths with that start, until told otherwise. */
  override(pathStart: string, answer: Answer | null): void {
    const start = plainPath(pathStart)
    this.#answers = this.#answers.filter(known => known.pathStart !== start)
    if (answer) this.#answers.push({ pathStart: start, answer })
  }

  overriddenAnswer(path: string): Answer | undefined {
    return this.#answers.findLast(({ pathStart }) => path.startsWith(pathStart))?.answer
  }

  #fence(name: string, place: Position, type: string): void {
    const address = addressOf(place).addr
    this.geofences.set(name, {
      name,
      centerLocation: [place.lng, place.lat],
      radius: 500,
      address,
      type,
    })
  }
}

/** All times of the services are seconds since the epoch. */
export function now(): number {
  return Date.now() / 1000
}

/** A path with one slash wherever the system sends several. */
export function plainPath(path: string): string {
  return `/${path}`.replace(/\/+/g, '/')
}
