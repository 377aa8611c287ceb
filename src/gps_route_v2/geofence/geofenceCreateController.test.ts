import { expect, test, vi } from 'vitest'
import { RestError } from '../../core/rest/apiResult'
import { CreateGeofenceUseCase } from '../api/useCases'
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
