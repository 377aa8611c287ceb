/*
 * Turns markers into point features for the map to draw, and finds the marker that a tap meant.
 * `show` splits a marker into parts, its picture and perhaps one for each digit of its number, and
 * a `FeatureSet` turns parts into features through `#feature`. Each feature carries its marker's
 * id, by which `at` gets from what was drawn back to the markers last shown.
 */
import type { Map as GlMap, MapMouseEvent } from 'maplibre-gl'
import { FeatureSet } from './featureSet'
import type { LatLng, MapMarker, MarkerPicture } from './mapObjects'
import { MarkerPictures } from './markerPictures'

/** A marker's picture, or one digit of the number on it. */
type Part = {
  id: string
  marker: string
  position: LatLng
  picture?: MarkerPicture
  anchor: 'center' | 'bottom'
  /**
   * Pixels from the position; a negative y lies higher.
   */
  offset: [x: number, y: number]
  rotation?: number
  isLow: boolean
}

/** Hundreds of markers, drawn with the map. Those that move are elements of their own above it. */
export class MarkerLayer {
  #markers: ReadonlyMap<string, MapMarker> = new Map()
  #parts: FeatureSet<Part>
  #pictures: MarkerPictures

  constructor(private readonly map: GlMap) {
    this.#pictures = new MarkerPictures(map)
    this.#parts = new FeatureSet(map, 'overlay-markers', part => this.#feature(part))
  }

  show(markers: readonly MapMarker[]): void {
    this.#markers = new Map(markers.map(marker => [marker.id, marker]))
    this.#parts.show(markers.flatMap(partsOf))
  }

  /** The marker that takes a tap; of several the one in front. */
  at({ point: { x, y } }: MapMouseEvent): MapMarker | undefined {
    // An exact hit wins. Only if no marker there takes taps does a box of 20 by 20 pixels around
    // the tap count.
    for (const reach of [0, 10]) {
      const features = this.map.queryRenderedFeatures(
        [
          [x - reach, y - reach],
          [x + reach, y + reach],
        ],
        { layers: ['overlay-markers', 'overlay-low-markers'] },
      )
      // A feature whose marker is no longer shown drops out here, and a marker hit by several of
      // its parts does no harm, since one taker is enough.
      const [taker] = features
        .flatMap(({ properties }) => this.#markers.get(properties.marker) ?? [])
        .filter(({ onTap }) => onTap)
        .sort(frontFirst)
      if (taker) return taker
    }
  }

  /**
   * No rotation is not the same as 0: a marker with 0 turns with the map, one without stays
   * upright.
   */
  #feature({ id, marker, position, picture, anchor, offset, rotation, isLow }: Part) {
    return {
      type: 'Feature' as const,
      properties: {
        id,
        marker,
        anchor,
        offset,
        isLow,
        picture: this.#pictures.name(picture),
        rotation: rotation ?? 0,
        alignment: rotation === undefined ? 'viewport' : 'map',
      },
      geometry: { type: 'Point' as const, coordinates: [position.lng, position.lat] },
    }
  }
}

/**
 * Low markers come last; among equals the southern one is in front, so latitude 52.1 comes before
 * 52.3.
 */
const frontFirst = (a: MapMarker, b: MapMarker) =>
  Number(a.isLow ?? false) - Number(b.isLow ?? false) || a.position.lat - b.position.lat

/** Of parts at one place the first lies on top. */
function partsOf(marker: MapMarker): Part[] {
  const { id, position, picture, anchor = 'bottom', rotation, isLow = false } = marker
  const pin: Part = { id, marker: id, position, picture, anchor, rotation, isLow, offset: [0, 0] }
  if (!picture?.number) return [pin]
  const { value, up } = picture.number
  const digits = [...String(value)]
  const size = picture.width * (digits.length < 3 ? 0.42 : 0.34)
  // The digits are centred on the position: 12 on a picture 40 wide gives size 16.8 and step
  // 9.744, so they stand at -4.872 and 4.872.
  const step = 0.58 * size
  return [
    ...digits.map(
      (digit, i): Part => ({
        id: `${id} ${i}`,
        marker: id,
        position,
        picture: digitPicture(digit, size),
        anchor: 'center',
        isLow,
        offset: [(i - (digits.length - 1) / 2) * step, -up],
      }),
    ),
    pin,
  ]
}

const digitPictures = new Map<string, MarkerPicture>()

function digitPicture(digit: string, size: number): MarkerPicture {
  const key = `${digit} ${size}`
  const picture = digitPictures.get(key) ?? drawDigit(digit, size)
  digitPictures.set(key, picture)
  return picture
}

function drawDigit(digit: string, size: number): MarkerPicture {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="10" height="14" viewBox="0 0 10 14"><text x="5" y="7.4" dominant-baseline="central" text-anchor="middle" font-family="sans-serif" font-weight="600" font-size="14" fill="white">${digit}</text></svg>`
  // The drawing is 10 by 14 with a font size of 14, so a size of 16.8 needs a width of 12.
  return { source: `data:image/svg+xml,${encodeURIComponent(svg)}`, width: (size * 10) / 14 }
}
