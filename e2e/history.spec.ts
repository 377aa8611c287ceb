/*
 * Follows a truck's route history: its map, the panel listing stops and runs, the choice of days,
 * the play-back, saved places and navigation. Tests content with the simulator's own data enter
 * through openHistory. Those that need particular replies use openSimulator and prepare them
 * before routeTo, because opening the screen starts the loads. Where the date or a timer matters,
 * the page's clock is set before the simulator opens, so the app sees the chosen time from the
 * start.
 */
import { expect, type FrameLocator, type Page, test } from '@playwright/test'
import { barriersIn } from './support/barriers'
import { holdRequests } from './support/holdRequests'
import { openSimulator } from './support/openModule'
import { tapUntilOpen } from './support/tapUntilOpen'

type Start = { trackingVisit?: 'first'; oldDays?: 'listed' }

async function openHistory(page: Page, start: Start = {}) {
  const opened = await openSimulator(page)
  await opened.host.turn({ trackingStart: 'GPS_VD_ROUTE_HISTORY', ...start })
  await opened.host.routeTo('gps_route')
  return opened
}

/**
 * The map and the open panel have a row of these chips each. With both present, last() takes the
 * one later in the document.
 */
const chip = (phone: FrameLocator, name: string | RegExp) =>
  phone.getByRole('group', { name: 'Days' }).getByRole('button', { name }).last()

/** Chooses days of five months ago. */
async function chooseOldDays(phone: FrameLocator) {
  await chip(phone, 'Date range').click()
  // Waits until the whole button is in view, so the sheet has come in before the calendar is
  // scrolled.
  await expect(phone.getByRole('button', { name: 'Done' })).toBeInViewport({ ratio: 1 })
  await phone.getByRole('group', { name: 'Calendar' }).evaluate(list => list.scrollTo(0, 0))
  // The blank before the number keeps 16, 26, 19 and 29 July from matching as well.
  for (const day of [/ 6 July/, / 9 July/]) await phone.getByRole('button', { name: day }).click()
  await phone.getByRole('button', { name: 'Done' }).click()
}

test('the owner sees where the truck was, as a list too, and downloads the report', async ({
  page,
}) => {
  const { phone, host } = await openSimulator(page)
  const services = await page.evaluate(() => `${location.origin}/services/${window.host.session}`)
  // Gives the app a base address that the test knows, so the link of the report can be compared in
  // full.
  await host.answer({ 'base.data.getHostUrl': `${services}/` })
  await host.turn({ trackingStart: 'GPS_VD_ROUTE_HISTORY' })
  await host.routeTo('gps_route')
  await expect(phone.locator('[data-marker=truckIcon]')).toBeVisible()
  await phone.getByRole('button', { name: 'Stop-time' }).click()
  const stops = phone.getByRole('tab', { name: /^Stops/ })
  await expect(stops).toHaveAttribute('aria-selected', 'true')
  // 'Stops (62)' matches as ['62'], which Number turns into 62. A label without digits would give
  // 0, as match then returns null.
  const count = Number((await stops.textContent())!.match(/\d+/))
  await expect(phone.getByText('Stopped')).toHaveCount(count)
  await expect(phone.getByText('Running')).toHaveCount(0)
  await phone.getByRole('tab', { name: /^All/ }).click()
  await expect(phone.getByText('Running').first()).toBeVisible()
  expect(await barriersIn(phone.locator('#app'))).toEqual([])

  // The report has to cover the same span as the list on screen, so its times are compared with
  // those of the first itinerary request.
  const [asked] = await host.requests('/vehicle/getItinerary')
  await phone.getByRole('button', { name: 'Download' }).click()
  await expect.poll(async () => (await host.phone()).opened).toHaveLength(1)
  const report = new URL((await host.phone()).opened[0]!)
  expect(report.origin + report.pathname).toBe(`${services}/data/getAllItineraryDataReport`)
  const { fromTime, toTime } = asked!.query
  expect(Object.fromEntries(report.searchParams)).toMatchObject({ fromTime, toTime })
})

