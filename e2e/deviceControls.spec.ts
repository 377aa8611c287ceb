/*
 * Drives the engine lock, siren and service mode of a simulated truck and checks both what the
 * owner sees and which orders reach the services. Settings decide whether and when the truck
 * obeys, while the host can delay, fail or fix the answers. The state of the truck is read again
 * when the app comes back to the front, so most tests send the owner away and back until the
 * expected state shows. The orders are compared at the end, which reveals one that was sent twice.
 */
import { expect, type Page, test } from '@playwright/test'
import type { Settings } from '../simulator/services/session'
import { holdRequests } from './support/holdRequests'
import { openSimulator } from './support/openModule'

/**
 * As far as the clock is moved on; by then the tile has to have stopped waiting, whether the truck
 * answered or not.
 */
const PATIENCE_MS = 120_000

test('a lock waits for a fast truck, until the truck confirms it', async ({ page }) => {
  const truck = await openTruck(page, 1001, { commandDelayMs: 1000 })
  const { host, sheet, tile } = truck
  // Keeps the order on its way long enough to see that its button is disabled; null below takes
  // the delay away again.
  await host.serve('/rest/orvane/vehicle/1001/obd', { delay: 2000 })
  await truck.tap('Lock engine', 'Want to lock engine?')
  await sheet.getByRole('button', { name: 'Lock engine' }).click()
  await expect(sheet.getByRole('button', { name: 'Lock engine' })).toBeDisabled() // one tap, one order
  await host.serve('/rest/orvane/vehicle/1001/obd', null)
  await expect(sheet).toContainText('speed required to stop engine is 30kmph')
  await expect(sheet).toContainText('Lock engine request sent')
  await truck.refreshUntil(() => expect(sheet).toContainText('Your vehicle is Safe', soon))
  const events = await host.events()
  const ofSheet = events.filter(({ event_category }) => event_category === 'bottom_sheet')
  // The order matters too: the notice about the speed comes before the confirmed lock.
  expect(ofSheet.map(({ event_name }) => event_name)).toEqual([
    'confirm_lock_view',
    'confirm_lock_click',
    'high_speed_lock_view',
    'engine_locked_view',
  ])

  await truck.closeSheet('Close')
  await truck.tap('Unlock engine', 'Engine is locked')
  await truck.closeSheet('Unlock engine')
  await expect(tile('Unlock engine')).toHaveAccessibleName(/Please wait/)
  await truck.refreshUntil(() => expect(tile('Lock engine')).toBeVisible(soon))
  const orders = await host.requests('/rest/orvane/vehicle/1001/obd/change/engine-lock')
  // An order names the state it starts from, so locking sends OFF and unlocking sends ON. A
  // repeated tap would add a third entry.
  expect(orders.map(({ body }) => body.old_status)).toEqual(['OFF', 'ON'])
})

test('a lock that the truck has confirmed stands, whatever older menus tell', async ({ page }) => {
  const truck = await openTruck(page, 1002, { commandDelayMs: 0 })
  const menus = '/orvane/vehicle/1002/bottom-menu'
  const items = [{ key: 'ENGINE', text: 'Lock engine', status: 'OFF' }]
  const body = { success: true, data: { obd_bottom_menu: { items } } }
  // From now on the menu says that the engine is not locked, even after the truck has confirmed
  // the lock.
  await truck.host.serve(menus, { body })
  await truck.tap('Lock engine', 'Want to lock engine?')
  const asked = (await truck.host.requests(menus)).length
  await truck.sheet.getByRole('button', { name: 'Lock engine' }).click()
  await truck.refreshUntil(() => expect(truck.sheet).toContainText('Your vehicle is Safe', soon))
  // Waits for a further request of the outdated menu, so the next check does not pass merely
  // because none was asked for.
  await expect.poll(async () => (await truck.host.requests(menus)).length).toBeGreaterThan(asked)
  await expect(truck.sheet).toContainText('Your vehicle is Safe')
  await truck.closeSheet('Close')
  await expect(truck.tile('Unlock engine')).toBeVisible()
})

