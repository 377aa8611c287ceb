/*
 * Checks both directions of the talk with the host: requests and reports that go out, and messages
 * that come in. One test host serves the whole file. It records the calls that reach it and
 * answers them with the function a test sets. Each test starts with no recorded calls and null as
 * the answer, but handlers outlive a test, so tests that register some close them again.
 */
import { afterAll, beforeEach, describe, expect, test, vi } from 'vitest'
import { AnalyticsTracker, sendAnalyticsEventToHost } from './analytics'
import { GpsHostBridge } from './gpsHostBridge'
import { awaitHandlersOf, MethodChannel } from './hostChannel'
import { HostMessageRouter, registerActivityResultHandler } from './hostMessageRouter'
import {
  ApiHeadersRequest,
  HostPreferenceRequest,
  HostUrlRequest,
  NativeAppChannel,
  RemoteConfigRequest,
  sendActionResponse,
} from './hostRequest'
import { loadTranslations, t } from './languages'
import { PerfMonitor } from './performanceTraces'
import { connectTestHost } from './testHost'

const NATIVE = 'COMMUNICATION_WITH_NATIVE_APP'
const host = connectTestHost()
afterAll(host.close)

beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Emptied in place, so that the array stays the same one for the host and the tests.
  host.calls.length = 0
  host.answerWith(() => null)
})

/**
 * Stands for a host that fails. As it never returns, it also fits where an answer is expected.
 */
const fail = () => {
  throw new Error('no handler')
}

describe('host requests', () => {
  test('keep no answer: each preference key gets its own, also after a write', async () => {
    const kept: Record<string, string> = { a: '1', b: '2' }
    host.answerWith(({ args: { at, ad } }) => {
      if (at === 'set') kept[ad.key] = ad.value
      return at === 'get' ? (kept[ad.key] ?? null) : null
    })
    await HostPreferenceRequest.set('b', '3')
    expect([
      await HostPreferenceRequest.get('a'),
      await HostPreferenceRequest.get('b'),
      await HostPreferenceRequest.get('c'),
    ]).toEqual(['1', '3', null])
    // The write was awaited before the reads, so it is the first call.
    expect(host.calls[0]).toMatchObject({
      channel: NATIVE,
      method: 'communication',
      args: { path: 'base.data.sharedPref', at: 'set', ad: { key: 'b', value: '3' } },
    })
  })

  test.each([
    ['no answer', () => null],
    ['a wrong kind', () => 7],
    ['an error', fail],
  ])('end in their default after %s', async (_, answer) => {
    host.answerWith(answer)
    // The last default is the text '{}', not an object.
    expect([
      await ApiHeadersRequest.send(),
      await HostUrlRequest.send(),
      await RemoteConfigRequest.send(),
    ]).toEqual([{}, '', '{}'])
  })

  test('wait for a silent host only for a while', async () => {
    // The clock is faked before the request starts, so that the request's own time limit runs on
    // it. The host's promise never settles, so only a limit of at most ten seconds can end the
    // wait.
    vi.useFakeTimers()
    host.answerWith(() => new Promise(() => {}))
    const address = HostUrlRequest.send()
    await vi.advanceTimersByTimeAsync(10_000)
    vi.useRealTimers()
    expect(await address).toBe('')
  })

  test('tell a preference that is not set from one that could not be read', async () => {
    expect(await HostPreferenceRequest.read('a')).toBeNull()
    host.answerWith(fail)
    await expect(HostPreferenceRequest.read('a')).rejects.toThrow('no handler')
  })

  test('carry all fields of a vehicle, and nothing without a type', async () => {
    await sendActionResponse(undefined, {})
    GpsHostBridge.sendVehicleContext('VEHICLE_DETAILS_DCM', { vId: 7, tId: undefined })
    // The bridge returns nothing to await, so the test waits for the call to come. Exactly one
    // call also shows that the one without a type sent nothing.
    await vi.waitFor(() => expect(host.calls).toHaveLength(1))
    const { path, at, ad } = host.calls[0]!.args
    expect([path, at]).toEqual(['app.redirect.handleActionResponse', 'VEHICLE_DETAILS_DCM'])
    // The 14 fields of the context and isCallFlutter. tId was given as undefined and still
    // arrives, as null.
    expect(Object.keys(ad)).toHaveLength(15)
    expect(Object.entries(ad).filter(([, value]) => value !== null)).toEqual([
      ['vId', 7],
      ['isCallFlutter', true],
    ])
  })
})

