/*
 * Runs `RestClient` against an HTTP server on this machine, so that addresses, headers and
 * statuses are checked as they arrive. The server notes each request in `requests` and replies
 * with whatever `answer` gives at that moment, which a test may swap between two calls. Calls
 * through `trucks` turn a failed call into an `ApiFailure`, whereas `client.send` rejects. Client
 * and server are shared by the tests; the setup before each one empties the notes and connects
 * anew with the token 'first'.
 */
import { once } from 'node:events'
import type { AddressInfo } from 'node:net'
import { serve } from '@hono/node-server'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import * as z from 'zod/mini'
import { NativeAppChannel } from '../hostRequest'
import { nameOwner } from '../owners'
import { dataOf, Refusal, RestError } from './apiResult'
import { bare, envelope, get, listData, path, post } from './endpoints'
import { text, untyped, whole } from './kinds'
import { combineBaseUrl, RestClient, repositoryOf } from './restClient'
import { RestLogInterceptor } from './restLog'

let answer: () => Response | Promise<Response>
const requests: Request[] = []
/**
 * Port 0 lets the system pick a free one, so the address can be read only once the server listens.
 */
const server = serve({
  port: 0,
  fetch(request) {
    requests.push(request)
    return answer()
  },
})
await once(server, 'listening')
const baseUrl = `http://localhost:${(server.address() as AddressInfo).port}`
afterAll(() => void server.close())

const Truck = z.object({ vNo: text, vId: whole })
const client = new RestClient()
const trucks = repositoryOf(client, {
  fetchTruck: (id: string) => get(path`/trucks/${id}`, envelope(Truck), { query: { page: null } }),
  fetchTrucks: () => get('/trucks', envelope(listData(Truck))),
  fetchBareTruck: (page: number) => get('/bare', bare(Truck), { query: { page } }),
  saveTruck: () => post('/trucks', envelope(Truck)),
})

beforeEach(() => {
  // Emptied in place, because the server's handler keeps pushing to this same array.
  requests.length = 0
  answer = () => Response.json({ success: true, data: null })
  client.connect({ baseUrl, headers: { token: 'first' } })
})

// The encoded "/" and "?" keep 'a/b ?' within one segment of the path. The 503 brings no second
// attempt: two calls make two requests.
test('sends over the latest connection, once', async () => {
  await trucks.fetchTruck('a/b ?')
  client.connect({ baseUrl: `${baseUrl}/next/`, headers: { token: 'second', lang: 'hi' } })
  answer = () => new Response(null, { status: 503 })
  await trucks.fetchTruck('7')
  expect(
    requests.map(({ url, headers }) => [url, headers.get('token'), headers.get('lang')]),
  ).toEqual([
    [`${baseUrl}/trucks/a%2Fb%20%3F`, 'first', null],
    [`${baseUrl}/next/trucks/7`, 'second', 'hi'],
  ])
})

// Header values are limited to single-byte characters, so the city's name would make setting it
// throw. The call still goes out, with its token.
test('a header that no request can carry is left out and reported', async () => {
  const report = vi.fn()
  vi.stubGlobal('reportError', report)
  client.connect({ baseUrl, headers: { token: 'first', city: 'जयपुर' } })
  await trucks.fetchTruck('7')
  vi.unstubAllGlobals()
  expect(requests.map(({ headers }) => headers.get('token'))).toEqual(['first'])
  expect(report).toHaveBeenCalledTimes(1)
})

test.each([
  [
    'a record',
    { success: true, data: { vNo: 'MH 12', vId: 7, more: 1 } },
    { vNo: 'MH 12', vId: 7 },
  ],
  ['a record without its keys', { data: { vId: null } }, { vNo: null, vId: null }],
  ['no data', {}, null],
])('reads %s', async (_, body, data) => {
  answer = () => Response.json(body)
  expect(await trucks.fetchTruck('7')).toMatchObject({ kind: 'ApiSuccess', data: { data } })
})

