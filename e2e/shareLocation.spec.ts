/*
 * Opens the sheet that shares a vehicle's location and follows each choice to what leaves the app:
 * the request for a link, the text handed to the phone or to WhatsApp, and the event that is
 * logged. The simulated host records these, and the tests read them back through it. Holding,
 * delaying or failing the request for the link puts taps and changes into the time while it is
 * being made. Most of the set-up is shared through openShareSheet, which returns only when the
 * sheet has stopped moving.
 */
import { expect, type Page, test } from '@playwright/test'
import { holdRequests } from './support/holdRequests'
import { openModule, openSimulator } from './support/openModule'
import { watchFor } from './support/watchFor'

test.describe.configure({ timeout: 120_000 })

const SHARE = '/app/share'

test('the owner chooses what to share and for how long', async ({ page }) => {
  const { host, sheet } = await openShareSheet(page)
  /** From a screen of the host. */
  const comeBack = (data: object) =>
    host.send('COMMUNICATION_WITH_NATIVE_APP', 'communication', {
      path: 'onActivityResult',
      at: '',
      ad: { resultStatus: 'true', data: JSON.stringify(data) },
    })
  await expect(sheet.getByText('Ramesh Yadav')).toBeVisible()
  await sheet.getByRole('button', { name: 'Share', exact: true }).click()
  // The text ends with an address whose last part follows /live/, with nothing after it.
  const shared = /^Click here to track HR55AK4821 \S*\/live\/\w+$/
  // Matching against a list of one also fails if the text was shared twice.
  await expect
    .poll(async () => (await host.phone()).shared)
    .toMatchObject([{ text: expect.stringMatching(shared) }])

  await sheet.getByRole('button', { name: '24 hrs' }).click()
  await sheet.getByRole('checkbox', { name: /route details/ }).click()
  await sheet.getByRole('button', { name: 'Remove' }).dblclick() // adds no other
  const loads = async () => (await host.requests('/rest/orvane/app/vehicles/v2')).length
  // Counted before the app leaves the front, so that the poll below proves a new load and not an
  // old one. That load brings the driver again, and the sheet must still respect his removal.
  const before = await loads()
  await host.setPhone({ inFront: false })
  await host.setPhone({ inFront: true })
  await expect.poll(loads).toBeGreaterThan(before) // and the driver stays removed
  await sheet.getByRole('button', { name: 'Share via Whatsapp' }).click()
  await expect
    .poll(async () => (await host.phone()).opened)
    .toEqual([
      expect.stringMatching(/^whatsapp:\/\/send\?text=Click%20here%20to%20track%20HR55AK4821%20/),
    ])
  const vNo = 'HR55AK4821'
  // The first request has the choices the sheet opens with, 2 hours or 7200 seconds; the second
  // has 24 hours, 86400 seconds, with route and driver left out. The exact list also rules out
  // further requests.
  expect((await host.requests(SHARE)).map(({ query }) => query)).toEqual([
    { vNo, time: '7200', shareItinerary: 'true', shareDriver: 'true' },
    { vNo, time: '86400', shareItinerary: 'false', shareDriver: 'false' },
  ])
  const events = (await host.events()).filter(event => event.event_name === 'share_itinerary')
  expect(events.map(event => event.miscellaneous)).toEqual([
    'duration:2 hrs::share_itinerary:y::share_driver_details:y',
    'duration:24 hrs::share_itinerary:n::share_driver_details:n',
  ])

  await sheet.getByRole('button', { name: /Add driver/ }).click()
  // Looked for in the page and not in the phone's frame, because the simulator draws the host's
  // native screens outside it.
  await expect(page.getByText('VEHICLE_DETAILS_SHARE_DRIVER').first()).toBeVisible()
  await page.evaluate(() => window.host.closeNativeScreen())
  // The host reports the result as JSON text inside the message. It has to bring the driver back
  // who was removed above.
  await comeBack({ detailsShareDriver: true })
  await expect(sheet.getByText('Ramesh Yadav')).toBeVisible()
  await host.back()
  await expect(sheet).toBeHidden()
  expect(await host.crashReports()).toEqual([])
})

