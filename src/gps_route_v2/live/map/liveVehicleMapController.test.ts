import { expect, test, vi } from 'vitest'
import { GpsHostBridge } from '../../../core/gpsHostBridge'
import { type ApiEnvelope, type ApiResult, RestError } from '../../../core/rest/apiResult'
import { read } from '../../../core/rest/kinds'
import { CurrentLocation } from '../../api/currentLocation'
import { GeofencePage } from '../../api/geofences'
import { ItinerarySummary } from '../../api/itinerary'
import { PathDetail } from '../../api/pathDetail'
import {
  FetchAllGeofencesUseCase,
  FetchCurrentLocationUseCase,
  FetchItineraryUseCase,
  FetchPathDetailUseCase,
} from '../../api/useCases'
import { launchContext } from '../../launchContext'
import { LiveVehicleMapController, type LiveVehicleMapEvent } from './liveVehicleMapController'

const answer = <Data>(data: Data | null): ApiResult<ApiEnvelope<Data>> => ({
  kind: 'ApiSuccess',
  data: { message: null, success: true, data },
})
const failure: ApiResult<never> = {
  kind: 'ApiFailure',
  error: new RestError('connection', 'No connection'),
}
const at = (lat: number | null) => answer(read(CurrentLocation, { latLngDTO: { lat, lng: 77 } }))

/** A controller whose calls are answered well, and the preferences that the host keeps. */
function openMap(preferences: Record<string, string> = {}) {
  Object.assign(launchContext(), { vId: 7 })
  vi.spyOn(GpsHostBridge, 'getHostPreference').mockImplementation(async key => {
    return preferences[key] ?? null
  })
  vi.spyOn(GpsHostBridge, 'setHostPreference').mockImplementation((key, value) => {
    preferences[key] = value
  })
  const calls = {
    location: vi.spyOn(FetchCurrentLocationUseCase, 'call').mockResolvedValue(at(28)),
    itinerary: vi
      .spyOn(FetchItineraryUseCase, 'call')
      .mockResolvedValue(answer(read(ItinerarySummary, { itineraries: [] }))),
    path: vi
      .spyOn(FetchPathDetailUseCase, 'call')
      .mockResolvedValue(answer(read(PathDetail, { followedPolyLine: 'path' }))),
    geofences: vi
      .spyOn(FetchAllGeofencesUseCase, 'call')
      .mockResolvedValue(answer(read(GeofencePage, { geofences: [], totalCount: 60 }))),
  }
  const live = new LiveVehicleMapController()
  const states: string[] = []
  live.subscribe(({ kind }) => states.push(kind))
  /** Sends an event and waits for the state that ends it. */
  const send = async (kind: LiveVehicleMapEvent['kind'], end: string, times = 1) => {
    const before = states.length
    live.add({ kind } as LiveVehicleMapEvent)
    await vi.waitFor(() => {
      expect(states.slice(before).filter(state => state === end)).toHaveLength(times)
    })
  }
  return { live, calls, states, send, preferences }
}

const SHOWN = 'flutter_vd_toggle_geofence_state'
const PROMPTED = 'flutter_vd_active_geofence_count_state'

test.each([
  ['the first load ever', {}, [true, true]],
  ['a later load', { [PROMPTED]: 'true', [SHOWN]: 'true' }, [false, true]],
  ['a later load without a choice', { [PROMPTED]: 'true' }, [false, true]],
  ['a later load with geofences hidden', { [PROMPTED]: 'true', [SHOWN]: 'false' }, [false, false]],
])('%s settles the switch of the geofences', async (_, stored, [prompt, visible]) => {
  const { live, send, preferences } = openMap({ ...stored })
  await send('LoadTodayMapData', 'LiveMapLoaded')
  expect([live.firstGeofencePrompt, live.geofencesVisible]).toEqual([prompt, visible])
  expect(preferences).toEqual({ [PROMPTED]: 'true', [SHOWN]: String(visible) })
})

test('geofences that are too few for a switch are never hidden', async () => {
  const { live, calls, send } = openMap({ [PROMPTED]: 'true', [SHOWN]: 'false' })
  calls.geofences.mockResolvedValue(answer(read(GeofencePage, { geofences: [], totalCount: 49 })))
  await send('LoadTodayMapData', 'LiveMapLoaded')
  expect(live.geofencesVisible).toBe(true)
})

test('a load asks for today from midnight to midnight', async () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 8, 0, 0, 30), toFake: ['Date'] })
  const { calls, send } = openMap()
  await send('LoadTodayMapData', 'LiveMapLoaded')
  vi.useRealTimers()
  expect(calls.path.mock.calls[0]![0]).toEqual({
    vehicleId: 7,
    fromTime: new Date(2026, 4, 8).getTime() / 1000,
    toTime: new Date(2026, 4, 8, 23, 59, 59).getTime() / 1000,
    showGeofenceData: true,
  })
})