test('never takes an answer from a cache: a GET may switch an engine', async () => {
  const fetched = vi.spyOn(globalThis, 'fetch')
  await trucks.fetchTruck('7')
  expect((fetched.mock.calls[0]![0] as Request).cache).toBe('no-store')
})

// Resolving '/pages/fuel' by the usual URL rules would drop '/rest/palvex'. Here a path is always
// appended to the base, with or without its own slash.
test.each([
  ['/rest/palvex/', 'pages/fuel'],
  ['/rest/palvex/', '/pages/fuel'],
  ['/rest/palvex', 'pages/fuel'],
])('puts one "/" between %s and %s', async (base, below) => {
  client.connect({ baseUrl: baseUrl + base, headers: {} })
  await client.send(get(below, untyped))
  expect(requests.map(({ url }) => url)).toEqual([`${baseUrl}/rest/palvex/pages/fuel`])
})

// `owner` is taken while 'first' is connected, so his call keeps that token although 'other' is
// connected by then; the call without an owner uses 'other'. Once both 'first' and 'renewed' are
// named with the same number, his work moves on to 'renewed'.
test('what an owner has begun goes on for him, over the newest connection that he has', async () => {
  const { owner } = client
  client.connect({ baseUrl, headers: { token: 'other' } })
  await trucks.fetchTruck('7', { owner })
  await trucks.fetchTruck('8')
  client.connect({ baseUrl, headers: { token: 'renewed' } })
  nameOwner('first', '98100') // the host may say so only now
  nameOwner('renewed', '98100')
  await trucks.fetchTruck('7', { owner })
  expect(requests.map(({ headers }) => headers.get('token'))).toEqual(['first', 'other', 'renewed'])
})

// The incomplete connection has no token, so the first call goes out without one. After it, the
// two parallel calls both carry 'second' from `askAgain`. The earlier owner has no number that
// would link him to 'second', so his call still goes out with 'first'.
test('an owner whom nobody names keeps his token, and a call waits for what the host had left open', async () => {
  const { owner } = client
  const askAgain = async () => ({ baseUrl, headers: { token: 'second' } })
  client.connect({ baseUrl, headers: {}, isIncomplete: true, askAgain })
  answer = () => new Response(null, { status: 503 })
  await trucks.fetchTruck('7')
  await Promise.all([trucks.fetchTruck('7'), trucks.fetchTruck('8')])
  await trucks.fetchTruck('9', { owner })
  expect(requests.map(({ headers }) => headers.get('token'))).toEqual([
    null,
    'second',
    'second',
    'first',
  ])
})

// The columns after the title are the token that the host now gives, the one that the owner's
// calls carry after the 401, and the one of the module's own last call. They differ only for
// 'unnamed': the open module takes it, but the owner's work doesn't, as nobody says whose it is.
test.each([
  ['the host is asked anew', 'fresh', 'fresh', 'fresh'],
  ['the work of an owner stays with him', 'of another', 'of Ravi', 'of Ravi'],
  ['it stays his while nobody is signed in', '', 'of Ravi', 'of Ravi'],
  ['it stays his while the host does not say', 'unnamed', 'of Ravi', 'unnamed'],
])('after a token has run out, %s', async (_, known, sent, sentByModule) => {
  nameOwner('of Ravi', '98100')
  nameOwner('fresh', '98100')
  nameOwner('of another', '98200')
  vi.spyOn(NativeAppChannel, 'invoke').mockRejectedValue(new Error('The host is silent'))
  const askAgain = vi.fn(async () => ({ baseUrl, headers: { token: known } }))
  client.connect({ baseUrl, headers: { token: 'of Ravi' }, askAgain })
  const { owner } = client
  // The 503 says nothing about the token, so the second call still carries 'of Ravi'. Its 401 is
  // what makes the third look for another.
  for (const status of [503, 401, 200, 200]) {
    answer = () => Response.json({ success: status === 200 }, { status })
    await trucks.fetchTruck('7', { owner })
  }
  await trucks.fetchTruck('7')
  expect(requests.map(({ headers }) => headers.get('token'))).toEqual([
    ...['of Ravi', 'of Ravi', sent, sent, sentByModule],
  ])
})

