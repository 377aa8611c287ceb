/*
 * Checks what `updateBook` sends again when an older update ends after a newer one. The correction
 * from 900 to 9000 is saved, left unanswered or refused; in the first two cases 9000 must go out
 * once more, in the last one 900.
 */
import { expect, test, vi } from 'vitest'
import { Refusal, unanswered } from '../core/rest/apiResult'
import { Owner } from '../core/rest/restClient'
import { updateBook } from './bookChanges'

type Call = { amount: string; end: (failure?: Error) => void }

test.each([
  ['that was saved', undefined, '9000'],
  ['without an answer', unanswered(), '9000'],
  ['that was refused', new Refusal(), '900'],
])('an older update ends after a correction %s', async (_, failure, kept) => {
  const calls: Call[] = []
  const owner = new Owner({ baseUrl: '', headers: {} })
  const save = (amount: string) => {
    const send = () =>
      new Promise<void>((resolve, reject) => {
        calls.push({ amount, end: failure => (failure ? reject(failure) : resolve()) })
      })
    updateBook('entry 7', owner, send).catch(() => {})
  }
  save('900')
  save('9000')
  calls[1]!.end(failure)
  await new Promise(resolve => setTimeout(resolve))
  // No repeat yet, because the first update is still under way.
  expect(calls).toHaveLength(2)
  calls[0]!.end()
  await vi.waitFor(() => expect(calls).toHaveLength(3))
  expect(calls[2]!.amount).toBe(kept)
  calls[2]!.end()
  // Leaves time for a wrong fourth call: a repeat that ends alone must not cause another.
  await new Promise(resolve => setTimeout(resolve))
  expect(calls).toHaveLength(3)
})
