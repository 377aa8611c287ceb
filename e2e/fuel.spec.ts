/*
 * Drives the fuel report in a simulated phone and checks what the owner sees, which requests reach
 * the host and which analytics events it records. `openReport` prepares the simulator without
 * entering the report; each test calls `open` itself, so that clocks, held requests and changed
 * answers can be in place first. An answer set with `host.serve` holds for its path until the same
 * path is served null, which is how a test lets something fail and then recover on Retry. Time
 * matters throughout: periods are computed from the page's clock and in the zone set for the whole
 * file.
 */
import { expect, type Page, test } from '@playwright/test'
import type { HostSwitches } from '../simulator/hostAnswers'
import { barriersIn } from './support/barriers'
import { holdRequests } from './support/holdRequests'
import { openSimulator } from './support/openModule'

// Weeks and months begin at local midnight, and the expected times below are written with +05:30.
// In another zone the page would ask for other seconds and the comparisons would fail.
test.use({ timezoneId: 'Asia/Kolkata' })

const PAGE = '/rest/palvex/pages/fuelSensorPage'
const USAGE = '/rest/palvex/fuel/usage'
const EVENTS = '/rest/palvex/fuel/events'

/**
 * Turns the switches before anything is routed, so the report meets them on its first load. `open`
 * and `events` are functions because both depend on the moment: a test picks when to enter, and
 * each call of `events` reads the host's record afresh.
 */
async function openReport(page: Page, switches: Partial<HostSwitches> = {}) {
  const { phone, host, top, button } = await openSimulator(page)
  await host.turn(switches)
  const open = () => host.routeTo('fuel_sensor')
  // Gives one row per event of that name, in the order screen, category, action, miscellaneous.
  // The assertions compare whole rows, so this order is part of what they expect.
  const events = async (name: string) =>
    (await host.events())
      .filter(({ event_name }) => event_name === name)
      .map(({ screen_name, event_category, event_action, miscellaneous }) => [
        screen_name,
        event_category,
        event_action,
        miscellaneous,
      ])
  return { phone, host, top, button, events, open }
}

/**
 * The requests carry whole seconds as text, while Date.parse gives milliseconds. For
 * '2026-02-01T00:00+05:30', which is 18:30 UTC on 31 January, the result is '1769884200'.
 */
const seconds = (time: string) => String(Date.parse(time) / 1000)

test('The report shows the tank, the latest events and the fuel of this week', async ({ page }) => {
  // Has to come before the simulator is opened, since an init script runs only in documents loaded
  // after it was added.
  await page.addInitScript('window.androidBridge = {}') // the phone's plugins need no more script
  const { phone, host, top, events, open } = await openReport(page, { fuelSensor: 'faulty' })
  await open()
  await expect(top.getByRole('heading', { name: 'HR55AK4821' })).toBeVisible()
  await expect(top.getByText('The sensor sends no values')).toBeVisible()
  await expect(top.getByText('Fuel in the tank')).toBeVisible()
  await expect(top.getByRole('button', { name: 'Show on the map' })).toHaveCount(2)
  await expect(top.getByText('Mileage', { exact: true })).toBeVisible()
  await expect(top.getByText('400L')).toBeVisible()
  expect(await barriersIn(phone.locator('#app'))).toEqual([])

  // The request for the page layout has another path, so these four are the sections alone. Each
  // must name the truck that the host gave.
  const sections = await host.requests('/rest/palvex/fuel/')
  expect(sections.map(({ query }) => query.vehicleId)).toEqual(['1001', '1001', '1001', '1001'])
  expect(await events('screen_view')).toEqual([['fuel_sensor', '', 'view', '']])
  const traces = [...(await host.messages('startPerfMon')), ...(await host.messages('stopPerfMon'))]
  expect(traces.map(({ args }) => args)).toEqual(Array(2).fill('fuel_guard_flutter_f1'))

  // Calling must work without a network: the button hands a tel: address to the phone. The poll is
  // needed because the click returns before the host has noted it.
  await page.context().setOffline(true)
  await top.getByRole('button', { name: 'Call us' }).click()
  await expect.poll(async () => (await host.phone()).opened).toEqual(['tel:18001234567'])
})

