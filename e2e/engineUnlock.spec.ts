/*
 * Takes an owner and a driver through unlocking a truck's engine in the simulator and checks what
 * was written over Bluetooth, what was reported to the server and what the screen says. Tests
 * start from openOwnerUnlock, openLockedTruck or openDriverUnlock, which prepare the simulated
 * host before routing to gps_route. From then on `phone` presses buttons and reads texts, while
 * `host` changes the phone's or server's state and hands out recorded requests and events. A new
 * state has to be set before the press that meets it. Bluetooth traffic is read back from
 * window.host.log, so writes and reports can be counted separately.
 */
import { expect, type Page, test } from '@playwright/test'
import { unlockOrder, unlockReply } from '../simulator/tracking/tracker'
import { openSimulator } from './support/openModule'

/**
 * The helpers lock the vehicle with this vehicleId, and the same three fields must come back in a
 * report.
 */
const DEVICE = { vehicleId: 1002, macId: 'C4BE843EABBE', feature: 'UNLOCK' }
const REPORT = { ...DEVICE, deviceResponse: unlockReply }

test('an owner unlocks the engine with his own phone', async ({ page }) => {
  const logged: string[] = []
  // Attached before the module opens, so that messages from its loading are searched as well.
  page.on('console', message => logged.push(message.text()))
  const { phone, host } = await openOwnerUnlock(page, { bluetooth: 'off' })
  await phone.getByRole('button', { name: 'Allow' }).click()
  await hasUnlocked(host)
  await expect(phone.getByText('Share location')).toBeVisible()
  const reports = await host.requests('/app/device/command/response')
  // Comparing the whole list also proves that there was one report and that its body had no
  // further fields.
  expect(reports.map(({ body }) => body)).toEqual([REPORT])
  // Bluetooth was off at the start, so 'on' shows that the flow had it switched on.
  expect(await host.phone()).toMatchObject({ bluetooth: 'on', vibrations: [500] })
  // Neither the command nor the reply may reach the console, in upper or lower case.
  expect(logged.join()).not.toMatch(RegExp(`${unlockOrder.command}|${unlockReply}`, 'i'))
})

test('an owner who refuses is back at his truck', async ({ page }) => {
  test.slow() // three tries
  const { phone, host, open } = await openOwnerUnlock(page, { nearbyDevices: 'refused' })
  // Waits until the Close button is gone, which stands for the unlock dialog having closed.
  const isBack = () => expect(phone.getByRole('button', { name: 'Close' })).toHaveCount(0)
  await phone.getByRole('button', { name: 'Deny' }).click()
  await isBack()
  await open()
  await phone.getByRole('button', { name: 'Allow' }).click()
  await isBack()
  // With nearby devices granted, the third try needs no press on Allow and gets as far as
  // Bluetooth, which is refused this time.
  await host.setPhone({ nearbyDevices: 'granted', bluetooth: 'refused' })
  await open()
  // The event has to come first: right after open() the Close button may not be there yet, and
  // isBack would pass too early.
  await expect.poll(() => eventNames(host)).toContain('notallow_cta')
  await isBack()
  // Three refusals lead back to the truck within the module. The driver's Close further down, in
  // contrast, raises this count to 1.
  expect(await host.modulesLeft()).toBe(0)
})

test('what was refused for good is allowed in the settings, and not asked for again', async ({
  page,
}) => {
  const { phone, host } = await openOwnerUnlock(page, { nearbyDevices: 'refused for good' })
  await phone.getByRole('button', { name: 'Allow' }).click()
  await phone.getByRole('button', { name: 'Open Settings' }).click()
  await expect.poll(async () => (await host.phone()).opened).toHaveLength(1)
  // Sends the app to the back and brings it to the front again, with the change arriving together
  // with the return, as if made in the settings.
  const lookAtSettings = async (change: Phone) => {
    await host.setPhone({ inFront: false })
    await host.setPhone({ inFront: true, ...change })
  }
  // A return with nothing allowed must leave the request for the settings standing.
  await lookAtSettings({})
  await expect(phone.getByRole('button', { name: 'Open Settings' })).toBeVisible()
  await lookAtSettings({ nearbyDevices: 'granted' })
  await hasUnlocked(host)
  // One request for the whole flow: neither return from the settings may ask again.
  expect(await bluetoothCalls(page, 'requestPermissions')).toHaveLength(1)
})

