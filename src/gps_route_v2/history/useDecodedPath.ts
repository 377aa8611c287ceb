import { useEffect, useState } from 'react'
import type { LatLng } from '../../platform/map/mapObjects'
import { inSteps } from '../../toolkit/inSteps'
import type { PathDetail } from '../api/pathDetail'
import { playbackPathInSteps } from '../api/playbackPath'

/** The positions of a way, soon after it has come. One that is broken has none. */
export function useDecodedPath(detail: PathDetail | undefined): readonly LatLng[] | undefined {
  const [decoded, setDecoded] = useState<{ detail: PathDetail; path: readonly LatLng[] }>()
  useEffect(() => {
    if (!detail) return
    const end = new AbortController()
    const show = (path: readonly LatLng[] = []) =>
      end.signal.aborted || setDecoded({ detail, path })
    inSteps(playbackPathInSteps(detail.followedPolyLine ?? ''), end.signal).then(
      path => show(path?.positions),
      error => {
        reportError(error)
        show()
      },
    )
    return () => end.abort()
  }, [detail])
  return decoded?.detail === detail ? decoded?.path : undefined
}