test('The owner chooses a period, and the latest choice wins', async ({ page }) => {
  // Fixes what the page reads as the date, while its timers go on running. The week of this
  // Wednesday begins on Monday 16 February, the month on Sunday the 1st.
  await page.clock.setFixedTime('2026-02-18T09:41:00+05:30') // a Wednesday
  const { top, host, button, events, open } = await openReport(page)
  await open()
  await expect(button('This week')).toHaveAttribute('aria-pressed', 'true')
  await expect(top.getByText('Fuel used')).toBeVisible()

  // Holds just the request whose period begins on 1 February. The later one for December has
  // another fromTime and passes, so the older question is answered last.
  const answerMonth = await holdRequests(
    page,
    `**${USAGE}*fromTime=${seconds('2026-02-01T00:00+05:30')}*`,
  )
  await button('This month').click()
  // While the answer is awaited the old figures must be gone, as they belong to the week, but the
  // section keeps its heading.
  await expect(top.getByText('Fuel used')).toBeHidden()
  await expect(top.getByText('Fuel and mileage')).toBeVisible()

  await button('Select month').click()
  // Closing the sheet without a choice keeps the period that was pressed before.
  await button('Close').click()
  await expect(button('This month')).toHaveAttribute('aria-pressed', 'true')
  await button('Select month').click()
  const months = top.getByRole('radio')
  await expect(months).toHaveCount(6)
  // Two buttons differ only in a capital: 'Select month' opens the sheet, 'Select Month' confirms
  // it and stays disabled until a month is marked.
  await expect(button('Select Month')).toBeDisabled()
  await top.getByText('December 2025').click()
  await host.serve(USAGE, { body: { success: true, data: { used: { desc: 'In December' } } } })
  await button('Select Month').click()
  await expect(button('December 2025')).toHaveAttribute('aria-pressed', 'true')
  await expect(top.getByText('In December')).toBeVisible()
  // Back to the usual answer before February is released. With the December body still served, a
  // late answer that wrongly replaced the figures would look the same and go unnoticed.
  await host.serve(USAGE, null)
  answerMonth()
  // The week, February and December make three. Waiting for the third shows that the released
  // request has reached the host.
  await expect.poll(() => host.requests(USAGE)).toHaveLength(3)
  await page.waitForTimeout(300) // for an answer that must change nothing
  await expect(top.getByText('In December')).toBeVisible()

  // The first entry is the label that the analytics event carries for a month picked in the sheet.
  // The other two are the first and the last second of December, 1764527400 and 1767205799.
  const [december, begins, ends] = [
    'select_month',
    seconds('2025-12-01T00:00+05:30'),
    seconds('2025-12-31T23:59:59+05:30'),
  ]
  const asked = (await host.requests(USAGE)).map(({ query }) => [query.fromTime, query.toTime])
  const now = seconds('2026-02-18T09:41:00+05:30')
  // Sorted because February arrives after December here. All times have ten digits, so sorting
  // them as text puts them in order of time. A running period ends now, a past month at its last
  // second.
  expect(asked.sort()).toEqual([
    [begins, ends],
    [seconds('2026-02-01T00:00+05:30'), now],
    [seconds('2026-02-16T00:00+05:30'), now],
  ])
  // Events carry milliseconds where requests carry seconds, hence the three zeros: 1764527400
  // becomes 1764527400000.
  const times = `fromTime:${begins}000::toTime:${ends}000`
  expect((await events('analytics_cta')).map(event => event.at(-1))).toEqual([
    expect.stringMatching(/^value:this_month::fromTime:\d+::toTime:\d+$/),
    `value:${december}::${times}`,
  ])
  // The sheet was opened twice, closed once with the cross and confirmed once; each of these
  // leaves its own event.
  expect(await events('month_bottom_sheet')).toHaveLength(2)
  expect(await events('cross_btn')).toEqual([['fuel_sensor', 'month_bottom_sheet', 'click', null]])
  expect(await events('select_month_btn')).toEqual([
    ['fuel_sensor', 'month_bottom_sheet', 'click', times],
  ])
})

