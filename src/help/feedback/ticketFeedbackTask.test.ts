/*
 * Checks what becomes of answers to the feedback question: which replies of the service end their
 * waiting, with whose session they go out, and what the owner hears when no reply comes.
 * Preferences are a map, the host names whoever the variable owner holds, and each test stubs
 * fetch by itself. The task keeps its state in its module, so the store is emptied and the session
 * joined anew before each test.
 */
import { afterAll, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { connectTestHost } from '../../core/testHost'
import { ToastService } from '../../widgets/toastService'
import { joinSession } from '../helpSession'
import { TicketFeedbackController } from './ticketFeedbackController'
import { TicketFeedbackTask } from './ticketFeedbackTask'

const stored = new Map<string, string>()
// vi.mock is lifted above the imports, so stored may be used only inside these methods, which run
// after it has been set.
vi.mock('../../platform/preferences', () => ({
  Preferences: {
    get: async ({ key }: { key: string }) => ({ value: stored.get(key) ?? null }),
    set: async ({ key, value }: { key: string; value: string }) => void stored.set(key, value),
  },
}))
// No change of the network is ever reported, so waiting answers go out only when a test calls
// start.
vi.mock('../../platform/network', () => ({
  isOnline: async () => true,
  onNetworkChange: () => () => {},
}))

let owner: string
/**
 * The token carries the owner's number, as in "of 98100", so a request shows whose session it was
 * sent with.
 */
const host = connectTestHost(({ method, args }) => {
  if (method === 'operatorInfo') return { number: owner }
  return args.path === 'base.data.getHostUrl' ? 'https://fleet.example' : { token: `of ${owner}` }
})
afterAll(host.close)
beforeEach(async () => {
  stored.clear()
  owner = '98100'
  vi.stubGlobal('document', { documentElement: {} })
  for (const level of ['log', 'debug', 'error'] as const)
    vi.spyOn(console, level).mockImplementation(() => {})
  await joinSession()
})

/**
 * The body says success: false whatever the status, so even a 200 counts as a refusal.
 */
const refusal = (status: number) => () => Response.json({ success: false }, { status })

test.each<[fate: string, answer: () => Response, tickets: string[]]>([
  ['taken', () => Response.json({ success: true, data: { feedbackTxt: 'Thanks' } }), []],
  ['taken with an odd answer', () => Response.json({ success: true, data: {} }), []],
  ['refused', refusal(200), []],
  ['unknown', refusal(404), []],
  ['of a session that has run out', refusal(401), ['7', '8']],
  ['not allowed yet', refusal(403), ['7', '8']],
  ['too many at once', refusal(429), ['7', '8']],
  ['met by a broken service', refusal(503), ['7', '8']],
  ['met by the page of a hotel network', () => new Response('<h1>Log in</h1>'), ['7', '8']],
  ['lost on the way', () => Response.error(), ['7', '8']],
])('of two waiting answers that are %s, so many wait on', async (_, answer, tickets) => {
  const sent: string[] = []
  vi.stubGlobal('fetch', async (request: Request) => {
    // The last 12 characters of the address: "7?review=Yes" fills them exactly, while
    // "8?review=No" has 11 and brings the slash before it.
    sent.push(`${request.url.slice(-12)} ${request.headers.get('token')}`)
    const response = answer()
    // A real fetch rejects when the network fails, it doesn't return an error response.
    if (response.type === 'error') throw new TypeError('Failed to fetch')
    return response
  })
  // Scheduled at the same time on purpose: if the two changes didn't queue, the later would
  // overwrite the earlier and one ticket would be lost.
  await Promise.all([
    TicketFeedbackTask.schedule({ tId: '7', request: 'Yes' }),
    TicketFeedbackTask.schedule({ tId: '8', request: 'No' }),
  ])
  await TicketFeedbackTask.start()
  await vi.waitFor(() => expect(sent).toHaveLength(2))
  expect(sent).toEqual(['7?review=Yes of 98100', '/8?review=No of 98100'])
  // start doesn't wait for the deliveries, and an answer that stays gives no sign, so the store
  // gets a moment to settle.
  await new Promise(resolve => setTimeout(resolve, 20))
  // Once its last answer is gone the owner's entry is removed as well, hence the empty object.
  expect(Object.keys(JSON.parse([...stored.values()][0]!)['98100'] ?? {})).toEqual(tickets)
  // Even a refused answer counts as given, so the question isn't put again.
  expect(TicketFeedbackTask.hasAnswer('7')).toBe(true)
})

test('answers of another owner wait until he is signed in again', async () => {
  const sent: (string | null)[] = []
  vi.stubGlobal('fetch', async ({ headers }: Request) => {
    sent.push(headers.get('token'))
    return Response.json({ success: true })
  })
  await TicketFeedbackTask.schedule({ tId: '7', request: 'Yes' })
  owner = '98200'
  await joinSession()
  await TicketFeedbackTask.schedule({ tId: '8', request: 'No' })
  await TicketFeedbackTask.start()
  await vi.waitFor(() => expect(sent).toEqual(['of 98200']))
  // start forgets the answered tickets and learns only those of the owner now signed in.
  expect(TicketFeedbackTask.hasAnswer('7')).toBe(false)
  owner = '98100'
  await joinSession()
  await TicketFeedbackTask.start()
  await vi.waitFor(() => expect(sent).toEqual(['of 98200', 'of 98100']))
})

test('the owner hears once that the service is silent', async () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  // Never answers; it rejects only when the request's own signal aborts it.
  vi.stubGlobal('fetch', ({ signal }: Request) => {
    return new Promise((_, reject) => signal.addEventListener('abort', reject))
  })
  const told = vi.spyOn(ToastService, 'show').mockReturnValue()
  new TicketFeedbackController().send({ tId: '7', request: 'Yes' })
  await vi.advanceTimersByTimeAsync(40_000)
  expect(told.mock.calls).toEqual([['The service does not answer. Please try again.']])
})
