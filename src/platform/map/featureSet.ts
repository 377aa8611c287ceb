import type { GeoJSONSource, GeoJSONSourceDiff, Map as GlMap } from 'maplibre-gl'
import { hasStyle } from './overlayStyle'

export type Feature = NonNullable<GeoJSONSourceDiff['add']>[number]

/** The objects that one source of the map shows. Only what differs from the last set is sent to it. */
export class FeatureSet<T extends { id: string }> {
  #shown: ReadonlyMap<string, T> = new Map()

  constructor(
    private readonly map: GlMap,
    private readonly source: string,
    private readonly toFeature: (object: T) => Feature,
  ) {
    map.on('style.load', () => this.#redraw())
  }

  get(id: string): T | undefined {
    return this.#shown.get(id)
  }

  show(objects: readonly T[]): void {
    const before = this.#shown
    this.#shown = new Map(objects.map(object => [object.id, object]))
    const remove = [...before.keys()].filter(id => !this.#shown.has(id))
    const changed = [...this.#shown.values()].filter(
      object => !looksSame(object, before.get(object.id)),
    )
    if (remove.length + changed.length === 0) return
    if (changed.length === objects.length)
      this.#redraw() // the library takes a whole set faster
    else this.#target()?.updateData({ remove, add: changed.map(this.toFeature) })
  }

  #redraw() {
    const features = [...this.#shown.values()].map(this.toFeature)
    this.#target()?.setData({ type: 'FeatureCollection', features })
  }

  #target() {
    return hasStyle(this.map) ? this.map.getSource<GeoJSONSource>(this.source) : undefined
  }
}

/** Compares by value. Tap handlers are looked up when a tap comes, so a new one is no difference. */
function looksSame(a: unknown, b: unknown): boolean {
  if (a === b || (typeof a === 'function' && typeof b === 'function')) return true
  if (!isRecord(a) || !isRecord(b)) return false
  const keys = Object.keys(a)
  return keys.length === Object.keys(b).length && keys.every(key => looksSame(a[key], b[key]))
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !(value instanceof Blob)
}
