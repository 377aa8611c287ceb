import { expect, test } from 'vitest'
import { read } from '../../../core/rest/kinds'
import { CurrentLocation } from '../../api/currentLocation'
import { ItineraryEntry } from '../../api/itinerary'
import { geofenceAround, geofencesOf, hasDriven, stoppagesOf, zoomOnto } from './liveMapObjects'

test('stoppages count from the morning on, and one without a position keeps its number', () => {
  const entry = (mode: string, fromLat: number | null) =>
    read(ItineraryEntry, { mode, fromLat, fromLng: 77 })
  const latestFirst = [
    entry('STOPPAGE', 14),
    entry('DRIVING', 13),
    entry('STOPPAGE', null),
    entry('STOPPAGE', 12),
  ]
  expect(stoppagesOf(latestFirst).map(({ number, at }) => [number, at.lat])).toEqual([
    [1, 12],
    [3, 14],
  ])
})

test.each([
  [500, 15.415],
  [1000, 14.415],
  [0, 11],
])('a geofence of %d m is shown at zoom %d', (radius, zoom) => {
  expect(zoomOnto({ at: { lat: 0, lng: 0 }, name: '', type: null, radius })).toBeCloseTo(zoom, 3)
})

test('a geofence without a centre is nowhere', () => {
  const record = { name: 'Yard', type: null, radius: 50, address: '' }
  const fences = geofencesOf([
    { ...record, centerLocation: [] },
    { ...record, centerLocation: [77, 12] },
  ])
  expect(fences.map(({ at }) => at)).toEqual([{ lat: 12, lng: 77 }])

  const truck = { insideGeofence: true, geofenceLat: 12, geofenceName: 'Yard' }
  const around = (more: object, geofencesVisible = true) =>
    geofenceAround({
      currentLocation: read(CurrentLocation, { ...truck, ...more }),
      geofencesVisible,
    })
  expect(around({})).toBeUndefined()
  expect(around({ geofenceLong: 77 })).toMatchObject({ name: 'Yard', radius: 500 })
  expect(around({ geofenceLong: 77 }, false)).toBeUndefined()
})

test('a truck whose position only wavers has not driven', () => {
  const path = [12, 12.0004, 12.0001].map(lat => ({ lat, lng: 77 }))
  expect([hasDriven([]), hasDriven(path)]).toEqual([false, false])
  expect(hasDriven([...path, { lat: 12.01, lng: 77 }])).toBe(true)
})
