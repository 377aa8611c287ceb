/*
 * Checks the map geometry on coordinates simple enough to work out by hand.
 */
import { expect, test } from 'vitest'
import { circleOutline, MapGeometry, offsetLatLng, SphericalTween } from './mapGeometry'
import { positionOf } from './positions'

const at = (lat: number, lng: number) => ({ lat, lng })

test.each([
  ['north-east', at(1, 1), at(0, 0), 45],
  ['south-west', at(0, 0), at(1, 1), 225],
  ['north-west', at(1, 0), at(0, 1), 315],
  ['south-east', at(0, 1), at(1, 0), 135],
  ['due east', at(0, 1), at(0, 0), 90],
  ['nowhere', at(1, 1), at(1, 1), 30],
])('a truck that moved %s heads there', (_, to, from, heading) => {
  // The function returns the opposite of the heading, so 180 is added as for a marker. North-east
  // gives 45 + 540 = 585, which wraps to 225, and 225 + 180 wraps to 45.
  expect((MapGeometry.bearingBetween(to, from, 30) + 180) % 360).toBeCloseTo(heading)
})

test('a glide follows the great circle and rests over a few metres', () => {
  const halfway = SphericalTween.interpolate(0.5, at(0, 0), at(0, 90))
  expect([halfway.lat, halfway.lng]).toEqual([expect.closeTo(0), expect.closeTo(45)])
  const near = at(28.6, 77.2)
  // The two points are about a metre apart, under the sine limit of 1e-6, so the very same object
  // comes back.
  expect(SphericalTween.interpolate(0.5, near, at(28.60001, 77.2))).toBe(near)
})

test('offsets count from east towards north, and positions stay on the map', () => {
  expect(offsetLatLng(at(0, 0), 1000, 90).lat).toBeCloseTo(0.008993216, 9)
  // This near the pole, 10 km spans over 5,000 degrees of longitude, so the result must be
  // wrapped.
  expect(offsetLatLng(at(89.999, 179.9), 10_000, 0).lng).toBeLessThan(180)
  expect(circleOutline(at(12, 77), 500)).toHaveLength(360)
  expect(positionOf({ lat: 91, lng: 190 })).toEqual(at(90, -170))
  expect(positionOf({ lat: 12, lng: null })).toBeNull()
})