test('a tap that was meant to unlock the engine never locks it', async ({ page }) => {
  const truck = await openTruck(page, 1001, { commandDelayMs: 0 })
  const { host, sheet } = truck
  await truck.tap('Lock engine', 'Want to lock engine?')
  await sheet.getByRole('button', { name: 'Lock engine' }).click()
  await truck.refreshUntil(() => expect(sheet).toContainText('Your vehicle is Safe', soon))
  await truck.closeSheet('Close')
  await truck.tap('Unlock engine', 'Engine is locked')

  const path = '/rest/orvane/vehicle/1001/obd/change/engine-lock'
  // Unlocks the engine past the open sheet, which goes on offering to unlock until the state is
  // read again.
  await page.evaluate(async path => {
    const { session } = window.host
    const headers = { token: `token-${session}`, 'Content-Type': 'application/json' }
    const body = JSON.stringify({ old_status: 'ON' })
    await fetch(`/services/${session}${path}`, { method: 'POST', headers, body })
  }, path) // his partner was faster
  // Measured while the button still unlocks, as the tap below has to land on this very spot.
  const { x, y, width, height } = (await sheet
    .getByRole('button', { name: 'Unlock engine' })
    .boundingBox())!
  const frame = (await page.locator('iframe').boundingBox())!
  await sheet.evaluate(
    (sheet, [x, y]) => {
      // The observer is called right after the sheet's content has changed, so the tap hits
      // whatever has just replaced the button. It disconnects first, which keeps it to a single
      // tap.
      const tapAsItChanges = new MutationObserver(() => {
        if (!sheet.textContent!.includes('Want to lock engine?')) return
        tapAsItChanges.disconnect()
        ;(document.elementFromPoint(x, y) as HTMLElement).click()
      })
      tapAsItChanges.observe(sheet, { subtree: true, childList: true, characterData: true })
    },
    [x + width / 2 - frame.x, y + height / 2 - frame.y] as const,
  )
  await truck.refreshUntil(() => expect(sheet).toContainText('Want to lock engine?', soon))
  await sheet.getByRole('button', { name: 'Lock engine' }).click() // this time he means it
  await truck.refreshUntil(() => expect(sheet).toContainText('Your vehicle is Safe', soon))
  const orders = await host.requests(path)
  // The lock, the partner's unlocking and the second, intended lock. The tap during the change has
  // sent nothing.
  expect(orders.map(({ body }) => body.old_status)).toEqual(['OFF', 'ON', 'OFF'])
})

test('a siren that is refused, never answers, or answers late', async ({ page }) => {
  // Installed before the page opens, so its timers follow this clock and two minutes can pass at
  // once.
  await page.clock.install()
  const truck = await openTruck(page, 1009, { refuseCommands: true })
  const waiting = truck.phone.getByLabel('Please wait')
  await truck.tap('Siren', 'We’re not able to turn ‘ON’ the siren right now.')
  await truck.closeSheet('Close')
  await expect(waiting).toBeHidden()

  for (const settings of [{ ignoreCommands: true }, { commandDelayMs: 3000 }]) {
    // Both refusals are reset first and the case is laid over them, so nothing remains of the one
    // before.
    await truck.set({ refuseCommands: false, ignoreCommands: false, ...settings })
    await truck.tile('Siren').click()
    await expect(waiting).toBeVisible()
    await page.clock.fastForward(PATIENCE_MS)
    await expect(waiting).toBeHidden()
  }
  // The last case was a truck that answers late, so the siren has to be shown as on after all.
  await truck.refreshUntil(() => expect(truck.tile('Siren is ON')).toBeVisible(soon))
})

test('an order that fails while the owner is in another app is told when he is back', async ({
  page,
}) => {
  await page.clock.install()
  const truck = await openTruck(page, 1009, {})
  const orders = '/rest/orvane/vehicle/1009/obd'
  await truck.host.serve(orders, { status: 500 })
  const answer = await holdRequests(page, `**${orders}/**`)
  const waiting = truck.phone.getByLabel('Please wait')
  await truck.tile('Siren').click()
  await expect(waiting).toBeVisible()
  // The owner has to be away before the answer is let go, or the failure would be told while he
  // still looks.
  await truck.host.setPhone({ inFront: false })
  answer()
  await expect(waiting).toBeHidden()
  // Time passes while he is away, and the message must not have run out by his return.
  await page.clock.fastForward(10_000)
  await truck.host.setPhone({ inFront: true })
  await expect(truck.phone.getByText('Some error occurred!', { exact: true })).toBeVisible()
})

