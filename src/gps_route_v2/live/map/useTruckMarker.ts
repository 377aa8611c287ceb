import { useEffect, useMemo, useRef, useState } from 'react'
import { type MapController, swinging } from '../../../platform/map/mapController'
import type { LatLng, MapMarker } from '../../../platform/map/mapObjects'
import type { CurrentLocation } from '../../api/currentLocation'
import { MapGeometry, SphericalTween } from '../../mapGeometry'
import { positionOf } from '../../positions'
import { TrackingMapHelper } from '../../trackingMapHelper'

export const TRUCK = 'truckIcon'

/**
 * The truck on a map. `follow` takes it to where it is now, within so many milliseconds, and tells whether
 * it moves. The marker glides there by itself: nothing is drawn anew on its way.
 */
export function useTruckMarker(map: MapController, first: CurrentLocation, onTap: () => void) {
  const [start, setStart] = useState(first)
  const [mode, setMode] = useState(first.mode)
  const followed = useRef(first)
  const stopGlide = useRef<() => void>(undefined)
  useEffect(() => () => stopGlide.current?.(), [])

  // biome-ignore lint/correctness/useExhaustiveDependencies: `onTap` does the same each time
  const markers = useMemo((): MapMarker[] => {
    const position = positionOf(start.latLngDTO)
    if (!position) return []
    const picture = TrackingMapHelper.truckIconForStatus(mode)
    const rotation = start.angle ?? 90
    return [{ id: TRUCK, position, rotation, picture, anchor: 'center', moves: true, onTap }]
  }, [start, mode])

  /** Its heading is that of the way, unless `rotation` names another one. */
  const follow = (location: CurrentLocation, ms: number, rotation?: number): boolean => {
    const to = positionOf(location.latLngDTO)
    if (!to || location === followed.current) return false
    followed.current = location
    setMode(location.mode)
    stopGlide.current?.()
    const from = map.markerPosition(TRUCK)
    stopGlide.current = from && ms > 0 ? glide(map, { from, to, ms, rotation }) : undefined
    if (!from || ms === 0) {
      map.goWith(TRUCK, to, 0)
      map.moveMarker(TRUCK, to) // the camera may look for it before it is drawn anew
      setStart(location)
    }
    return stopGlide.current !== undefined
  }
  return { markers, follow }
}

type Glide = { from: LatLng; to: LatLng; ms: number; rotation?: number }

/** Answers how to stop it, or nothing where the way is too short to be seen. */
function glide(map: MapController, { from, to, ms, rotation }: Glide): (() => void) | undefined {
  if (SphericalTween.interpolate(1, from, to) === from) return undefined
  const heading = rotation ?? MapGeometry.bearingBetween(to, from, 0) + 180
  map.goWith(TRUCK, to, ms)
  const start = performance.now()
  const step = () => {
    const time = Math.min(1, (performance.now() - start) / ms)
    map.moveMarker(TRUCK, SphericalTween.interpolate(swinging(time), from, to), heading)
    if (time < 1) frame = requestAnimationFrame(step)
  }
  let frame = requestAnimationFrame(step)
  return () => cancelAnimationFrame(frame)
}
