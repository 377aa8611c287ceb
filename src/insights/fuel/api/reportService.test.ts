/*
 * Checks how a section's address and query are made from what the server names. The address must
 * stay on the host whatever the endpoint says, and the query must hold only filled-in values.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { FuelSensorConfig } from '../fuelSensorConfig'
import { sectionAddress, sectionQuery } from './reportService'

const api = (
  endpoint: string | null,
  ...queryParams: { key: string | null; value: string | null }[]
) => ({
  endpoint,
  method: 'GET',
  queryParams,
})
const param = (key: string | null, value: string | null) => ({ key, value })

// The truck's id is module state that the query reads, and `location` is what the address is
// resolved against, so both are set before each test.
beforeEach(() => {
  FuelSensorConfig.vehicleId = '123'
  vi.stubGlobal('location', { href: 'https://app.test/page/' })
})

test.each([
  ['/api/x', 'https://host.test/api/x'],
  ['api/x', 'https://host.test/api/x'],
  [null, 'https://host.test/base'],
  ['//thief.test/x', 'https://host.test//thief.test/x'],
  ['https://thief.test/x', 'https://host.test/https://thief.test/x'],
  ['/x?vehicleId=9', 'https://host.test/x%3FvehicleId=9'],
])('a section at %s is loaded from the host', (endpoint, address) => {
  // The base has a path and a query of its own. The query is dropped in each case, while the path
  // remains only for a null endpoint.
  expect(sectionAddress('https://host.test/base?lang=hi', api(endpoint))).toBe(address)
})

test('only the truck is filled in, and the chosen period wins', () => {
  const params = [
    param('vehicleId', '$vehicleId'),
    param('id', '$vehicleId'),
    param('type', 'fuel'),
    param('fromTime', '5'),
    param(null, 'lost'),
    param('lost', null),
    param('empty', ''),
  ]
  // `id` is missing because the truck is filled in under the key `vehicleId` alone. An empty text
  // is kept, unlike null.
  const filled = { vehicleId: '123', type: 'fuel', fromTime: '5', empty: '' }
  expect(sectionQuery(api('/x', ...params))).toEqual(filled)
  // 10,900 ms are 10.9 seconds, cut to "10", which replaces the server's "5".
  const period = { from: new Date(10_900), to: new Date(20_000) }
  expect(sectionQuery(api('/x', ...params), period)).toEqual({
    ...filled,
    fromTime: '10',
    toTime: '20',
  })
  expect(sectionQuery(null, period)).toEqual({})
})
