import { type RefCallback, useCallback, useState } from 'react'

/** Follows the size of the element that gets the ref, in pixels: 0 while there is none. */
export function useSize(): [
  ref: RefCallback<HTMLElement>,
  size: { width: number; height: number },
] {
  const [size, setSize] = useState({ width: 0, height: 0 })
  const ref = useCallback((element: HTMLElement | null) => {
    if (!element) return
    const measure = () => {
      const { offsetWidth: width, offsetHeight: height } = element
      setSize(now => (now.width === width && now.height === height ? now : { width, height }))
    }
    measure() // before it is painted
    const resized = new ResizeObserver(measure)
    resized.observe(element)
    return () => {
      resized.disconnect()
      setSize({ width: 0, height: 0 })
    }
  }, [])
  return [ref, size]
}