test('the stops of a month are drawn as the owner comes to them', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  // Three hundred stops are far more than fit the screen. Number 200 must not be in the document
  // at first, which shows that rows are added while scrolling.
  const itineraries = Array.from({ length: 300 }, (_, i) => ({
    mode: 'STOPPAGE',
    fromLocName: `Dhaba ${i + 1}`,
  }))
  await host.serve('/vehicle/getItinerary', { body: { success: true, data: { itineraries } } })
  await host.turn({ trackingStart: 'GPS_VD_ROUTE_HISTORY' })
  await host.routeTo('gps_route')
  await phone.getByRole('button', { name: 'Stop-time' }).click()
  // An exact match is needed, since 'Dhaba 1' is also part of 'Dhaba 10' and 'Dhaba 100'.
  await expect(phone.getByText('Dhaba 1', { exact: true })).toBeInViewport()
  await expect(phone.getByText('Dhaba 200')).toHaveCount(0)
  const last = phone.getByText('Dhaba 300')
  // One turn of the wheel reaches no further than the rows drawn so far. The block therefore
  // repeats, with a short wait in each round, until the last stop is in view.
  await expect(async () => {
    await page.mouse.wheel(0, 5000)
    await expect(last).toBeInViewport({ timeout: 200 })
  }).toPass()
  // A change of tab starts at the top again, although the other list was at its end.
  await phone.getByRole('tab', { name: /^All/ }).click()
  await expect(phone.getByText('Dhaba 1', { exact: true })).toBeInViewport()
})

test('the days chosen last count, and a failure offers to try again', async ({ page }) => {
  const { phone, host } = await openHistory(page)
  const summary = phone.getByRole('button', { name: 'Run-time' })
  await expect(summary).toBeVisible()
  const distance = async () => Number((await summary.textContent())!.match(/(\d+) KMS/)![1])
  const today = await distance()

  // Keeps the week's answer back until Today has been chosen again. Arriving late, it must not
  // replace the day that is marked by then.
  const answerWeek = await holdRequests(page, '**/vehicle/getItinerary*')
  await chip(phone, 'Last 7 days').click()
  await expect(summary).toBeHidden()
  await chip(phone, 'Today').click()
  answerWeek()
  await expect(summary).toBeVisible()
  await expect(chip(phone, 'Today')).toHaveAttribute('aria-pressed', 'true')
  // Today's distance may have grown a little in the meantime, hence a margin of 10 instead of
  // equality.
  expect((await distance()) - today).toBeLessThan(10)

  // Just the path fails here while the itinerary is still answered, and that is enough for Retry
  // to appear.
  await host.serve('/v2/vehicle/getPathDetail', { status: 503 })
  await chip(phone, 'Yesterday').click()
  const retry = phone.getByRole('button', { name: 'Retry' })
  await expect(retry).toBeVisible()
  await host.serve('/v2/vehicle/getPathDetail', null)
  await retry.click()
  await expect(summary).toBeVisible()
})

test('Today loads once, and again on the next day', async ({ page }) => {
  // Months count from 0, so this is 30 December, two minutes before midnight. The second time
  // below is 00:02 on the 31st.
  await page.clock.setFixedTime(new Date(2026, 11, 30, 23, 58))
  const { phone, host } = await openHistory(page)
  const summary = phone.getByRole('button', { name: 'Run-time' })
  await expect(summary).toBeVisible()
  const asked = async () =>
    (await host.requests('/vehicle/getItinerary')).map(({ query }) => Number(query.fromTime))
  // Local midnight in seconds, the form in which fromTime is sent.
  const day = (date: number) => new Date(2026, 11, date).getTime() / 1000
  await chip(phone, 'Today').click()
  await page.clock.setFixedTime(new Date(2026, 11, 31, 0, 2))
  await chip(phone, 'Today').click()
  // Two loads for an opening and two taps: the tap on the same day added none, the one after
  // midnight asked for the new day.
  await expect.poll(asked).toEqual([day(30), day(31)])
  await expect(summary).toBeVisible()
})

