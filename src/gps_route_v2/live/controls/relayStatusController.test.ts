import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { read } from '../../../core/rest/kinds'
import { connectTestHost } from '../../../core/testHost'
import { FetchVehicleMenusUseCase } from '../../api/useCases'
import { VehicleMenuSet } from '../../api/vehicleMenus'
import { launchContext } from '../../launchContext'
import { RelayStatusController, type RelayStatusEvent } from './relayStatusController'

const KEY = 'flutter_relay_session_data'
const vNo = 'RJ14GG7306'
let stored: string | null = null

const host = connectTestHost(({ args: { at, ad } }) =>
  at === 'get' && ad.key === KEY ? stored : null,
)
afterAll(() => host.close())

beforeEach(() => {
  stored = null
  Object.assign(launchContext(), { vId: 1002, vNo })
})

const command = (relayWasOff: boolean, secondsLeft: number, of = vNo) => ({
  vNo: of,
  oldRelayStatus: relayWasOff,
  expiryEpocTime: Date.now() + secondsLeft * 1000,
})
const record = (...data: object[]) => JSON.stringify({ data })

function serve(status: string | null) {
  const items = [
    { key: 'RELAY', text: 'Relay', status },
    { key: 'PARKING', text: 'Parking lock', status: 'OFF' },
  ]
  const data = read(VehicleMenuSet, { static_bottom_menu: { items } })
  return vi
    .spyOn(FetchVehicleMenusUseCase, 'call')
    .mockResolvedValue({ kind: 'ApiSuccess', data: { message: null, success: true, data } })
}

/** What the relay's tile tells after an event. */
async function shownAfter(menus: RelayStatusController, event: RelayStatusEvent) {
  const state = new Promise<RelayStatusController['state']>(resolve => menus.subscribe(resolve))
  menus.add(event)
  const next = await state
  if (next.kind !== 'RelayStatusLoaded') return next
  const [relay, parking] = next.menuSet.static_bottom_menu!.items
  expect(parking).toMatchObject({ text: 'Parking lock', status: 'OFF' })
  return [relay!.text, relay!.status]
}

const load = { kind: 'LoadRelayStatus', showLoading: false } as const

test.each([
  ['a command to turn it on', command(true, 120), 'OFF', ['Activating', null]],
  ['a command to turn it off', command(false, 120), 'ON', ['Deactivating', null]],
  ['a command that the truck has followed', command(true, 120), 'ON', ['Relay', 'ON']],
  ['a lost command', command(true, -1), 'OFF', ['Relay', 'OFF']],
  ["another truck's command", command(true, 120, 'KA01AL9043'), 'OFF', ['Relay', 'OFF']],
])('loaded menus know of %s', async (_, pending, status, shown) => {
  serve(status)
  stored = record(pending)
  expect(await shownAfter(new RelayStatusController(), load)).toEqual(shown)
})

test.each([
  [{ relayState: 'activating' }, ['Activating', null]],
  [{ relayState: 'deactivating' }, ['Deactivating', null]],
  [{ relayState: 'activating', revert: true }, ['Relay', 'OFF']],
  [{ relayState: 'deactivating', revert: true }, ['Relay', 'ON']],
  [{ relayState: 'activating', confirmed: true }, ['Relay', 'ON']],
  [{ relayState: 'deactivating', confirmed: false }, ['Relay', 'OFF']],
  [{ relayState: 'activating', confirmed: false }, ['Activating', null]],
  [{ relayState: 'on', revert: true }, ['Relay', 'OFF']],
] as const)('%j changes the tile of a relay that was off to %j', async (change, shown) => {
  serve('OFF')
  const menus = new RelayStatusController()
  await shownAfter(menus, load)
  expect(await shownAfter(menus, { kind: 'RelayStateChanged', ...change })).toEqual(shown)
})

test('a failed reload keeps the menus, an unknown truck is never asked for', async () => {
  const calls = serve('ON')
  const menus = new RelayStatusController()
  await shownAfter(menus, load)
  calls.mockResolvedValueOnce({
    kind: 'ApiSuccess',
    data: { message: null, success: false, data: null },
  })
  const failed = { kind: 'RelayStatusFailed', message: 'Some error occurred!' }
  expect(await shownAfter(menus, load)).toEqual(failed)
  const change = { kind: 'RelayStateChanged', relayState: 'deactivating' } as const
  expect(await shownAfter(menus, change)).toEqual(['Deactivating', null])

  calls.mockClear()
  Object.assign(launchContext(), { vId: null })
  expect(await shownAfter(menus, load)).toEqual(failed)
  expect(calls).not.toHaveBeenCalled()
})
