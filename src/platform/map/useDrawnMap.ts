import { useEffect, useRef, useState } from 'react'
import type { DrawnMap, MapNotices } from './drawnMap'
import type { MapController } from './mapController'
import { mapLibraryFor } from './mapLibrary'

/** Draws a map into `box` while it doesn't rest. Meanwhile `still` holds a picture of it. */
export function useDrawnMap(controller: MapController, rests: boolean, notices: MapNotices) {
  const box = useRef<HTMLDivElement>(null)
  const still = useRef<HTMLDivElement>(null)
  const [drawn, setDrawn] = useState<DrawnMap>()
  const [isImpossible, setImpossible] = useState(false)

  // biome-ignore lint/correctness/useExhaustiveDependencies: a map is drawn anew only after a rest
  useEffect(() => {
    if (rests) return
    const end = new AbortController()
    let opened: DrawnMap | undefined
    const open = async () => {
      const library = await mapLibraryFor(end.signal)
      if (!library) return
      try {
        opened = new library.DrawnMap(box.current!, controller, notices)
      } catch (error) {
        if (!(error instanceof library.GPUInitializationError)) throw error
        return setImpossible(true)
      }
      opened.onceComplete(() => still.current?.replaceChildren())
      setDrawn(opened)
    }
    void open()
    return () => {
      end.abort()
      if (!opened) return
      still.current?.replaceChildren(opened.picture())
      opened.remove()
      setDrawn(undefined)
    }
  }, [rests])

  return { box, still, drawn, isImpossible }
}
