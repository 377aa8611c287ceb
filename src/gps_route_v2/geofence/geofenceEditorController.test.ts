/*
 * Checks how long GeofenceEditorController waits for the address of a picked spot, with a fake
 * clock and lookups that the test answers by hand.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { ReverseGeocodeUseCase } from '../api/useCases'
import { GeofenceEditorController } from './geofenceEditorController'

// Done here so that the real clock returns even when a test fails halfway.
afterEach(() => {
  vi.useRealTimers()
})

test('saving waits a little for the address, also when the map has closed', async () => {
  vi.useFakeTimers()
  // Filled in the order of the lookups: the first entry belongs to latitude 26, the second to 27.
  const answers: ((places: { address: string }[]) => void)[] = []
  vi.spyOn(ReverseGeocodeUseCase, 'call').mockImplementation(async () => {
    const list = await new Promise<any[]>(answer => answers.push(answer))
    const data = { response: null, error: null, list }
    return { kind: 'ApiSuccess', data: { success: true, message: null, data } }
  })
  const editor = new GeofenceEditorController({ address: 'Old market' })
  expect(await editor.addressWithin(3000)).toBe('Old market')

  const pick = async (lat: number) => {
    editor.add({ kind: 'GeofenceLocationPicked', position: { lat, lng: 75.8 } })
    await vi.waitFor(() => expect(editor.state.centre).toMatchObject({ lat }))
  }
  await pick(26)
  const silent = editor.addressWithin(3000)
  await vi.advanceTimersByTimeAsync(3000)
  expect(await silent).toBe('')

  await pick(27)
  const found = editor.addressWithin(3000)
  // Closed while the lookup is still open, which must not cut the wait short.
  editor.close()
  // The answer for the spot picked earlier arrives late and must not pass for the address of the
  // later one.
  answers[0]!([{ address: 'Elsewhere' }])
  answers[1]!([{ address: 'Jaipur' }])
  expect(await found).toBe('Jaipur')
})