test('today goes on by itself, and leaves the owner where he reads', async ({ page }) => {
  const began = new Date(2026, 11, 31).getTime() / 1000
  // Stops begin ten minutes apart from midnight on, so the 62nd starts at 61 × 600 s, which is
  // 10:10 and before the clock's 15:00. The reversal puts the newest on top, so later stops push
  // down whatever the owner is reading.
  const dayWith = (stops: number) => {
    const itineraries = Array.from({ length: stops }, (_, i) => ({
      mode: 'STOPPAGE',
      fromTime: began + i * 600,
      fromLocName: `Dhaba ${i + 1}`,
    })).reverse()
    return { body: { success: true, data: { itineraries, totalStoppage: stops } } }
  }
  await page.clock.install({ time: new Date(2026, 11, 31, 15) })
  const { phone, host } = await openSimulator(page)
  await host.serve('/vehicle/getItinerary', dayWith(60))
  await host.turn({ trackingStart: 'GPS_VD_ROUTE_HISTORY' })
  await host.routeTo('gps_route')
  await phone.getByRole('button', { name: 'Stop-time' }).click()
  const read = phone.getByText('Dhaba 18', { exact: true })
  await expect(async () => {
    // The wheel acts where the pointer is, so the pointer has to be over the list first.
    await page.mouse.move(640, 400)
    await page.mouse.wheel(0, 300)
    await expect(read).toBeInViewport({ timeout: 200 })
  }).toPass()
  // The installed clock is moved on by a second so that scrolling comes to rest. A place measured
  // during the movement would be no basis for the comparison.
  await page.clock.runFor(1000)
  const place = async () => (await read.boundingBox())!.y
  const before = await place()
  await host.serve('/vehicle/getItinerary', dayWith(62))
  // Jumps 5 minutes and 10 seconds ahead, enough for the app to ask again without any tap.
  await page.clock.fastForward('05:10')
  await expect(phone.getByRole('tab', { name: 'Stops (62)' })).toBeVisible()
  // Two rows have been added above, yet the stop being read may move by less than two pixels.
  expect(Math.abs((await place()) - before)).toBeLessThan(2)
})

test('a new owner learns how to choose days and to save a place', async ({ page }) => {
  const { phone } = await openHistory(page, { trackingVisit: 'first' })
  const days = phone.getByText('Use this filter to select')
  await days.click()
  await expect(days).toHaveCount(0)
  await phone.getByRole('button', { name: 'Stop-time' }).click()
  const saving = phone.getByText('Save this place as a geofence to')
  await saving.click()
  await expect(saving).toHaveCount(0)
  await phone.getByRole('tab', { name: /^All/ }).click()
  // A count of 0 passes immediately, so without this pause a hint that comes back a little later
  // would go unnoticed.
  await page.waitForTimeout(700)
  await expect(saving).toHaveCount(0)
})

test('old days are listed without a map, and the play-back leads there', async ({ page }) => {
  // Fixes the day at 31 December, which puts the July days chosen below more than five months
  // back.
  await page.clock.setFixedTime(new Date(2026, 11, 31, 15))
  const { phone, host } = await openHistory(page, { oldDays: 'listed' })
  const notice = phone.getByText('Map view not available for')
  const summary = phone.getByRole('button', { name: 'Run-time' })
  await expect(summary).toBeVisible()
  await phone.getByRole('button', { name: 'Play Route' }).click()
  await expect(phone.getByRole('button', { name: 'Pause' })).toBeVisible()
  // Counted before the old days are chosen in the play-back. They bring the notice there without
  // asking for an itinerary.
  const asked = (await host.requests('/vehicle/getItinerary')).length
  await chooseOldDays(phone)
  await expect(notice).toBeVisible()
  expect(await host.requests('/vehicle/getItinerary')).toHaveLength(asked)

  const instead = phone.getByRole('button', { name: 'View itinerary instead' })
  // The chosen days have to move over to the history, where they are marked, listed with a summary
  // and still without a map.
  await instead.click()
  await expect(instead).toHaveCount(0) // the play-back has slid away
  await expect(chip(phone, '6 - 9 Jul')).toHaveAttribute('aria-pressed', 'true')
  await expect(chip(phone, '6 - 9 Jul')).toBeInViewport({ ratio: 1 })
  await expect(summary).toBeVisible()
  await expect(notice).toBeVisible()
  await summary.click()
  await phone.getByRole('button', { name: 'Back to map' }).click()
  // A day with a map removes the notice and brings the play-back within reach again.
  await chip(phone, 'Today').click()
  await expect(notice).toHaveCount(0)
  await expect(phone.getByRole('button', { name: 'Play Route' })).toBeVisible()

  await phone.getByRole('button', { name: 'Stop-time' }).click()
  await chooseOldDays(phone)
  // The open panel covers the map's own chips.
  await chip(phone, 'Today').click()
  await expect(chip(phone, 'Today')).toHaveAttribute('aria-pressed', 'true')
})

