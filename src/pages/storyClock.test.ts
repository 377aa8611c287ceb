/*
 * Checks on fake timers that StoryClock can rest and go on, reports the end once, and drops the
 * timer of the story before.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { StoryClock } from './storyClock'

beforeEach(() => void vi.useFakeTimers())

test('a story that rests goes on where it stood, and its time is over once', () => {
  const onOver = vi.fn()
  const clock = new StoryClock(onOver)
  clock.set(30)
  clock.run()
  vi.advanceTimersByTime(12_000)
  clock.rest()
  vi.advanceTimersByTime(60_000)
  // 12 of 30 seconds have run, so 12 / 30 = 0.4 and 18 are left; the minute at rest doesn't count.
  expect([clock.progress, clock.remaining]).toEqual([0.4, 18])

  clock.run()
  vi.advanceTimersByTime(17_999)
  expect(onOver).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  clock.rest()
  // Nothing remains, so no new timer starts.
  clock.run()
  vi.advanceTimersByTime(60_000)
  expect(onOver).toHaveBeenCalledTimes(1)
  expect([clock.progress, clock.remaining]).toEqual([1, 0])
})

test('the clock of the story before never runs out', () => {
  const onOver = vi.fn()
  const clock = new StoryClock(onOver)
  clock.set(5)
  clock.run()
  clock.set(0) // a video of less than a second
  clock.run()
  vi.advanceTimersByTime(60_000)
  expect(onOver).not.toHaveBeenCalled()
  expect(clock.progress).toBe(0)
})
