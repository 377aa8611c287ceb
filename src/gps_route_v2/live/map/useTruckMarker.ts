import { useEffect, useMemo, useRef, useState } from 'react'
import type { MapController } from '../../../platform/map/mapController'
import type { LatLng, MapMarker } from '../../../platform/map/mapObjects'
import { useHolder } from '../../../toolkit/scope'
import type { CurrentLocation } from '../../api/currentLocation'
import { MapGeometry, SphericalTween } from '../../mapGeometry'
import { positionOf } from '../../positions'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { TrackingMapHelper } from '../../trackingMapHelper'
import { LiveVehicleMapController } from './liveVehicleMapController'

export const TRUCK = 'truckIcon'
const GLIDE_MS = 5000

/**
 * The truck on the live map. `follow` takes it to its latest position and tells whether it moves.
 * The marker glides there by itself: nothing is drawn anew on its way.
 */
export function useTruckMarker(map: MapController | undefined, onTap: () => void) {
  const live = useHolder(LiveVehicleMapController)
  const [start, setStart] = useState(() => placeOf(live.currentLocation))
  const followed = useRef(live.currentLocation)
  const isPlaced = useRef(false)
  const stopGlide = useRef<() => void>(undefined)
  useEffect(() => () => stopGlide.current?.(), [])
  // As a marker of its own it is in sight before the map has drawn anything.
  useEffect(() => {
    if (start.position) map?.moveMarker(TRUCK, start.position, start.rotation)
  }, [map, start])

  const picture = TrackingMapHelper.truckIconForStatus(live.currentLocation.mode)
  const markers = useMemo((): MapMarker[] => {
    const { position, rotation } = start
    if (!position) return []
    const onTruckTap = () => {
      TrackingAnalytics.trackClick('map_view', 'vehicle_select')
      onTap()
    }
    return [{ id: TRUCK, position, rotation, picture, anchor: 'center', z: 1, onTap: onTruckTap }]
  }, [start, picture])

  const follow = () => {
    const place = placeOf(live.currentLocation)
    if (!map || !place.position || live.currentLocation === followed.current) return false
    followed.current = live.currentLocation
    if (isPlaced.current) {
      stopGlide.current?.()
      stopGlide.current = glide(map, place.position)
      return stopGlide.current !== undefined
    }
    isPlaced.current = true
    setStart(place)
    return false
  }
  return { markers, follow }
}

const placeOf = ({ latLngDTO, angle }: CurrentLocation) => ({
  position: positionOf(latLngDTO),
  rotation: angle ?? 90,
})

/** Answers how to stop it, or nothing where the way is too short to be seen. */
function glide(map: MapController, to: LatLng): (() => void) | undefined {
  const from = map.markerPosition(TRUCK)
  if (!from || SphericalTween.interpolate(1, from, to) === from) return undefined
  const rotation = MapGeometry.bearingBetween(to, from, 0) + 180
  const start = performance.now()
  const step = () => {
    const time = Math.min(1, (performance.now() - start) / GLIDE_MS)
    const eased = (1 - Math.cos(time * Math.PI)) / 2
    map.moveMarker(TRUCK, SphericalTween.interpolate(eased, from, to), rotation)
    if (time < 1) frame = requestAnimationFrame(step)
  }
  let frame = requestAnimationFrame(step)
  return () => cancelAnimationFrame(frame)
}
