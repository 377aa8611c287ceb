/*
 * Checks that positionOf caps latitudes, wraps longitudes and refuses whatever lacks two numbers.
 */
import { expect, test } from 'vitest'
import { positionOf } from './eventPosition'

// The range leaves out its upper end, so 180 becomes -180.
test.each([
  [
    { lat: 26.9, lng: 75 },
    { lat: 26.9, lng: 75 },
  ],
  [
    { lat: 95, lng: 190 },
    { lat: 90, lng: -170 },
  ],
  [
    { lat: -95, lng: 180 },
    { lat: -90, lng: -180 },
  ],
  [
    { lat: 1, lng: -190 },
    { lat: 1, lng: 170 },
  ],
  [{ lat: 26.9 }, undefined],
  [{ lat: '26.9', lng: '75' }, undefined],
  [null, undefined],
])('%o is the place %o', (value, position) => {
  expect(positionOf(value)).toEqual(position)
})
