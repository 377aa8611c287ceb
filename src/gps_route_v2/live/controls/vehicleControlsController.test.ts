import { beforeEach, expect, type MockInstance, test, vi } from 'vitest'
import type { OBDResponseStatus } from '../../../core/enums'
import { RestError } from '../../../core/rest/apiResult'
import { tellOwner } from '../../../widgets/tellOwner'
import { ToastService } from '../../../widgets/toastService'
import { currentOwner } from '../../api/trackingRepository'
import { ChangeObdFeatureUseCase } from '../../api/useCases'
import { launchContext } from '../../launchContext'
import { TrackingAnalytics } from '../../trackingAnalytics'
import { VehicleControlsController, type VehicleControlsEvent } from './vehicleControlsController'

vi.mock('../../../widgets/tellOwner')
vi.mock('../../../platform/foreground', () => ({ inFront: async () => {} }))

let changeFeature: MockInstance<typeof ChangeObdFeatureUseCase.call>
let controls: VehicleControlsController
const emitted: unknown[] = []

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(launchContext(), { vId: 1002 })
  vi.spyOn(TrackingAnalytics, 'trackClick').mockReturnValue()
  changeFeature = vi.spyOn(ChangeObdFeatureUseCase, 'call').mockResolvedValue('obdDone')
  controls = new VehicleControlsController()
  emitted.length = 0
  controls.subscribe(state => emitted.push(state))
  return () => {
    controls.close()
    vi.useRealTimers()
  }
})

async function add(...events: VehicleControlsEvent[]) {
  for (const event of events) controls.add(event)
  await vi.advanceTimersByTimeAsync(0)
}
const told = (
  statuses: Extract<VehicleControlsEvent, { kind: 'VehicleFeatureUpdate' }>['statuses'],
): VehicleControlsEvent => ({ kind: 'VehicleFeatureUpdate', statuses })
const statuses = () => Object.values(controls.features).map(({ status }) => status)
const turnService = (on: boolean): VehicleControlsEvent => ({ kind: 'ToggleServiceMode', on })
const turnSiren = (on: boolean): VehicleControlsEvent => ({ kind: 'ToggleSiren', on })
const lockAt = (speed: number, on = true): VehicleControlsEvent => ({
  kind: 'ToggleEngineLock',
  on,
  speed,
})

test('a command tells the state before it, and names the opened truck', async () => {
  const days = [1, 2, 3, 7].map(day => day * 86_400)
  await add({ kind: 'VehicleFeatureUpdate', statuses: {}, durations: days })
  await add({ kind: 'PrepareServiceDays' }, { kind: 'SelectServiceDay', index: 2 })
  expect(controls.canSubmit).toBe(false)
  await add({ kind: 'SelectServiceDay', index: 3 }, turnService(true), lockAt(0))
  await add(told({ service: 'on', alarm: 'on' }))
  await add(turnService(false), turnSiren(false))
  expect(changeFeature.mock.calls.map(([request]) => request)).toEqual([
    { vId: 1002, type: 'service', status: 'OFF', duration: 604_800 },
    { vId: 1002, type: 'engine-lock', status: 'OFF' },
    { vId: 1002, type: 'service', status: 'ON', duration: 0 },
    { vId: 1002, type: 'siren', status: 'ON' },
  ])
})

test('menus that come anew change nothing about the days that the owner has chosen', async () => {
  const offer = (...days: number[]): VehicleControlsEvent => ({
    kind: 'VehicleFeatureUpdate',
    statuses: {},
    durations: days.map(day => day * 86_400),
  })
  await add(offer(1, 2, 3), { kind: 'PrepareServiceDays' }, { kind: 'SelectServiceDay', index: 1 })
  await add(offer(1, 7))
  expect(controls.canSubmit).toBe(false)
  await add(offer(2, 7), turnService(true))
  expect(changeFeature.mock.calls[0]![0].duration).toBe(172_800)
})

test('the truck does the opposite of no order: one that it has overtaken is dropped', async () => {
  await add(told({ engine: 'off', alarm: 'on', service: 'on' }))
  await add(lockAt(0, false), turnSiren(true), turnService(true))
  expect(changeFeature).not.toHaveBeenCalled()
  expect(statuses()).toEqual(['off', 'on', 'on'])
})

