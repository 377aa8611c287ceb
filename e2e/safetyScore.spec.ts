/*
 * Checks the weekly safety scores, both the list of the whole fleet and the page of a single
 * truck, inside a simulated host. The host decides by its answer to getVehicleNumber, or by
 * messages it sends, which of the two opens. Most tests set what the services answer, route to the
 * screen and read the text on it; the order counts, since a request gets the answer set when it is
 * made. Clock and time zone are fixed, so the weeks have known dates.
 */
import { expect, type Page, test } from '@playwright/test'
import { openModule, openSimulator } from './support/openModule'

test.use({ timezoneId: 'Asia/Kolkata' })
// A Wednesday. The week from Monday 13 May is still running, so the latest one on offer is 6 to 12
// May.
test.beforeEach(({ page }) => page.clock.setFixedTime('2024-05-15T10:00+05:30'))

const NATIVE_APP = 'COMMUNICATION_WITH_NATIVE_APP'
/**
 * Common start of the paths for the fleet and for one truck, so an answer served here holds for
 * both pages.
 */
const SCORES = '/rest/haulvek/driver-score'
const truck = 'HR55AK4821'

const openTruck = (page: Page) => openModule(page, 'vehicle_score', { getVehicleNumber: truck })

test('the owner steps through the fleet’s weeks, opens a truck and comes back', async ({
  page,
}) => {
  const { phone, host } = await openModule(page, 'vehicle_score')
  const rows = phone.getByRole('button', { name: /Total Distance/ })
  await expect(phone.getByRole('heading', { name: 'Truck Safety Meter' })).toBeVisible()
  await expect(phone.getByText('6 May - 12 May')).toBeVisible()
  await expect(rows.first()).toContainText(/(High Risk|Low Risk|Safe) · \w+ Driving/)
  // Reaching the last row makes the list load its next page. The row found may be replaced while
  // the list redraws, so the scroll is tried until it succeeds.
  await expect(() => rows.last().scrollIntoViewIfNeeded({ timeout: 2000 })).toPass() // rows far away leave the page
  await expect.poll(() => rows.count()).toBeGreaterThan(10)

  await phone.getByRole('button', { name: 'Previous week' }).click()
  await expect(phone.getByText('29 Apr - 5 May')).toBeVisible()
  const row = rows.filter({ hasText: truck })
  // The row begins with its score and a percent sign, so the part before the sign is the number
  // that the truck's page must repeat. It is read before the tap, while the row is at hand.
  const score = (await row.textContent())!.split('%')[0]!
  await row.click()
  // The list stays in the document under the page of the truck, but inert. Looking just at the
  // page that is not inert keeps the headings, dates and arrows of the two apart.
  const vehicle = phone.locator('#app > :not([inert])').filter({ hasText: truck })
  await expect(vehicle.getByRole('heading')).toHaveText(truck)
  await expect(vehicle.getByText(`${score}/100`)).toBeVisible()
  await expect(vehicle.getByText('29 Apr - 5 May')).toBeVisible()
  await vehicle.getByRole('button', { name: 'Next week' }).click()
  // The truck's page opened with the week of the list and now moves on by itself: after going
  // back, the list still shows 29 April to 5 May.
  await expect(vehicle.getByText('6 May - 12 May')).toBeVisible()

  await vehicle.getByRole('button', { name: 'Back' }).click()
  await expect(phone.getByRole('heading')).toHaveText(['Truck Safety Meter'])
  await expect(phone.getByText('29 Apr - 5 May')).toBeVisible()
  await phone.getByRole('button', { name: 'Back' }).click()
  await expect.poll(() => host.modulesLeft()).toBe(1)

  // The offset counts pages, not rows: the second ten have offset 1. A change of week starts again
  // at 0. More requests may follow these three, so the rest is cut off.
  const pages = (await host.requests(`${SCORES}/all-vehicle`)).map(({ query }) => query)
  expect(pages.slice(0, 3)).toEqual([
    { 'from-time': '06-05-2024', 'to-time': '12-05-2024', size: '10', offset: '0' },
    { 'from-time': '06-05-2024', 'to-time': '12-05-2024', size: '10', offset: '1' },
    { 'from-time': '29-04-2024', 'to-time': '05-05-2024', size: '10', offset: '0' },
  ])
  // Shared fields of both arrow events, which differ in name and screen.
  const arrow = { event_category: 'top_nav', event_action: 'click', miscellaneous: '' }
  // Objects may hold more fields than named here, but the array must have exactly these seven
  // events in this order. Going back from a truck that was opened from the list names the route as
  // its screen.
  await expect
    .poll(() => host.events())
    .toMatchObject([
      { event_name: 'screen_view', screen_name: 'vehicle_safety_meter', event_action: 'view' },
      { event_name: 'backward_arrow', screen_name: 'vehicle_safety_meter', ...arrow },
      { event_name: 'vehicle_click', miscellaneous: `vehicle_id:${truck}` },
      { event_name: 'screen_view', screen_name: 'vehicle_safety_score' },
      { event_name: 'forward_arrow', screen_name: 'vehicle_safety_score', ...arrow },
      { event_name: 'back_btn', screen_name: 'android/torvique/vorn2/vehicle_score' },
      { event_name: 'back_btn', screen_name: 'vehicle_safety_meter', event_action: 'view' },
    ])
})

