/*
 * Checks the truck's page around the map: banners, complaints, the driver, menus, retries and the
 * sliding panel. The tests run in a simulator whose host records messages, requests, events and
 * opened links, and the checks read these records as well as the screen. Answers are set before
 * `routeTo` starts the page and can be swapped later with `host.serve`. `expectAction` looks at
 * the latest message alone, so an action has to be checked before the next one is set off. With
 * `quietHost` the page stays in front after such an action, and a test can simply go on.
 */
import { expect, type FrameLocator, test } from '@playwright/test'
import { barriersIn } from './support/barriers'
import { openModule, openSimulator } from './support/openModule'
import { watchFor } from './support/watchFor'

/**
 * Taken from `openModule` so that the helpers follow its type. Hosts from `openSimulator` are
 * passed to them as well and have to fit it.
 */
type Host = Awaited<ReturnType<typeof openModule>>['host']

const HOST_ACTION = 'app.redirect.handleActionResponse'
/** The host takes note, but opens no screen of its own. */
const quietHost = { [HOST_ACTION]: null }

/** The latest screen that the host was asked to open, with the fields that were filled. */
const expectAction = (host: Host, type: string, fields: object = {}) =>
  expect
    .poll(async () => {
      // As long as no message has come, the defaults give an undefined type and no fields, so the
      // poll goes on instead of throwing.
      const { at, ad = {} } = (await host.messages(HOST_ACTION)).at(-1)?.args ?? {}
      // Fields that are null are dropped, and callers list the rest. `{ tId: '70211', orderId:
      // null, isCallFlutter: true }` is compared as `tId` and `isCallFlutter`; a filled field that
      // the caller didn't name makes the check fail.
      const filled = Object.entries(ad).filter(([, value]) => value !== null)
      return { type: at, ...Object.fromEntries(filled) }
    })
    .toEqual({ type, ...fields, isCallFlutter: true })

const button = (phone: FrameLocator, name: string) => phone.getByRole('button', { name })
/**
 * The vehicle travels as JSON text. Without its outer braces, `{ vId: 1009, vNo: 'TS08UB5729' }`
 * becomes `"vId":1009,"vNo":"TS08UB5729"`, which is looked for within the longer text. The fields
 * must therefore be neighbours there, in the same order.
 */
const vehicleData = (fields: object) => expect.stringContaining(JSON.stringify(fields).slice(1, -1))

test('each banner leads to what it offers', async ({ page }) => {
  test.slow() // four starts
  const { phone, host } = await openSimulator(page)
  await host.answer(quietHost)
  // The vehicle is chosen first, because the page asks the host for it when it starts.
  const open = async (vehicle: number) => {
    await host.turn({ vehicle })
    await host.routeTo('gps_route')
  }

  await open(1002)
  await button(phone, 'View Details').click()
  await expectAction(host, 'VEHICLE_DETAILS_VIEW_TICKET', { tId: '70211' })

  await open(1007)
  await button(phone, 'Pay Now').click()
  await expectAction(host, 'VEHICLE_DETAILS_TICKET_PAY', { orderId: '88120' })

  await open(1005)
  await button(phone, 'Recharge').click()
  const renewal = { vId: 1005, vNum: 'MH04KF2187', hardware: 'WIRED' }
  await expectAction(host, 'VEHICLE_DETAILS_RENEWAL_EXPERING', renewal)
  // Closing the renewal banner has to bring back the day's figures.
  await button(phone, 'Close').click()
  await expect(phone.getByText('Km Today')).toBeVisible()

  await open(1009)
  await expect(phone.getByText('Facing GPS issues ?')).toBeVisible()
  await button(phone, 'Raise complaint').click()
  await expectAction(host, 'VEHICLE_DETAILS_RAISED_TICKET', {
    vId: 1009,
    vNum: 'TS08UB5729',
    vehicleData: vehicleData({ vId: 1009, vNo: 'TS08UB5729' }),
    issueType: 'No Info',
  })
  expect(await host.crashReports()).toEqual([])
})

