/*
 * Checks how GeofenceCreateController deals with orders whose answers come late or are still
 * awaited. Spies stand in for the use cases and return promises that the tests settle by hand, so
 * the moment of each answer is theirs to choose.
 */
import { expect, test, vi } from 'vitest'
import { CreateGeofenceUseCase, DeleteGeofenceUseCase } from '../api/useCases'
import { GeofenceCreateController } from './geofenceCreateController'

test('a place whose answer comes late is saved after all', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  type Result = Awaited<ReturnType<typeof CreateGeofenceUseCase.call>>
  let answer!: (result: Result) => void
  const late = new Promise<Result>(resolve => (answer = resolve))
  vi.spyOn(CreateGeofenceUseCase, 'call').mockReturnValue(late)
  const geofences = new GeofenceCreateController()
  const place = { lat: 26.9, long: 75.8, name: 'Hub', radius: 500 }
  const order = { name: 'Hub', place: Promise.resolve(place) }
  geofences.add({ kind: 'GeofenceCreateSubmitted', order })
  // Half a minute without an answer is enough for the controller to report a failure, though the
  // call itself is still pending.
  await vi.advanceTimersByTimeAsync(30_000)
  vi.useRealTimers()
  expect(geofences.state).toMatchObject({ kind: 'GeofenceSaveFailed', order })
  expect(geofences.fenceCreated).toBe(false)
  // The first call is answered now, with no new order sent. The state has to move from failed to
  // saved, and fenceCreated with it, since the list screen relies on that flag when the owner
  // leaves.
  answer({ kind: 'ApiSuccess', data: { success: true, message: null, data: {} } })
  await vi.waitFor(() => expect(geofences.state).toEqual({ kind: 'GeofenceSaved', order, place }))
  expect(geofences.fenceCreated).toBe(true)
})

test('a place is deleted once, however often the owner asks for it meanwhile', async () => {
  // Collects one function per call, so a deletion stays under way until the test accepts it.
  const accept: (() => void)[] = []
  const call = vi.spyOn(DeleteGeofenceUseCase, 'call').mockImplementation(async () => {
    await new Promise<void>(answer => accept.push(answer))
    return { kind: 'ApiSuccess', data: { success: true, message: null, data: {} } }
  })
  const geofences = new GeofenceCreateController()
  for (const name of ['Hub', 'Hub', 'Yard'])
    geofences.add({ kind: 'GeofenceDeleteRequested', name })
  // Three requests make two calls: the second 'Hub' is dropped while the first is under way, and
  // 'Yard' doesn't have to wait for it.
  await vi.waitFor(() => expect(call.mock.calls).toEqual([['Hub'], ['Yard']]))
  accept[0]!()
  await vi.waitFor(() => expect(geofences.state).toEqual({ kind: 'GeofenceDeleted', name: 'Hub' }))
})
