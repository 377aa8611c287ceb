// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'

const DEVICE = 'C4:BE:84:3E:AB:BE'
/**
 * The full form of an id, as the device reports it; shortId turns the one with 0000fff6 back into
 * fff6.
 */
const standard = (id: string) => `${id}-0000-1000-8000-00805f9b34fb`

const listeners = new Map<string, (event: unknown) => void>()
const written: string[] = []
let turnedOn = 0
/** What the device tells after a command. */
let news: [event: string, value: unknown][] = []

Object.assign(window, {
  Capacitor: {
    PluginHeaders: [
      {
        name: 'BluetoothLe',
        methods: [
          ...['connect', 'getServices', 'startNotifications', 'write', 'removeListener'].map(
            name => ({ name, rtype: 'promise' }),
          ),
          { name: 'addListener', rtype: 'callback' },
        ],
      },
    ],
    async nativePromise(_: string, method: string, options: { value: string }) {
      if (method === 'getServices') {
        const characteristics = [{ uuid: standard('0000fff6'), properties: { write: true } }]
        return { services: [{ uuid: standard('0000fff0'), characteristics }] }
      }
      if (method === 'startNotifications') turnedOn++
      if (method !== 'write') return
      written.push(options.value)
      for (const [event, value] of news) listeners.get(event)?.(value)
    },
    async nativeCallback(_: string, _method: string, { eventName }: any, listener: any) {
      listeners.set(eventName, listener)
      return eventName
    },
  },
})

/**
 * Imported only now, since the module registers its plugin while it loads, and the bridge on
 * `window` must be there by then.
 */
const { askDevice } = await import('./bluetooth')
const notice = `notification|${DEVICE}|${standard('0000fff0')}|${standard('0000fff6')}`
const order = { serviceId: 'fff0', charId: 'fff6', command: '0a1B' }

test('the first value that is neither empty nor an echo is the reply', async () => {
  // The first is empty and the second is the command in other case, so both are skipped. '01AB'
  // settles the reply in lower case, and '02' comes too late to change it.
  news = ['', '0A1B', '01AB', '02'].map(value => [notice, { value }])
  expect(await askDevice(DEVICE, order, 1000).reply).toBe('01ab')
  expect(written.splice(0)).toEqual(['0a1B'])
})

test('an impatient finger writes again in turn, until there is a reply', async () => {
  turnedOn = 0
  news = []
  const { reply, repeat } = askDevice(DEVICE, order, 1000)
  repeat()
  await vi.waitFor(() => expect(written).toHaveLength(2))
  news = [[notice, { value: '01' }]]
  // askDevice writes once by itself and the first repeat makes two. This third write brings the
  // reply, so the turns after it find the question over and write nothing.
  repeat()
  repeat()
  expect(await reply).toBe('01')
  repeat()
  await new Promise(resolve => setTimeout(resolve))
  expect(written.splice(0)).toHaveLength(3)
  // Repeated writes share one openPlace, which turns the notifications on.
  expect(turnedOn).toBe(1)
})

// Ids are compared in their short, lower-case form, so 'FFF0' and the full id match nothing. A
// command needs at least one whole pair of digits.
test.each([
  ['an unknown service', { ...order, serviceId: 'FFF0' }],
  ['an unknown characteristic', { ...order, charId: standard('0000fff6') }],
  ['half a byte', { ...order, command: '0a1' }],
  ['no command', { ...order, command: '' }],
])('%s fails before anything is written', async (_, order) => {
  await expect(askDevice(DEVICE, order, 1000).reply).rejects.toThrow()
  expect(written).toEqual([])
})

test('a device that goes or stays silent ends the wait', async () => {
  news = [[`disconnected|${DEVICE}`, null]]
  await expect(askDevice(DEVICE, order, 1000).reply).rejects.toThrow('has gone')
  vi.useFakeTimers()
  news = []
  // The expectation is attached before the time moves, or the rejection would come while nothing
  // handles it.
  const silent = expect(askDevice(DEVICE, order, 30_000).reply).rejects.toThrow('does not answer')
  await vi.advanceTimersByTimeAsync(30_000)
  await silent
})
