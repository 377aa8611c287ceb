import {
  type CSSProperties,
  type ReactNode,
  useContext,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
} from 'react'
import { baseStyles, loadStyle } from './baseStyle'
import { watchFingers } from './fingers'
import { MovingMarker } from './MovingMarker'
import { MapAreaContext } from './mapArea'
import { MapContext } from './mapContext'
import type { MapController } from './mapController'
import type { LatLng, MapCamera, MapCircle, MapMarker, MapPolyline } from './mapObjects'
import { piecesOf } from './shapes'
import { useDrawnMap } from './useDrawnMap'

export type MapViewProps = {
  controller: MapController
  /** Hybrid is satellite imagery with labels. */
  type?: 'normal' | 'hybrid'
  /** Shows nothing unless `trafficAvailable` (mapSettings). */
  traffic?: boolean
  gestures?: 'all' | 'no rotation' | 'none'
  /** Pixels over the camera's target that its window takes. */
  roomAbove?: number
  /** Sets by id: only what differs from the last set is changed on the map. */
  markers?: readonly MapMarker[]
  polylines?: readonly MapPolyline[]
  circles?: readonly MapCircle[]
  /** A tap that no marker or circle took. */
  onTap?: (position: LatLng) => void
  /** True when the first finger goes down, false when the last one is lifted or cancelled. */
  onTouch?: (touching: boolean) => void
  onCameraRest?: (camera: MapCamera) => void
  /** `InfoWindow`, `MapCompass` and whatever else lies in the map's free area. */
  children?: ReactNode
}

const nothing: readonly never[] = []

/** Fills the positioned box around it and follows its size. */
export function MapView({
  controller,
  type = 'normal',
  traffic = false,
  gestures = 'all',
  roomAbove = 0,
  markers = nothing,
  polylines = nothing,
  circles = nothing,
  children,
  ...notices
}: MapViewProps) {
  const { covered, rests } = useContext(MapAreaContext)
  const frame = useRef<HTMLDivElement>(null)
  const moving = useMemo(() => markers.filter(({ moves }) => moves), [markers])
  const resting = useMemo(() => markers.filter(({ moves }) => !moves), [markers])

  const tapMoving = useEffectEvent((tap: MouseEvent) => {
    const marker = moving.findLast(({ id, onTap }) => onTap && isOn(tap, frame.current!, id))
    if (!marker) return false
    marker.onTap!(controller.markerPosition(marker.id)!)
    return true
  })
  const onTap = useEffectEvent((position: LatLng) => notices.onTap?.(position))
  const onCameraRest = useEffectEvent(() => notices.onCameraRest?.(controller.camera))
  const onTouch = useEffectEvent((touching: boolean) => {
    frame.current!.toggleAttribute('data-touching', touching)
    notices.onTouch?.(touching)
  })
  const layOut = useEffectEvent(() => {
    const { clientWidth: width, clientHeight: height } = frame.current!
    controller.layOut({ width, height }, covered, roomAbove)
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: it reads the latest of these
  useLayoutEffect(layOut, [controller, covered, roomAbove])
  useLayoutEffect(() => {
    const resized = new ResizeObserver(() => layOut())
    resized.observe(frame.current!)
    return () => resized.disconnect()
  }, [])
  // biome-ignore lint/correctness/useExhaustiveDependencies: the box stays as long as the map
  useEffect(() => watchFingers(box.current!, onTouch), [])

  const { box, still, drawn, isImpossible } = useDrawnMap(controller, rests, {
    tapMoving: tap => tapMoving(tap),
    onTap: position => onTap(position),
    onCameraRest: () => onCameraRest(),
  })
  useEffect(() => void loadStyle(baseStyles[type]).catch(() => {}), [type])
  useLayoutEffect(() => void drawn?.base.show(baseStyles[type]), [drawn, type])
  useLayoutEffect(() => drawn?.base.showTraffic(traffic), [drawn, traffic])
  useLayoutEffect(() => drawn?.allowGestures(gestures), [drawn, gestures])
  useLayoutEffect(() => controller.setMoving(moving), [controller, moving])
  useLayoutEffect(() => drawn?.markers.show(resting), [drawn, resting])
  useLayoutEffect(() => drawn?.polylines.show(polylines.flatMap(piecesOf)), [drawn, polylines])
  useLayoutEffect(() => drawn?.circles.show(circles), [drawn, circles])

  return (
    <MapContext value={controller}>
      <div ref={frame} className="group/map absolute inset-0 overflow-hidden">
        <div ref={still} className="absolute inset-0 *:size-full" />
        <div
          ref={box}
          className="isolate h-full w-full [&_.maplibregl-ctrl-bottom-right]:bottom-(--covered)!"
          style={{ '--covered': `${covered.bottom}px` } as CSSProperties}
        />
        {isImpossible && (
          <p className="medium-14 absolute inset-0 flex items-center justify-center p-24 text-center">
            This phone can't show the map
          </p>
        )}
        {moving.map(marker => (
          <MovingMarker key={marker.id} marker={marker} />
        ))}
        <div className="pointer-events-none absolute" style={covered}>
          {children}
        </div>
      </div>
    </MapContext>
  )
}

function isOn({ clientX: x, clientY: y }: MouseEvent, frame: HTMLElement, marker: string): boolean {
  const image = frame.querySelector(`[data-marker="${CSS.escape(marker)}"]`)!
  const { left, top, right, bottom } = image.getBoundingClientRect()
  return x >= left && x <= right && y >= top && y <= bottom
}
