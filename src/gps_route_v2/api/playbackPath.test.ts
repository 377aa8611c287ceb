/*
 * Checks the path decoder against a known string, against steps encoded here, and against broken
 * input.
 */
import { expect, test } from 'vitest'
import { decodePlaybackPath } from './playbackPath'

test('reads positions, times and speeds', () => {
  // The second point is stored as differences: "oA" is 40, "{@" is 30 and "sA" is 42, so latitude
  // 12.9716 becomes 12.972.
  expect(decodePlaybackPath('oodnAgerxM_ownidB?oAoA{@sA')).toEqual({
    positions: [
      { lat: 12.9716, lng: 77.5946 },
      { lat: 12.972, lng: 77.595 },
    ],
    times: [1700000000, 1700000030],
    speeds: [0, 42],
  })
  expect(decodePlaybackPath('')).toEqual({ positions: [], times: [], speeds: [] })
})

test('keeps positions on the globe', () => {
  // 95°, 190° and back to 94°, -190°
  const path = decodePlaybackPath(
    [95e5, 190e5, 0, 42, -1e5, -380e5, 30, -42].map(encodeStep).join(''),
  )
  // Steps add up on the raw values: 95 - 1 = 94 is capped to 90, where adding to the capped value
  // would give 89.
  expect(path.positions).toEqual([
    { lat: 90, lng: -170 },
    { lat: 90, lng: 170 },
  ])
  expect(path.speeds).toEqual([42, 0])
})

// The first lacks a speed, the second stops inside the time, the third holds a space, which lies
// below the allowed characters.
test.each(['oodnAgerxM_ownidB', 'oodnAgerxM_owni', 'ood nA??'])('refuses the broken %s', text => {
  expect(() => decodePlaybackPath(text)).toThrow('broken')
})

/**
 * The inverse of the decoder's step: 42 doubles to 84, which is 2 * 32 + 20, and goes out lowest
 * chunk first as "sA".
 */
function encodeStep(step: number): string {
  const digits = (step < 0 ? -2 * step - 1 : 2 * step).toString(32)
  const chunks = [...digits].reverse().map(digit => Number.parseInt(digit, 32))
  return String.fromCharCode(...chunks.map((chunk, i) => chunk + (i < chunks.length - 1 ? 95 : 63)))
}