test('a map that is watched for long gets the day anew', async () => {
  vi.useFakeTimers({ now: new Date(2026, 4, 8, 23, 58), toFake: ['Date'] })
  const { calls, send } = openMap()
  await send('LoadTodayMapData', 'LiveMapLoaded')
  await send('RefreshCurrentLocation', 'LiveLocationRefreshed')
  expect(calls.path).toHaveBeenCalledTimes(1)
  vi.setSystemTime(new Date(2026, 4, 9, 0, 4))
  await send('RefreshCurrentLocation', 'LiveMapLoaded')
  const dayAsked = () => new Date(calls.path.mock.calls.at(-1)![0].fromTime * 1000).getDate()
  expect(dayAsked()).toBe(9)
  vi.setSystemTime(new Date(2026, 4, 8, 0, 4)) // the clock was wrong
  await send('RefreshCurrentLocation', 'LiveMapLoaded')
  vi.useRealTimers()
  expect(dayAsked()).toBe(8)
  expect(calls.geofences).toHaveBeenCalledTimes(1)
})

test('what failed is missing until a refresh brings it; the rest stands', async () => {
  const { live, calls, send, states, preferences } = openMap()
  calls.path.mockResolvedValueOnce(failure)
  calls.geofences.mockResolvedValueOnce(failure)
  await send('LoadTodayMapData', 'LiveMapLoaded')
  expect(live.currentLocation.latLngDTO?.lat).toBe(28)
  expect([live.isIncomplete, live.pathDetail.followedPolyLine]).toEqual([true, null])
  expect(preferences).toEqual({})

  await send('RefreshCurrentLocation', 'LiveMapLoaded')
  expect([live.isIncomplete, live.pathDetail.followedPolyLine]).toEqual([false, 'path'])
  expect([live.geofences.totalCount, live.geofencesVisible]).toEqual([60, true])
  expect(calls.itinerary).toHaveBeenCalledTimes(1)
  expect(states).toEqual([
    'LiveMapLoading',
    'LiveMapLoaded',
    'LiveLocationRefreshed',
    'LiveMapLoaded',
  ])
})

test('a failed refresh keeps the truck where it is and says so', async () => {
  const { live, calls, send } = openMap()
  await send('LoadTodayMapData', 'LiveMapLoaded')
  calls.location.mockResolvedValueOnce(failure)
  await send('RefreshCurrentLocation', 'LiveLocationRefreshed')
  expect([live.currentLocation.latLngDTO?.lat, live.isIncomplete]).toEqual([28, true])
  calls.location.mockResolvedValueOnce(at(null))
  await send('RefreshCurrentLocation', 'LiveLocationRefreshed')
  expect([live.currentLocation.latLngDTO?.lat, live.isIncomplete]).toEqual([28, false])
})

test('an old position that comes late does not take the truck back', async () => {
  const { live, calls, send } = openMap()
  let arriveLate = (_: ReturnType<typeof at>) => {}
  calls.location.mockReturnValueOnce(new Promise(resolve => (arriveLate = resolve)))
  calls.location.mockResolvedValueOnce(at(29))
  live.add({ kind: 'RefreshCurrentLocation' })
  await send('RefreshCurrentLocation', 'LiveLocationRefreshed')
  arriveLate(at(28))
  await vi.waitFor(() => expect(calls.location).toHaveBeenCalledTimes(2))
  await new Promise(resolve => setTimeout(resolve))
  expect(live.currentLocation.latLngDTO?.lat).toBe(29)
})

test('a saved geofence joins the others, once for each name', async () => {
  const { live } = openMap()
  const shown = { geofenceName: 'Yard', position: { lat: 12, lng: 77 }, radius: 400 }
  live.add({ kind: 'ShowGeofence', ...shown })
  live.add({ kind: 'ShowGeofence', ...shown, radius: 500, typeText: 'Home' })
  await vi.waitFor(() => {
    expect(live.geofences.geofences).toEqual([
      { name: 'Yard', type: 'Home', radius: 500, address: '', centerLocation: [77, 12] },
    ])
  })
})

test('a place that is saved while the day is loaded is in the answers that come', async () => {
  const { live, calls, states, send } = openMap()
  const stop = { mode: 'STOPPAGE', fromLat: 28, fromLng: 77 }
  const day = answer(read(ItinerarySummary, { itineraries: [stop] }))
  const fences = answer(read(GeofencePage, { geofences: [] }))
  calls.itinerary.mockResolvedValue(day)
  calls.geofences.mockResolvedValue(fences)
  const late = <Answer>(answer: Answer) =>
    vi.waitFor(() => {
      expect(states).toContain('GeofenceShown')
      return answer
    })
  calls.itinerary.mockReturnValueOnce(late(day))
  calls.geofences.mockReturnValueOnce(late(fences))
  const loading = send('LoadTodayMapData', 'LiveMapLoaded')
  await vi.waitFor(() => expect(calls.geofences).toHaveBeenCalled())
  const position = { lat: 28, lng: 77 }
  live.add({ kind: 'ShowGeofence', geofenceName: 'Dhaba', position, radius: 500 })
  await loading
  expect(live.geofences.geofences).toMatchObject([{ name: 'Dhaba' }])
  expect(live.itinerary.itineraries).toMatchObject([{ geoFenceResponse: { name: 'Dhaba' } }])
  await send('LoadTodayMapData', 'LiveMapLoaded') // these answers tell that it has gone again
  expect(live.geofences.geofences).toEqual([])
  expect(live.itinerary.itineraries).toMatchObject([{ geoFenceResponse: null }])
})
