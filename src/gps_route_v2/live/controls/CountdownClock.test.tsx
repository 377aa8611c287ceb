// @vitest-environment jsdom
import { act } from 'preact/test-utils'
import { createRoot } from 'react-dom/client'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { CountdownClock } from './CountdownClock'

beforeEach(() => {
  // The fake timers replace `Date` too, which the clock reads to find the time left.
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

function start(minutes: number, seconds: number) {
  const box = document.createElement('div')
  const root = createRoot(box)
  const finished = vi.fn()
  const clock = { minutes, seconds, finishedText: 'Time over', onFinished: finished }
  act(() => root.render(<CountdownClock {...clock} />))
  // Moves the date and the ticks on together, then gives the text shown and how often the end was
  // reported.
  const after = (ms: number) => {
    act(() => void vi.advanceTimersByTime(ms))
    return [box.textContent, finished.mock.calls.length]
  }
  return { after, close: () => act(() => root.unmount()) }
}

test('counts down, tells that the time is over, and a second later reports it once', () => {
  const { after } = start(1, 0)
  expect(after(0)).toEqual(['01:00', 0])
  expect(after(1000)).toEqual(['00:59', 0])
  // All 60 seconds are gone: at 0 the text changes, but the report waits for the tick that goes
  // below 0.
  expect(after(59_000)).toEqual(['Time over', 0])
  expect(after(1000)).toEqual(['Time over', 1])
  expect(after(5000)).toEqual(['Time over', 1])
})

test('goes by the clock when the phone slept, and reports nothing once closed', () => {
  const { after, close } = start(125, 0)
  expect(after(0)).toEqual(['125:00', 0])
  // Only the date jumps, no tick fires. The next tick finds 61 seconds gone: 7500 - 61 = 7439,
  // which is 123:59.
  vi.setSystemTime(Date.now() + 60_000)
  expect(after(1000)).toEqual(['123:59', 0])
  close()
  // Past the end of the 125 minutes, so a tick that was still running would report here.
  vi.setSystemTime(Date.now() + 9_000_000)
  expect(after(5000)[1]).toBe(0)
})