// While the host can't say whose the new token is, the open module uses it and the earlier owner's
// work keeps 'of Ravi'. Then the number arrives. With 98100 it is the same person, and both calls
// use the new token; with 98200 it is somebody else's, and both go back to 'of Ravi'.
test.each([
  ['his', '98100', 'named as his'],
  ["another's", '98200', 'of Ravi'],
])(
  'a token that the host names late serves the open module, and from then on whoever has it: %s',
  async (whose, number, sent) => {
    nameOwner('of Ravi', '98100')
    const host = vi.spyOn(NativeAppChannel, 'invoke').mockRejectedValue(new Error('No answer'))
    const token = `named as ${whose}`
    const askAgain = async () => ({ baseUrl, headers: { token }, askAgain })
    client.connect({ baseUrl, headers: { token: 'of Ravi' }, askAgain })
    const { owner } = client
    answer = () => new Response(null, { status: 401 })
    await trucks.fetchTruck('7')
    await trucks.fetchTruck('7', { owner })
    await Promise.all([trucks.fetchTruck('7'), trucks.fetchTruck('8')])
    // `known` leads back to the very owner from before, although the module's calls already carry
    // a token that isn't known to be his.
    expect(client.owner.known).toBe(owner)
    host.mockResolvedValue({ number })
    await trucks.fetchTruck('7', { owner })
    await trucks.fetchTruck('7')
    expect(requests.map(({ headers }) => headers.get('token'))).toEqual([
      ...['of Ravi', 'of Ravi', token, token, sent, sent],
    ])
  },
)

test("an owner's headers go only to the module's own services", async () => {
  client.connect({ baseUrl: `${baseUrl}/rest`, headers: { token: 's3cret' } })
  const foreign = baseUrl.replace('localhost', '127.0.0.1')
  for (const host of [baseUrl, foreign]) await client.send(get(`${host}/report?x=1`, untyped))
  expect(requests.map(({ url, headers }) => [url, headers.get('token')])).toEqual([
    [`${baseUrl}/report?x=1`, 's3cret'],
    [`${foreign}/report?x=1`, null],
  ])
})

// The connection's JSON content type has to give way to the form's, whose boundary the receiver
// needs to split the parts. A header of the call itself wins over the connection's, as 'hi' over
// 'en'.
test('a call can bring a form, headers and statuses of its own, and take a text', async () => {
  client.connect({ baseUrl, headers: { lang: 'en', 'Content-Type': 'application/json' } })
  const form = new FormData()
  form.set('image', new File(['jpeg'], 'front.jpg'))
  answer = () => new Response('photos/front.jpg')
  const upload = post('/photo', z.string(), { body: form, headers: { lang: 'hi' } })
  expect(await client.send(upload)).toBe('photos/front.jpg')
  const [{ headers }] = requests as [Request]
  expect(headers.get('lang')).toBe('hi')
  expect(headers.get('content-type')).toMatch('multipart/form-data; boundary=')

  answer = () => Response.json({ message: 'No such party' }, { status: 201 })
  // 201 would count as done by default; the call's own list replaces that default.
  const strict = post('/party', untyped, { accepts: [200] })
  await expect(client.send(strict)).rejects.toMatchObject({
    kind: 'status',
    message: 'No such party',
  })
})

// The headers and a first "{" arrive, but the body never closes, so the time limit has to cover
// reading the body too. Just the two timeout functions are faked, which leaves the network its
// other timers.
test('an answer that never ends is given up', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  answer = () => new Response(new ReadableStream({ start: body => body.enqueue(Buffer.from('{')) }))
  const call = trucks.fetchTruck('7')
  // The clock may jump only after the request has arrived, or the call would be given up before it
  // was sent.
  await vi.waitFor(() => expect(requests).toHaveLength(1))
  await vi.advanceTimersByTimeAsync(30_000)
  vi.useRealTimers()
  expect(await call).toMatchObject({ error: { kind: 'connection' } })
})