test('a phone whose location is off finds no tracker, and says so', async ({ page }) => {
  // Installed before the page opens, so that the page's timers follow the clock the test moves.
  await page.clock.install()
  const { phone, host } = await openOwnerUnlock(page, { location: 'off' })
  await phone.getByRole('button', { name: 'Allow' }).click()
  // The scan must have begun before time jumps. A timer set after the jump would still have its
  // full wait ahead.
  await expect.poll(() => bluetoothCalls(page, 'requestLEScan')).toHaveLength(1)
  await page.clock.fastForward(31_000)
  await phone.getByRole('button', { name: 'Turn on location' }).click()
  await expect.poll(async () => (await host.phone()).opened).toEqual(['settings:location'])
  // Location is granted while the app is behind, so the new state is in place when the app learns
  // that it is in front. The unlock then goes on without another press.
  await host.setPhone({ inFront: false, location: 'granted' })
  await host.setPhone({ inFront: true })
  await hasUnlocked(host)
})

test('an owner who leaves before the command is written frees the tracker', async ({ page }) => {
  await page.clock.install()
  const { phone, host, writes } = await openOwnerUnlock(page, {})
  // A trial click waits until the button can be pressed but does not press it. That has to happen
  // while time still runs, as the next step stops it.
  await phone.getByRole('button', { name: 'Allow' }).click({ trial: true })
  // The clock can only be paused at a later moment than its own, hence the ten seconds ahead.
  await page.clock.pauseAt(Date.now() + 10_000)
  await phone.getByRole('button', { name: 'Allow' }).click()
  // Moves time by 50 ms and then looks, so that polling stops shortly after the awaited call. With
  // larger steps the command could be written before the owner leaves.
  const callsSoon = async (method: string) => {
    await page.clock.runFor(50)
    return bluetoothCalls(page, method)
  }
  await expect.poll(() => callsSoon('connect')).toHaveLength(1)
  await host.back()
  await expect.poll(() => callsSoon('disconnect')).toHaveLength(1)
  // Gives a write that was still planned another second to show up before the list is found empty.
  await page.clock.runFor(1000)
  expect(await writes()).toEqual([])
})

test('a tracker that goes is tried once more, then a ticket helps', async ({ page }) => {
  const { phone, host, writes } = await openOwnerUnlock(page, { tracker: 'disconnects' })
  await phone.getByRole('button', { name: 'Allow' }).click()
  await phone.getByRole('button', { name: 'Retry' }).click()
  await phone.getByRole('button', { name: 'Raise a Ticket' }).click()
  await expect(page.getByText('VEHICLE_DETAILS_VIEW_TICKET', { exact: true })).toBeVisible()
  // The same command was written twice but asked of the server once, so the second try reuses the
  // one already fetched.
  expect(await writes()).toEqual([unlockOrder.command, unlockOrder.command])
  expect(await host.requests('/app/device/command')).toHaveLength(1)
})

test('a tracker that refuses gets the command anew, then a ticket helps', async ({ page }) => {
  const { phone, writes } = await openOwnerUnlock(page, { tracker: 'refuses' })
  await phone.getByRole('button', { name: 'Allow' }).click()
  // A tracker that refuses does answer, so the screen names the refusal before Retry is pressed.
  await expect(phone.getByText('The device did not unlock the engine')).toBeVisible()
  await phone.getByRole('button', { name: 'Retry' }).click()
  await phone.getByRole('button', { name: 'Raise a Ticket' }).click()
  await expect(page.getByText('VEHICLE_DETAILS_VIEW_TICKET', { exact: true })).toBeVisible()
  expect(await writes()).toEqual([unlockOrder.command, unlockOrder.command])
})

