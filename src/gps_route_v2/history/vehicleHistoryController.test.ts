/*
 * Drives the history controller through its events, with the three service calls replaced by spies
 * and time by fake timers. One helper builds each controller with good answers, and records the
 * kinds of its states in order. The tests then let single answers fail, come late or be empty, and
 * look at the states and at how often a service was called.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type ApiEnvelope, type ApiResult, RestError } from '../../core/rest/apiResult'
import { read } from '../../core/rest/kinds'
import { CurrentLocation } from '../api/currentLocation'
import { ItineraryEntry, ItineraryGeofence, ItinerarySummary } from '../api/itinerary'
import { PathDetail } from '../api/pathDetail'
import {
  FetchCurrentLocationUseCase,
  FetchItineraryUseCase,
  FetchPathDetailUseCase,
} from '../api/useCases'
import { launchContext } from '../launchContext'
import { VehicleHistoryController } from './vehicleHistoryController'

let inForeground: (now: boolean) => void
// Keeps the controller's listener, so that a test can send the app to the background itself. The
// variable is filled only when a controller is constructed.
vi.mock('../../platform/foreground', () => ({
  onForegroundChange: (listener: typeof inForeground) => {
    inForeground = listener
    return () => {}
  },
}))

/**
 * A success whose data may still be null: the service has answered, but has nothing to tell. The
 * controller treats that differently from a failure.
 */
const answer = <Data>(data: Data | null): ApiResult<ApiEnvelope<Data>> => ({
  kind: 'ApiSuccess',
  data: { message: null, success: true, data },
})
const failure: ApiResult<never> = {
  kind: 'ApiFailure',
  error: new RestError('connection', 'No connection'),
}
const at = (lat: number) => answer(read(CurrentLocation, { latLngDTO: { lat, lng: 77 } }))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function openHistory() {
  Object.assign(launchContext(), { vId: 7 })
  const location = vi.spyOn(FetchCurrentLocationUseCase, 'call').mockResolvedValue(at(28))
  const itinerary = vi
    .spyOn(FetchItineraryUseCase, 'call')
    .mockImplementation(async ({ fromTime }) => answer(read(ItinerarySummary, { fromTime })))
  const path = vi
    .spyOn(FetchPathDetailUseCase, 'call')
    .mockResolvedValue(answer(read(PathDetail, { followedPolyLine: 'way' })))
  // Spying again on a method that is already spied on gives the same spy, with its earlier calls.
  // The first test counts calls, so it must begin at zero.
  location.mockClear()
  const history = new VehicleHistoryController()
  const states: string[] = []
  history.subscribe(state => {
    states.push('liveUpdate' in state && state.liveUpdate ? 'live' : state.kind)
  })
  const load = (fromTime: number) => {
    history.add({ kind: 'LoadVehicleHistory', fromTime, toTime: fromTime + 9 })
    // Moving on by 0 ms fires no poll, but lets the chain of awaited answers run to its end.
    return vi.advanceTimersByTimeAsync(0)
  }
  return { history, states, load, location, itinerary, path }
}

test('the truck moves on every ten seconds, and a refresh that fails changes nothing', async () => {
  const { history, states, load, location } = openHistory()
  // Each load asks for the location once, which makes two calls. The second load must not start a
  // second timer, or the counts below would double.
  await load(1)
  await load(2)
  // The third call, at 10 s, fails and leaves latitude 28; the fourth, at 20 s, brings 29.
  location.mockResolvedValueOnce(failure).mockResolvedValue(at(29))
  await vi.advanceTimersByTimeAsync(10_000)
  expect(history.state).toMatchObject({ currentLocation: { latLngDTO: { lat: 28 } } })
  await vi.advanceTimersByTimeAsync(10_000)
  expect(history.state).toMatchObject({
    itinerary: { fromTime: 2 },
    pathDetail: { followedPolyLine: 'way' },
    currentLocation: { latLngDTO: { lat: 29 } },
  })
  expect(states).toEqual([
    ...['HistoryLoading', 'HistoryLoaded'],
    ...['HistoryLoading', 'HistoryLoaded'],
    'live',
  ])

  inForeground(false)
  await vi.advanceTimersByTimeAsync(60_000)
  // Still the four calls from before: in the background the timer ticks, but nothing is asked.
  expect(location).toHaveBeenCalledTimes(4)
  inForeground(true)
  history.add({ kind: 'ResetHistory' })
  await vi.advanceTimersByTimeAsync(10_000)
  // A reset doesn't stop the polling, so a fifth call goes out. Its answer is dropped, as no
  // history is loaded, and the last state stays HistoryInitial.
  expect(location).toHaveBeenCalledTimes(5)
  history.add({ kind: 'StopPolling' })
  await vi.advanceTimersByTimeAsync(60_000)
  expect(location).toHaveBeenCalledTimes(5)
  expect(states.at(-1)).toBe('HistoryInitial')
})