test('an order that is refused after the owner has left is told in the next module that he opens', async ({
  page,
}) => {
  const truck = await openTruck(page, 1009, { refuseCommands: true })
  const { host, phone } = truck
  const message = phone.getByText('TS08UB5729: We’re not able to')
  // Sends a lock and a siren order, leaves the module while both are held back, and then lets both
  // answers in. The refusals so arrive when their own module is closed.
  const leaveWithOrders = async () => {
    const answer = await holdRequests(page, '**/obd/change/*')
    await truck.tap('Lock engine', 'Want to lock engine?')
    await truck.sheet.getByRole('button', { name: 'Lock engine' }).click()
    await expect(truck.sheet.getByRole('button', { name: 'Lock engine' })).toBeDisabled()
    await truck.closeSheet('Close')
    await truck.tile('Siren').click()
    await expect(phone.getByLabel('Please wait')).toHaveCount(2)
    // Compared with the count before, as this helper runs twice in the test.
    const left = await host.modulesLeft()
    await host.back()
    expect(await host.modulesLeft()).toBe(left + 1)
    // The waiting begins before the answers are released, or a quick response could be missed.
    const refusals = ['siren', 'engine-lock'].map(order => page.waitForResponse(`**/${order}`))
    answer()
    await Promise.all(refusals)
  }
  await leaveWithOrders()
  await host.routeTo('khata')
  // Told in the order in which they were given, the lock first.
  await expect(message).toHaveText([/lock the engine right now/, /turn ‘ON’ the siren right now/])

  await host.routeTo('gps_route')
  await leaveWithOrders()
  // The phone now belongs to someone else, who must not be told of these refusals.
  await host.answer({
    'base.data.getApiHeaderData': { token: 'of another owner' },
    getApiHeaderData: { token: 'of another owner' },
    operatorInfo: { number: '9000000002' },
  })
  const asked = (await host.messages('operatorInfo')).length
  await host.routeTo('khata')
  // The new module has asked who the owner is, so it has had the chance to tell the old messages.
  await expect.poll(async () => (await host.messages('operatorInfo')).length).toBeGreaterThan(asked)
  await page.waitForTimeout(1000) // they would be there by now
  // count() looks once and does not wait, which is why the pause has to come before it.
  expect(await message.count()).toBe(0)
})

test('a module opened anew learns of a lock that was still under way', async ({ page }) => {
  // Four seconds leave the lock unconfirmed while the module is opened again.
  const truck = await openTruck(page, 1009, { commandDelayMs: 4000 })
  await truck.tap('Lock engine', 'Want to lock engine?')
  await truck.sheet.getByRole('button', { name: 'Lock engine' }).click()
  await expect(truck.sheet).toContainText('Locking engine...')
  await truck.host.routeTo('gps_route')
  // The new module starts from the state that the truck has confirmed, which is still unlocked.
  await expect(truck.tile('Lock engine')).toBeVisible()
  await truck.refreshUntil(() => expect(truck.tile('Unlock engine')).toBeVisible(soon))
})

