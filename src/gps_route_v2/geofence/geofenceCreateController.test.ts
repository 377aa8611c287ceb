import { expect, test, vi } from 'vitest'
import { RestError } from '../../core/rest/apiResult'
import { CreateGeofenceUseCase, DeleteGeofenceUseCase } from '../api/useCases'
import { GeofenceCreateController } from './geofenceCreateController'

test('a place whose answer comes late is saved after all', async () => {
  let answer!: (answer: object) => void
  const late = new Promise(resolve => {
    answer = resolve
  })
  const silence = new RestError('unanswered', 'No answer', undefined, late)
  vi.spyOn(CreateGeofenceUseCase, 'call').mockResolvedValue({ kind: 'ApiFailure', error: silence })
  const geofences = new GeofenceCreateController()
  const order = Promise.resolve({ lat: 26.9, long: 75.8, name: 'Hub', radius: 500 })
  geofences.add({ kind: 'GeofenceCreateSubmitted', order })
  await vi.waitFor(() =>
    expect(geofences.state).toEqual({ kind: 'GeofenceSaveFailed', order, error: silence }),
  )
  expect(geofences.fenceCreated).toBe(false)
  answer({ success: true, message: null, data: {} })
  await vi.waitFor(() => expect(geofences.state).toEqual({ kind: 'GeofenceSaved', order }))
  expect(geofences.fenceCreated).toBe(true)
})

test('a place is deleted once, however often the owner asks for it meanwhile', async () => {
  const accept: (() => void)[] = []
  const call = vi.spyOn(DeleteGeofenceUseCase, 'call').mockImplementation(async () => {
    await new Promise<void>(answer => accept.push(answer))
    return { kind: 'ApiSuccess', data: { success: true, message: null, data: {} } }
  })
  const geofences = new GeofenceCreateController()
  for (const name of ['Hub', 'Hub', 'Yard'])
    geofences.add({ kind: 'GeofenceDeleteRequested', name })
  await vi.waitFor(() => expect(call.mock.calls).toEqual([['Hub'], ['Yard']]))
  accept[0]!()
  await vi.waitFor(() => expect(geofences.state).toEqual({ kind: 'GeofenceDeleted', name: 'Hub' }))
})