test('the place of a stop is saved from its card, which then tells its name', async ({ page }) => {
  const { phone } = await openHistory(page)
  // A click of the browser would first scroll, which pulls a panel that still moves.
  await phone.getByRole('button', { name: 'Stop-time' }).dispatchEvent('click')
  const save = phone.getByRole('button', { name: 'Save location' })
  await expect(save.first()).toBeVisible()
  // Counted once the first button is visible. Saving one place must take away exactly one of these
  // buttons.
  const unsaved = await save.count()
  await save.first().click()
  await phone.getByRole('textbox', { name: 'Geofence name' }).fill('Tea stall')
  // Without exact, the name would also match 'Save location'.
  await phone.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(phone.getByText('Tea stall')).toBeVisible()
  await expect(save).toHaveCount(unsaved - 1)
})

test('the phone leads the owner to the truck that he tapped, until he turns to something else', async ({
  page,
}) => {
  // Set before the history opens, so the truck can be tapped while its path is still loading. The
  // path's arrival must not undo that choice.
  const answerPath = await holdRequests(page, '**/getPathDetail*')
  const { phone, host } = await openHistory(page)
  const navigate = phone.getByRole('button', { name: 'Navigate' })
  // force skips the wait for a marker that stands still and is uncovered. A tap may then miss, so
  // it is repeated until Navigate appears.
  const tapTruck = () =>
    expect(async () => {
      await phone.locator('[data-marker=truckIcon]').click({ force: true })
      await expect(navigate).toBeVisible({ timeout: 2000 })
    }).toPass()
  await tapTruck()
  answerPath()
  await expect(phone.getByRole('button', { name: 'Run-time' })).toBeVisible()
  await navigate.click()
  await expect.poll(async () => (await host.phone()).opened).toHaveLength(1)
  expect((await host.phone()).opened[0]).toMatch(/^google\.navigation:q=\d+\.\d+,\d+\.\d+$/)

  // Opening the choice of days is enough to let go of the truck, even if it is closed without a
  // choice. The play-back below does the same, and coming back from it does not restore Navigate.
  await chip(phone, 'Date range').click()
  await phone.getByRole('button', { name: 'Close' }).click()
  await expect(navigate).toHaveCount(0)
  await tapTruck()
  await phone.getByRole('button', { name: 'Play Route' }).click()
  await expect(phone.getByRole('button', { name: 'Pause' })).toBeVisible()
  await host.back()
  await expect(phone.getByRole('button', { name: 'Pause' })).toHaveCount(0)
  await expect(navigate).toHaveCount(0)
})