test('service mode for some days silences the other controls', async ({ page }) => {
  const truck = await openTruck(page, 1001, { commandDelayMs: 0 })
  const { host, phone, sheet } = truck
  const note = phone.getByText('Note: ‘Stop engine’')
  await truck.tap('Service mode', 'Turn on service mode for:')
  await sheet.getByRole('button', { name: '+ More days' }).click()
  // After asking for more days a number has to be chosen before the mode can be turned on.
  await expect(sheet.getByRole('button', { name: 'Turn ON' })).toBeDisabled()
  await sheet.getByRole('button', { name: '7 day' }).click()
  await truck.closeSheet('Turn ON')
  await truck.refreshUntil(() => expect(note).toBeVisible(soon))

  await truck.tap('Lock engine', 'Lock engine disabled in Service Mode')
  await truck.closeSheet('OK')
  await truck.tap('Service mode is ON', 'Turn OFF service mode?')
  await truck.closeSheet('Yes, Turn off')
  await truck.refreshUntil(() => expect(note).toBeHidden(soon))
  const orders = await host.requests('/rest/orvane/vehicle/1001/obd/change/service')
  // The duration is in seconds, 7 × 86,400 = 604,800, and turning the mode off sends 0.
  expect(orders.map(({ body }) => body)).toEqual([
    { old_status: 'OFF', duration: 604_800 },
    { old_status: 'ON', duration: 0 },
  ])
})

test('a locked truck with Bluetooth is unlocked by a phone beside it', async ({ page }) => {
  const truck = await openTruck(page, 1002, { commandDelayMs: 0 })
  const { host, sheet } = truck
  const showMenu = (status: string) => {
    const items = [{ key: 'ENGINE', text: 'Lock engine', status }]
    const body = { success: true, data: { obd_bottom_menu: { items } } }
    return host.serve('/orvane/vehicle/1002/bottom-menu', { body })
  }
  await truck.tap('Lock engine', 'Want to lock engine?')
  await sheet.getByRole('button', { name: 'Lock engine' }).click()
  await truck.refreshUntil(() => expect(sheet).toContainText('Your vehicle is Safe', soon))
  await truck.closeSheet('Close')

  await truck.tap('Unlock engine', 'Are you near the vehicle?')
  await sheet.getByRole('button', { name: "Yes, I'm near the vehicle" }).click()
  await truck.closeSheet('Deny') // and with it the page that looks for the device
  // Fixes the menu at an unlocking under way, which the module opened next has to show.
  await showMenu('TURNING_OFF')
  await host.routeTo('gps_route')
  await truck.tap('Unlocking...', 'Engine unlocking in progress...')
  await truck.closeSheet('Go to link shared screen')
  await host.back()
  // The back key has left the page for the device, but not the module.
  expect(await host.modulesLeft()).toBe(0)
})

/**
 * Short, so a failed check soon leads to another return to the app instead of waiting for a screen
 * that will not change by itself.
 */
const soon = { timeout: 500 }

async function openTruck(page: Page, vehicle: number, settings: Partial<Settings>) {
  const { phone, host } = await openSimulator(page)
  const set = (changes: Partial<Settings>) =>
    page.evaluate(async changes => {
      Object.assign(window.host.services.settings, changes)
      // Waits until the simulated services have settled, so what follows meets the new settings.
      await window.host.services.settled()
    }, changes)
  // The truck and its settings have to be in place before the module opens and reads them.
  await host.turn({ vehicle })
  await set(settings)
  await host.routeTo('gps_route')

  const sheet = phone.getByRole('dialog')
  const tile = (name: string) => phone.getByRole('button', { name }).first()
  // The sheet has arrived when it covers the point 40 pixels above the bottom edge, in the middle.
  const isAtRest = () =>
    sheet.evaluate(it => it.contains(document.elementFromPoint(innerWidth / 2, innerHeight - 40)))
  return {
    phone,
    host,
    set,
    sheet,
    tile,
    async tap(name: string, opened: string) {
      await tile(name).click()
      await expect(sheet).toContainText(opened)
      // The text is there while the sheet still moves; a tap at that moment could miss its button.
      await expect.poll(isAtRest).toBe(true)
    },
    async closeSheet(button: string) {
      // Matched exactly, as a name is otherwise also found inside a longer one.
      await sheet.getByRole('button', { name: button, exact: true }).click()
      await expect(sheet).toBeHidden()
    },
    /** An owner who returns to the app sees at once how the truck is now. */
    refreshUntil: (check: () => Promise<void>) =>
      expect(async () => {
        await host.setPhone({ inFront: false })
        await host.setPhone({ inFront: true })
        await check()
      }).toPass(),
  }
}