test('a complaint is weighed first: low network passes, a workshop cuts wires', async ({
  page,
}) => {
  const { phone, host } = await openSimulator(page)
  await host.answer(quietHost)
  await host.turn({ vehicle: 1004 })
  await host.routeTo('gps_route')
  const sheet = phone.getByRole('dialog')
  // Expects the complaint to reach the host with the given issue type, and the vehicle's JSON to
  // contain its id.
  const raised = (vId: number, vNum: string, issueType: string) =>
    expectAction(host, 'VEHICLE_DETAILS_RAISED_TICKET', {
      vId,
      vNum,
      vehicleData: vehicleData({ vId }),
      issueType,
    })

  await button(phone, 'Raise complaint').click()
  await expect(sheet).toContainText('Please wait for 3 hrs before raising a complaint')
  // Looked up within the sheet, since the page behind it has a button of the same name. The advice
  // to wait doesn't stop the owner from going on.
  await sheet.getByRole('button', { name: 'Raise complaint' }).click()
  await expect(sheet).toHaveCount(0)
  await raised(1004, 'UP32LN8864', 'No Info')

  await host.turn({ vehicle: 1012 })
  await host.routeTo('gps_route')
  await expect(phone.getByText('Wire cut')).toBeVisible()
  await button(phone, 'Raise complaint').click()
  // Submitting without a choice must be answered with a hint and keep the sheet open for the next
  // steps.
  await button(phone, 'Submit').click()
  await expect(phone.getByText('Please select option to continue')).toBeVisible()
  await phone.getByText('Yes').click()
  await button(phone, 'Submit').click()
  await expect(phone.getByText('you can’t raise complaint at the moment')).toBeVisible()
  await button(phone, 'Okay').click()
  await expect(sheet).toHaveCount(0)

  // The sheet starts over after "Okay", and the other choice lets the complaint through.
  await button(phone, 'Raise complaint').click()
  await phone.getByText('No, raise ticket').click()
  await button(phone, 'Submit').click()
  await expect(sheet).toHaveCount(0)
  await raised(1012, 'OD02BQ1836', 'Wire Cut')
})

test('the driver is called, looked up and added', async ({ page }) => {
  const { phone, host } = await openModule(page, 'gps_route', quietHost)
  // The pattern asks for a number before the words, so the test goes on once the distance has been
  // loaded.
  await expect(phone.getByText('Km Today')).toContainText(/^\d+ Km Today$/)
  await button(phone, 'Call driver').click()
  // The list holds whatever the phone was asked to open, so this also shows that one click made
  // one call.
  await expect.poll(async () => (await host.phone()).opened).toEqual(['tel:9000010010'])

  await button(phone, 'More options').click()
  await phone.getByText('GPS details').click()
  const truck = { vId: 1001, vNum: 'HR55AK4821' }
  await expectAction(host, 'VEHICLE_DETAILS_GPS_SUBSCRIPTION_PAGE', truck)
  await phone.getByText('Call driver').click()
  const driver = phone.getByRole('dialog', { name: 'Driver on HR55AK4821' })
  // Name and number stand in separate elements, and their texts are joined without a space.
  await expect(driver).toContainText('Ramesh Yadav9000010010')
  await driver.getByRole('button', { name: 'Edit driver' }).click()
  const addDriver = { vehicleData: vehicleData({ vId: 1001 }) }
  await expectAction(host, 'VEHICLE_DETAILS_GPS_ADD_DRIVER', addDriver)
})

test('the owner returns from the host with a ticket or a driver', async ({ page }) => {
  const vehicles = '/rest/orvane/app/vehicles'
  const { phone, host } = await openSimulator(page)
  await host.answer(quietHost)
  // A truck without a driver's number, so that the page has to offer adding one.
  const list = [{ vId: 1001, vNo: 'HR55AK4821', drvNo: null, parkLockActive: false }]
  await host.serve(vehicles, { body: { success: true, data: { list } } })
  await host.routeTo('gps_route')
  // Plays the host's message for a return from one of its screens. The result is JSON text inside
  // the message, and the status is the text 'true', not a boolean.
  const returnWith = (data: object) =>
    host.send('COMMUNICATION_WITH_NATIVE_APP', 'communication', {
      path: 'onActivityResult',
      ad: { resultStatus: 'true', data: JSON.stringify(data) },
    })

  // The loads of the vehicle list are counted through the whole test: one at the start, two after
  // the driver was added, three after the parking lock changed, four after the app came back to
  // the front.
  await expect.poll(async () => (await host.requests(vehicles)).length).toBe(1)
  await button(phone, 'Call driver').click()
  await expect(phone.getByText('Driver number not added')).toBeVisible()
  await button(phone, 'OK').click()
  await button(phone, 'More options').click()
  await phone.getByText('Add driver').click()
  // The simulator's own list, which has a driver, must be back before the return is sent, because
  // that return makes the page load the list again.
  await host.serve(vehicles, null)
  await returnWith({ parkingStatus: false, gpsAddDriver: true })
  await expect(phone.getByText('More options')).toHaveCount(0)
  await button(phone, 'Call driver').click()
  await expect.poll(async () => (await host.phone()).opened).toEqual(['tel:9000010010'])

  await returnWith({ parkingStatus: false })
  await returnWith({ ticketNewFlow: '' })
  await returnWith({ ticketNewFlow: '70300' })
  await expect(phone.getByRole('dialog')).toContainText('Your ticket ID is 70300.')
  await button(phone, 'View Details').click()
  await expectAction(host, 'VEHICLE_DETAILS_VIEW_TICKET', { tId: '70300' })
  // Still two: the returns in between, `parkingStatus: false` among them, loaded nothing.
  expect(await host.requests(vehicles)).toHaveLength(2)

  const menus = '/orvane/vehicle/1001/bottom-menu'
  expect(await host.requests(menus)).toHaveLength(1)
  // A changed parking lock concerns the menus as well as the list, so both are loaded again.
  await returnWith({ parkingStatus: true })
  await expect.poll(async () => (await host.requests(menus)).length).toBe(2)
  await expect.poll(async () => (await host.requests(vehicles)).length).toBe(3)

  await button(phone, 'More options').click()
  await host.setPhone({ inFront: false })
  await host.setPhone({ inFront: true })
  // Waits for the reload first, so the next line checks that an open sheet survives it.
  await expect.poll(async () => (await host.requests(vehicles)).length).toBe(4)
  await expect(phone.getByText('More options')).toBeVisible()
})

