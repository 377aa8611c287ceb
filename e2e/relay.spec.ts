/*
 * Follows a relay command from the tap in the sheet until the truck reports its new state, and
 * through the ways in which it can go wrong. Each test opens the module in a simulated host, sets
 * how the services treat commands, and orders the relay through the tile and its sheet. The tile
 * and the sheet show the same pending command, so both are checked. The helpers at the end wait
 * for the sheets to settle, which the taps depend on.
 */
import { expect, type FrameLocator, test } from '@playwright/test'
import { holdRequests } from './support/holdRequests'
import { openModule } from './support/openModule'

// Several tests wait for one or more refreshes of the location, up to twenty seconds each, which
// together can outlast the usual limit.
test.describe.configure({ timeout: 120_000 })

/**
 * Only turning the relay on asks this path, since switching it on stops the truck.
 */
const ORDERS = '/rest/orvane/vehicle/stopVehicle'
/** The live location is asked for every ten seconds. */
const nextRefresh = { timeout: 20_000 }

test('the relay counts as switched once the truck says so', async ({ page }) => {
  const { phone, host } = await openModule(page, 'gps_route')
  // The service carries out the command after a second, so the sheet has a time in between to
  // show.
  await host.setServices({ commandDelayMs: 1000 })
  await tile(phone, 'Relay is OFF').click()
  await tapInSheet(phone, 'Turn ON Relay')
  await expect(phone.getByText('Turning on relay...')).toBeVisible()
  await expect(phone.getByRole('button', { name: 'Turn ON Relay' })).toBeHidden()
  await expect(phone.getByText('Relay is Turned ON')).toBeVisible(nextRefresh)
  await tapInSheet(phone, 'Turn OFF Relay')
  await expect(phone.getByText('Turning off relay...')).toBeVisible()
  // The command goes on without its sheet, and the tile takes over telling its state.
  await closeSheet(phone)
  await expect(tile(phone, 'Deactivating')).toBeVisible()
  await expect(tile(phone, 'Relay is OFF')).toBeVisible(nextRefresh)
  const orders = await host.requests(ORDERS)
  // Two commands were given, but the one that turned the relay off went to another path.
  expect(orders.map(({ query }) => query)).toEqual([{ vId: '1001' }])
})

test('a refused command can be sent again at once', async ({ page }) => {
  const { phone, host } = await openModule(page, 'gps_route')
  await host.setServices({ refuseCommands: true })
  await tile(phone, 'Relay is OFF').click()
  await tapInSheet(phone, 'Turn ON Relay')
  await expect(phone.getByText('Unable to Turn ON Relay')).toBeVisible()
  // This closes the message of the refusal. The sheet that asks lies beneath it and needs a second
  // close.
  await closeSheet(phone)
  await expect(phone.getByText('Want to Turn ON Relay?')).toBeVisible()
  await closeSheet(phone)
  await expect(tile(phone, 'Relay is OFF')).toBeVisible()
  // Opening the module again shows that the refusal left no pending command behind.
  await host.routeTo('gps_route')
  await expect(tile(phone, 'Relay is OFF')).toBeVisible()
})

test('a refusal reaches the owner, also when the module was opened anew meanwhile', async ({
  page,
}) => {
  const { phone, host } = await openModule(page, 'gps_route')
  await host.setServices({ refuseCommands: true })
  // Leaves a command waiting for its answer with the sheet closed, and returns the function that
  // lets the answer through. The hold has to be in place before the tap, or the answer could slip
  // by.
  const orderAndLeave = async () => {
    const answer = await holdRequests(page, `**${ORDERS}*`)
    await tile(phone, 'Relay is OFF').click()
    await tapInSheet(phone, 'Turn ON Relay')
    await expect(phone.getByText('Turning on relay...')).toBeVisible()
    await host.back() // the sheet says that he can close it
    await expect(phone.getByRole('dialog')).toHaveCount(0)
    return answer
  }
  const answer = await orderAndLeave()
  await host.routeTo('gps_route')
  await expect(tile(phone, 'Activating')).toBeVisible()
  answer()
  await expect(phone.getByText('Unable to Turn ON Relay')).toBeVisible()
  await closeSheet(phone)
  await expect(tile(phone, 'Relay is OFF')).toBeVisible()

  const answerSoon = await orderAndLeave()
  // With the menus held back, the refusal arrives while the reopened module has no tile to show it
  // on yet. The message must come all the same, and the tile must be right once the menus load.
  const loadMenus = await holdRequests(page, '**/bottom-menu*')
  await host.routeTo('gps_route')
  await expect(phone.getByText('Ignition :')).toBeVisible()
  answerSoon()
  await expect(phone.getByText('Unable to Turn ON Relay')).toBeVisible()
  loadMenus()
  await expect(tile(phone, 'Relay is OFF')).toBeVisible()
})

test('offline nothing is ordered, and the button comes back at once', async ({ page }) => {
  const { phone, host } = await openModule(page, 'gps_route')
  await tile(phone, 'Relay is OFF').click()
  await host.setPhone({ network: 'offline' })
  await tapInSheet(phone, 'Turn ON Relay')
  await expect(phone.getByText('Please check your internet connectivity')).toBeVisible()
  await closeSheet(phone)
  await host.setPhone({ network: 'online' })
  await tapInSheet(phone, 'Turn ON Relay')
  await expect(phone.getByText('Turning on relay...')).toBeVisible()
  // One request in all: the try without a network never left the phone.
  await expect.poll(() => host.requests(ORDERS)).toHaveLength(1)
})

