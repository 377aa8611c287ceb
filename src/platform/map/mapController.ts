import type { Map as GlMap } from 'maplibre-gl'
import {
  aimIn,
  areaBelowWindow,
  areaForPins,
  freeAreaOf,
  paddingAround,
  type Size,
  wayForMarker,
  wayForWindow,
  wayInto,
} from './freeArea'
import type { MapEdges } from './mapArea'
import type { LatLng, MapCamera, MapMarker } from './mapObjects'
import { pictureWithMarkers } from './mapPicture'
import { type Area, cameraOver, type Point, positionAt, worldPoint } from './mercator'

/** The library's zooms belong to tiles twice as wide. */
const ZOOM_OFFSET = 1
const CLOSEST_FIT = 17
const MOVE_MS = 500

type MovingMarker = { given: MapMarker; position: LatLng; rotation?: number }

/**
 * What a screen does with its map. It keeps the camera and the markers that move, so all of it works
 * before the map is drawn, and a map that was taken down comes back as it was.
 */
export class MapController {
  /** The owner has chosen where it looks: he has dragged or zoomed it. */
  isAimedByOwner = false
  #camera: MapCamera
  #drawn?: GlMap
  #size: Size = { width: 0, height: 0 }
  #covered: MapEdges = { top: 0, right: 0, bottom: 0, left: 0 }
  #roomAbove = 0
  #moving: ReadonlyMap<string, MovingMarker> = new Map()
  #followers = new Set<() => void>()
  /** The marker that is kept in sight, and whether the area has changed since that was seen to. */
  #kept?: string
  #mayBeCovered = false
  /** What the first drawing is to show, however the map is laid out until then. */
  #fit?: () => void

  constructor(start: Pick<MapCamera, 'target' | 'zoom'>) {
    this.#camera = { bearing: 0, tilt: 0, ...start }
  }