for (const status of [401, 500])
  test(`a report that ends in a ${status} is sent again, the command is not`, async ({ page }) => {
    const { phone, host, writes } = await openOwnerUnlock(page, {})
    // The status holds for each report until null takes it back, so it must be set before the
    // unlock begins.
    await host.serve('/app/device/command/response', { status })
    await phone.getByRole('button', { name: 'Allow' }).click()
    await expect(phone.getByText('Something went wrong!')).toBeVisible()
    await host.serve('/app/device/command/response', null)
    await phone.getByRole('button', { name: 'Retry' }).click()
    await hasUnlocked(host)
    // The engine has already taken the command, so Retry may repeat the report but not the write.
    expect(await writes()).toHaveLength(1)
  })

test('a reply is reported although the owner has left', async ({ page }) => {
  const { phone, host, writes } = await openOwnerUnlock(page, {})
  await phone.getByRole('button', { name: 'Allow' }).click()
  // Leaving after the write is what matters here. Before it, as in the test above that expects a
  // disconnect, there would be no reply to report.
  await expect.poll(writes).toHaveLength(1)
  await host.back()
  await expect
    .poll(async () => (await host.requests('/app/device/command/response')).length)
    .toBe(1)
})

test('a reply is reported for the owner who unlocked, whoever is signed in by then', async ({
  page,
}) => {
  await page.clock.install()
  const { phone, host, writes } = await openOwnerUnlock(page, {})
  await phone.getByRole('button', { name: 'Allow' }).click({ trial: true })
  await page.clock.pauseAt(Date.now() + 10_000)
  await phone.getByRole('button', { name: 'Allow' }).click()
  // Stops within 50 ms after the write, while the reply is still on its way, which leaves room to
  // change the user in between.
  while ((await writes()).length === 0) await page.clock.runFor(50)
  const reports = () => host.requests('/app/device/command/response')
  // The session is known in the page, so the owner's token is put together there, in the form
  // openLockedTruck sends.
  const owner = await page.evaluate(() => `token-${window.host.session}`)
  const other = { 'base.data.getApiHeaderData': { token: 'other' }, operatorInfo: { number: '2' } }
  await host.answer(other)
  // Not awaited, since page time stands still until the loop below moves it. Opening the route
  // again makes the app ask for its header data and so meet the other token.
  void host.send('UMBRELLA_METHOD_CHANNEL', 'routeTo', 'gps_route')
  const latestToken = async () => (await host.requests()).at(-1)!.headers.token
  // Runs until a request carries the other token, which proves that the app has taken it over.
  // Steps of 1 ms keep the tracker's reply from coming too soon.
  while ((await latestToken()) !== 'other') {
    await page.clock.runFor(1)
    await page.waitForTimeout(50) // for scripts and answers, which keep their own time
  }
  // Had the report gone out already, its token would say nothing about the change of user.
  expect(await reports()).toEqual([])
  await page.clock.resume()
  await expect.poll(async () => (await reports())[0]?.headers.token).toBe(owner)
})

test('a driver unlocks the engine with his link, though the tracker refuses first and he is offline', async ({
  page,
}) => {
  const { phone, host } = await openDriverUnlock(page)
  const unlock = phone.getByRole('button', { name: 'इंजन अनलॉक करें' })
  const retry = phone.getByRole('button', { name: 'दोबारा कोशिश करे' })
  await host.setPhone({ tracker: 'refuses' })
  await phone.getByRole('button', { name: 'Allow' }).click()
  // The countdown stands at 29 minutes and some seconds; the later test outlasts it with a jump of
  // 31 minutes.
  await expect(phone.getByRole('timer')).toContainText(/^29:/)
  await unlock.click()
  await expect(phone.getByText('The device did not unlock the engine')).toBeVisible()
  await host.setPhone({ tracker: 'replies' })
  await retry.click()
  await expect(phone.getByRole('timer')).toContainText(/^29:/)
  // Goes offline before the press, so the unlock itself meets the missing network and not just a
  // later reload.
  await host.setPhone({ network: 'offline' })
  await unlock.click()
  await expect(phone.getByText('आप ऑफ़लाइन हैं')).toBeVisible()
  await host.setPhone({ network: 'online' })
  await retry.click()
  await expect(phone.getByRole('heading')).toContainText('RJ14GG7306 का इंजन अनलॉक कर दिया गया है')
  const reports = await host.requests('/app/driver/command/status')
  expect(reports.at(-1)!.body).toEqual(REPORT)
  // The refused command is one write. The offline attempt and its retry together add one more, so
  // the tracker is not given the command for each of them.
  expect(await writtenCommands(page)).toHaveLength(2)
  await phone.getByRole('button', { name: 'Close' }).click()
  await expect.poll(() => host.modulesLeft()).toBe(1)
})

