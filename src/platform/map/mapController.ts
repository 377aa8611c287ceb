import { type Map as GlMap, LngLatBounds } from 'maplibre-gl'
import type { LatLng, MapCamera, MapRegion } from './mapObjects'
import type { MarkerLayer } from './markerLayer'

/** The library's zooms belong to tiles twice as wide. */
const ZOOM_OFFSET = 1
const CLOSEST_FIT = 17
const MOVE_MS = 500

/** What a screen does with its map. */
export class MapController {
  /** Pixels at the lower edge that a panel covers. */
  coveredBelow = 0
  #followers = new Set<() => void>()

  constructor(
    private readonly map: GlMap,
    private readonly markers: MarkerLayer,
  ) {
    map.on('render', () => this.refollow())
  }

  get camera(): MapCamera {
    const { lat, lng } = this.map.getCenter()
    return {
      target: { lat, lng },
      zoom: this.map.getZoom() + ZOOM_OFFSET,
      bearing: this.map.getBearing(),
      tilt: this.map.getPitch(),
    }
  }

  get visibleRegion(): MapRegion {
    const bounds = this.map.getBounds()
    const corner = ({ lat, lng }: LatLng) => ({ lat, lng })
    return {
      southWest: corner(bounds.getSouthWest()),
      northEast: corner(bounds.getNorthEast()),
    }
  }

  /** What is not named stays as it is. */
  moveCamera(to: Partial<MapCamera>): void {
    this.map.jumpTo(libraryCamera(to))
  }

  animateCamera(to: Partial<MapCamera>): void {
    this.map.easeTo({ ...libraryCamera(to), duration: MOVE_MS, easing: slowingDown })
  }

  /**
   * Animates the camera until all points are in sight, `padding` pixels away from every edge and from
   * a panel at the lower one.
   */
  fitToPoints(points: readonly LatLng[], padding: number): void {
    if (points.length === 0) return
    const bounds = new LngLatBounds()
    for (const point of points) bounds.extend(point)
    const { clientWidth, clientHeight } = this.map.getContainer()
    const beside = Math.min(padding, 0.4 * clientWidth)
    this.map.fitBounds(bounds, {
      padding: {
        top: Math.min(padding, 0.4 * clientHeight),
        bottom: Math.min(padding + this.coveredBelow, 0.4 * clientHeight),
        left: beside,
        right: beside,
      },
      maxZoom: CLOSEST_FIT - ZOOM_OFFSET,
      bearing: 0,
      pitch: 0,
      linear: true,
      duration: MOVE_MS,
      easing: slowingDown,
    })
  }

  /** Where a marker is now, also in the middle of a glide. */
  markerPosition(id: string): LatLng | undefined {
    return this.markers.position(id)
  }

  /**
   * Moves one marker at once, cheaply enough for every frame; no component is drawn again.
   * It stays there until `markers` gives it another position.
   */
  moveMarker(id: string, position: LatLng, rotation?: number): void {
    this.markers.move(id, position, rotation)
    this.refollow()
  }

  /** The map with its markers and lines, without info windows, as a PNG. */
  async snapshot(): Promise<Blob> {
    this.map.redraw() // the picture is gone from the canvas once the frame has been shown
    const shown = this.map.getCanvas()
    const { width, height } = shown
    const picture = Object.assign(document.createElement('canvas'), { width, height })
    const canvas = picture.getContext('2d')!
    canvas.drawImage(shown, 0, 0)
    canvas.scale(width / shown.clientWidth, height / shown.clientHeight)
    this.markers.drawMoving(canvas)
    return new Promise((resolve, reject) => {
      const failed = new Error('The map gave no picture')
      picture.toBlob(png => (png ? resolve(png) : reject(failed)), 'image/png')
    })
  }

  /** Pixels from the map's upper left corner. */
  screenPoint(position: LatLng): { x: number; y: number } {
    return this.map.project(position)
  }

  /** Runs `place` now and whenever the map or one of its markers has moved. */
  follow(place: () => void): () => void {
    this.#followers.add(place)
    place()
    return () => void this.#followers.delete(place)
  }

  refollow(): void {
    for (const place of this.#followers) place()
  }
}

export function libraryCamera({ target, zoom, bearing, tilt }: Partial<MapCamera>) {
  return {
    ...(target && { center: target }),
    ...(zoom !== undefined && { zoom: zoom - ZOOM_OFFSET }),
    ...(bearing !== undefined && { bearing }),
    ...(tilt !== undefined && { pitch: tilt }),
  }
}

/** Fast at first, so that a camera that follows a truck in short steps keeps up with it. */
function slowingDown(t: number): number {
  return 1 - (1 - t) ** 3
}
