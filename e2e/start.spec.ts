/*
 * Starts the app's modules through messages from a simulated host and checks what appears in the
 * app's root element, how often the host is told that a module was left, and what is reported as a
 * crash. Lost or slow starts are made by aborting, failing or holding the built scripts and
 * styles, whose names end in a part that varies and is matched by a star. The last tests open the
 * app from a foreign page and raise errors that nobody catches.
 */
import { expect, test } from '@playwright/test'
import { features } from '../simulator/modules'
import { holdRequests } from './support/holdRequests'
import { openKhata } from './support/openKhata'
import { openModule, openSimulator } from './support/openModule'

const NATIVE = 'COMMUNICATION_WITH_NATIVE_APP'
const UMBRELLA = 'UMBRELLA_METHOD_CHANNEL'

test('every feature key opens its module, and leaving returns to the host', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  const { statusBar } = await host.phone() // over the page, as the host has left it
  for (const { key } of features) {
    // Put back before each module, or the state left by the one before would satisfy the check on
    // overlays below.
    await host.setPhone({ statusBar })
    await host.routeTo(key)
    await expect(phone.locator('#app :is(h1, h2, p, button)').first()).toBeVisible()
    expect((await host.phone()).statusBar.overlays).toBe(false)
    // Each try goes back once and gives the page a second to empty, since a dialog or a second
    // page may take the first step back.
    await expect(async () => {
      await host.back() // something may have opened over the first page
      await expect(phone.locator('#app')).toBeEmpty({ timeout: 1000 })
    }).toPass()
  }
  // One leaving for each feature, however many steps back it took.
  expect(await host.modulesLeft()).toBe(features.length)
  expect(await host.crashReports()).toEqual([])
})

test('other keys open nothing; a key that is no text is refused', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  // An empty key, wrong case, a leading space, and a name that every plain object inherits, which
  // a careless lookup would find.
  for (const key of ['', 'GPS_ROUTE', ' gps_route', 'constructor']) await host.routeTo(key)
  await host.send(NATIVE, 'any', { path: 'routeTo' })
  await expect(host.send(UMBRELLA, 'routeTo', 7)).rejects.toThrow('A feature key is a text')
  await expect(host.send(NATIVE, 'any', 'khata')).rejects.toThrow('Pattern matching error')
  await expect(phone.locator('#app')).toBeEmpty()
  // A right key after all the wrong ones shows that the channel still works.
  await host.send(NATIVE, 'any', { path: 'routeTo', at: 'khata' })
  await expect(phone.locator('#app')).not.toBeEmpty()
})

test('the host learns the versions of the components', async ({ page }) => {
  const { host } = await openSimulator(page)
  await host.send(UMBRELLA, 'getFlutterPackageVersions')
  // The message may arrive after the call has returned, so the look is repeated until it is there.
  // The colon belongs to each name.
  await expect(async () => {
    const told = (await host.messages('getFlutterPackageVersions')).find(({ to }) => to === 'host')
    expect(told?.args).toEqual({
      'qv_pkg_core:': 'v1.0.1',
      'qv_pkg_rest:': 'v1.3.1',
      'qv_pkg_widget:': 'v1.2.1',
      'qv_pkg_lytic:': 'v1.0.1',
      'qv_file_manager:': 'v1.2.0',
      'qv_pkg_lang:': 'v1.1.1',
    })
  }).toPass()
})

test('the module asked for last is shown, also when an earlier one starts slowly', async ({
  page,
}) => {
  const { phone, host } = await openSimulator(page)
  // Holds up the start of the first module by 500 ms, so that the second one is asked for in the
  // meantime.
  await host.answer({
    'base.data.getHostUrl': async () => {
      await new Promise(done => setTimeout(done, 500))
      return ''
    },
  })
  await host.routeTo('gps_route')
  await host.routeTo('khata')
  await expect(phone.getByText('Apna Khata')).toBeVisible()
  // Outlasts the 500 ms above, giving the late module its chance to take the screen before the
  // second look.
  await page.waitForTimeout(800)
  await expect(phone.getByText('Apna Khata')).toBeVisible()
})