test('a driver who becomes known while the sheet is open is shared, too', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  // With the vehicles failing, the sheet opens without a driver.
  await host.serve('/rest/orvane/app/vehicles', { status: 500 })
  await host.routeTo('gps_route')
  await phone.getByRole('button', { name: 'Share location' }).click()
  const sheet = phone.getByRole('dialog')
  // The watch begins before the click and is awaited after it, so that a message that shows only
  // briefly is not missed.
  const tooEarly = await watchFor(phone, 'Driver details are not available yet')
  await sheet.getByRole('button', { name: /Add driver/ }).click()
  await tooEarly()
  // As long as the driver is unknown, the tap must not send the owner to the host's screen.
  expect(await host.messages('app.redirect.handleActionResponse')).toEqual([])
  await host.serve('/rest/orvane/app/vehicles', null)
  // Leaving and returning makes the app load the vehicles again while the sheet stays open.
  await host.setPhone({ inFront: false })
  await host.setPhone({ inFront: true })
  await expect(sheet.getByText('Ramesh Yadav')).toBeVisible()
  const answer = await holdRequests(page, `**${SHARE}*`)
  const share = sheet.getByRole('button', { name: 'Share', exact: true })
  await share.click()
  // Waits for the sign of a request under way, so that the second click surely falls into the
  // wait.
  await expect(share.getByRole('status')).toBeVisible()
  await share.click() // the link is already on its way
  answer()
  await expect.poll(async () => (await host.phone()).shared).toHaveLength(1)
  const links = await host.requests(SHARE)
  expect(links.map(({ query }) => query.shareDriver)).toEqual(['true'])
})

test('only what the owner sees chosen is shared, also when he changes it while the link is made', async ({
  page,
}) => {
  const { host, sheet } = await openShareSheet(page)
  const answer = await holdRequests(page, `**${SHARE}*`)
  const whatsApp = sheet.getByRole('button', { name: 'Share via Whatsapp' })
  await whatsApp.click()
  await expect(whatsApp.getByRole('status')).toBeVisible()
  await sheet.getByRole('button', { name: 'Remove' }).click()
  await sheet.getByRole('button', { name: '8 hrs' }).click()
  // The changes must not end the wait: the link being made no longer fits what the owner sees.
  await expect(whatsApp.getByRole('status')).toBeVisible()
  answer()
  await expect(whatsApp.getByRole('status')).toBeHidden()
  await expect.poll(async () => (await host.phone()).opened).toHaveLength(1)
  // Earlier requests may carry the old choices, so only the last one is checked: 8 hours are 28800
  // seconds. WhatsApp is still opened once and one event logged.
  const { query } = (await host.requests(SHARE)).at(-1)!
  expect(query).toMatchObject({ time: '28800', shareDriver: 'false' })
  const events = (await host.events()).filter(event => event.event_name === 'share_itinerary')
  expect(events).toHaveLength(1)
})

test('a double tap shares once, also when the link comes between the taps', async ({ page }) => {
  const { host, sheet } = await openShareSheet(page)
  const whatsApp = sheet.getByRole('button', { name: 'Share via Whatsapp' })
  // Runs inside the page, as the second click must follow in the very moment the wait ends, which
  // calls from the test would be too slow for.
  await whatsApp.evaluate(async (button: HTMLElement) => {
    const isWaiting = () => button.querySelector('[role=status]') !== null
    const turnsTo = (waiting: boolean) =>
      new Promise<void>(resolve => {
        const look = () => (isWaiting() === waiting ? resolve() : setTimeout(look))
        look()
      })
    const tappedAt = performance.now()
    // Both clicks seem to happen at the same time for code that reads this clock, so the second is
    // a double tap however long the link took.
    performance.now = () => tappedAt // however busy the machine is
    button.click()
    await turnsTo(true)
    await turnsTo(false)
    button.click()
    // Deletes only the replacement set on the object; the browser's own method on the prototype
    // shows again.
    Reflect.deleteProperty(performance, 'now')
  })
  // Another button still works right after the double tap. The two requests below are one for each
  // button.
  await sheet.getByRole('button', { name: 'Share', exact: true }).click()
  await expect.poll(async () => (await host.phone()).shared).toHaveLength(1)
  expect((await host.phone()).opened).toHaveLength(1)
  expect(await host.requests(SHARE)).toHaveLength(2)
})

