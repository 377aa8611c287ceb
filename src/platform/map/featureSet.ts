import type { GeoJSONSource, GeoJSONSourceDiff, Map as GlMap } from 'maplibre-gl'
import { hasStyle } from './overlayStyle'

export type Feature = NonNullable<GeoJSONSourceDiff['add']>[number]

/** The library copies what it is told, which must not keep the page from being drawn. */
const POINTS_AT_ONCE = 4000
/** A feature costs as much as so many points. */
const FEATURE = 20
const PATIENCE_MS = 600

/** The objects that one source of the map shows. Only what differs from the last set is sent to it. */
export class FeatureSet<T extends { id: string }> {
  #shown: ReadonlyMap<string, T> = new Map()
  /** What the map does not know yet. Nothing is an object that has gone. */
  #news = new Map<string, T | undefined>()
  #telling?: GeoJSONSource

  constructor(
    private readonly map: GlMap,
    private readonly source: string,
    private readonly toFeature: (object: T) => Feature,
  ) {
    map.on('style.load', () => {
      // After a lost graphics context it brings what it showed before.
      void map.getSource<GeoJSONSource>(source)!.updateData({ removeAll: true })
      this.#news = new Map(this.#shown)
      void this.#tell()
    })
  }

  get(id: string): T | undefined {
    return this.#shown.get(id)
  }

  show(objects: readonly T[]): void {
    const before = this.#shown
    this.#shown = new Map(objects.map(object => [object.id, object]))
    for (const id of before.keys()) if (!this.#shown.has(id)) this.#news.set(id, undefined)
    for (const object of this.#shown.values()) {
      if (looksSame(object, before.get(object.id))) continue
      this.#news.delete(object.id) // the map draws in the order in which it was told
      this.#news.set(object.id, object)
    }
    void this.#tell()
  }

  async #tell() {
    const source = hasStyle(this.map) ? this.map.getSource<GeoJSONSource>(this.source) : undefined
    if (!source || this.#telling === source) return
    this.#telling = source
    await new Promise(resolve => setTimeout(resolve)) // the page is drawn first
    const latest = performance.now() + PATIENCE_MS
    while (this.#telling === source && this.#news.size > 0) {
      const portion = this.#portion()
      if (this.#news.size > 0) await this.#cameraRests(latest)
      await source.updateData(portion)
    }
    if (this.#telling === source) this.#telling = undefined
  }

  /** Or the movement would stutter. One that goes on and on, as in a play-back, can't be waited for. */
  async #cameraRests(latest: number) {
    const patience = latest - performance.now()
    if (patience <= 0 || !this.map.isMoving()) return
    await Promise.race([
      this.map.once('moveend'),
      new Promise(resolve => setTimeout(resolve, patience)),
    ])
  }

  #portion(): GeoJSONSourceDiff {
    const remove: string[] = []
    const add: Feature[] = []
    let size = 0
    for (const [id, object] of this.#news) {
      if (size >= POINTS_AT_ONCE) break
      this.#news.delete(id)
      if (!object) {
        remove.push(id)
        continue
      }
      const feature = this.toFeature(object)
      add.push(feature)
      size += FEATURE + pointsOf(feature)
    }
    return { remove, add }
  }
}

function pointsOf({ geometry }: Feature): number {
  if (geometry.type === 'LineString') return geometry.coordinates.length
  return geometry.type === 'Polygon' ? geometry.coordinates.flat().length : 1
}

/** Compares by value. Tap handlers are looked up when a tap comes, so a new one is no difference. */
function looksSame(a: unknown, b: unknown): boolean {
  if (a === b || (typeof a === 'function' && typeof b === 'function')) return true
  if (!isRecord(a) || !isRecord(b)) return false
  if (Array.isArray(a) && Array.isArray(b) && a.length !== b.length) return false
  const keys = Object.keys(a)
  return keys.length === Object.keys(b).length && keys.every(key => looksSame(a[key], b[key]))
}

function isRecord(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !(value instanceof Blob)
}
