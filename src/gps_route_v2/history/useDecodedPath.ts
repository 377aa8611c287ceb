import { useEffect, useState } from 'react'
import type { LatLng } from '../../platform/map/mapObjects'
import type { PathDetail } from '../api/pathDetail'
import { decodedWay } from './decodedWay'

/** The positions of a way, soon after it has come. Until then an older one of the same days stays. */
export function useDecodedPath(detail: PathDetail | undefined): readonly LatLng[] | undefined {
  const [path, setPath] = useState<readonly LatLng[]>()
  useEffect(() => {
    if (!detail) return setPath(undefined)
    const end = new AbortController()
    void decodedWay(detail, end.signal).then(way => way && setPath(way.positions))
    return () => end.abort()
  }, [detail])
  return detail && path
}
