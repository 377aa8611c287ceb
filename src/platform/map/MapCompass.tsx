/*
 * Registers a listener with the map's controller that reads the camera and writes straight to the
 * button and needle elements, without React state or a new render. A tap goes the other way,
 * asking the controller to bring bearing and tilt back to 0.
 */
import { useContext, useLayoutEffect, useRef } from 'react'
import { MapContext } from './mapContext'

/** Shows where north is while the map is turned or tilted; a tap turns it back. */
export function MapCompass({ className }: { className: string }) {
  const map = useContext(MapContext)
  const button = useRef<HTMLButtonElement>(null)
  const needle = useRef<SVGSVGElement>(null)
  useLayoutEffect(() => {
    return map.follow(() => {
      const { bearing, tilt } = map.camera
      button.current!.hidden = bearing === 0 && tilt === 0
      // The needle turns against the map: at bearing 90 it gets -90 degrees and its red tip points
      // left. The rightmost function applies first, so the tilt lays back a needle already turned.
      needle.current!.style.transform = `rotateX(${tilt}deg) rotate(${-bearing}deg)`
    })
  }, [map])
  return (
    <button
      ref={button}
      type="button"
      aria-label="Turn the map north"
      className={`floating pointer-events-auto absolute size-40 rounded-full ${className}`}
      onClick={() => map.animateCamera({ bearing: 0, tilt: 0 })}
    >
      <svg ref={needle} viewBox="0 0 40 40" aria-hidden="true">
        <path d="M20 7l5 13H15z" fill="#ea4335" />
        <path d="M20 33l-5-13h10z" fill="#aaaaaa" />
      </svg>
    </button>
  )
}