describe('messages of the host', () => {
  test('reach the listener of their path; results go to the first screen still open', async () => {
    const first = vi.fn()
    const second = vi.fn()
    const closeFirst = registerActivityResultHandler(first)
    const closeSecond = registerActivityResultHandler(second)
    const result = (resultStatus: unknown, data?: string) =>
      host.send(NATIVE, 'any', { path: 'onActivityResult', ad: { resultStatus, data } })
    expect(await result('true', '{"ticketNewFlow":"12"}')).toMatchObject({ result: null })
    closeFirst()
    // Closing twice must not take away the second screen's handler, which gets the next result.
    closeFirst()
    // Only the exact text 'true' counts as success, and data that can't be parsed becomes an empty
    // object.
    await result('TRUE', 'no object')
    closeSecond()
    await result('true')
    expect(first.mock.calls).toEqual([[{ success: true, data: { ticketNewFlow: '12' } }]])
    expect(second.mock.calls).toEqual([[{ success: false, data: {} }]])
  })

  test('are refused when they can not be read, and ignored when nobody listens', async () => {
    const listener = vi.fn()
    const stop = HostMessageRouter.addListener({ pathName: 'routeTo', onMessage: listener })
    for (const unreadable of ['text', null, [], { path: 1 }]) {
      expect((await host.send(NATIVE, 'any', unreadable)).error).toBe('Pattern matching error')
    }
    // The path has a listener, but the number in "at" makes the message unreadable, so the
    // listener isn't called.
    expect((await host.send(NATIVE, 'any', { path: 'routeTo', at: 3 })).error).toBeDefined()
    expect(await host.send(NATIVE, 'any', { path: 'other' })).toMatchObject({ result: null })
    expect(await host.send(NATIVE, 'any', {})).toMatchObject({ result: null })
    expect(listener).not.toHaveBeenCalled()
    stop()
  })

  test("leave a module's own methods beside the router", async () => {
    const older = NativeAppChannel.handle('vehicleNumber', () => 'old')
    const newer = NativeAppChannel.handle('vehicleNumber', number => `new ${number}`)
    // Closing a handler that was already replaced must leave the newer one in place.
    older()
    expect(await host.send(NATIVE, 'vehicleNumber', 'HR55')).toMatchObject({ result: 'new HR55' })
    newer()
    // With no handler of its own left, the method falls to the router, which refuses plain text.
    expect((await host.send(NATIVE, 'vehicleNumber', 'HR55')).error).toBe('Pattern matching error')
  })
})

test('calls for a module that is opening wait for it, each time; others are ignored', async () => {
  for (const start of ['first', 'second']) {
    let open = () => {}
    // The promise runs its function at once, so "open" is already the real one when it is called
    // below.
    awaitHandlersOf(new Promise(resolve => (open = resolve)))
    const call = host.send('NEW_CHANNEL', 'tapped')
    const ignored = host.send('NEW_CHANNEL', 'other')
    await host.send(NATIVE, 'any', {}) // the calls before it have come
    // Registered only after the call was sent: the call gets its answer because it waited. Nobody
    // handles 'other', so it ends in null once the module is open.
    const close = MethodChannel.named('NEW_CHANNEL').handle('tapped', () => start)
    open()
    expect(await call).toMatchObject({ result: start })
    expect(await ignored).toMatchObject({ result: null })
    close()
  }
})

describe('reports', () => {
  test('carry every field of an event', async () => {
    new AnalyticsTracker('gps', sendAnalyticsEventToHost).trackEvent('tap', 'map')
    await vi.waitFor(() => expect(host.calls).toHaveLength(1))
    expect(host.calls[0]!.args).toEqual({
      path: 'base.data.eventTrigger',
      at: '',
      ad: {
        event_name: 'tap',
        event_action: 'click',
        event_category: '',
        entity: null,
        screen_name: 'map',
        vehicle_id: null,
        miscellaneous: null,
        target_product: 'gps',
      },
    })
  })

  test.each([
    [{ a: 1, b: null, '': 2, c: 'x', d: '', e: false }, 'a:1::c:x::d:::e:false'],
    [{ a: undefined }, ''],
  ])('pack pairs into one text: %j', (pairs, miscellaneous) => {
    const send = vi.fn()
    new AnalyticsTracker('gps', send).trackEvent('tap', 'map', { pairs })
    expect(send.mock.calls[0]![0]).toMatchObject({ miscellaneous })
  })

  test('close traces only from the top', async () => {
    const traces = new PerfMonitor()
    traces.startPerfTrace('A')
    // A trace that is already running isn't started again, so this sends nothing.
    traces.startPerfTrace('A')
    traces.startPerfTrace('B')
    // B lies on top, so this stop is ignored. A ends only with the last call, after B has gone.
    traces.stopPerfTrace('A')
    traces.stopPerfTrace('B')
    traces.stopPerfTrace('A')
    await vi.waitFor(() => expect(host.calls).toHaveLength(4))
    expect(host.calls.map(({ method, args }) => `${method} ${args}`)).toEqual([
      'startPerfMon A',
      'startPerfMon B',
      'stopPerfMon B',
      'stopPerfMon A',
    ])
  })
})

test('texts come from the host by either method, else they are English', async () => {
  host.answerWith(({ method, args }) => {
    // Each method knows one group: 'ds' comes by the first, 'gps' by the second. 'com' fails in
    // both and stays English.
    if (method === 'qvlangGetObject') return args === 'ds' ? '{"ds_yes":"हाँ"}' : fail()
    return args.at === 'gps' ? '{"gps_yes":"ஆம்","gps_no":7}' : fail()
  })
  await loadTranslations(['gps', 'ds', 'com'])
  // gps_no holds a number, which is no text. gps_toString would be found on any plain object if
  // inherited names counted.
  const keys = ['gps_yes', 'gps_no', 'gps_toString', 'ds_yes', 'com_yes', 'yes']
  expect(keys.map(key => t(key, 'English'))).toEqual([
    'ஆம்',
    'English',
    'English',
    'हाँ',
    'English',
    'English',
  ])
})
