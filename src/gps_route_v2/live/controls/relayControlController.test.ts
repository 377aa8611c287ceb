import { beforeEach, expect, test, vi } from 'vitest'
import type { ApiEnvelope, ApiResult } from '../../../core/rest/apiResult'
import { Refusal, RestError } from '../../../core/rest/apiResult'
import { ToastService } from '../../../widgets/toastService'
import { SetEngineRelayUseCase } from '../../api/useCases'
import { launchContext } from '../../launchContext'
import { RelayControlController, type RelayControlState } from './relayControlController'

type Answer = ApiResult<ApiEnvelope<string>>

const answered = (success: boolean | null): Answer => ({
  kind: 'ApiSuccess',
  data: { success, message: null, data: null },
})
const lost: Answer = { kind: 'ApiFailure', error: new RestError('connection', 'No connection') }

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(launchContext(), { vId: 1001 })
  return () => {
    vi.useRealTimers()
    Object.assign(launchContext(), { vId: null })
  }
})

test.each([
  ['accepted', answered(true), 'activating', 'RelayCommandDone'],
  ['refused', answered(false), 'off', 'RelayCommandFailed'],
  ['answered without a verdict', answered(null), 'activating', 'RelayCommandFailed'],
  [
    'refused by its status',
    { kind: 'ApiFailure', error: new Refusal() },
    'off',
    'RelayCommandFailed',
  ],
  ['lost on its way', lost, 'activating', 'RelayCommandFailed'],
] as const)('a command that is %s', async (_, answer, status, state) => {
  const { relay, send } = relayThatIsOff()
  const call = send('activating')
  await call.answer(answer)
  expect([relay.relayStatus, relay.state.kind]).toEqual([status, state])
  await vi.advanceTimersByTimeAsync(180_000)
  expect(relay.relayStatus).toBe('off')
})

test('a command that the truck has overtaken is dropped', async () => {
  const { relay, send, setRelay } = relayThatIsOff()
  send('deactivating')
  await vi.advanceTimersByTimeAsync(0)
  expect(setRelay).not.toHaveBeenCalled()
  expect(relay.relayStatus).toBe('off')
})

test('without a vehicle nothing is sent, and the owner is told', async () => {
  const { relay, send, setRelay } = relayThatIsOff()
  Object.assign(launchContext(), { vId: null })
  send('activating')
  await vi.advanceTimersByTimeAsync(0)
  expect(setRelay).not.toHaveBeenCalled()
  expect(relay.relayStatus).toBe('off')
  expect(relay.state).toMatchObject({ title: 'Unable to Turn ON Relay' })
})

test('an answer that comes after the truck’s own word, or after a newer command, changes nothing', async () => {
  const { relay, send, setRelay } = relayThatIsOff()
  const first = send('activating')
  await vi.advanceTimersByTimeAsync(10_000)
  relay.add({ kind: 'MarkRelayOn' })
  await vi.advanceTimersByTimeAsync(0)
  expect(relay.relayStatus).toBe('on')

  const second = send('deactivating')
  await vi.advanceTimersByTimeAsync(0)
  const seen: RelayControlState[] = []
  relay.subscribe(state => seen.push(state))
  await first.answer(lost)
  expect([relay.relayStatus, seen]).toEqual(['deactivating', []])
  await second.answer(answered(true))
  await vi.advanceTimersByTimeAsync(175_000) // the first command's time is long over
  expect(relay.relayStatus).toBe('deactivating')
  await vi.advanceTimersByTimeAsync(5000)
  expect(relay.relayStatus).toBe('on')
  expect(setRelay.mock.calls.map(([command]) => command)).toEqual([
    { vId: 1001, relayStatus: 'stopVehicle' },
    { vId: 1001, relayStatus: 'startVehicle' },
  ])
})

test('a failure that comes when another truck is open names its own', async () => {
  const toast = vi.spyOn(ToastService, 'show').mockReturnValue()
  Object.assign(launchContext(), { vNo: 'RJ14GG7306' })
  const { relay, send } = relayThatIsOff()
  const call = send('activating')
  await vi.advanceTimersByTimeAsync(0)
  relay.close()
  Object.assign(launchContext(), { vNo: 'HR55AK4821' })
  await call.answer(lost)
  expect(toast).toHaveBeenCalledWith('RJ14GG7306: Unable to Turn ON Relay')
})

function relayThatIsOff() {
  const answers: ((answer: Answer) => void)[] = []
  const setRelay = vi
    .spyOn(SetEngineRelayUseCase, 'call')
    .mockImplementation(() => new Promise(answer => answers.push(answer)))
  const relay = new RelayControlController()
  relay.add({ kind: 'RelayTileRead', status: 'off' })
  const send = (status: 'activating' | 'deactivating') => {
    const number = setRelay.mock.calls.length
    relay.add({ kind: 'SendRelayCommand', status })
    return {
      async answer(answer: Answer) {
        await vi.advanceTimersByTimeAsync(0)
        answers[number]!(answer)
        await vi.advanceTimersByTimeAsync(0)
      },
    }
  }
  return { relay, send, setRelay }
}
