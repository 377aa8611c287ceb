import { expect, test, vi } from 'vitest'
import { CallFailure, loads } from './requestHolder'

type Reply = { resolve: (answer: string) => void; reject: (error: Error) => void }

/** Calls that wait until the test answers them, by what they ask. */
function service() {
  const calls = new Map<string, Reply>()
  const signals: AbortSignal[] = []
  const call = (query: string, closed?: AbortSignal) => {
    if (closed) signals.push(closed)
    return new Promise<string>((resolve, reject) => calls.set(query, { resolve, reject }))
  }
  return { calls, signals, call }
}

const settled = () => new Promise(resolve => setTimeout(resolve))

test('the answer to the latest question counts, and reading ends with the holder', async () => {
  const { calls, signals, call } = service()
  const reviews = new (class ReviewsController extends loads('Reviews', call) {})()
  const kinds: string[] = []
  reviews.subscribe(state => kinds.push('data' in state ? state.data : state.kind))
  reviews.send('March')
  reviews.send('April')
  await settled()
  calls.get('April')!.resolve('good')
  await settled()
  calls.get('March')!.resolve('late')
  await settled()
  reviews.send('May')
  reviews.reset()
  await settled()
  calls.get('May')!.resolve('forgotten')
  await settled()
  expect(kinds).toEqual([
    ...['ReviewsLoading', 'ReviewsLoading', 'good'],
    ...['ReviewsLoading', 'ReviewsInitial'],
  ])
  reviews.close()
  expect(signals.every(({ aborted }) => aborted)).toBe(true)
})

test('a failed call is told; an error of our own is reported as well', async () => {
  const report = vi.spyOn(globalThis, 'reportError').mockImplementation(() => {})
  const { calls, call } = service()
  const reviews = new (loads('Reviews', call))()
  for (const error of [new CallFailure('offline'), new TypeError('no list')]) {
    reviews.send('March')
    await settled()
    calls.get('March')!.reject(error)
    await settled()
    expect(reviews.state).toEqual({ kind: 'ReviewsFailed', error })
  }
  expect(report.mock.calls).toEqual([[new TypeError('no list')]])
})