test('the host’s truck opens alone, with seven weeks', async ({ page }) => {
  const { phone, host } = await openTruck(page)
  const earlier = phone.getByRole('button', { name: 'Previous week' })
  const later = phone.getByRole('button', { name: 'Next week' })
  await expect(phone.getByRole('heading', { name: truck })).toBeVisible()
  await expect(later).toBeDisabled()
  // Six steps back from 6 May lead to 25 March, the seventh and last week on offer.
  for (let week = 0; week < 6; week++) await earlier.click()
  await expect(phone.getByText('25 Mar - 31 Mar')).toBeVisible()
  await expect(earlier).toBeDisabled()
  await expect(later).toBeEnabled()

  await phone.getByRole('button', { name: 'Back' }).click()
  await expect.poll(() => host.modulesLeft()).toBe(1)
  // Opened by the host and not from the list, the same page names itself as the screen of this
  // event.
  expect((await host.events()).at(-1)).toMatchObject({
    event_name: 'back_btn',
    screen_name: 'vehicle_safety_score',
  })
})

test('a week shows what the service knows of it', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  await host.answer({ getVehicleNumber: truck })
  const cards = phone.locator('dl > div')
  // Matches whole texts alone: a dash for an unknown count, or a number with Times.
  const times = phone.getByText(/^(-|\d+ Times)$/)
  // The first answer shows the rounding: 72.5 becomes 73 and 61.5 becomes 62. The second shows
  // what happens to odd values: 130 is cut to 100, a zone in small letters gets no verdict, and a
  // speed that is no number or a missing field becomes a dash. A count of 0 is a known value and
  // stays 0 Times.
  for (const [answer, gauge, counts, figures] of [
    [
      {
        zone: 'YELLOW_ZONE',
        driver_score: 72.5,
        total_distance: 1234.0,
        total_running_time: '50h 5m',
        total_idle_time: '3h 0m',
        max_speed: '61.5',
        overspeed_instances: '0',
        harsh_acceleration_instances: '3',
        harsh_breaking_instances: '12',
        cornering_instances: '1',
      },
      '73/100Rash DrivingYour vehicle is at slight risk of accidents.',
      ['0 Times', '3 Times', '12 Times', '1 Times'],
      ['Total KM1234KM', 'Duration50h 5m', 'Max Speed62 kmph', 'Idling3h 0m'],
    ],
    [
      { zone: 'red_zone', driver_score: 130, max_speed: 'fast' },
      '100/100',
      ['-', '-', '-', '-'],
      ['Total KM-', 'Duration-', 'Max Speed-', 'Idling-'],
    ],
  ] as const) {
    await host.serve(`${SCORES}/${truck}`, { body: answer })
    await host.routeTo('vehicle_score')
    // A plain string has to equal the whole text, so 100/100 also proves that no verdict follows
    // it.
    await expect(phone.locator('section > div').first()).toHaveText(gauge)
    // The table is read-only through its const assertion, and the matcher takes an ordinary array,
    // hence the copy.
    await expect(phone.locator('section').locator(times)).toHaveText([...counts])
    await expect(cards).toHaveText([...figures])
  }
})