// Counts the itinerary calls: a fresh day isn't asked for again, an old one is. The 301 s are just
// over the 300 s after which days count as old.
test('days that are not over are renewed silently, once they are old', async () => {
  const { history, states, load, itinerary } = openHistory()
  const renew = async (fromTime: number) => {
    history.add({ kind: 'RenewDays', fromTime, toTime: fromTime + 9 })
    await vi.advanceTimersByTimeAsync(0)
    return itinerary.mock.calls.length
  }
  itinerary.mockClear()
  await load(1)
  expect(await renew(1)).toBe(1)
  await vi.advanceTimersByTimeAsync(301_000)
  // A failed renewal leaves the time of asking as it was, so the next attempt goes out at once and
  // makes call three.
  itinerary.mockResolvedValueOnce(failure)
  expect(await renew(1)).toBe(2)
  itinerary.mockResolvedValueOnce(answer<ItinerarySummary>(null))
  expect(await renew(1)).toBe(3)
  // The empty answer did count as a renewal: the days are fresh again and no fourth call is made,
  // while the old itinerary stays.
  expect(await renew(1)).toBe(3)
  expect(history.state).toMatchObject({ itinerary: { fromTime: 1 } })
  itinerary.mockResolvedValueOnce(answer<ItinerarySummary>(null))
  // Another first second means other days, which are asked for however fresh the old ones are. An
  // empty answer now gives an empty itinerary, not that of the day before.
  expect(await renew(2)).toBe(4) // it is past midnight
  expect(history.state).toMatchObject({ itinerary: { fromTime: null } })
  expect(states).not.toContain('HistoryFailed')
  expect(states.filter(state => state === 'HistoryLoading')).toHaveLength(1)
})

// The service's answer names no place for either stop, so a name in the state can only come from
// the saved places.
test('a place saved while the days are loaded or renewed is in the answer', async () => {
  const { history, itinerary } = openHistory()
  const stop = (fromTime: number) => read(ItineraryEntry, { mode: 'STOPPAGE', fromTime })
  const day = () => answer(read(ItinerarySummary, { itineraries: [stop(5), stop(6)] }))
  itinerary.mockResolvedValue(day())
  const places = () =>
    'itinerary' in history.state &&
    history.state.itinerary.itineraries?.map(entry => entry.geoFenceResponse?.name)
  const saveMeanwhile = async (kind: 'LoadVehicleHistory' | 'RenewDays', at: number) => {
    let answerLate!: (late: ReturnType<typeof day>) => void
    // Held open until the place has been saved, which puts the save between question and answer.
    itinerary.mockReturnValueOnce(new Promise(resolve => (answerLate = resolve)))
    history.add({ kind, fromTime: at, toTime: 9 })
    await vi.advanceTimersByTimeAsync(0)
    const geofence = read(ItineraryGeofence, { name: kind })
    history.add({ kind: 'PlaceSaved', entry: stop(at), geofence })
    await vi.advanceTimersByTimeAsync(0)
    answerLate(day())
    await vi.advanceTimersByTimeAsync(0)
  }
  await saveMeanwhile('LoadVehicleHistory', 5)
  expect(places()).toEqual(['LoadVehicleHistory', undefined])
  // Start 6 differs from the loaded 5, so the renewal goes out without waiting for the days to get
  // old.
  await saveMeanwhile('RenewDays', 6) // whose answer tells that the first has gone
  expect(places()).toEqual([undefined, 'RenewDays'])
})

// The first load hangs while the second finishes. Its late answer must neither replace days 2 nor
// emit a second HistoryLoaded.
test('the days chosen last are shown, whichever answer comes first', async () => {
  const { history, states, load, itinerary } = openHistory()
  let answerFirst!: (late: ReturnType<typeof answer<ItinerarySummary>>) => void
  itinerary.mockReturnValueOnce(new Promise(resolve => (answerFirst = resolve)))
  await load(1)
  await load(2)
  answerFirst(answer(read(ItinerarySummary, { fromTime: 1 })))
  await vi.advanceTimersByTimeAsync(0)
  expect(history.state).toMatchObject({ itinerary: { fromTime: 2 } })
  expect(states.filter(state => state === 'HistoryLoaded')).toHaveLength(1)
})

// Null data falls back to an empty path and the load succeeds. A failed call ends the whole load,
// although the itinerary had come.
test('a missing path is an empty one, a refused one is a failure', async () => {
  const { history, load, path } = openHistory()
  path.mockResolvedValueOnce(answer<PathDetail>(null))
  await load(1)
  expect(history.state).toMatchObject({ pathDetail: { followedPolyLine: null } })
  path.mockResolvedValueOnce(failure)
  await load(2)
  expect(history.state.kind).toBe('HistoryFailed')
})
