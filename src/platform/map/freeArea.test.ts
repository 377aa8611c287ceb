/*
 * Checks the geometry that keeps pins, trucks and info windows within the part of the map that
 * nothing covers. The cases share one phone and one free area, which spans x 0 to 300 and y 100 to
 * 400, so the expected numbers can be worked out from these edges. Ways are how far a place lies
 * beyond its limit: positive x is too far right, positive y too low.
 */
import { describe, expect, test } from 'vitest'
import {
  aimIn,
  areaBelowWindow,
  areaForPins,
  freeAreaOf,
  paddingAround,
  roomForWindow,
  wayForMarker,
  wayForWindow,
  wayInto,
  windowPlace,
} from './freeArea'

const phone = { width: 360, height: 600 }
/** Under a header, with a column of buttons at its right and a panel below. */
const free = freeAreaOf(phone, { top: 100, right: 60, bottom: 200, left: 0 })

// The aim sinks by half the room: 130 moves it from 250 to 315. Room of 300 would give 400, but it
// stops at 368, 32 above the lower edge.
test.each([
  ['in the middle of the area', 0, { x: 150, y: 250 }],
  ['lower, for the window above it', 130, { x: 150, y: 315 }],
  ['never so low that the truck is covered', 300, { x: 150, y: 368 }],
])('the camera aims %s', (_, roomAbove, aim) => {
  expect(aimIn(free, roomAbove)).toEqual(aim)
  const { left, top, right, bottom } = paddingAround(aim, phone)
  // The middle of what the padding leaves must be the aim itself.
  expect({ x: (left + phone.width - right) / 2, y: (top + phone.height - bottom) / 2 }).toEqual(aim)
})

test('pins and trucks keep their distance from the edges as far as there is room', () => {
  // Against the next case, the larger last argument moves only the left edge, from 32 to 72.
  expect(areaForPins(free, phone, 130)).toEqual({ left: 72, top: 148, right: 268, bottom: 368 })
  expect(areaForPins(free, phone, 10)).toEqual({ left: 32, top: 148, right: 268, bottom: 368 })
})

// A window of 240 from the top edge at 100 ends at 340, which becomes the middle of what is shown:
// 60 remain down to 400, so it starts at 280. With 150 the old middle, 258, is low enough already.
test.each([
  ['as large as without one where there is room', 150, { top: 148, bottom: 368 }],
  ['lower and smaller where it is high', 240, { top: 280, bottom: 400 }],
  ['never smaller than a pin', 500, { top: 352, bottom: 400 }],
])('what has a window is shown %s', (_, windowHeight, shown) => {
  expect(areaBelowWindow(areaForPins(free, phone, 10), free, windowHeight)).toMatchObject(shown)
})

test('what is shown in a very low area is as large as a pin', () => {
  const low = { ...free, bottom: free.top + 60 }
  expect(areaBelowWindow(areaForPins(low, phone, 10), low, 0)).toMatchObject({
    top: 112,
    bottom: 160,
  })
})

// With 100 needed above it, a place must lie at y 200 or lower, so 120 gives -80. Sideways it
// keeps 20 from the edges: 330 has to come back to 280.
test.each([
  ['stays where a place is in sight', { x: 150, y: 300 }, { x: 0, y: 0 }],
  ['makes room above a place', { x: 150, y: 120 }, { x: 0, y: -80 }],
  ['brings a place out from under the buttons', { x: 330, y: 300 }, { x: 50, y: 0 }],
  ['brings a place out from under the panel', { x: -10, y: 500 }, { x: -30, y: 100 }],
])('the map %s', (_, place, way) => {
  expect(wayInto(free, place, 100)).toEqual(way)
})

test('a truck is in sight as a whole, also where its window has no room', () => {
  expect(wayForMarker(free, { x: 150, y: 390 }, 100)).toEqual({ x: 0, y: 22 })
  // Room of 500 would put the truck at 600; the limit of 368 wins, and 300 - 368 is -68.
  expect(wayForMarker(free, { x: 150, y: 300 }, 500)).toEqual({ x: 0, y: -68 })
})

// The buttons cover x up to 100 and y from 350. Going up 72 brings the truck to 318, clear by 32,
// and leaves the place at 228, still below the 200 it needs. With 200 above, the place can't rise
// from 300, so the map goes aside by 42, to x 132. In the last case the place may move only 10, to
// 280.
test.each([
  ['stays where nothing is covered', 100, { x: 150, y: 300 }, { x: 150, y: 360 }, { x: 0, y: 0 }],
  ['shows a whole truck', 100, { x: 150, y: 300 }, { x: 150, y: 390 }, { x: 0, y: 22 }],
  ['goes up with a truck', 100, { x: 90, y: 300 }, { x: 90, y: 390 }, { x: 0, y: 72 }],
  [
    'goes aside where a window is high',
    200,
    { x: 90, y: 300 },
    { x: 90, y: 390 },
    { x: -42, y: 0 },
  ],
  ['keeps the place itself in sight', 200, { x: 270, y: 300 }, { x: 90, y: 390 }, { x: -10, y: 0 }],
])('a map with buttons in its corner %s', (_, above, place, truck, way) => {
  const buttons = { width: 100, height: 50 }
  expect(wayForWindow(free, place, above, buttons, [truck])).toEqual(way)
})

describe('a window', () => {
  const size = { width: 200, height: 80 }
  // Above, the top is 300 - 30 - 80 = 190. For a place at y 150 that would be 40, over the area's
  // edge at 100, so the window goes below, to 180. When it is pushed aside, the pointer still
  // marks the place: 290 - 100 = 190.
  test.each([
    ['stands above its place', 150, 300, { x: 50, y: 190 }, 'above', 100],
    ['moves aside from the buttons', 290, 300, { x: 100, y: 190 }, 'above', 190],
    ['moves aside from the edge', 10, 300, { x: 0, y: 190 }, 'above', 10],
    ['stands below where the header is near', 150, 150, { x: 50, y: 180 }, 'below', 100],
  ])('%s', (_, x, y, at, side, pointer) => {
    expect(windowPlace(free, { x, y }, size, 30)).toEqual({ at, side, pointer, scale: 1 })
  })

  test('is smaller where the area is lower than it', () => {
    const place = windowPlace(free, { x: 150, y: 250 }, { width: 200, height: 600 }, 30)
    // The area is 300 high, hence half size and a drawn width of 100. The pointer counts in
    // unscaled pixels: 50 on the screen is 100 within the window.
    expect(place).toMatchObject({ at: { x: 100, y: 100 }, scale: 0.5, pointer: 100, side: 'over' })
  })

  test('shows over a place that the map could only bring to the edge', () => {
    // Rounding may leave a place a hair outside the edge, which must not hide its window.
    const place = { x: 150, y: free.bottom + 1e-6 }
    expect(windowPlace(free, place, size, 30)).toMatchObject({ side: 'above' })
  })

  test('is nowhere while its place is covered', () => {
    for (const [x, y] of [
      [150, 90],
      [310, 300],
      [150, 410],
    ] as const)
      expect(windowPlace(free, { x, y }, size, 30)).toBeUndefined()
  })

  test('as high as its room fits above the lowest place that the camera aims at', () => {
    // The lowest aim is 368, so 238 remain after the gap of 30; one pixel more would not fit
    // above.
    const height = roomForWindow(free, 30)
    const place = windowPlace(free, aimIn(free, 1000), { width: 200, height }, 30)
    expect(place).toMatchObject({ at: { y: free.top }, side: 'above', scale: 1 })
  })
})
