import { afterAll, expect, test } from 'vitest'
import { connectTestHost } from '../../../core/testHost'
import { RELAY_PATIENCE_MS, relaySession } from './relaySession'

let stored: unknown
const host = connectTestHost(({ args: { at, ad } }) => {
  if (stored === 'host fails') throw new Error('No preferences')
  if (at === 'set') stored = ad.value
  return at === 'get' ? stored : null
})
afterAll(() => host.close())

const mine = 'RJ14GG7306'
const command = (vNo: string, secondsLeft: number) => ({
  vNo,
  oldRelayStatus: false,
  expiryEpocTime: Date.now() + secondsLeft * 1000,
})
const live = command('KA01AL9043', 60)
const record = (...data: object[]) => JSON.stringify({ data })

test.each([
  [null, []],
  ['', []],
  [record(command(mine, 9), live), [live]],
])("a command takes the place of the truck's last one: %j", async (before, others) => {
  stored = before
  const sentAt = Date.now()
  await relaySession.remember(mine, true)
  const { data } = JSON.parse(stored as string)
  const expiryEpocTime = expect.any(Number)
  expect(data).toEqual([...others, { vNo: mine, oldRelayStatus: true, expiryEpocTime }])
  expect(data.at(-1).expiryEpocTime - sentAt - RELAY_PATIENCE_MS).toBeLessThan(1000)
})

test.each(['{"data":[', '{"data":[{"vNo":7}]}', 'host fails'])(
  'what can not be read is left alone: %s',
  async before => {
    stored = before
    expect(await relaySession.pendingOf(mine)).toBeUndefined()
    await relaySession.remember(mine, true)
    expect(stored).toBe(before)
  },
)

test('commands count until they expire, and are then forgotten', async () => {
  const own = command(mine, 9)
  const ofWrongClock = command(mine, 86_400)
  stored = record(command('MP09HH3412', -1), own, live, ofWrongClock)
  expect(await relaySession.pendingOf(mine)).toEqual(own)
  expect(stored).toBe(record(own, live))
  expect(await relaySession.pendingOf('MP09HH3412')).toBeUndefined()
  expect(await relaySession.pendingOf(null)).toBeUndefined()
})

test('an empty record is started, an absent one is not', async () => {
  stored = ''
  await relaySession.pendingOf(mine)
  expect(stored).toBe('{"data":[]}')
  stored = null
  await relaySession.pendingOf(mine)
  expect(stored).toBeNull()
})
