import type { Map as GlMap, MapMouseEvent } from 'maplibre-gl'
import { FeatureSet } from './featureSet'
import type { LatLng, MapMarker } from './mapObjects'
import { MarkerPictures } from './markerPictures'
import { MovingMarker } from './movingMarker'

/**
 * Hundreds of resting markers are drawn with the map. One that moves becomes an element of its own
 * above them, since redrawing the map at every step of a glide would be too slow.
 */
export class MarkerLayer {
  #markers: ReadonlyMap<string, MapMarker> = new Map()
  #moving = new Map<string, MovingMarker>()
  #resting: FeatureSet<MapMarker>
  #pictures: MarkerPictures

  constructor(private readonly map: GlMap) {
    this.#pictures = new MarkerPictures(map)
    this.#resting = new FeatureSet(map, 'overlay-markers', marker => this.#feature(marker))
  }

  show(markers: readonly MapMarker[]): void {
    this.#markers = new Map(markers.map(marker => [marker.id, marker]))
    for (const [id, moving] of this.#moving) {
      const marker = this.#markers.get(id)
      if (marker) moving.show(marker)
      else {
        moving.remove()
        this.#moving.delete(id)
      }
    }
    this.#showResting()
    this.#pictures.keepOnly(new Set(markers.map(({ picture }) => this.#pictures.name(picture))))
  }

  position(id: string): LatLng | undefined {
    return this.#moving.get(id)?.position ?? this.#markers.get(id)?.position
  }

  move(id: string, position: LatLng, rotation?: number): void {
    const marker = this.#markers.get(id)
    if (!marker) return
    let moving = this.#moving.get(id)
    if (!moving) {
      moving = new MovingMarker(this.map, marker, () => this.#showResting())
      this.#moving.set(id, moving)
    }
    moving.move(position, rotation)
  }

  /** The marker that takes a tap. */
  at({ point, originalEvent }: MapMouseEvent): MapMarker | undefined {
    for (const [id, { element }] of this.#moving) {
      const marker = this.#markers.get(id)
      if (marker?.onTap && element.contains(originalEvent.target as Node)) return marker
    }
    for (const reach of [0, 10]) {
      const { x, y } = point
      const features = this.map.queryRenderedFeatures(
        [
          [x - reach, y - reach],
          [x + reach, y + reach],
        ],
        { layers: ['overlay-markers'] },
      )
      const taker = features
        .toSorted((a, b) => b.properties.order - a.properties.order)
        .map(({ properties }) => this.#markers.get(properties.id))
        .find(marker => marker?.onTap)
      if (taker) return taker
    }
  }

  /** Draws the moving markers on a picture of the map. */
  drawMoving(canvas: CanvasRenderingContext2D): void {
    for (const moving of this.#moving.values()) moving.drawOn(canvas)
  }

  #showResting() {
    const resting = [...this.#markers.values()].filter(({ id }) => !this.#moving.get(id)?.isDrawn)
    this.#resting.show(resting)
  }

  #feature({ id, position, picture, anchor = 'bottom', rotation, z = 0 }: MapMarker) {
    return {
      type: 'Feature' as const,
      properties: {
        id,
        anchor,
        picture: this.#pictures.name(picture),
        rotation: rotation ?? 0,
        alignment: rotation === undefined ? 'viewport' : 'map',
        order: z * 1000 - position.lat, // of two pins the southern one stands in front
      },
      geometry: { type: 'Point' as const, coordinates: [position.lng, position.lat] },
    }
  }
}