test('What fails can be tried again; a title or a sensor that fails stays away', async ({
  page,
}) => {
  const { top, host, button, open } = await openReport(page)
  await host.serve(PAGE, { status: 500 })
  await open()
  await expect(top.getByText('Some error occurred!')).toBeVisible()
  // Now the layout comes but its sections fail, since their paths share this beginning and the
  // layout's does not.
  await host.serve('/rest/palvex/fuel/', { status: 500 })
  await host.serve(PAGE, null)
  await button('Retry').click()
  await expect(button('This week')).toBeVisible()
  // Several sections failed, yet a single Retry stands there: the tank stays away without offering
  // one.
  await expect(button('Retry')).toHaveCount(1)
  await expect(top.getByText('Fuel in the tank')).toBeHidden()
  await host.serve('/rest/palvex/fuel/', null)
  await button('Retry').click()
  await expect(top.getByText('Fuel used')).toBeVisible()
  await button('Back').click()
  await expect.poll(() => host.modulesLeft()).toBe(1)
})

test('What comes late moves nothing under the finger', async ({ page }) => {
  const { phone, button, open } = await openReport(page)
  // The usage section gets its answer at once, while the tank and the latest events are kept back
  // to arrive after it.
  const release = await holdRequests(page, /fuel\/(tank|latest)/)
  await open()
  const month = button('This month')
  await month.scrollIntoViewIfNeeded()
  await expect(phone.getByText('Fuel used')).toBeVisible()
  const before = (await month.boundingBox())!.y
  release()
  await expect(phone.getByText('Latest events')).toBeAttached()
  // A precision of -1 allows a difference of less than 5 pixels, so rounding passes but a section
  // pushing the button down does not.
  expect((await month.boundingBox())!.y).toBeCloseTo(before, -1)
})

test('A page that has nothing to show says so, and can be asked again', async ({ page }) => {
  const { top, host, button, open } = await openReport(page)
  // Three ways to have nothing: a type the page doesn't know, a refusal with a message, and a
  // success without events. The refusal's message is what the owner reads.
  const main = [
    { type: 'hologram' },
    { type: 'sensorInfo', api: { endpoint: '/rest/palvex/fuel/any' } },
    { type: 'recentEvents', api: { endpoint: '/rest/palvex/fuel/none' } },
  ]
  await host.serve(PAGE, { body: { success: true, data: { main } } })
  await host.serve('/rest/palvex/fuel/any', { body: { success: false, message: 'No sensor' } })
  await host.serve('/rest/palvex/fuel/none', { body: { success: true, data: {} } })
  await open()
  await expect(top.getByText('No sensor')).toBeVisible()
  // Retry has to fetch the layout again and not only the sections, because this layout has no tank
  // and the usual one has.
  await host.serve(PAGE, null)
  await button('Retry').click()
  await expect(top.getByText('Fuel in the tank')).toBeVisible()
})

test('The events of a month lie on maps, one page after the other', async ({ page }) => {
  const { top, host, button, open, events } = await openReport(page)
  const now = new Date()
  // Day 0 is the last day of the month before, and 6:00 UTC is 11:30 in the page's zone. A run in
  // March 2026 gives 28 February.
  await page.clock.setFixedTime(Date.UTC(now.getFullYear(), now.getMonth(), 0, 6)) // the end of a whole month
  await open()
  await button('View all').click()
  // A locator is looked up anew at each use, so the check for a count of 0 further down means that
  // no preview is left at all.
  const preview = top.getByRole('button', { name: 'Show on the map' }).first()
  await expect(preview.locator('img[src^="data:image/jpeg"]')).toBeVisible({ timeout: 30_000 })
  await preview.click()
  await expect(top.locator('canvas')).toBeVisible()
  await expect(top.getByText('In the tank afterwards')).toBeVisible()
  await button('Close').click()
  expect(await events('event_map')).toHaveLength(1)

  await host.serve(EVENTS, { status: 500 })
  // The button is labelled with the chosen month, so it is found by the year at its end.
  await top.getByRole('button', { name: /\d{4}$/ }).click()
  await top.getByRole('radio').last().check()
  await button('Select Month').click()
  // This try still meets the 500; the button must come back for the one below.
  await button('Retry').click()
  const nothing = { emptyPlaceHolderTitle: 'No fuel events' }
  await host.serve(EVENTS, { body: { success: true, data: { events: [nothing] } } })
  await button('Retry').click()
  await expect(top.getByText('No fuel events')).toBeVisible()
  await expect(preview).toHaveCount(0)

  await host.back()
  await button('View itinerary').click()
  await expect(top.getByText(/^Drove \d+ km$/).first()).toBeVisible()
  await button('Back').click()
  await expect(button('View itinerary')).toBeVisible()
})