test('a link that has run out, or never could unlock, offers no button', async ({ page }) => {
  const { phone, host } = await openDriverUnlock(page, 'expired')
  await expect(phone.getByText('अनलॉक लिंक की समय सीमा समाप्त!')).toBeVisible()
  // The same page is routed again with another kind of link, so the expired state must not linger.
  await host.turn({ driverLink: 'incomplete' })
  await host.routeTo('gps_route')
  await expect(phone.getByText('कुछ अनुचित हो रहा है')).toBeVisible()
  // Given an array, toHaveText checks the whole list: exactly one button is left, and an unlock
  // button beside it would fail.
  await expect(phone.getByRole('button')).toHaveText([''])
})

test('a driver out of reach tries again, and presses again; his link runs out while the tracker is silent', async ({
  page,
}) => {
  await page.clock.install()
  const { phone, host } = await openDriverUnlock(page)
  await host.setPhone({ tracker: 'missing' })
  await phone.getByRole('button', { name: 'Allow' }).click()
  await expect(phone.getByText('ट्रक के करीब जाओ')).toBeVisible()
  await page.clock.fastForward(31_000)
  // The tracker can now be found but does not answer, so the retry gets past the scan and then
  // waits.
  await host.setPhone({ tracker: 'silent' })
  await phone.getByRole('button', { name: 'दोबारा कोशिश करे' }).click()
  await phone.getByRole('button', { name: 'इंजन अनलॉक करें' }).click()
  // Matches part of the label the button bears while the unlock is running, and presses it again.
  await phone.getByRole('button', { name: 'रहा है' }).click()
  await expect.poll(() => writtenCommands(page)).toHaveLength(2)
  // Two commands share one subscription: the second press must not start notifications anew.
  expect(await bluetoothCalls(page, 'startNotifications')).toHaveLength(1)
  // This format means 31 minutes, more than the link had left.
  await page.clock.fastForward('31:00')
  await expect(phone.getByText('अनलॉक लिंक की समय सीमा समाप्त!')).toBeVisible()
})

test('the driver gets a link by his number or through WhatsApp', async ({ page }) => {
  const { phone, host, openForm } = await openLockedTruck(page, { whatsApp: 'missing' })
  await openForm()
  const number = phone.getByLabel('Phone number')
  const share = phone.getByRole('button', { name: 'Share Link' })
  // Nine digits, one short of a full number, so it is turned down before a link is sent.
  await number.fill('987654321')
  await share.click()
  await expect(phone.getByText('Invalid Number')).toBeVisible()
  await phone.getByRole('button', { name: 'Contacts' }).click()
  await page.getByRole('button', { name: 'Ramesh Yadav' }).click()
  // The picked contact replaces the faulty number instead of being added to it.
  await expect(number).toHaveValue('9000010010')
  await phone.getByRole('button', { name: 'WhatsApp' }).click()
  await expect(phone.getByText('WhatsApp is not installed on this phone')).toBeVisible()

  await share.click()
  await expect(phone.getByText('Unlock link sent successfully')).toBeVisible()
  await expect(phone.getByText('Link Shared via:')).toBeVisible()
  await phone.getByRole('button', { name: 'Edit' }).click()
  await host.setPhone({ whatsApp: 'installed' })
  const link = '/app/driver/generate-link'
  // The answer claims success but has no text to share, and must be treated as a failure.
  await host.serve(link, { body: { success: true, data: { messageText: null } } })
  await phone.getByRole('button', { name: 'WhatsApp' }).click()
  await expect(phone.getByText('We’re doing our best to fix the problem')).toBeVisible()
  await host.serve(link, null)
  await phone.getByRole('button', { name: 'WhatsApp' }).click()
  await expect(phone.getByText('Link Shared to:')).toBeVisible()
  // One entry in all: neither the try without WhatsApp nor the one without a text may have opened
  // anything.
  expect((await host.phone()).opened).toEqual([expect.stringMatching(/^whatsapp:.*RJ14GG7306/)])
  await phone.getByRole('button', { name: 'Done' }).click()
  await expect(phone.getByText('Share location')).toBeVisible()
})