  get camera(): MapCamera {
    if (!this.#drawn) return this.#camera
    const { lat, lng } = this.#drawn.getCenter()
    return {
      target: { lat, lng },
      zoom: this.#drawn.getZoom() + ZOOM_OFFSET,
      bearing: this.#drawn.getBearing(),
      tilt: this.#drawn.getPitch(),
    }
  }

  /** What is not named stays as it is. */
  moveCamera(to: Partial<MapCamera>): void {
    this.#kept = undefined
    this.#jump(to)
  }

  animateCamera(to: Partial<MapCamera>): void {
    this.#kept = undefined
    this.#glide(to)
  }

  /**
   * Follows something that goes to `target` in steps of so many milliseconds. The steps run into each
   * other; the camera rests after the last one.
   */
  keepUpWith(target: LatLng, stepMs: number): void {
    this.#kept = undefined
    this.#glide({ target }, 1.5 * stepMs, part => part)
  }

  /**
   * Shows all points in the free area, and `padding` pixels away from the map's edges if there is room.
   * Their middle may have a window, so many pixels high.
   */
  fitToPoints(points: readonly LatLng[], padding: number, windowHeight = 0): void {
    if (points.length === 0) return
    const pins = areaForPins(this.freeArea, this.#size, padding)
    const area = areaBelowWindow(pins, this.freeArea, windowHeight)
    const camera = cameraOver(points, area, this.#aim, CLOSEST_FIT)
    this.animateCamera({ ...camera, bearing: 0, tilt: 0 })
    if (!this.#drawn) this.#fit = () => this.fitToPoints(points, padding, windowHeight)
  }

  /**
   * Moves the map, as little as needed, until a place and so many pixels above it are in the free area. Neither it
   * nor a marker that moves stays in the area's lower left corner, if something covers that.
   */
  makeRoom(place: LatLng, above: number, corner?: Size): void {
    const isKept = this.#kept !== undefined && place === this.markerPosition(this.#kept)
    if (!isKept) this.#kept = undefined // or the map would leave the place again
    if (!this.#drawn) return
    const [area, point] = [this.freeArea, this.screenPoint(place)]
    const trucks = [...this.#moving.values()].map(({ position }) => this.screenPoint(position))
    this.#moveBy(
      corner ? wayForWindow(area, point, above, corner, trucks) : wayInto(area, point, above),
    )
  }

  /**
   * A marker that moves stays in the free area, with room for its window, however the map is laid out; until
   * the owner looks elsewhere, or code moves the map.
   */
  keepInSight(id: string): void {
    this.#kept = id
    this.#mayBeCovered = true
    this.#uncover()
  }

  /** A marker sets out and will be at `place` in so many milliseconds. If it is kept in sight, the map goes along. */
  goWith(id: string, place: LatLng, ms: number): void {
    if (id !== this.#kept) return
    if (this.#drawn?.isMoving())
      return void this.#drawn.once('moveend', () => this.goWith(id, place, ms))
    const { x, y } = this.#wayFor(place)
    if (x !== 0 || y !== 0) this.#glide({ target: place }, ms, swinging)
  }

  /** Where a marker that moves is now, also in the middle of a glide. */
  markerPosition(id: string): LatLng | undefined {
    return this.#moving.get(id)?.position
  }

  /**
   * Moves one marker at once, cheaply enough for every frame; no component is drawn again.
   * It stays there until `markers` gives it another position.
   */
  moveMarker(id: string, position: LatLng, rotation?: number): void {
    const marker = this.#moving.get(id)
    if (!marker) return
    marker.position = position
    marker.rotation = rotation ?? marker.rotation
    this.#refollow()
  }

  /** The map with its markers and lines, without info windows, as a PNG. */
  async snapshot(): Promise<Blob> {
    if (!this.#drawn) throw new Error('The map is not drawn')
    return pictureWithMarkers(this.#drawn)
  }

  /** Pixels from the map's upper left corner. */
  screenPoint(position: LatLng): Point {
    if (this.#drawn) return this.#drawn.project(position)
    const { target, zoom } = this.#camera
    const [place, centre, aim] = [worldPoint(position, zoom), worldPoint(target, zoom), this.#aim]
    return { x: aim.x + place.x - centre.x, y: aim.y + place.y - centre.y }
  }

  /** The part of the map that no other view covers. */
  get freeArea(): Area {
    return freeAreaOf(this.#size, this.#covered)
  }

  /** Runs `place` now and whenever the map or one of its markers has moved. */
  follow(place: () => void): () => void {
    this.#followers.add(place)
    place()
    return () => void this.#followers.delete(place)
  }

  /** For the map's view, as is all that follows. */
  setMoving(markers: readonly MapMarker[]): void {
    const before = this.#moving
    const moving = markers.map((given): [string, MovingMarker] => {
      const { id, position, rotation } = given
      const moved = before.get(id)
      const isNew =
        moved?.given.position.lat !== position.lat || moved.given.position.lng !== position.lng
      return [
        id,
        {
          given,
          position: isNew ? position : moved.position,
          rotation: moved && moved.given.rotation === rotation ? moved.rotation : rotation,
        },
      ]
    })
    this.#moving = new Map(moving)
    this.#uncover()
    this.#refollow()
  }

  /** How a marker's picture stands on the map, from its upper left corner. */
  markerTransform(id: string): string | undefined {
    const marker = this.#moving.get(id)
    if (!marker) return undefined
    const { x, y } = this.screenPoint(marker.position)
    const turn = marker.rotation === undefined ? 0 : marker.rotation - this.camera.bearing
    const up = marker.given.anchor === 'center' ? 50 : 100
    return `translate(${x}px, ${y}px) rotate(${turn}deg) translate(-50%, -${up}%)`
  }

  /** What is in sight stays where it is. The next movement of the camera uses the area. */
  layOut(size: { width: number; height: number }, covered: MapEdges, roomAbove: number): void {
    this.#size = size
    this.#covered = covered
    this.#roomAbove = roomAbove
    this.#mayBeCovered = true
    this.#fit?.()
    this.#pad()
    this.#uncover()
    this.#refollow()
  }

  attach(drawn: GlMap): () => void {
    drawn.jumpTo({ ...libraryCamera(this.#camera), padding: this.#padding })
    this.#drawn = drawn
    this.#fit = undefined
    drawn.on('render', () => this.#refollow())
    let before: { kept?: string; zoom: number } | undefined
    drawn.on('movestart', ({ originalEvent }) => {
      if (!originalEvent) return
      this.isAimedByOwner = true
      before = { kept: this.#kept, zoom: drawn.getZoom() }
      this.#kept = undefined
    })
    drawn.on('moveend', () => {
      // Whoever looks at a marker from closer by still wants to see it.
      if (before && drawn.getZoom() > before.zoom) this.#kept ??= this.#inSight(before.kept)
      before = undefined
      this.#pad()
      this.#uncover()
    })
    return () => {
      this.#camera = this.camera
      this.#drawn = undefined
    }
  }

  #glide(to: Partial<MapCamera>, duration = MOVE_MS, easing = slowingDown) {
    if (this.#drawn) this.#drawn.easeTo({ ...libraryCamera(to), duration, easing })
    else this.#jump(to)
  }

  #jump(to: Partial<MapCamera>) {
    if (this.#drawn) return void this.#drawn.jumpTo(libraryCamera(to))
    this.#fit = undefined
    this.#camera = { ...this.#camera, ...to }
    this.#refollow()
  }

  #moveBy({ x, y }: Point) {
    const aim = this.#aim
    if (x !== 0 || y !== 0) this.#glide({ target: this.#placeAt(aim.x + x, aim.y + y) })
  }

  #placeAt(x: number, y: number): LatLng {
    if (this.#drawn) return this.#drawn.unproject([x, y])
    const { target, zoom } = this.#camera
    const [centre, aim] = [worldPoint(target, zoom), this.#aim]
    return positionAt({ x: centre.x + x - aim.x, y: centre.y + y - aim.y }, zoom)
  }

  #uncover() {
    const position = this.#kept && this.markerPosition(this.#kept)
    if (!position || !this.#mayBeCovered || this.#drawn?.isMoving()) return
    this.#mayBeCovered = false
    this.#moveBy(this.#wayFor(position))
  }

  #inSight(id?: string): string | undefined {
    const position = id && this.markerPosition(id)
    if (!position) return undefined
    const { x, y } = this.#wayFor(position)
    return x === 0 && y === 0 ? id : undefined
  }

  /** How far the map has to move until a marker at this place would be in sight. */
  #wayFor(place: LatLng): Point {
    return wayForMarker(this.freeArea, this.screenPoint(place), this.#roomAbove)
  }

  #refollow() {
    for (const place of this.#followers) place()
  }

  /** Where the camera's target lies. */
  get #aim(): Point {
    return aimIn(this.freeArea, this.#roomAbove)
  }

  get #padding(): MapEdges {
    return paddingAround(this.#aim, this.#size)
  }

  #pad() {
    if (!this.#drawn || this.#drawn.isMoving()) return // it would stop
    const { x, y } = this.#aim
    const padding = this.#padding
    const padded = this.#drawn.getPadding()
    if ((Object.keys(padding) as (keyof MapEdges)[]).every(edge => padding[edge] === padded[edge]))
      return
    this.#drawn.jumpTo({ center: this.#drawn.unproject([x, y]), padding })
  }
}

function libraryCamera({ target, zoom, bearing, tilt }: Partial<MapCamera>) {
  return {
    ...(target && { center: target }),
    ...(zoom !== undefined && { zoom: zoom - ZOOM_OFFSET }),
    ...(bearing !== undefined && { bearing }),
    ...(tilt !== undefined && { pitch: tilt }),
  }
}

/** Fast at first, so that the owner sees at once that something happens. */
function slowingDown(part: number): number {
  return 1 - (1 - part) ** 3
}

/** Slow at both ends, as markers glide. */
export function swinging(part: number): number {
  return (1 - Math.cos(part * Math.PI)) / 2
}