test('a tapped stop stays open while the truck drives on, and the way to a tapped truck leads to where it is', async ({
  page,
}) => {
  const start = { lat: 26.9, lng: 75.8 }
  // One pixel in degrees of longitude on a map of 256-pixel tiles at zoom 10: 360 / 262144, about
  // 0.00137. The distances below can thus be given in pixels, and a stop 80 pixels west lies about
  // 0.11 degrees away.
  const pixel = 360 / (256 * 2 ** 10)
  const answer = (data: unknown) => ({ body: { success: true, data } })
  // Changes just the reply; the marker moves when the app next asks for the location.
  const truckIs = (east: number) =>
    host.serve(
      '/rest/orvane/vehicle/getCurrentLocation',
      answer({ latLngDTO: { lat: start.lat, lng: start.lng + east * pixel }, mode: 'DRIVING' }),
    )
  await page.clock.install()
  const { phone, host } = await openSimulator(page)
  await host.answer({
    'gps.data.getVehicleData': { vId: 1001, ...start, routingPageData: 'GPS_VD_ROUTE_HISTORY' },
  })
  await truckIs(0)
  await host.serve('/v2/vehicle/getPathDetail', answer(null))
  const stop = { mode: 'STOPPAGE', fromLat: start.lat, fromLng: start.lng - 80 * pixel }
  await host.serve('/vehicle/getItinerary', answer({ itineraries: [stop] }))
  await host.routeTo('gps_route')
  await expect(phone.getByRole('button', { name: 'Run-time' })).toBeVisible()

  const truck = phone.locator('[data-marker=truckIcon]')
  const truckAt = async () => (await truck.boundingBox())!.x
  // Sets the new place, lets ten seconds pass so that the app asks again, and waits for the marker
  // to move. Both drives are 40 pixels long, so more than 20 tells a real move from a small shift.
  const driveOn = async (east: number) => {
    const before = await truckAt()
    await truckIs(east)
    await page.clock.fastForward(10_000)
    await expect.poll(truckAt).toBeGreaterThan(before + 20)
  }
  const card = phone.getByRole('button', { name: 'SET ENTRY/EXIT ALERT' })
  // Mouse positions count from the page's edge, not the phone's, so the left side of the frame is
  // added. The stop has the truck's latitude, which is why the truck's box supplies the height.
  const left = (await page.locator('iframe').boundingBox())!.x
  await tapUntilOpen(card, async () => {
    const { y, height } = (await truck.boundingBox())!
    await page.mouse.click(left + 72, y + height / 2 - 10) // at the edge of what the camera took in
  })
  await driveOn(40)
  await expect(card).toBeVisible()

  await truck.click({ force: true })
  await expect(card).toHaveCount(0)
  await driveOn(80)
  const navigate = phone.getByRole('button', { name: 'Navigate' })
  // Taps until the newest opened address holds the place last served, since the app may not have
  // received it at the first tap. Each tap adds an address, hence at(-1).
  const leadsTo = (east: number) =>
    expect(async () => {
      await navigate.click()
      const way = `google.navigation:q=${start.lat},${start.lng + east * pixel}`
      expect((await host.phone()).opened.at(-1)).toBe(way)
    }).toPass()
  await leadsTo(80)

  await phone.getByRole('button', { name: 'Show the truck' }).click()
  await expect(navigate).toHaveCount(0)
  await page.clock.runFor(1000) // the map has come closer
  await truck.click({ force: true })
  // Three pixels at the first zoom are more now that the map is closer. The way must lead to the
  // new place, and the truck must still end up wholly in view.
  await truckIs(83)
  await page.clock.fastForward(10_000)
  await leadsTo(83)
  await page.clock.runFor(1000)
  await expect(truck).toBeInViewport({ ratio: 1 })
})

test('a warning that the owner has closed stays closed when he chooses days without a map', async ({
  page,
}) => {
  await page.clock.setFixedTime(new Date(2026, 11, 31, 15))
  const { phone, host } = await openSimulator(page)
  const warningText = 'Pay the fine for your broken device'
  await host.answer({
    'gps.data.getVehicleData': {
      vId: 1001,
      routingPageData: 'GPS_VD_ROUTE_HISTORY',
      isMapBlurView: true,
      warningText,
    },
  })
  await host.routeTo('gps_route')
  await expect(phone.getByText(warningText)).toBeVisible()
  // The second tap of the pair must do no harm: the warning stays away and the history can still
  // be used.
  await phone.getByRole('button', { name: 'Close' }).dblclick()
  await expect(phone.getByText(warningText)).toHaveCount(0)
  await chooseOldDays(phone)
  await expect(phone.getByText('Map view not available for')).toBeVisible()
  await expect(phone.getByText(warningText)).toHaveCount(0)
  // One view in the whole test: changing to days without a map does not count as showing the
  // warning again.
  const seen = (await host.events()).filter(event => event.event_name === 'penalty_banner_view')
  expect(seen).toHaveLength(1)
})