test('a command whose call failed may still have reached the truck', async ({ page }) => {
  const { phone, host } = await openModule(page, 'gps_route')
  // A status of 500 does not say whether the command got through. Unlike a refusal, it leaves the
  // command pending after its message is closed.
  await host.serve(ORDERS, { status: 500 })
  await tile(phone, 'Relay is OFF').click()
  await tapInSheet(phone, 'Turn ON Relay')
  await expect(phone.getByText('Unable to Turn ON Relay')).toBeVisible()
  await closeSheet(phone)
  await expect(phone.getByText('Turning on relay...')).toBeVisible()
  await expect(tile(phone, 'Relay is OFF')).toBeAttached()
  // Fixes what the page reads as the current time, while its timers run on. At 181 seconds the
  // command is past its three minutes and the sheet offers it anew.
  await page.clock.setFixedTime(Date.now() + 181_000)
  await expect(phone.getByText('Want to Turn ON Relay?')).toBeVisible()
  await expect.poll(() => host.requests(ORDERS)).toHaveLength(1)
})

test('a command without an answer may be done, and the truck’s own word ends that message', async ({
  page,
}) => {
  const { phone, host } = await openModule(page, 'gps_route')
  await host.setServices({ commandDelayMs: 0 })
  // Waits for a first location, so that the hold below catches a later one and not the load of the
  // page.
  await expect(phone.getByText('Km Today')).toContainText(/[1-9]/)
  // Passes the command on to the service and then breaks the connection to the page: the relay
  // switches, but the module never hears of it.
  await page.route(`**${ORDERS}*`, async route => {
    await route.fetch()
    await route.abort()
  })
  // Keeps back the truck's own report, which would otherwise replace the message before it can be
  // checked.
  const tellWhereItIs = await holdRequests(page, '**/getCurrentLocation*')
  await tile(phone, 'Relay is OFF').click()
  await tapInSheet(phone, 'Turn ON Relay')
  await expect(phone.getByText('Relay may be ON')).toBeVisible()
  await expect(phone.getByText('Please check before you try again')).toBeVisible()
  tellWhereItIs()
  await expect(phone.getByText('Relay may be ON')).toBeHidden(nextRefresh)
  // The message is gone, and the sheet of the relay remains.
  await expect(phone.getByRole('dialog')).toHaveCount(1)
  await expect(phone.getByText('Relay is Turned ON')).toBeVisible()
  expect(await host.requests(ORDERS)).toHaveLength(1)
})

test('a command outlasts a restart of the module, is lost after three minutes, and still tells when the truck follows late', async ({
  page,
}) => {
  const { phone, host } = await openModule(page, 'gps_route')
  // The service accepts commands and does nothing, so the truck never confirms.
  await host.setServices({ ignoreCommands: true })
  await tile(phone, 'Relay is OFF').click()
  await tapInSheet(phone, 'Turn ON Relay')
  await expect(phone.getByText('Turning on relay...')).toBeVisible()

  // Read after the command went out, so 182 seconds from here are surely more than three minutes
  // after it, while 100 seconds are still well within them.
  const sentAt = Date.now()
  await page.clock.setFixedTime(sentAt + 100_000)
  await host.routeTo('gps_route')
  await tile(phone, 'Activating').click()
  await expect(phone.getByText('Turning on relay...')).toBeVisible()
  await page.clock.setFixedTime(sentAt + 182_000)
  await expect(phone.getByText('Want to Turn ON Relay?')).toBeVisible()
  await closeSheet(phone)
  await expect(tile(phone, 'Relay is OFF')).toBeVisible()

  await host.setServices({ ignoreCommands: false, commandDelayMs: 0 })
  // Sent by the page itself with the token of the session, past the module, which therefore has no
  // pending command when the relay changes. The path goes in as an argument because the browser
  // cannot see the constants here.
  await page.evaluate(async order => {
    const { session } = window.host
    await fetch(`/services/${session}${order}?vId=1001`, { headers: { token: `token-${session}` } })
  }, ORDERS) // stands for the command that reaches the truck at last
  await expect(tile(phone, 'Relay is ON')).toBeVisible(nextRefresh)
})

/**
 * Matches part of the button's name. It is declared below the tests that use it, which works
 * because they run after the whole file has loaded.
 */
const tile = (phone: FrameLocator, name: string) => phone.getByRole('button', { name })

/** Taps once the sheet on top has slid in: a test that scrolls a moving sheet dismisses it. */
async function tapInSheet(phone: FrameLocator, name: string) {
  // Sheets can lie on each other; the last dialog in the page is the one on top.
  const sheet = phone.getByRole('dialog').last()
  await expect(sheet).toHaveCSS('transform', 'none')
  await sheet.getByRole('button', { name }).click()
}

/**
 * Closes the top sheet and waits until exactly one fewer is left, so that the next tap cannot hit
 * the sheet that is going away.
 */
async function closeSheet(phone: FrameLocator) {
  const sheets = phone.getByRole('dialog')
  const open = await sheets.count()
  await tapInSheet(phone, 'Close')
  await expect(sheets).toHaveCount(open - 1)
}