test('a command is pending until the truck is in its new state', async () => {
  await add(told({ engine: 'off', alarm: 'on', service: 'off' }))
  await add(lockAt(0), turnSiren(false))
  expect(statuses()).toEqual(['activating', 'deactivating', 'off'])
  await add(told({ engine: 'off', alarm: 'off', service: 'off' })) // menus loaded for the siren
  expect(statuses()).toEqual(['activating', 'off', 'off'])
  await add(told({ engine: 'on' }))
  await vi.advanceTimersByTimeAsync(200_000)
  expect(statuses()).toEqual(['on', 'off', 'off'])
})

test('after two minutes a command is lost; a newer one has its own two minutes', async () => {
  await add(turnService(true), lockAt(0))
  await vi.advanceTimersByTimeAsync(100_000)
  await add(turnService(true))
  await vi.advanceTimersByTimeAsync(20_000)
  expect(statuses()).toEqual(['off', 'off', 'activating'])
  expect(emitted.at(-1)).toEqual({ kind: 'VehicleControlsUpdated' })
  await vi.advanceTimersByTimeAsync(100_000)
  expect(statuses()).toEqual(['off', 'off', 'off'])
  await add(told({ engine: 'on' })) // it followed after all
  expect(statuses()).toEqual(['on', 'off', 'off'])
})

test('a command is under way from the tap on, but the engine locks only once it is accepted', async () => {
  let answer = (_: OBDResponseStatus) => {}
  changeFeature.mockImplementation(() => new Promise(resolve => (answer = resolve)))
  await add(lockAt(0))
  expect([controls.features.engine.status, controls.lockState]).toEqual(['activating', 'lock'])
  answer('obdDone')
  await add()
  expect(controls.lockState).toBe('locking')
})

test('a failure is late: the truck has confirmed, or another one is open by now', async () => {
  const toast = vi.spyOn(ToastService, 'show').mockReturnValue()
  let answer = (_: OBDResponseStatus) => {}
  changeFeature.mockImplementation(() => new Promise(resolve => (answer = resolve)))
  for (const failure of ['obdNoInfo', 'error'] as const) {
    const isOn = controls.features.alarm.isOn
    await add(turnSiren(!isOn), told({ alarm: isOn ? 'off' : 'on' }))
    answer(failure)
    await add()
  }
  expect(emitted).not.toContainEqual(expect.objectContaining({ kind: 'ObdCommandNoNetwork' }))
  expect(toast).not.toHaveBeenCalled()

  Object.assign(launchContext(), { vNo: 'RJ14GG7306' })
  let lose = (_: RestError) => {}
  await add(lockAt(0))
  changeFeature.mockImplementation(() => new Promise((_, reject) => (lose = reject)))
  await add(turnSiren(!controls.features.alarm.isOn))
  controls.close()
  Object.assign(launchContext(), { vNo: 'HR55AK4821' })
  answer('error')
  lose(new RestError('unanswered', ''))
  await add()
  const failures = [
    'RJ14GG7306: We’re not able to lock the engine right now.',
    expect.stringMatching(/^RJ14GG7306: You asked to turn ‘ON’ the siren\. .* it may be done/),
  ]
  for (const failure of failures) expect(tellOwner).toHaveBeenCalledWith(currentOwner(), failure)
})

test.each([
  [30, 'locking'],
  [30.5, 'tryToLock'],
])('a lock at %d km/h with a limit of 30 is %s', async (speed, lockState) => {
  await add(lockAt(speed))
  expect(controls.lockState).toBe(lockState)
})

test('what was not accepted changes nothing, and the owner is told', async () => {
  const toast = vi.spyOn(ToastService, 'show').mockReturnValue()
  vi.stubGlobal('reportError', vi.fn())
  changeFeature.mockResolvedValueOnce('obdNoInfo')
  await add(lockAt(0))
  expect(emitted.at(-1)).toEqual({
    kind: 'ObdCommandNoNetwork',
    feature: 'lock_engine',
    order: 'lock the engine',
  })

  changeFeature.mockRejectedValueOnce(new RestError('unanswered', ''))
  await add(lockAt(0))
  expect(toast).toHaveBeenCalledWith(expect.stringContaining('may be done'), 'center')
  changeFeature.mockRejectedValueOnce(new Error('unreadable'))
  await add(lockAt(0))
  expect(toast).toHaveBeenCalledTimes(2)

  Object.assign(launchContext(), { vId: null })
  await add(lockAt(0))
  expect(toast).toHaveBeenCalledTimes(3)
  expect(changeFeature).toHaveBeenCalledTimes(3)
  expect(controls.lockState).toBe('lock')
})
