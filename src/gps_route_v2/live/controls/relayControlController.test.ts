import { beforeEach, expect, test, vi } from 'vitest'
import type { ApiEnvelope, ApiResult } from '../../../core/rest/apiResult'
import { Refusal, RestError } from '../../../core/rest/apiResult'
import { tellOwner } from '../../../widgets/tellOwner'
import { currentOwner } from '../../api/trackingRepository'
import { SetEngineRelayUseCase } from '../../api/useCases'
import { launchContext } from '../../launchContext'
import { RelayControlController, type RelayControlState } from './relayControlController'

type Answer = ApiResult<ApiEnvelope<string>>

const answered = (success: boolean | null): Answer => ({
  kind: 'ApiSuccess',
  data: { success, message: null, data: null },
})
const failed = (error: RestError): Answer => ({ kind: 'ApiFailure', error })
const lost = failed(new RestError('unanswered', 'No answer'))

vi.mock('../../../widgets/tellOwner')

beforeEach(() => {
  vi.useFakeTimers()
  Object.assign(launchContext(), { vId: 1001 })
  return () => {
    vi.useRealTimers()
    Object.assign(launchContext(), { vId: null })
  }
})

test('an accepted command is under way until the truck follows', async () => {
  const { relay, send } = relayThatIsOff()
  await send('activating').answer(answered(true))
  expect([relay.relayStatus, relay.state.kind]).toEqual(['activating', 'RelayCommandDone'])
  await vi.advanceTimersByTimeAsync(180_000)
  expect(relay.relayStatus).toBe('off')
})

const unable = 'Unable to Turn ON Relay'
test.each([
  ['refused', answered(false), 'off', unable],
  ['refused by its status', failed(new Refusal()), 'off', unable],
  ['never sent', failed(new RestError('connection', '')), 'off', unable],
  ['met by a broken service', failed(new RestError('status', '')), 'activating', unable],
  ['answered without a verdict', answered(null), 'activating', 'Relay may be ON'],
  ['lost on its way', lost, 'activating', 'Relay may be ON'],
] as const)('a command that is %s', async (_, answer, status, title) => {
  const { relay, send } = relayThatIsOff()
  await send('activating').answer(answer)
  expect(relay.relayStatus).toBe(status)
  expect(relay.state).toMatchObject({ kind: 'RelayCommandFailed', title })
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
  Object.assign(launchContext(), { vNo: 'RJ14GG7306' })
  const { relay, send } = relayThatIsOff()
  const call = send('activating')
  await vi.advanceTimersByTimeAsync(0)
  relay.close()
  Object.assign(launchContext(), { vNo: 'HR55AK4821' })
  await call.answer(answered(false))
  expect(tellOwner).toHaveBeenCalledWith(currentOwner(), 'RJ14GG7306: Unable to Turn ON Relay')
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
