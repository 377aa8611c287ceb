import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { PlaybackController, type PlaybackEvent } from './playbackController'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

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

test('without a path nothing plays', async () => {
  const { playback, send } = await play(0)
  await send({ kind: 'PlayPauseTapped' })
  expect(playback.state.playing).toBe(false)
})
