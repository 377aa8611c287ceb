import { chance } from '../services/chance'
import type { LiveTruck } from '../tracking/liveTruck'

export const TANK_LITRES = 400
const LITRES_PER_KM = 0.27
const LOW_LITRES = 120
const HISTORY_DAYS = 220

/** What the tank held at the ends of a time in which nothing else changed. */
export type Stage = {
  kind: 'used' | 'refill' | 'theft'
  from: number
  to: number
  km: number
  before: number
  after: number
}

/** The fuel of a truck since long before the fleet's start. It is filled at stops, and now and then stolen at long ones. */
export function stagesOf(
  { truck, journey }: LiveTruck,
  fleetStart: number,
  until: number,
): Stage[] {
  const stages: Stage[] = []
  let litres = 310
  const add = (kind: Stage['kind'], from: number, to: number, after: number, km = 0) => {
    stages.push({ kind, from, to, km, before: litres, after })
    litres = after
  }
  const begin = fleetStart - HISTORY_DAYS * 86400
  for (const { mode, from, to, km } of journey.stretches(begin, until)) {
    const change = from + Math.min(600, (to - from) / 2)
    const luck = chance(truck.id, Math.round(from / 3600))
    if (mode !== 'STOPPAGE') {
      add('used', from, to, Math.max(5, litres - km * LITRES_PER_KM), km)
    } else if (litres < LOW_LITRES) {
      add('refill', from, change, Math.round(TANK_LITRES * (0.8 + 0.19 * luck)))
      add('used', change, to, litres)
    } else if (to - from > 6 * 3600 && luck < 0.12) {
      add('theft', from, change, litres - Math.round(18 + 200 * luck))
      add('used', change, to, litres)
    } else {
      add('used', from, to, litres)
    }
  }
  return stages
}

/** Those of a time; the ends of the first and the last one are cut off. */
export function stagesBetween(stages: Stage[], from: number, to: number): Stage[] {
  return stages
    .filter(stage => stage.to > from && stage.from < to)
    .map(stage => {
      const at = (moment: number) => (moment - stage.from) / (stage.to - stage.from)
      const [start, end] = [Math.max(0, at(from)), Math.min(1, at(to))]
      const litresAt = (share: number) => stage.before + (stage.after - stage.before) * share
      return {
        ...stage,
        from: Math.max(from, stage.from),
        to: Math.min(to, stage.to),
        km: stage.km * (end - start),
        before: litresAt(start),
        after: litresAt(end),
      }
    })
}