test('a module whose script comes too late leaves its language to none', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  // Makes the module fail to load its data, which brings up the Retry button whose words are
  // compared later.
  await host.serve('/rest/haulvek/book-keeper', { status: 500 })
  await host.routeTo('khata')
  const retry = phone.getByRole('button', { name: 'Retry' })
  await expect(retry).toBeVisible()
  const come = await holdRequests(page, '**/assets/entry-*.js')
  // Registered before the script is let go, otherwise its response could pass unseen.
  const late = page.waitForResponse('**/assets/entry-*.js')
  // The script of this module is held, and the owner is back in the other one before it comes.
  await host.routeTo('buynsell')
  await host.routeTo('khata')
  come()
  await late
  await retry.click()
  // The button is found by its English name, so it would be missed if the late module had changed
  // the language.
  await expect(retry).toBeVisible()
})

test('until the first scripts have come, the owner can try again or go back', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  const stage = '**/assets/stage-*.js'
  let asked = 0
  // Counts and refuses every request for the script, so the number shows whether the app repeats
  // it without being asked.
  await page.route(stage, route => {
    asked++
    return route.abort()
  })
  await host.routeTo('khata')
  const retry = phone.getByRole('button', { name: 'Retry' })
  await expect(retry).toBeVisible()
  expect(asked).toBe(1) // older web views would remember an import that failed too
  await page.unroute(stage)
  const come = await holdRequests(page, stage)
  await retry.click()
  // Retry gone means that the new attempt has begun; its script is still held when the owner goes
  // back.
  await expect(retry).toBeHidden()
  await host.back()
  expect(await host.modulesLeft()).toBe(1)
  come()
  // Time for the released script to run. It must not draw a module that has already been left.
  await page.waitForTimeout(500)
  await expect(phone.locator('#app')).toBeEmpty()

  // Leaving during the start must not keep the module from opening later.
  await host.routeTo('khata')
  await expect(phone.getByText('Apna Khata')).toBeVisible()
})

test('a screen whose script was lost comes with the next try', async ({ page }) => {
  const script = '**/assets/AddEntryScreen-*.js'
  // The server answers here, but with an error, unlike the requests that are aborted in other
  // tests.
  await page.route(script, route => route.fulfill({ status: 503 }))
  const { button } = await openKhata(page)
  await button('Add Entry').click()
  await expect(button('Retry')).toBeVisible()
  await page.unroute(script)
  await button('Retry').click()
  await expect(button('Trip Income')).toBeVisible()
})

for (const file of ['script', 'style'])
  test(`a map whose ${file} was lost comes by itself`, async ({ page }) => {
    const { phone, host } = await openSimulator(page)
    const lost = `**/assets/drawnMap-*.${file === 'style' ? 'css' : 'js'}`
    await page.route(lost, route => route.abort())
    // The listener is set before the map is asked for, and awaited before the route is lifted, so
    // the file is certain to have been lost once.
    const failed = page.waitForEvent('requestfailed')
    await host.routeTo('gps_route')
    await failed
    await page.unroute(lost)
    const map = phone.locator('.maplibregl-map').first()
    // This value comes from the map's style sheet, so it shows that the style has arrived as well
    // as the element.
    await expect(map).toHaveCSS('overflow', 'hidden') // as its style has it
  })

test('a module that does not start can be left', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  await page.route('**/assets/entry-*.js', route => route.abort())
  await host.routeTo('khata')
  await expect(phone.getByRole('button', { name: 'Retry' })).toBeVisible()
  await phone.getByRole('button', { name: 'Back' }).click()
  // Going back counts as a proper leaving although the module never ran.
  await expect.poll(() => host.modulesLeft()).toBe(1)
})

