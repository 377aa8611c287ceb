import { type RefObject, useLayoutEffect, useRef, useState } from 'react'

/** The height of a view in pixels, however large the owner's letters are. */
export function useHeight(): [view: RefObject<HTMLDivElement | null>, height: number] {
  const view = useRef<HTMLDivElement>(null)
  const [height, setHeight] = useState(0)
  useLayoutEffect(() => {
    const measure = () => setHeight(view.current!.offsetHeight)
    measure()
    const resized = new ResizeObserver(measure)
    resized.observe(view.current!)
    return () => resized.disconnect()
  }, [])
  return [view, height]
}
