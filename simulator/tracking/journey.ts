import { headingFrom, type Position, pointOn, type Road } from './roads'

export type Movement = 'DRIVING' | 'STOPPAGE' | 'NO_INFO'

/** What a truck does between the two ends of its road, and where in it the fleet finds it. */
export interface Trip {
  road: Road
  legs: Leg[]
  seconds: number
  startsAt: number
}

export interface Stretch {
  mode: Movement
  from: number
  to: number
  km: number
}

export interface Sighting extends Position {
  time: number
  mode: Movement
  speed: number
  heading: number
}

interface Leg {
  mode: Movement
  seconds: number
  km: number
}

interface Span {
  from: number
  to: number
}

/**
 * A truck that drives to and fro on its road. Everything follows from the clock, so that all
 * answers about it agree. Times are seconds since the epoch, and may lie before the fleet's start.
 */
export class Journey {
  /** When the truck was held, because its engine was locked or its fuel cut. */
  halts: Span[] = []

  constructor(
    private readonly trip: Trip,
    private readonly fleetStart: number,
  ) {}

  /** What the service knows at that time. */
  sighting(at: number): Sighting {
    const { mode, since } = this.movement(at)
    const km = this.odometer(at)
    const speed = mode === 'DRIVING' ? (this.odometer(at + 2) - km) * 1800 : 0
    return {
      ...this.place(km),
      time: Math.floor(mode === 'NO_INFO' ? since : at),
      mode,
      speed: Math.round(speed),
      heading: Math.round(headingFrom(this.place(km - 0.2), this.place(km))),
    }
  }

  /** What the truck did in a time, in order. */
  stretches(from: number, to: number): Stretch[] {
    const stretches: Stretch[] = []
    for (let at = from; at < to; ) {
      const { mode, until } = this.movement(at)
      const end = Math.min(until, to)
      const km = this.odometer(end) - this.odometer(at)
      const last = stretches.at(-1)
      if (last?.mode === mode) Object.assign(last, { to: end, km: last.km + km })
      else stretches.push({ mode, from: at, to: end, km })
      at = end
    }
    return stretches
  }

  /** Of a silent truck, where it was heard of last. */
  position(at: number): Position {
    return this.place(this.odometer(at))
  }

  kmBetween(from: number, to: number): number {
    return this.odometer(to) - this.odometer(from)
  }

  private movement(at: number): { mode: Movement; since: number; until: number } {
    const halt = this.halts.find(({ from, to }) => from <= at && at < to)
    if (halt) return { mode: 'STOPPAGE', since: halt.from, until: halt.to }
    const { leg, into } = this.leg(at)
    const nextHalt = Math.min(...this.halts.map(({ from }) => from).filter(from => from > at))
    // Half a millisecond more, or rounding could leave us before the end of the leg for ever.
    const until = Math.min(at + leg.seconds - into + 0.0005, nextHalt)
    return { mode: leg.mode, since: at - into, until }
  }

  /** The km known since some day long ago: those of a silence count when it is over. */
  private odometer(at: number): number {
    const { leg, into, kmBefore } = this.leg(at)
    if (leg.mode !== 'DRIVING') return kmBefore
    return kmBefore + leg.km * unevenly(into / leg.seconds, leg.seconds)
  }

  private leg(at: number) {
    const { road, legs, seconds, startsAt } = this.trip
    const held = this.halts.reduce(
      (sum, { from, to }) => sum + Math.max(0, Math.min(at, to) - from),
      0,
    )
    const elapsed = at - this.fleetStart - held + startsAt
    const lap = Math.floor(elapsed / seconds)
    let into = elapsed - lap * seconds
    let kmBefore = lap * road.km
    for (const leg of legs) {
      if (into < leg.seconds) return { leg, into, kmBefore }
      into -= leg.seconds
      kmBefore += leg.km
    }
    return { leg: legs.at(-1)!, into: legs.at(-1)!.seconds, kmBefore }
  }

  private place(odometer: number): Position {
    const { road } = this.trip
    const lap = Math.floor(odometer / road.km)
    const km = odometer - lap * road.km
    return pointOn(road, lap % 2 === 0 ? km : road.km - km)
  }
}

/** A trip at a mean speed (km/h), which the fleet finds in a long leg of a kind. */
export function planTrip(road: Road, pace: number, start: { mode: Movement; share: number }): Trip {
  const legs: Leg[] = []
  let kmLeft = road.km
  for (let i = 0; kmLeft > 0; i++) {
    const [mode, minutes] = habits[i % habits.length]!
    const km = mode === 'STOPPAGE' ? 0 : Math.min(kmLeft, (pace * minutes) / 60)
    legs.push({ mode, km, seconds: km ? (km / pace) * 3600 : minutes * 60 })
    kmLeft -= km
  }
  legs.push({ mode: 'STOPPAGE', km: 0, seconds: unloadingMinutes * 60 })
  const seconds = legs.reduce((sum, leg) => sum + leg.seconds, 0)

  const enough = start.mode === 'NO_INFO' ? 0 : 2 * 3600
  const candidates: number[] = []
  let legStart = 0
  for (const leg of legs) {
    if (leg.mode === start.mode && leg.seconds > enough) candidates.push(legStart + leg.seconds / 5)
    legStart += leg.seconds
  }
  const wished = Math.floor(start.share * candidates.length)
  return { road, legs, seconds, startsAt: candidates[wished]! }
}

const unloadingMinutes = 300

const habits: [Movement, minutes: number][] = [
  ['DRIVING', 150],
  ['STOPPAGE', 25],
  ['DRIVING', 185],
  ['STOPPAGE', 50],
  ['DRIVING', 70],
  ['NO_INFO', 45],
  ['DRIVING', 130],
  ['STOPPAGE', 40],
  ['DRIVING', 160],
  ['STOPPAGE', 500],
]

/** The speed rises and falls by two fifths, about every 20 minutes. */
function unevenly(share: number, seconds: number): number {
  const turns = 2 * Math.PI * Math.max(1, Math.round(seconds / 1200))
  return share - (0.4 * Math.sin(turns * share)) / turns
}