test('nobody but the host may speak to the system', async ({
  playwright,
  launchOptions,
  baseURL,
}) => {
  // Only a page in a process of its own can hide where a message comes from.
  const browser = await playwright.chromium.launch({
    ...launchOptions,
    args: ['--site-per-process'],
  })
  const stranger = await browser.newPage()
  // Answers the address from the test itself, so no such server is needed.
  await stranger.route('http://stranger.test/', route =>
    route.fulfill({ contentType: 'text/html', body: 'A page that opens the system' }),
  )
  await stranger.goto('http://stranger.test/')
  const opened = stranger.waitForEvent('popup')
  await stranger.evaluate(address => {
    // Keeps the window that was opened, as only a page holding it can post messages to it.
    Object.assign(window, { system: window.open(address) })
  }, `${baseURL}/index.html`)
  const system = await opened
  await system.waitForLoadState()
  await system.evaluate(() => {
    const sources: unknown[] = []
    // Notes for each message whether its source is known: null stays null, and a window becomes "a
    // page".
    window.addEventListener('message', ({ source }) => sources.push(source && 'a page'))
    Object.assign(window, { sources })
  })
  const answers = await stranger.evaluate(async () => {
    const call = { id: 1, channel: 'UMBRELLA_METHOD_CHANNEL', method: 'routeTo', args: 'khata' }
    const speakFrom = (sender: any) => {
      const { port1, port2 } = new MessageChannel()
      // A message bears the window whose code posted it. Building the function with the sender's
      // own constructor makes that window the source, although the call is started from here.
      const send = new sender.Function('system', 'port', 'system.postMessage("", "*", [port])')
      send((window as any).system, port2)
      port1.postMessage(JSON.stringify(call))
      const reply = new Promise(resolve => (port1.onmessage = resolve))
      // A reply would win the race; after 500 ms without one the result is "silence".
      return Promise.race([reply, new Promise(resolve => setTimeout(resolve, 500, 'silence'))])
    }
    const frame = document.body.appendChild(document.createElement('iframe'))
    const fromFrame = speakFrom(frame.contentWindow)
    // Removed at once, before anything is awaited, so that the source is already gone when the
    // message arrives.
    frame.remove()
    return [await fromFrame, await speakFrom(window)]
  })
  // Proves that both messages did arrive, one without a source and one from a page; otherwise the
  // silence would say nothing.
  expect(await system.evaluate(() => (window as any).sources)).toEqual([null, 'a page'])
  expect(answers).toEqual(['silence', 'silence'])
  await browser.close()
})

test('what nobody caught is reported, without secrets', async ({ page }) => {
  const { phone, host } = await openModule(page, 'khata')
  await phone.locator('body').evaluate(() => {
    const growing = document.body.appendChild(document.createElement('p'))
    // Each call makes the watched paragraph grow again, which leads the browser to raise an error
    // event about its loop. That event must not be reported.
    new ResizeObserver(() => growing.append('The browser tells, but that is no fault')).observe(
      growing,
    )
    // Waits for the browser's own error event and then throws a real one from a timer, where
    // nothing can catch it. The listener runs once, or the thrown error would start the next.
    addEventListener('error', () => setTimeout(fail), { once: true })
    const fail = () => {
      throw new TypeError('No fetch at https://a.test/link?token=opensesame')
    }
    // Nothing is expected to listen on this port, and no one handles the rejected promise, which
    // makes the second report.
    void fetch('http://localhost:1/')
  })
  await expect(async () => {
    const reports = await host.crashReports()
    // Sorted, as the two may come in either order. The exact list also shows that the resize
    // message was left out.
    expect(reports.map(({ fatal }) => fatal).sort()).toEqual([false, true])
    expect(JSON.stringify(reports)).not.toContain('opensesame')
    expect(JSON.stringify(reports)).toContain('"infer_ip":"never"')
    expect(JSON.stringify(reports)).toContain('"lineno":')
  }).toPass()
})
