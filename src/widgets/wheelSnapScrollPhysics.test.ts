import { expect, test } from 'vitest'
import { WheelSnapScrollPhysics } from './wheelSnapScrollPhysics'

test.each([
  { step: 3, offset: 400, velocity: 0, item: 10 },
  { step: 3, offset: 415, velocity: 0, item: 10 },
  { step: 3, offset: 425, velocity: -10, item: 11 },
  { step: 3, offset: 425, velocity: 900, item: 14 },
  { step: 3, offset: 425, velocity: -900, item: 8 },
  { step: 1, offset: 5, velocity: 900, item: 1 },
])('released at $offset with $velocity pixels a second, step $step: item $item', release => {
  const physics = new WheelSnapScrollPhysics(release.step)
  expect(physics.restingItem(release.offset, release.velocity)).toBe(release.item)
})