test('what could not be loaded is tried again', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  const [menus, vehicles] = ['/orvane/vehicle/', '/rest/orvane/app/vehicles']
  await host.serve(menus, { status: 500 })
  await host.serve(vehicles, { status: 500 })
  await host.routeTo('gps_route')
  await expect(phone.getByText('Some error occurred!')).toBeVisible()
  await expect(phone.getByRole('img', { name: /Battery|Signal/ })).toHaveCount(0)
  // Watching begins before the click, as the explanation may vanish quickly.
  const explained = await watchFor(phone, 'Driver details are not available yet')
  await button(phone, 'Call driver').click()
  await explained()

  // Counted just before the retry. Refreshes can add requests of their own, so the check asks for
  // more than before and not for an exact number.
  const asked = (await host.requests(menus)).length
  await button(phone, 'Retry').click()
  await expect.poll(async () => (await host.requests(menus)).length).toBeGreaterThan(asked)
  // The retry above still met the failures. From here on the services work, and the page has to
  // recover without another tap.
  await host.serve(menus, null)
  await host.serve(vehicles, null)
  await expect(phone.getByText('Share location')).toBeVisible({ timeout: 20_000 }) // with the next refresh
  await expect(button(phone, 'Lock engine')).toBeInViewport()
  await expect(phone.getByText('Share location')).not.toBeInViewport() // the map is free again
  await expect(phone.getByText('Ignition :')).toBeVisible()
  await expect(phone.getByRole('img', { name: /Battery|Signal/ })).toHaveCount(2)
})

test('a card that contradicts the truck’s own word loads anew, once a minute', async ({ page }) => {
  // The clock has to be replaced before the page starts, or its timers would run on real time and
  // `runFor` would not reach them.
  await page.clock.install()
  const { phone, host } = await openSimulator(page)
  const vehicles = '/rest/orvane/app/vehicles'
  const answer = (data: object) => ({ body: { success: true, data } })
  // The list says the ignition is on while the truck's location says it is off; this contradiction
  // is what makes the page load the list again.
  const [vNo, locDTO] = ['HR55AK4821', { ignState: 'ON' }]
  await host.serve(vehicles, answer({ list: [{ vId: 1001, vNo, locDTO }] }))
  await host.serve('/rest/orvane/vehicle/getCurrentLocation', answer({ ignState: 'OFF' }))
  await host.routeTo('gps_route')
  await expect(phone.getByText('Ignition : ON')).toBeVisible()
  const loads = async () => (await host.requests(vehicles)).length
  // The first load happens at the start. The count must be 2 after 50 seconds and 3 after 110,
  // though refreshes come every ten seconds; a reload with each of them would push it past these
  // numbers.
  for (const times of [2, 3]) {
    await page.clock.runFor(50_000)
    await expect.poll(loads).toBe(times)
    await page.clock.runFor(10_000)
  }
  // Now list and location agree. The next minute brings the load that puts this on the screen.
  locDTO.ignState = 'OFF'
  await host.serve(vehicles, answer({ list: [{ vId: 1001, vNo, locDTO }] }))
  await page.clock.runFor(60_000)
  await expect(phone.getByText('Ignition : OFF')).toBeVisible()
})