/**
 * Derived from openSimulator, as Phone is from setPhone, so both follow the simulator when it
 * changes.
 */
type Host = Awaited<ReturnType<typeof openSimulator>>['host']
type Phone = Parameters<Host['setPhone']>[0]

const eventNames = async (host: Host) => (await host.events()).map(({ event_name }) => event_name)

/**
 * Looks for the recorded event, not the toast, which may be gone again. The result is a promise,
 * so callers must await it.
 */
const hasUnlocked = (host: Host) =>
  expect.poll(() => eventNames(host)).toContain('unlocked_successfully_toast')

/** The owner says that he stands beside his locked truck. */
async function openOwnerUnlock(page: Page, state: Phone) {
  const truck = await openLockedTruck(page, state)
  // The dialog is open when this returns; tests call `open` themselves just for further tries.
  await truck.open()
  return truck
}

/**
 * Prepares a truck whose engine is locked and stops at its screen. Host and phone states are set
 * first, then the lock is requested, and the route comes last, so that the screen loads with
 * Unlock engine on offer.
 */
async function openLockedTruck(page: Page, state: Phone) {
  const { phone, host } = await openSimulator(page)
  await host.turn({ vehicle: DEVICE.vehicleId })
  await host.setPhone(state)
  await host.setServices({ commandDelayMs: 0 })
  // Runs in the page, where the session is known, and uses it for both the path and the token.
  await page.evaluate(async vehicle => {
    const { session } = window.host
    const lock = `/services/${session}/rest/orvane/vehicle/${vehicle}/obd/change/engine-lock`
    const headers = { token: `token-${session}` }
    await fetch(lock, { method: 'POST', headers, body: '{"old_status":"OFF","duration":0}' })
  }, DEVICE.vehicleId)
  await host.routeTo('gps_route')
  // Both ways begin with the same button; the second answer decides between the owner's unlock and
  // the form for a driver's link.
  const answer = async (button: string) => {
    await phone.getByRole('button', { name: 'Unlock engine' }).click()
    await phone.getByRole('button', { name: button }).click()
  }
  const open = () => answer("Yes, I'm near the vehicle")
  const openForm = () => answer('No, driver is near vehicle')
  return { phone, host, open, openForm, writes: () => writtenCommands(page) }
}

const writtenCommands = async (page: Page) =>
  (await bluetoothCalls(page, 'write')).map(({ value }) => value)

/** What the phone's Bluetooth was asked for, by the beginning of the method's name. */
const bluetoothCalls = (page: Page, method: string) =>
  page.evaluate(
    method =>
      window.host.log.flatMap(entry =>
        'to' in entry && entry.method.startsWith(`BluetoothLe.${method}`) ? [entry.args] : [],
      ),
    method,
  )

/**
 * Uses the owner's route as well; trackingStart makes it begin with the driver's flow. Start and
 * link must be set before routeTo.
 */
async function openDriverUnlock(page: Page, driverLink: 'valid' | 'expired' = 'valid') {
  const { phone, host } = await openSimulator(page)
  const trackingStart = 'GPS_DRIVER_BLE_UNLOCK_FLOW'
  await host.turn({ vehicle: DEVICE.vehicleId, trackingStart, driverLink })
  await host.routeTo('gps_route')
  return { phone, host }
}
