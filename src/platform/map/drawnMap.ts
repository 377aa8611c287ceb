import 'maplibre-gl/dist/maplibre-gl.css'
import { Map as GlMap, type MapMouseEvent, prewarm, setWorkerUrl } from 'maplibre-gl'
import workerUrl from 'maplibre-gl/dist/maplibre-gl-worker.mjs?url'
import { openOutside } from '../links'
import { BaseMap } from './baseMap'
import { FeatureSet } from './featureSet'
import type { MapController } from './mapController'
import type { LatLng } from './mapObjects'
import { copyOf } from './mapPicture'
import { MarkerLayer } from './markerLayer'
import { overlayStyle } from './overlayStyle'
import { circleFeature, polylineFeature } from './shapes'

export { GPUInitializationError } from 'maplibre-gl'

setWorkerUrl(workerUrl)

/** The makers of the map are named so long. After that a tap on the button tells them. */
const ATTRIBUTION_MS = 6000
/** So soon after a tap, another one at the same spot is meant for the same place. */
const SECOND_TAP_MS = 1000
const FINGERTIP = 32

export type MapNotices = {
  /** Tells whether a marker of the view takes it. */
  tapMoving: (tap: MouseEvent) => boolean
  onTap: (position: LatLng) => void
  onCameraRest: () => void
}

/** The map as the library draws it. Its script is large and loads with the first map. */
export class DrawnMap {
  readonly markers: MarkerLayer
  readonly circles
  readonly polylines
  readonly base: BaseMap
  #map: GlMap
  #detach: () => void
  #lastTap?: MapMouseEvent

  constructor(container: HTMLElement, controller: MapController, notices: MapNotices) {
    const map = new GlMap({
      container,
      style: overlayStyle,
      maxZoom: 20,
      fadeDuration: 0,
      attributionControl: { compact: true },
    })
    this.#map = map
    this.#detach = controller.attach(map)
    this.base = new BaseMap(map)
    this.circles = new FeatureSet(map, 'overlay-circles', circleFeature)
    this.polylines = new FeatureSet(map, 'overlay-polylines', polylineFeature)
    this.markers = new MarkerLayer(map)
    map.on('click', event => {
      if (this.#isSecondTap(event)) return
      this.#lastTap = event
      if (notices.tapMoving(event.originalEvent) || this.#tapObject(event)) return
      notices.onTap({ lat: event.lngLat.lat, lng: event.lngLat.lng })
    })
    // A movement that another one continues does not end.
    let resting: ReturnType<typeof setTimeout>
    map.on('movestart', () => clearTimeout(resting))
    map.on('moveend', () => {
      clearTimeout(resting)
      resting = setTimeout(notices.onCameraRest)
    })
    container.addEventListener('click', openCredit)
    setTimeout(() => foldAttribution(container), ATTRIBUTION_MS)
    map.once('idle', () => {
      performance.mark('map drawn')
      prewarm() // keeps the library's worker for the next map: offline it could not load again
    })
  }

  /** Runs once, as soon as nothing is missing. */
  onceComplete(listener: () => void): void {
    this.#map.once('idle', listener)
  }

  allowGestures(allowed: 'all' | 'no rotation' | 'none'): void {
    const map = this.#map
    const any = allowed === 'none' ? 'disable' : 'enable'
    map.dragPan[any]()
    map.scrollZoom[any]()
    map.doubleClickZoom[any]()
    map.touchZoomRotate[any]()
    map.touchPitch[any]()
    map.keyboard[any]()
    const turning = allowed === 'all' ? 'enable' : 'disable'
    map.dragRotate[turning]()
    map.touchZoomRotate[`${turning}Rotation`]()
    map.keyboard[`${turning}Rotation`]()
  }

  picture(): HTMLCanvasElement {
    return copyOf(this.#map)
  }

  remove(): void {
    this.#detach()
    this.#map.remove()
  }

  /** Whether the map has glided on under a finger that taps again, mostly in answer to its first tap. */
  #isSecondTap({ point, originalEvent }: MapMouseEvent): boolean {
    const first = this.#lastTap
    if (!first || originalEvent.timeStamp > first.originalEvent.timeStamp + SECOND_TAP_MS)
      return false
    const hasGlided = this.#map.project(first.lngLat).dist(first.point) > 1
    return hasGlided && point.dist(first.point) < FINGERTIP
  }

  #tapObject(event: MapMouseEvent): boolean {
    const marker = this.markers.at(event)
    if (marker) {
      marker.onTap!(marker.position)
      return true
    }
    const circle = this.#map
      .queryRenderedFeatures(event.point, { layers: ['overlay-circles'] })
      .map(({ properties }) => this.circles.get(properties.id))
      .find(found => found?.onTap)
    circle?.onTap?.()
    return circle !== undefined
  }
}

/** The makers' pages would replace the app's. */
function openCredit(tap: MouseEvent): void {
  const link = (tap.target as Element).closest('a')
  if (!link) return
  tap.preventDefault()
  void openOutside(link.href)
}

function foldAttribution(map: HTMLElement): void {
  map.querySelector('.maplibregl-compact-show')?.classList.remove('maplibregl-compact-show')
}
