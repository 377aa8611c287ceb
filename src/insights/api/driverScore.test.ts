/*
 * Runs both driver score calls against a stubbed `fetch` and checks the parsed answers as well as
 * the addresses asked for. The client has to be connected before the first call, since the base
 * address comes from there.
 */
import { expect, test, vi } from 'vitest'
import {
  FetchFleetDriverScoresUseCase,
  FetchVehicleDriverScoreUseCase,
  registerSafetyScoreServices,
} from './driverScore'

const week = { fromTime: '02-03-2026', toTime: '08-03-2026' }

test('reads scores that come without the common frame', async () => {
  // One stub serves both endpoints and tells them apart by the address. The second answer has no
  // `success`, which must read as null and not fail the call.
  const service = vi.fn(async (request: Request) =>
    Response.json(
      request.url.includes('all-vehicle')
        ? { success: true, code: 200, data: [{ vehicle_number: 'MH 12', driver_score: 72 }] }
        : { max_speed: '80', driver_score: 72.5 },
    ),
  )
  vi.stubGlobal('fetch', service)
  registerSafetyScoreServices({ baseUrl: 'https://fleet.example', headers: {} })

  expect(await FetchFleetDriverScoresUseCase.call({ ...week, offset: 2 })).toMatchObject({
    kind: 'ApiSuccess',
    data: { success: true, data: [{ vehicle_number: 'MH 12', driver_score: 72, zone: null }] },
  })
  expect(
    await FetchVehicleDriverScoreUseCase.call({ ...week, vehicleNumber: 'MH 12' }),
  ).toMatchObject({ kind: 'ApiSuccess', data: { success: null, max_speed: '80' } })
  // The space in "MH 12" has to arrive as %20 within the path.
  expect(service.mock.calls.map(([{ url }]) => url)).toEqual([
    'https://fleet.example/rest/haulvek/driver-score/all-vehicle?from-time=02-03-2026&to-time=08-03-2026&size=10&offset=2',
    'https://fleet.example/rest/haulvek/driver-score/MH%2012?from-time=02-03-2026&to-time=08-03-2026',
  ])
})