// 119 seconds stay below the limit even with the little time that `waitFor` adds to the fake
// clock. The second call passes it and fails as 'unanswered', not as 'connection' like the
// question above, since the service may have carried out the change.
test('a change has two minutes for its answer; after that it may be done all the same', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  let release = (_: Response) => {}
  answer = () => new Promise(resolve => (release = resolve))
  const slow = trucks.saveTruck()
  await vi.waitFor(() => expect(requests).toHaveLength(1))
  await vi.advanceTimersByTimeAsync(119_000)
  release(Response.json({ success: true, data: { vNo: 'MH 12' } }))
  expect(await slow).toMatchObject({ data: { data: { vNo: 'MH 12' } } })
  const lost = trucks.saveTruck()
  await vi.waitFor(() => expect(requests).toHaveLength(2))
  await vi.advanceTimersByTimeAsync(120_000)
  vi.useRealTimers()
  expect(await lost).toMatchObject({ error: { kind: 'unanswered' } })
})

// `{ vNo: 7 }` and 'no' don't fit the record. In a refusal they are read as null instead of
// throwing, so the message isn't lost. The result is an `ApiSuccess` because an answer came;
// `dataOf` is what turns it into an error.
test.each([{}, null, { vNo: 7 }, 'no'])(
  'a refusal has arrived, whatever comes with it: %j',
  async data => {
    answer = () => Response.json({ success: false, message: 'Not yours', errorCode: 'NO', data })
    const result = await trucks.fetchTruck('7')
    expect(result).toMatchObject({
      kind: 'ApiSuccess',
      data: { message: 'Not yours', success: false },
    })
    expect(() => dataOf(result)).toThrow(new Refusal('Not yours'))
  },
)

// Without a frame there is no `success` for the caller to look at, so a refusal becomes an
// `ApiFailure`. The text 'false' counts like the boolean, and a 404 page that isn't JSON is a
// refusal without words.
test.each([
  [{ success: false, message: 'Not yours' }, 200, 'Not yours'],
  [{ success: 'false', vNo: 'MH 12' }, 200, undefined],
  [{ message: 'Not yours' }, 409, 'Not yours'],
  ['<h1>Not found</h1>', 404, undefined],
])('an answer without the frame can refuse too: %j', async (body, status, words) => {
  answer = () => Response.json(body, { status })
  const result = await trucks.fetchBareTruck(0)
  expect(result).toMatchObject({ kind: 'ApiFailure', error: { kind: 'refused', words } })
})

// A single record where a list belongs reads as an empty list, not as an error.
test('reads lists, and answers without the common frame', async () => {
  const truck = { vNo: 'MH 12', vId: 7 }
  answer = () => Response.json({ data: [truck] })
  expect(await trucks.fetchTrucks()).toMatchObject({ data: { data: [truck] } })
  answer = () => Response.json({ data: truck })
  expect(await trucks.fetchTrucks()).toMatchObject({ data: { data: [] } })
  answer = () => Response.json(truck)
  expect(await trucks.fetchBareTruck(0)).toEqual({ kind: 'ApiSuccess', data: truck })
})

test('201 and 204 are done, the latter without saying more', async () => {
  answer = () => Response.json({ success: true }, { status: 201 })
  expect(await trucks.fetchTruck('7')).toMatchObject({ data: { success: true } })
  answer = () => new Response(null, { status: 204 })
  expect(await trucks.fetchTruck('7')).toMatchObject({ data: { success: null, data: null } })
})

// A 202 isn't among the statuses that count as done. The log-in page comes with status 200 and
// fails only when it is read as JSON, and that error carries no response.
test.each([
  ['status', () => Response.json({ success: true }, { status: 202 }), 202],
  ['status', () => Response.json({}, { status: 500 }), 500],
  ['notJson', () => new Response('<h1>Log in to the Wi-Fi</h1>'), undefined],
] as const)('fails by %s', async (kind, response, status) => {
  answer = response
  const result = await trucks.fetchTruck('7')
  if (result.kind !== 'ApiFailure') throw new Error('It did not fail')
  expect(result.error).toBeInstanceOf(RestError)
  expect([result.error.kind, result.error.response?.status]).toEqual([kind, status])
})