test('a host that did not name the truck at the start is asked again', async ({ page }) => {
  const { phone, host } = await openModule(page, 'gps_route', { 'gps.data.getVehicleData': null })
  await expect(phone.getByText('Some error occurred!', { exact: true })).toBeVisible()
  // Removes the null answer in the simulator's own page, so that the retry gets the usual vehicle.
  // `void` keeps the result of `delete` from being returned.
  await page.evaluate(() => void delete window.host.answers['gps.data.getVehicleData'])
  await button(phone, 'Retry').click()
  await expect(phone.getByText('Share location')).toBeVisible()
  await expect(phone.getByRole('heading', { name: 'HR55AK4821' })).toBeVisible()
  expect(await host.crashReports()).toEqual([])
})

test('each tile of the menus opens its screen', async ({ page }) => {
  const { phone, host } = await openModule(page, 'gps_route', quietHost)
  await expect(phone.getByText('Ignition :')).toBeVisible()
  // Runs once the ignition line is there, so that the loaded panel is examined and not an empty
  // one.
  expect(await barriersIn(phone.locator('#app'))).toEqual([])
  await phone.getByText('Reports').click()
  await expectAction(host, 'VEHICLE_DETAILS_REPORTS_PAGE')
  await phone.getByText('Vehicle score').click()
  await expectAction(host, 'VEHICLE_DETAILS_DRVIER_SCORE', { vNum: 'HR55AK4821' })
  await phone.getByText('Driver camera').click()
  await expectAction(host, 'VEHICLE_DETAILS_DCM', { vId: 1001 })
  // An exact match, so that longer texts containing the word are left out.
  await phone.getByText('Geofence', { exact: true }).click()
  await expectAction(host, 'GEOFENCE_ROUTE')
  await phone.getByText('Parking lock').click()
  // The position may be any pair of numbers. `parkLockActive: false` has to be listed, since
  // `expectAction` drops null but keeps false.
  await expectAction(host, 'VEHICLE_DETAILS_PARKING_LOCK', {
    vId: 1001,
    vNum: 'HR55AK4821',
    locDTOlat: expect.any(Number),
    locDTOlng: expect.any(Number),
    parkLockActive: false,
  })
  await button(phone, 'Navigate').last().click()
  // The link must end in a destination such as `daddr=26.9%2C75.8`, where `%2C` is the escaped
  // comma.
  await expect
    .poll(async () => (await host.phone()).opened)
    .toEqual([expect.stringMatching(/daddr=2\d\.\d+%2C7\d\.\d+$/)])

  const events = (await host.events()).map(({ event_name }) => event_name)
  const clicks = ['report_btn', 'dcm_btn', 'parking_lock_btn', 'navigate_btn']
  // Filtering keeps the order of the events, so this checks that the four clicks were logged once
  // each and in the order they were made.
  expect(events.filter(name => clicks.includes(name!))).toEqual(clicks)
  await button(phone, 'Fuel pumps').click()
  await expect(phone.getByRole('heading', { name: 'Nearby fuel pumps' })).toBeVisible()
})

test('the panel makes way for a finger on the map and comes back', async ({ page }) => {
  const { phone } = await openModule(page, 'gps_route')
  const chip = button(phone, 'Play route')
  // The distance of the chip from the top of the page: it grows when the panel sinks and shrinks
  // when it rises.
  const height = async () => Math.round((await chip.boundingBox())!.y)
  await expect(chip).toBeVisible()
  // Lets the panel come to rest, since the later heights are compared with this one.
  await page.waitForTimeout(1000)
  const before = await height()
  const map = (await phone.locator('canvas').first().boundingBox())!
  const [x, y] = [map.x + 60, map.y + 300]
  await page.mouse.move(x, y)
  await page.mouse.down()
  // While the button is held, the panel has to sink by more than 80 pixels; after the release it
  // must return to within 20 of its old place.
  await expect.poll(height).toBeGreaterThan(before + 80)
  await page.mouse.up()
  await expect.poll(height).toBeLessThan(before + 20)

  await page.mouse.click(x, y)
  await page.waitForTimeout(500)
  const handle = (await chip.boundingBox())!
  // Takes hold of the panel 70 pixels below the chip's top and drags it up by 200, to 130 above
  // it. A rise of more than 100 is asked for.
  await page.mouse.move(x, handle.y + 70)
  await page.mouse.down()
  await page.mouse.move(x, handle.y - 130, { steps: 8 })
  await page.mouse.up()
  await expect.poll(height).toBeLessThan(before - 100)
  await page.waitForTimeout(2000) // the panel would come back by now
  expect(await height()).toBeLessThan(before - 100)
})
