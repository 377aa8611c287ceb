import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PlaybackController, type PlaybackEvent } from './playbackController'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

async function play(points: number) {
  const playback = new PlaybackController()
  const send = (event: PlaybackEvent) => {
    playback.add(event)
    return vi.advanceTimersByTimeAsync(0)
  }
  await send({ kind: 'RouteChanged', points })
  return { playback, send, pass: (ms: number) => vi.advanceTimersByTimeAsync(ms) }
}

test('a way plays to its end, where the truck stays, and then from its start', async () => {
  const { playback, send, pass } = await play(3)
  expect(playback.state).toMatchObject({ playing: true, truckAt: 0 })
  await pass(240)
  expect(playback.state).toMatchObject({ position: 1, truckAt: 1 })
  await pass(480)
  expect(playback.state).toMatchObject({ playing: false, position: 0, truckAt: 2 })
  await send({ kind: 'PlayPauseTapped' })
  expect(playback.state).toMatchObject({ playing: true, position: 0, truckAt: 0 })
})

test('a new speed counts from the next step on, and hurried taps start no second truck', async () => {
  const { playback, send, pass } = await play(100)
  await send({ kind: 'SpeedChosen', speed: 8 })
  await pass(239)
  expect(playback.state.position).toBe(0)
  await pass(1 + 3 * 30)
  expect(playback.state.position).toBe(4)
  for (let tap = 0; tap < 4; tap++) await send({ kind: 'PlayPauseTapped' })
  await pass(10 * 30)
  expect(playback.state.position).toBe(14)
})

test('the owner goes to any point: at once while paused, with the next step while it plays', async () => {
  const { playback, send, pass } = await play(100)
  await send({ kind: 'PositionChosen', position: 50 })
  expect(playback.state).toMatchObject({ position: 50, truckAt: 0 })
  await pass(240)
  expect(playback.state).toMatchObject({ position: 51, truckAt: 51 })
  await send({ kind: 'PlayPauseTapped' })
  await send({ kind: 'PositionChosen', position: 20 })
  await pass(1000)
  expect(playback.state).toMatchObject({ playing: false, position: 20, truckAt: 20 })
})

test('a way that the owner takes to its end ends there, once the finger has left, and can begin anew', async () => {
  const { playback, send, pass } = await play(100)
  await send({ kind: 'Held', held: true })
  await send({ kind: 'PositionChosen', position: 99 })
  await pass(10 * 240)
  expect(playback.state).toMatchObject({ playing: true, position: 99, truckAt: 99 })
  await send({ kind: 'PositionChosen', position: 50 })
  await pass(240)
  expect(playback.state).toMatchObject({ position: 50, truckAt: 50 })
  await send({ kind: 'PositionChosen', position: 99 })
  await send({ kind: 'Held', held: false })
  await pass(240)
  expect(playback.state).toMatchObject({ playing: true, position: 99, truckAt: 99 })
  await pass(240)
  expect(playback.state).toMatchObject({ playing: false, position: 0, truckAt: 99 })
  await send({ kind: 'PositionChosen', position: 0 })
  expect(playback.state).toMatchObject({ playing: false, truckAt: 0 })
})

test('time that a slow phone takes to draw counts and skips no point; time that it sleeps does not', async () => {
  const { playback, send, pass } = await play(1000)
  const shown: number[] = []
  playback.subscribe(({ truckAt }) => shown.push(truckAt))
  await send({ kind: 'SpeedChosen', speed: 8 })
  await pass(240)
  let lost = 0
  const now = performance.now.bind(performance)
  vi.spyOn(performance, 'now').mockImplementation(() => now() + lost)
  lost = 90
  await pass(30)
  expect(shown).toEqual([0, 1, 2, 3, 4, 5])
  lost = 600_000
  await pass(30)
  expect(playback.state.position).toBeLessThan(12)
})

test('without a path nothing plays', async () => {
  const { playback, send } = await play(0)
  await send({ kind: 'PlayPauseTapped' })
  expect(playback.state.playing).toBe(false)
})
