import { beforeEach, expect, test, vi } from 'vitest'

const stored = new Map<string, string>()
let leaveOrReturn: (isBack: boolean) => void
vi.mock('../platform/preferences', () => ({
  Preferences: {
    get: async ({ key }: { key: string }) => ({ value: stored.get(key) ?? null }),
    set: async ({ key, value }: { key: string; value: string }) => void stored.set(key, value),
  },
}))
vi.mock('../platform/foreground', () => ({
  onForegroundChange: (listener: typeof leaveOrReturn) => {
    leaveOrReturn = listener
  },
}))

/** As known to a page that has just been loaded. */
async function loadPage() {
  vi.resetModules()
  return (await import('./payments')).Payments
}

const visit = { kind: 'visit', id: 7, orderId: '1', details: 'A', news: 'Booked' } as const
const ticket = { kind: 'ticket', id: '8', orderId: '2', news: 'Paid' } as const
const order = ({ orderId }: { orderId: string }) => ({ orderId })

beforeEach(() => stored.clear())

test('a result is about the latest payment, whoever is signed in and whenever it comes', async () => {
  const before = await loadPage()
  await before.begin(visit, 'Asha')
  await before.begin({ ...visit, id: 9, orderId: '3', details: 'B' }, 'Ravi')
  await before.begin(ticket, 'Asha')
  const payments = await loadPage()
  await payments.hear('visit', false)
  await payments.hear('visit', true) // his bank took longer
  await payments.hear('visit', true)
  expect(await payments.takeNews('Asha')).toEqual([])
  expect(await payments.find(order(visit), 'Asha')).toMatchObject({ state: 'open' })
  expect(await payments.takeNews('Ravi')).toEqual(['Booked'])
  expect(await payments.takeNews('Ravi')).toEqual([])
  const paid = { kind: 'visit', id: 9 } as const
  expect(await payments.takePaid(paid, 'Asha')).toBeUndefined()
  expect(await payments.takePaid(paid, 'Ravi')).toBe('B')
  expect(await payments.takePaid(paid, 'Ravi')).toBeUndefined()
  expect(await payments.find({ orderId: '3' }, 'Ravi')).toMatchObject({ state: 'paid' })
  expect([...stored.values()].join()).not.toMatch(/Asha|Ravi/)
})

test.each([
  ['what the owner paid for', [], 'paid'],
  ['the payment screen itself', [false, true], 'paid'],
  ['the screen that he opened after it', [false, true, false, true], 'lost'],
])('a result of %s counts for his ticket accordingly', async (_, moves, state) => {
  const payments = await loadPage()
  await payments.begin(ticket, 'Asha')
  for (const isBack of moves) leaveOrReturn(isBack)
  await payments.hear('ticket', true)
  expect(await payments.find(order(ticket), 'Asha')).toMatchObject({ state })
})

test('who was told to look how it went has paid all the same once the result comes', async () => {
  const before = await loadPage()
  await before.begin(ticket, 'Asha')
  await before.warn((await before.find(order(ticket), 'Asha'))!)
  const payments = await loadPage()
  expect(await payments.find(order(ticket), 'Asha')).toMatchObject({
    state: 'open',
    isWarned: true,
  })
  await payments.hear('ticket', true)
  expect(await payments.find(order(ticket), 'Asha')).toMatchObject({ state: 'paid' })
})

test('damaged values on the phone count as nothing', async () => {
  const before = await loadPage()
  await before.begin(ticket, 'Asha')
  const [kept] = JSON.parse(stored.get('payments')!).payments
  const damaged = [null, 'x', { ...kept, orderId: '3', owner: undefined }]
  stored.set('payments', JSON.stringify({ payments: [...damaged, kept] }))
  const payments = await loadPage()
  expect(await payments.find({ orderId: '3' }, 'Asha')).toBeUndefined()
  expect(await payments.find(order(ticket), 'Asha')).toMatchObject({ state: 'open' })
  stored.set('payments', '{"payments":7}')
  const anew = await loadPage()
  await anew.begin(visit, 'Asha')
  expect(await anew.find(order(visit), 'Asha')).toMatchObject({ state: 'open' })
})