test('a week without data or answer leaves the other weeks within reach', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  await host.serve(SCORES, { status: 500 })
  // The truck's number opens its own page and null opens the list, so both go through the same
  // failures.
  for (const number of [truck, null]) {
    await host.answer({ getVehicleNumber: number })
    await host.routeTo('vehicle_score')
    await expect(phone.getByText(/^Some error/)).toBeVisible()

    // A success without any scores is not an error: the page says that there are no data and
    // offers no false numbers.
    await host.serve(SCORES, { body: { success: true } })
    await phone.getByRole('button', { name: 'Retry' }).click()
    await expect(phone.getByText('Uh Oh! Data not available')).toBeVisible()

    // One body serves both pages: the truck's page reads the score at the top, the list reads the
    // rows in data. An object in place of a number counts as an error.
    await host.serve(SCORES, { body: { driver_score: {}, data: [{ driver_score: {} }] } })
    await phone.getByRole('button', { name: 'Previous week' }).click()
    await expect(phone.getByText(/^Some error/)).toBeVisible()

    // Null takes the set answer away, and the simulator's own scores return.
    await host.serve(SCORES, null)
    await phone.getByRole('button', { name: 'Previous week' }).click()
    await expect(phone.getByText(/ Driving/).first()).toBeVisible()
    // Set again for the second round, which must also begin with a failure.
    await host.serve(SCORES, { status: 500 })
  }
})

test('a refusal is told, and can be tried again', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  const rows = phone.getByRole('button', { name: /Total Distance/ })
  const refusal = { body: { success: false, message: 'Busy', data: [] } }
  await host.routeTo('vehicle_score')
  await expect(rows).toHaveCount(10)
  // Served after the first ten rows are there, so the refusal hits the second page of the list and
  // not the first.
  await host.serve(SCORES, refusal)
  await expect(() => rows.last().scrollIntoViewIfNeeded({ timeout: 2000 })).toPass() // rows far away leave the page
  await expect(phone.getByText('Busy')).toBeVisible()
  await host.serve(SCORES, null)
  await phone.getByRole('button', { name: 'Retry' }).click()
  // The retry adds the missing page to the rows that were already shown.
  await expect.poll(() => rows.count()).toBeGreaterThan(10)

  // The list is loaded by now; the refusal meets the request of the truck's page.
  await host.serve(SCORES, refusal)
  await rows.first().click()
  await expect(phone.getByText('Busy')).toBeVisible()
})

test('a host that left the session open at the start is asked again with each try', async ({
  page,
}) => {
  const { phone, host } = await openSimulator(page)
  await host.turn({ headers: 'missing' })
  await host.routeTo('vehicle_score')
  const retry = phone.getByRole('button', { name: 'Retry' })
  // The click waits for the button, so the first failure has happened by then. The button is still
  // there afterwards because the host gives no headers on this try either.
  await retry.click()
  await expect(retry).toBeVisible()
  // The next try succeeds without a new start of the module, which shows that it asks the host
  // afresh and does not keep the missing answer.
  await host.turn({ headers: 'given' })
  await retry.click()
  await expect(phone.getByText(/ Driving/).first()).toBeVisible()
})

