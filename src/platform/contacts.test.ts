// @vitest-environment jsdom
import { expect, test, vi } from 'vitest'
import { plugIn } from './phonePlugins.fixture'

const ask = (contacts: string) => () => ({ contacts })
/**
 * Leaves out `name`, so `contactOf` falls back to the empty one that the tests expect.
 */
const phones = (...numbers: object[]) => ({ contact: { contactId: '1', phones: numbers } })

async function pick(permission: string, pickContact: () => unknown) {
  // Must come before the import, because `./contacts` registers its plugin while it loads.
  plugIn({ Contacts: { requestPermissions: ask(permission), pickContact } })
  return (await import('./contacts')).pickContact()
}

// In the first two cases the wanted number stands second, so taking simply the first would fail.
// In the third, the null number is dropped before any choice is made.
test.each([
  [
    'the number marked as his main one',
    [
      { type: 'mobile', number: '1' },
      { type: 'home', number: '+91 98765 43210', isPrimary: true },
    ],
    '+91 98765 43210',
  ],
  [
    'his mobile number',
    [
      { type: 'home', number: '1' },
      { type: 'mobile', number: '2' },
    ],
    '2',
  ],
  [
    'the first that there is',
    [
      { type: 'home', number: null },
      { type: 'work', number: '3' },
    ],
    '3',
  ],
  ['none', [], ''],
])('of a contact with several numbers: %s', async (_, numbers, phone) => {
  expect(await pick('granted', () => phones(...numbers))).toEqual({ name: '', phone })
})

test.each([
  ['denied', 'refused for good'],
  ['prompt-with-rationale', undefined],
])('without permission (%s) no list opens', async (permission, answer) => {
  const pickContact = vi.fn()
  expect(await pick(permission, pickContact)).toBe(answer)
  expect(pickContact).not.toHaveBeenCalled()
})

test('an owner who comes back without a contact picked none, though the phone never says so', async () => {
  vi.useFakeTimers()
  let isPicking = true
  // This list never answers, so only the owner's return can end the race in `pickContact`.
  const picked = pick('granted', () => new Promise(() => {})).finally(() => {
    isPicking = false
  })
  const leaveApp = (hidden: boolean) => {
    // An own property hides the document's built-in one; without `configurable` the second call
    // could not define it again.
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }
  await vi.advanceTimersByTimeAsync(10)
  leaveApp(false) // from the question for the permission
  // Far longer than the 1000 ms for the hand-over, so a wait wrongly begun by the first return
  // would have ended by now.
  await vi.advanceTimersByTimeAsync(5000)
  expect(isPicking).toBe(true)
  leaveApp(true)
  leaveApp(false)
  await vi.runAllTimersAsync()
  expect(await picked).toBeUndefined()
  vi.useRealTimers()
})
