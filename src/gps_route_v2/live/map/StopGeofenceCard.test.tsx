// @vitest-environment jsdom
import { act } from 'preact/test-utils'
import { createRoot } from 'react-dom/client'
import { expect, test, vi } from 'vitest'
import { read } from '../../../core/rest/kinds'
import { ModulePages } from '../../../toolkit/ModulePages'
import { Navigator, NavigatorContext } from '../../../toolkit/navigator'
import { ItineraryEntry } from '../../api/itinerary'
import type { GeofenceMapArgs } from '../../launchContext'
import { StopGeofenceCard, stopDuration } from './StopGeofenceCard'

test('a stoppage becomes a geofence from its card', async () => {
  const entry = read(ItineraryEntry, {
    totalTime: 3725,
    fromLat: 12.5,
    fromLng: 77.5,
    fromLocName: 'SECTOR 5,NOIDA',
    toLocName: 'SECTOR 5,NOIDA',
  })
  const added = vi.fn()
  const open = vi.fn((_name: string, _args: unknown) => ({ view: null }))
  const box = document.body.appendChild(document.createElement('div'))
  await act(async () =>
    createRoot(box).render(
      <NavigatorContext value={new Navigator(() => {})}>
        <ModulePages
          first={{ view: <StopGeofenceCard entry={entry} index={3} onGeofenceAdded={added} /> }}
          routes={open}
        />
      </NavigatorContext>,
    ),
  )
  expect(box.textContent).toContain('1 hr:2 mins')
  expect(box.textContent).toContain('Sector 5, Noida')

  await act(async () => box.querySelector('button')!.click())
  const [name, args] = open.mock.calls[0]! as [string, GeofenceMapArgs]
  expect(name).toBe('android/torvique/vorn2/geofencemapscreen')
  expect(args).toMatchObject({
    mode: 'asEdit',
    requestKind: 'createPost',
    address: 'SECTOR 5,NOIDA',
    radius: 500,
    latitude: 12.5,
    longitude: 77.5,
  })

  const position = { lat: 12.5, lng: 77.5 }
  await act(async () => args.onSaved!({ name: 'Yard 2', position, radius: 750, type: 'Home' }))
  expect(box.textContent).toContain('Home: Yard 2')
  expect(box.textContent).not.toContain('ALERT')
  expect(added).toHaveBeenCalledWith(entry, 3)
  expect(entry.geoFenceResponse).toMatchObject({ name: 'Yard 2', type: 'Home', radius: 750 })
})

test.each([
  [59, '0 mins'],
  [600, '10 mins'],
  [7200, '2 hr:0 mins'],
])('a stoppage of %d s lasts %s', (seconds, text) => expect(stopDuration(seconds)).toBe(text))
