import type { LatLng } from '../../platform/map/mapObjects'
import { normalised } from '../positions'

const POINTS_AT_ONCE = 1000

export type PlaybackPath = {
  positions: LatLng[]
  /** Epoch seconds, one a position. */
  times: number[]
  /** km/h, one a position. */
  speeds: number[]
}

/** An encoded polyline whose points carry four steps: latitude, longitude, time and speed. */
export function decodePlaybackPath(text: string): PlaybackPath {
  const decoding = playbackPathInSteps(text)
  for (;;) {
    const { done, value } = decoding.next()
    if (done) return value
  }
}

/** The same for `inSteps`: a month has tens of thousands of points. */
export function* playbackPathInSteps(text: string): Generator<void, PlaybackPath> {
  const path: PlaybackPath = { positions: [], times: [], speeds: [] }
  let at = 0
  // The times outgrow 32 bits, and with them the bit operators.
  const nextStep = () => {
    let value = 0
    for (let unit = 1; ; unit *= 32) {
      const chunk = text.charCodeAt(at++) - 63
      if (!(chunk >= 0 && chunk < 64)) throw new RangeError('The encoded path is broken')
      value += (chunk % 32) * unit
      if (chunk < 32) return value % 2 ? -(value + 1) / 2 : value / 2
    }
  }
  let [lat, lng, time, speed] = [0, 0, 0, 0]
  while (at < text.length) {
    lat += nextStep()
    lng += nextStep()
    time += nextStep()
    speed += nextStep()
    path.positions.push(normalised(lat / 1e5, lng / 1e5))
    path.times.push(time)
    path.speeds.push(speed)
    if (path.speeds.length % POINTS_AT_ONCE === 0) yield
  }
  return path
}
