import 'maplibre-gl/dist/maplibre-gl.css'
import {
  Map as GlMap,
  GPUInitializationError,
  type MapMouseEvent,
  prewarm,
  setWorkerUrl,
} from 'maplibre-gl'
import workerUrl from 'maplibre-gl/dist/maplibre-gl-worker.mjs?url'
import {
  type CSSProperties,
  createContext,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react'
import { BaseMap, loadStyle } from './baseMap'
import { FeatureSet } from './featureSet'
import { watchFingers } from './fingers'
import { libraryCamera, MapController } from './mapController'
import type { LatLng, MapCamera, MapCircle, MapMarker, MapPolyline } from './mapObjects'
import { mapSettings } from './mapSettings'
import { MarkerLayer } from './markerLayer'
import { overlayStyle } from './overlayStyle'
import { satelliteStyle } from './satelliteStyle'
import { circleFeature, polylineFeature } from './shapes'

setWorkerUrl(workerUrl)

export type MapViewProps = {
  /** Where the map opens; later changes do nothing. */
  initialCamera: Pick<MapCamera, 'target' | 'zoom'>
  /** Hybrid is satellite imagery with labels. */
  type?: 'normal' | 'hybrid'
  /** Shows nothing unless `trafficAvailable` (mapSettings). */
  traffic?: boolean
  gestures?: 'all' | 'no rotation' | 'none'
  /** Pixels at the lower edge that a panel covers. The map's sources stay named above them. */
  coveredBelow?: number
  /** Pixels below the map's middle where the camera's target lies, to leave room above it. */
  targetLowered?: number
  /** Sets by id: only what differs from the last set is changed on the map. */
  markers?: readonly MapMarker[]
  polylines?: readonly MapPolyline[]
  circles?: readonly MapCircle[]
  /** Once, as soon as the map takes camera moves. */
  onCreated?: (controller: MapController) => void
  /** A tap that no marker or circle took. */
  onTap?: (position: LatLng) => void
  /** True when the first finger goes down, false when the last one is lifted or cancelled. */
  onTouch?: (touching: boolean) => void
  onCameraRest?: (camera: MapCamera) => void
  /** `InfoWindow`, `MapCompass` and whatever else lies over the map. */
  children?: ReactNode
}

/** The map that a view over it belongs to. */
export const MapContext = createContext<MapController | undefined>(undefined)

const nothing: readonly never[] = []

/** Fills the positioned box around it and follows its size. */
export function MapView({
  initialCamera,
  type = 'normal',
  traffic = false,
  gestures = 'all',
  coveredBelow = 0,
  targetLowered = 0,
  markers = nothing,
  polylines = nothing,
  circles = nothing,
  children,
  ...notices
}: MapViewProps) {
  const frame = useRef<HTMLDivElement>(null)
  const box = useRef<HTMLDivElement>(null)
  const [parts, setParts] = useState<MapParts>()
  const [isImpossible, setImpossible] = useState(false)

  const open = useEffectEvent(() => {
    const opened = openMap(box.current!, initialCamera, targetLowered)
    const { map, controller } = opened
    map.on('click', event => onTap(opened, event))
    map.on('moveend', () => onCameraRest(controller))
    map.once('idle', () => {
      performance.mark('map drawn')
      prewarm() // keeps the library's worker for the next map: offline it could not load again
    })
    setParts(opened)
    notices.onCreated?.(controller)
    return map
  })
  const onTap = useEffectEvent((shown: MapParts, event: MapMouseEvent) => {
    if (!tapObject(shown, event)) notices.onTap?.({ lat: event.lngLat.lat, lng: event.lngLat.lng })
  })
  const onCameraRest = useEffectEvent((controller: MapController) => {
    notices.onCameraRest?.(controller.camera)
  })
  const onTouch = useEffectEvent((touching: boolean) => {
    frame.current!.toggleAttribute('data-touching', touching)
    notices.onTouch?.(touching)
  })

  useEffect(() => {
    const style = baseStyles[type]
    if (typeof style === 'string') void loadStyle(style)
    let map: GlMap | undefined
    // Takes long on cheap phones, so the screen's calls go out first. Development mode mounts
    // everything twice; one map is enough.
    const opening = setTimeout(() => {
      try {
        map = open()
      } catch (error) {
        if (!(error instanceof GPUInitializationError)) throw error
        setImpossible(true)
      }
    })
    return () => {
      clearTimeout(opening)
      map?.remove()
    }
  }, [])
  useEffect(() => watchFingers(box.current!, onTouch), [])

  useLayoutEffect(() => void parts?.base.show(baseStyles[type]), [parts, type])
  useLayoutEffect(() => parts?.base.showTraffic(traffic), [parts, traffic])
  useLayoutEffect(() => parts && allowGestures(parts.map, gestures), [parts, gestures])
  useLayoutEffect(() => {
    if (parts) parts.controller.coveredBelow = coveredBelow
  }, [parts, coveredBelow])
  useLayoutEffect(() => {
    parts?.markers.show(markers)
    parts?.controller.refollow()
  }, [parts, markers])
  useLayoutEffect(() => parts?.polylines.show(polylines), [parts, polylines])
  useLayoutEffect(() => parts?.circles.show(circles), [parts, circles])

  return (
    <div ref={frame} className="group/map absolute inset-0 overflow-hidden">
      <div
        ref={box}
        className="isolate h-full w-full [&_.maplibregl-ctrl-bottom-right]:bottom-(--covered)!"
        style={{ '--covered': `${coveredBelow}px` } as CSSProperties}
      />
      {isImpossible && (
        <p className="medium-14 absolute inset-0 flex items-center justify-center p-24 text-center">
          This phone can't show the map
        </p>
      )}
      <MapContext value={parts?.controller}>{children}</MapContext>
    </div>
  )
}

const baseStyles = {
  normal: mapSettings.style,
  hybrid: mapSettings.satelliteStyle || satelliteStyle,
}

type MapParts = ReturnType<typeof openMap>

function openMap(
  container: HTMLElement,
  camera: MapViewProps['initialCamera'],
  targetLowered: number,
) {
  const map = new GlMap({
    container,
    style: overlayStyle,
    ...libraryCamera(camera),
    maxZoom: 20,
    fadeDuration: 0,
    attributionControl: { compact: true },
  })
  if (targetLowered) map.setPadding({ top: 2 * targetLowered })
  const markers = new MarkerLayer(map)
  return {
    map,
    markers,
    base: new BaseMap(map),
    circles: new FeatureSet(map, 'overlay-circles', circleFeature),
    polylines: new FeatureSet(map, 'overlay-polylines', polylineFeature),
    controller: new MapController(map, markers),
  }
}

function tapObject({ map, markers, circles }: MapParts, event: MapMouseEvent): boolean {
  const marker = markers.at(event)
  if (marker) {
    marker.onTap!(markers.position(marker.id)!)
    return true
  }
  const circle = map
    .queryRenderedFeatures(event.point, { layers: ['overlay-circles'] })
    .map(({ properties }) => circles.get(properties.id))
    .find(found => found?.onTap)
  circle?.onTap?.()
  return circle !== undefined
}

function allowGestures(map: GlMap, allowed: MapViewProps['gestures']) {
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
