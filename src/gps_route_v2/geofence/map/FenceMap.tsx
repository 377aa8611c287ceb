import { type ReactNode, useContext, useEffect, useMemo } from 'react'
import { MapCompass } from '../../../platform/map/MapCompass'
import { MapView } from '../../../platform/map/MapView'
import { MapAreaContext } from '../../../platform/map/mapArea'
import type { MapController } from '../../../platform/map/mapController'
import type { LatLng } from '../../../platform/map/mapObjects'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import fencePin from '../../assets/images/geo_fence_initinary_icon.svg'
import { circleOutline, MapFitHelper } from '../../mapGeometry'
import { GeofenceEditorController } from '../geofenceEditorController'
import { mapEvents } from '../geofenceEvents'

type FenceMapProps = {
  map: MapController
  type?: 'normal' | 'hybrid'
  /** Whether a tap moves the fence. */
  interactive: boolean
  /** Pixels around the fence. */
  padding: number
  /** Pixels over its pin that `children` may take. */
  windowHeight?: number
  onTap?: () => void
  children?: ReactNode
}

/** The fence that is being edited. The camera follows its place and its size. */
export function FenceMap({
  map,
  type,
  interactive,
  padding,
  windowHeight = 0,
  onTap,
  children,
}: FenceMapProps) {
  const editor = useHolder(GeofenceEditorController)
  const { centre, radius } = useHolderState(editor)
  const fence = useMemo(() => (centre ? fenceObjects(centre, radius) : undefined), [centre, radius])
  const { covered } = useContext(MapAreaContext)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the camera uses what is left free
  useEffect(() => {
    if (fence) MapFitHelper.fitToPoints(map, fence.polylines[0]!.points, padding, windowHeight)
  }, [map, fence, padding, windowHeight, covered])
  return (
    <MapView
      controller={map}
      type={type}
      {...fence}
      onTap={position => {
        if (!interactive) return
        mapEvents.mapTapped()
        editor.add({ kind: 'GeofenceLocationPicked', position })
        onTap?.()
      }}
    >
      {children}
      <MapCompass className="top-4 left-4" />
    </MapView>
  )
}

const picture = { source: fencePin, width: 32 }

const fenceObjects = (centre: LatLng, radius: number) => ({
  markers: [{ id: 'geoFenceMarker', position: centre, picture }],
  circles: [{ id: 'geoFenceCircle', center: centre, radius, fill: 'rgb(0 102 255 / 20%)' }],
  polylines: [
    {
      id: 'geoFencePolyLine',
      points: circleOutline(centre, radius),
      color: '#0066ff',
      width: 2,
      dash: [20, 20] as const,
    },
  ],
})