test('fails without a connection', async () => {
  client.connect({ baseUrl: 'http://localhost:1', headers: {} })
  const error = { kind: 'connection', message: 'No connection to the service' }
  expect(await trucks.fetchTruck('7')).toMatchObject({ kind: 'ApiFailure', error })
})

// A done answer of the wrong shape rejects with a `TypeError` instead of becoming an `ApiFailure`.
// The path names the field from the outside in; an empty one, as for the body without any text,
// means the whole answer.
test.each([
  ['Expected int at "data.vId"', { data: { vId: 7.5 } }],
  ['Expected string at "data.vNo"', { data: { vNo: 12 } }],
  ['Expected object at "data"', { data: [] }],
  ['Expected string at "errorCode"', { errorCode: 5 }],
  ['Expected object at ""', undefined],
])('throws when %s', async (message, body) => {
  answer = () => new Response(JSON.stringify(body))
  await expect(trucks.fetchTruck('7')).rejects.toThrow(new TypeError(message))
})

// The first call is given up once its request has arrived. The second gets a signal that is
// already aborted and sends nothing, hence one request. The last shows that page 0 is sent, unlike
// null, which is left out.
test('throws when it is given up', async () => {
  const leaving = new AbortController()
  answer = () => new Promise(() => leaving.abort())
  await expect(trucks.fetchTruck('7', leaving)).rejects.toThrow(leaving.signal.reason)
  await expect(trucks.fetchBareTruck(0, leaving)).rejects.toThrow(leaving.signal.reason)
  expect(requests).toHaveLength(1)
  answer = () => Response.json({})
  await trucks.fetchBareTruck(0, new AbortController())
  expect(requests[1]!.url).toMatch('?page=0')
})

// The secret travels in a header, the query, the body and the answers. It must be missing from the
// log, while the caller still gets the answer unchanged.
test('logs calls without their secrets', async () => {
  const lines: string[] = []
  vi.spyOn(console, 'log').mockImplementation(line => void lines.push(line))
  const logged = new RestClient([RestLogInterceptor])
  logged.connect({ baseUrl, headers: { token: 's3cret', lang: 'hi' } })
  const unlock = post('/unlock', untyped, {
    query: { token: 's3cret' },
    body: '{"command":"s3cret"}',
  })

  answer = () => Response.json({ data: { messageText: 's3cret' } })
  expect(await logged.send(unlock)).toEqual({ data: { messageText: 's3cret' } })
  answer = () => Response.json({ token: 's3cret' }, { status: 500 })
  await expect(logged.send(unlock)).rejects.toThrow('500')

  // Here the secret is part of a plain address under `data`, which no pattern of `redact` matches,
  // so the call itself has to say that its answer is secret.
  answer = () => Response.json({ data: 'https://track.in/s3cret' })
  await logged.send(get('/share', untyped, { hasSecretAnswer: true }))

  const log = lines.join('\n')
  expect(log).not.toContain('s3cret')
  expect(log).toContain('\tlang: hi')
  expect(log).toContain('[Json] Request Body:\n{\n  "command": "hidden"\n}')
  expect(log).toContain('[Error] ->\x1b[0m\n\x1b[31mRestError[status]: The service answered 500')
})

// A blank own address leaves the general one, a whole one replaces it, and a path is appended.
// With no general address the path stays as it is.
test.each([
  ['https://general.in', '  ', 'https://general.in'],
  ['https://general.in', 'https://own.in', 'https://own.in'],
  ['https://general.in/rest/', 'pages/', 'https://general.in/rest/pages/'],
  ['', '/services/1', '/services/1'],
])('combines %s and "%s"', (general, own, combined) => {
  expect(combineBaseUrl(general, own)).toBe(combined)
})