test('the answer for a week that the owner has left is dropped', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  for (const number of [truck, null]) {
    await host.answer({ getVehicleNumber: number })
    const late = { vehicle_number: 'LATE', driver_score: 11 }
    // The slow answer carries a score of 11 in both shapes, for the truck's page and for the list,
    // so it would be seen wherever it landed.
    await host.serve(SCORES, { delay: 1500, body: { ...late, data: [late] } })
    // The second round finds the requests of the first in the log, so the count before opening is
    // the mark to compare with.
    const asked = (await host.requests(SCORES)).length
    await host.routeTo('vehicle_score')
    // The slow request must be on its way before the answer changes, or it would get the quick one
    // with 55.
    await expect.poll(async () => (await host.requests(SCORES)).length).toBeGreaterThan(asked)
    await host.serve(SCORES, { body: { driver_score: 55, data: [{ driver_score: 55 }] } })
    await phone.getByRole('button', { name: 'Previous week' }).click()
    await expect(phone.getByText(/^55/)).toBeVisible()
    // Longer than the delay of 1500 milliseconds, so the late answer has come in by the time the
    // page is read again.
    await page.waitForTimeout(1800)
    await expect(phone.getByText(/^55/)).toBeVisible()
    await expect(phone.getByText(/^11/)).toHaveCount(0)
  }
})

test('the host chooses truck and screen at any time', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  const heading = phone.getByRole('heading')
  for (const number of ['RJ14GG7306', 'KA01AL9043']) {
    // Both calls run in one go inside the browser. Sent from here one by one, the message could
    // come after the module has started.
    await page.evaluate(
      async ([channel, number]) => {
        await window.host.routeTo('vehicle_score')
        return window.host.send(channel, 'vehicleNumber', number) // before the module is up
      },
      [NATIVE_APP, number] as const,
    )
    await expect(heading).toHaveText([number])
  }

  // The host sends a message while it is being asked for the truck, and then answers something
  // else. The message wins both times: a number holds against an answer of null, and a route to
  // the list holds against an answer with a truck.
  for (const [method, args, named, first] of [
    ['vehicleNumber', truck, null, truck],
    ['navigateToRoute', 'android/torvique/vorn2/vehicle_score', truck, 'Truck Safety Meter'],
  ] as const) {
    await host.answer({
      async getVehicleNumber() {
        await host.send(NATIVE_APP, method, args)
        return named
      },
    })
    await host.routeTo('vehicle_score')
    await expect(heading).toHaveText([first])
  }
  await host.answer({
    getVehicleNumber() {
      throw new Error('Not ready')
    },
  })
  await host.routeTo('vehicle_score')
  await expect(heading).toHaveText([truck]) // as far as the host has told
  // The services get the token of the session whatever the module sends, so the foreign token
  // below changes the owner in the eyes of the module without spoiling its requests.
  const token = await page.evaluate(() => `token-${window.host.session}`)
  await page.route('**/services/**', route =>
    route.continue({ headers: { ...route.request().headers(), token } }),
  )
  await host.answer({ getApiHeaderData: { token: 'of another owner' } })
  await host.routeTo('vehicle_score')
  await expect(heading).toHaveText(['Truck Safety Meter']) // another owner has other trucks

  // From here on the module is up, and messages switch the open screen without a new start.
  await host.send(NATIVE_APP, 'vehicleNumber', 'RJ14GG7306')
  await expect(heading).toHaveText(['RJ14GG7306'])
  await expect(phone.getByText('Overspeeding')).toBeVisible()
  // No number at all means no truck, which leads back to the fleet.
  await host.send(NATIVE_APP, 'vehicleNumber')
  await expect(heading).toHaveText(['Truck Safety Meter'])
  await host.send(NATIVE_APP, 'navigateToRoute', 'android/torvique/vorn2/elsewhere')
  await expect(phone.getByText('ERROR: No route defined')).toBeVisible()
  // A route that is not a string is turned down, and the error travels back to the host that sent
  // it.
  await expect(host.send(NATIVE_APP, 'navigateToRoute', 7)).rejects.toThrow('text')
  // Another route name for the list, which also clears the message of the unknown route.
  await host.send(
    NATIVE_APP,
    'navigateToRoute',
    'android/torvique/vorn2/vehicle_safety_meter_screen',
  )
  await expect(heading).toHaveText(['Truck Safety Meter'])
  await expect(phone.getByText('ERROR: No route defined')).toHaveCount(0)

  // The same channel leads to screens of other features, here the calendar for sharing a truck's
  // location.
  await host.send(NATIVE_APP, 'communication', { path: 'routeTo', at: 'calendar_view' })
  await expect(heading.first()).toHaveText('Share truck location till')
})