test('a link that can’t be fetched, and a missing WhatsApp, are told', async ({ page }) => {
  const { host, sheet, phone } = await openShareSheet(page)
  const share = sheet.getByRole('button', { name: 'Share', exact: true })
  await host.serve(SHARE, { status: 500 })
  await share.click()
  await expect(phone.getByRole('alert')).toHaveText('Some error occurred!')
  await host.serve(SHARE, null)
  await host.setPhone({ network: 'offline' })
  await share.click()
  await expect(phone.getByRole('alert')).toHaveText('Internet not connected!')
  expect((await host.phone()).shared).toEqual([])

  // The count is taken first, because a missing WhatsApp must be told without asking for a link.
  const asked = (await host.requests(SHARE)).length
  await host.setPhone({ network: 'online', whatsApp: 'missing' })
  await sheet.getByRole('button', { name: 'Share via Whatsapp' }).click()
  await expect(phone.getByRole('alert')).toHaveText('WhatsApp is not installed on this phone')
  expect(await host.requests(SHARE)).toHaveLength(asked)
})

test('where the tap is too old for the browser, a second one shares the link with the map', async ({
  page,
}) => {
  const { host, phone, sheet } = await openShareSheet(page)
  const app = phone.locator('body')
  await app.evaluate(() => {
    const { Capacitor } = window as unknown as { Capacitor: { PluginHeaders: unknown[] } }
    // Without native plugins listed, the app shares through the browser's navigator, which is
    // replaced below.
    Capacitor.PluginHeaders = []
    const shared: ShareData[] = []
    Object.assign(window, { shared })
    let isFresh = false // for a second; the real one is renewed by every look that a test takes
    const onTap = () => {
      isFresh = true
      setTimeout(() => (isFresh = false), 1000)
    }
    // Listening in the capture phase marks the tap as fresh before the button's own handler runs.
    document.addEventListener('click', onTap, { capture: true })
    Object.defineProperty(navigator.userActivation, 'isActive', { get: () => isFresh })
    navigator.canShare = () => true
    navigator.share = async data => {
      // Refuses with the error a browser gives when sharing does not follow a recent tap.
      if (!isFresh) throw new DOMException('', 'NotAllowedError')
      shared.push(data!)
    }
  })
  // The link takes 2000 ms and a tap stays fresh for 1000, so the first attempt to share comes too
  // late.
  await host.serve(SHARE, { delay: 2000 })
  await sheet.getByRole('button', { name: 'Share', exact: true }).click()
  const ready = phone.getByRole('dialog', { name: 'The link is ready' })
  await ready.getByRole('button', { name: 'Share' }).click()
  const sent = () =>
    app.evaluate(() => {
      const { shared } = window as unknown as { shared: ShareData[] }
      // The first 19 characters are just "Click here to track", which leaves out the parts that
      // vary.
      return shared.map(({ text, files }) => [text?.slice(0, 19), files?.map(({ type }) => type)])
    })
  await expect.poll(sent).toEqual([['Click here to track', ['image/png']]])
  await expect(ready).toBeHidden()
  // The second tap uses the link already fetched.
  expect(await host.requests(SHARE)).toHaveLength(1)
})

async function openShareSheet(page: Page) {
  const opened = await openModule(page, 'gps_route')
  const { phone } = opened
  // A digit other than 0 shows that the vehicle's data has come; the tests rely on it when they
  // expect the driver in the sheet.
  await expect(phone.getByText('Km Today')).toContainText(/[1-9]/)
  await phone.getByRole('button', { name: 'Share location' }).click()
  const sheet = phone.getByRole('dialog').first()
  await expect(sheet).toHaveCSS('transform', 'none') // a test that scrolls a moving sheet dismisses it
  return { ...opened, sheet }
}