test('Unknown components and data of the wrong shape are left out', async ({ page }) => {
  const { top, host, open } = await openReport(page)
  const element = (name: string) => ({ name, key: name })
  const card = { name: 'miscellaneousCard', elements: [element('desc'), element('dataPoint')] }
  // The key picks the part of the data, the name decides how it is drawn. From 'good' the card
  // shows 'Litres' and 41.5, but the title under UsageDetails is left out. Of the three list
  // entries only 'First' has a text as its title.
  const components = [
    { name: 'hologram', key: 'good' },
    { name: 'UsageDetails', key: 'good', elements: [element('title')] },
    { ...card, key: 'good' },
    { ...card, key: 'wrong' },
    { name: 'lineGraph', key: 'graph' },
    { name: 'itnCard', type: 'vertical_list_view', key: 'list', elements: [element('title')] },
  ]
  const main = [
    { type: 'later' },
    { type: 'sensorInfo', api: { endpoint: '/rest/palvex/fuel/any' }, components },
  ]
  await host.serve(PAGE, { body: { success: true, data: { main } } })
  const data = {
    good: { desc: 'Litres', dataPoint: 41.5, title: 'Not for this name' },
    wrong: 'Not a card',
    graph: { graphData: 'Not a graph' },
    list: [{ title: 'First' }, 'Not an item', { title: { not: 'a text' } }],
  }
  await host.serve('/rest/palvex/fuel/any', { body: { success: true, data } })
  await open()
  await expect(top.locator('main')).toHaveText(/Litres\s+41.5\s+First\s*$/, { useInnerText: true })
  // Data of the wrong shape must be skipped quietly, not by a crash that is caught and reported.
  expect(await host.crashReports()).toEqual([])
})

test('A long figure leaves room for what it is about', async ({ page }) => {
  const { top, host, open } = await openReport(page)
  const event = { title: 'ईंधन भरा गया', dataPoint: '+229.5 लीटर डीज़ल भरा गया, टंकी भरी है' }
  await host.serve('/rest/palvex/fuel/latest', {
    body: { success: true, data: { events: [event] } },
  })
  const used = {
    desc: 'खर्च हुआ ईंधन',
    dataPoint: '12,608.75',
    dataPointSuffix: 'लीटर प्रति सौ किलोमीटर',
  }
  await host.serve(USAGE, { body: { success: true, data: { used } } })
  await open()
  // Measures the titles and the figure that stand beside long texts. The event's own long value is
  // not measured.
  for (const text of [event.title, used.desc, used.dataPoint]) {
    const box = await top.getByText(text, { exact: true }).boundingBox()
    expect(box!.height, text).toBeLessThan(45) // two lines at most
  }
})

test('Without a truck there is no report of another one', async ({ page }) => {
  const { top, host, button, open } = await openReport(page, { fuelSensor: 'unnamed' })
  await open()
  await expect(top.getByText('No Data Available !')).toBeVisible()
  // Not even the layout is asked for. The message is awaited first, so the page has already
  // decided by now.
  expect(await host.requests('/rest/palvex/')).toEqual([])
  await button('Back').click()
  await expect.poll(() => host.modulesLeft()).toBe(1)
})

test('A host that does not answer can be asked again', async ({ page }) => {
  const { top, phone, host, open } = await openReport(page)
  // An answer may be a function, called when the page asks, or a plain value as in the second call
  // below.
  await host.answer({ getFuelSensorPageData: () => Promise.reject(new Error('Busy')) })
  await open()
  const retry = phone.getByRole('button', { name: 'Retry' })
  await retry.waitFor()
  await host.answer({ getFuelSensorPageData: { vehicleId: '1001' } })
  await retry.click()
  await expect(top.getByText('Fuel in the tank')).toBeVisible()
})
