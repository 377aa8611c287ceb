/*
 * Drives `saves` and `soon` with a fake clock and with changes that end when a test says so.
 * `save` parks the two ends of its promise in `calls`, a test resolves or rejects them by name,
 * and `pass` then lets the holder take in the outcome before its state is read.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { Refusal, RestError } from './apiResult'
import { saves, soon } from './changes'

type Reply = { resolve: (answer: string) => void; reject: (error: Error) => void }

/** Changes that wait until the test answers them, by what they save. */
let calls: Map<string, Reply>
const save = (name: string) =>
  new Promise<string>((resolve, reject) => calls.set(name, { resolve, reject }))

beforeEach(() => {
  calls = new Map()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())
/**
 * Even `pass()` with no seconds matters: the async advance lets waiting promise callbacks run,
 * without which a state would be read before the answer reaches it.
 */
const pass = (seconds = 0) => vi.advanceTimersByTimeAsync(seconds * 1000)

test('a save that runs refuses a second one, until it has its answer or a new form begins', async () => {
  const adding = new (saves('AddParty', 'PartyAdded', save))()
  const add = async (name: string) => {
    adding.send(name)
    await pass()
  }
  await add('Ravi')
  await add('Ravi again')
  calls.get('Ravi')!.resolve('1')
  await pass()
  expect(adding.state).toEqual({ kind: 'PartyAdded', data: '1' })
  // Asha's save is still open when the reset comes, so Meena's may start beside it. The late '2'
  // must then not end the loading that now belongs to Meena.
  await add('Asha')
  adding.reset()
  await add('Meena')
  calls.get('Asha')!.resolve('2')
  await pass()
  expect(adding.state).toEqual({ kind: 'AddPartyLoading' })
  expect([...calls.keys()]).toEqual(['Ravi', 'Asha', 'Meena'])
})

const doubt = new RestError('unanswered', 'No answer from the service')
const refusal = new Refusal('Known already')

// At 30 seconds the doubt is told, yet the change is still awaited. A refusal settles it and is
// told as well; a 504 leaves it as open as before, so nothing follows.
test.each<[end: string, finish: (call: Reply) => void, told: unknown[]]>([
  ['is done', ({ resolve }) => resolve('1'), [doubt, '1']],
  ['is refused', ({ reject }) => reject(refusal), [doubt, refusal]],
  ['ends without a word', ({ reject }) => reject(new RestError('status', '504')), [doubt]],
])('a change in doubt that %s', async (_, finish, told) => {
  const heard: unknown[] = []
  const adding = new (saves('AddParty', 'PartyAdded', save, error => heard.push(error)))()
  const states: unknown[] = []
  adding.subscribe(state => {
    if ('error' in state) states.push(state.error)
    if ('data' in state) states.push(state.data)
  })
  adding.send('Ravi')
  await pass(29)
  expect(states).toEqual([])
  await pass(1)
  expect(states).toEqual([doubt])
  finish(calls.get('Ravi')!)
  await pass()
  expect(states).toEqual(told)
  expect(heard).toEqual(told.filter(error => error instanceof RestError))
})

test('who has left hears of a failure, and a form that began anew shows nothing of it', async () => {
  const heard = vi.fn()
  const adding = () => new (saves('AddParty', 'PartyAdded', save, heard))()
  const [left, renewed] = [adding(), adding()]
  left.send('Ravi')
  renewed.send('Asha')
  await pass()
  left.close()
  renewed.reset()
  await pass(30)
  expect(heard.mock.calls).toEqual([[doubt], [doubt]])
  expect(renewed.state).toEqual({ kind: 'AddPartyInitial' })
})

test('a queue waits no longer than the owner', async () => {
  const answer = soon(save('Ravi'))
  // The expectation is attached before the clock moves, or the rejection would come while nobody
  // handles it.
  const failed = expect(answer).rejects.toEqual(doubt)
  await pass(30)
  await failed
})
