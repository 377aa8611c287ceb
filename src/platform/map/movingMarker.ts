import { type Map as GlMap, Marker } from 'maplibre-gl'
import type { LatLng, MapMarker } from './mapObjects'
import { drawPicture } from './markerPictures'

/** A marker that is an element over the map: a step of its glide moves this element and nothing else. */
export class MovingMarker {
  readonly element = document.createElement('div')
  #marker: Marker
  #picture?: HTMLCanvasElement
  #drawing?: Promise<HTMLCanvasElement>

  constructor(
    private readonly map: GlMap,
    private given: MapMarker,
    private readonly drawn: () => void,
  ) {
    this.#marker = new Marker({
      element: this.element,
      anchor: given.anchor ?? 'bottom',
      subpixelPositioning: true,
    })
    this.#marker.setLngLat(given.position).addTo(map)
    this.#turn(given.rotation)
    this.#draw()
  }

  /** Until then the map goes on drawing the resting marker. */
  get isDrawn(): boolean {
    return this.#picture !== undefined
  }

  get position(): LatLng {
    const { lat, lng } = this.#marker.getLngLat()
    return { lat, lng }
  }

  move(position: LatLng, rotation?: number): void {
    this.#marker.setLngLat(position)
    if (rotation !== undefined) this.#turn(rotation)
  }

  /** Where it was moved to holds until it is given another position. */
  show(marker: MapMarker): void {
    const before = this.given
    this.given = marker
    const { position, rotation, picture } = marker
    if (position.lat !== before.position.lat || position.lng !== before.position.lng) {
      this.#marker.setLngLat(position)
    }
    if (rotation !== before.rotation) this.#turn(rotation)
    if (picture?.source !== before.picture?.source || picture?.width !== before.picture?.width) {
      this.#draw()
    }
  }

  remove(): void {
    this.#marker.remove()
  }

  drawOn(canvas: CanvasRenderingContext2D): void {
    if (!this.#picture) return
    const { x, y } = this.map.project(this.#marker.getLngLat())
    const { offsetWidth: width, offsetHeight: height } = this.#picture
    const turned = this.#marker.getRotationAlignment() === 'map' ? this.map.getBearing() : 0
    canvas.save()
    canvas.translate(x, y)
    canvas.rotate(((this.#marker.getRotation() - turned) * Math.PI) / 180)
    const top = this.given.anchor === 'center' ? -height / 2 : -height
    canvas.drawImage(this.#picture, -width / 2, top, width, height)
    canvas.restore()
  }

  #turn(rotation?: number) {
    this.#marker.setRotation(rotation ?? 0)
    this.#marker.setRotationAlignment(rotation === undefined ? 'viewport' : 'map')
  }

  async #draw() {
    const drawing = (this.#drawing = drawPicture(this.given.picture))
    const canvas = await drawing
    if (this.#drawing !== drawing) return
    this.#picture = canvas
    this.element.replaceChildren(canvas)
    this.drawn()
  }
}
