/*
 * Follows a seller's own listings through the browser: what buyers did with them, how a buyer is
 * called, and above all what deleting does when the service refuses, stays silent or answers late.
 * Apart from the last test, each starts with openSelling, which gives the page as `phone` and
 * control over the phone and the service as `host`. A test sets the service's next behaviour with
 * host.serve before the tap that depends on it, and serving null brings the usual answer back.
 */
import { expect, test } from '@playwright/test'
import { holdRequests } from './support/holdRequests'
import { openSimulator } from './support/openModule'
import { ORDER, openSelling } from './support/openSelling'

/**
 * Goes with the id 9002 used below: deleting this truck sends the request to `${ORDER}9002`, so
 * the two must be changed together.
 */
const VEHICLE = 'RJ14GG7306'

test('a listing tells what buyers did, and leads to what helps', async ({ page }) => {
  const { phone, host } = await openSelling(page)
  const ticker = phone.getByRole('button', { name: 'आपकी लिस्टिंग 247 लोग देख चुके है' })
  await ticker.click()
  await expect(phone.getByText('247 लोगों ने आपकी लिस्टिंग देखी')).toBeVisible()
  // The photo line has the role of a button but takes no tap, while the line about the papers,
  // tapped next, opens a page.
  await expect(phone.getByRole('button', { name: 'लोगों ने गाड़ी की फ़ोटो देखी' })).toBeDisabled()
  await phone.getByRole('button', { name: 'लोगों ने गाड़ी की कागज़ी स्तिथि देखी' }).click()
  await expect(phone.getByText(`ट्रक नंबर: ${VEHICLE}`)).toBeVisible()
  await host.back()
  await ticker.click()
  await phone.getByRole('button', { name: '23 लोगों ने आपको संपर्क किया' }).click()
  await expect(phone.getByRole('heading', { name: '23 लोगों ने आपको संपर्क किया' })).toBeVisible()
  await host.back()
  await phone.getByRole('button', { name: 'हाँ, समझ गया' }).click()

  // Where photos are missing, the form opens on them.
  await phone
    .getByRole('button', { name: /^आपकी लिस्टिंग .* लोग देख चुके है$/ })
    .last()
    .click()
  await phone.getByRole('button', { name: 'और फ़ोटो डालें' }).click()
  await expect(phone.getByRole('button', { name: 'फोटो अपलोड करें', exact: true })).toBeVisible()
  const events = await host.events()
  // `find` takes the first such event, and toMatchObject lets it carry further fields; with no
  // such event at all the match fails on undefined.
  expect(events.find(({ event_name }) => event_name === 'view_message_cta')).toMatchObject({
    screen_name: 'sell_truck',
    event_category: 'vehicle_card',
    miscellaneous: `vehicle_number:${VEHICLE}::msg_type:Listing view`,
  })
})

test('a notice about a buyer opens all who contacted the seller, ready to be called', async ({
  page,
}) => {
  const { phone, host } = await openSelling(page, { marketStart: 'contact' })
  const calls = phone.getByRole('button', { name: /^Call / })
  await expect(calls.first()).toBeVisible()
  // The rows come in portions as the list is scrolled. Each try scrolls to the last row present so
  // far, and the short timeout makes a count below 23 lead to another scroll instead of a long
  // wait.
  await expect(async () => {
    await calls.last().scrollIntoViewIfNeeded()
    await expect(calls).toHaveCount(23, { timeout: 500 })
  }).toPass()
  await calls.first().click()
  await expect.poll(async () => (await host.phone()).opened).toEqual(['tel:9000015001'])
  // Compares the whole list, so an additional event or another order fails as well.
  expect(
    (await host.events()).map(({ event_name, miscellaneous }) => [event_name, miscellaneous]),
  ).toEqual([
    ['screen_view', `vehicle_number:${VEHICLE}::number_of_user:23`],
    ['call_buyer_btn', `vehicle_number:${VEHICLE}::contact_number:9000015001`],
  ])
  await phone.getByRole('button', { name: 'Close' }).click()
  await expect.poll(() => host.modulesLeft()).toBe(1)
})

test('a listing is deleted after a yes, and a failed delete says so', async ({ page }) => {
  const { phone, host, writes } = await openSelling(page)
  const remove = phone.getByRole('button', { name: `Delete ${VEHICLE}` })
  const yes = phone.getByRole('button', { name: 'Yes' })
  // Repeats the tap until the question is open. A tap that finds no free button within 500 ms is
  // ignored, because only the visible "Yes" decides whether the try succeeded.
  const ask = () =>
    expect(async () => {
      await remove.click({ timeout: 500 }).catch(() => {}) // which takes no second tap for a second
      await expect(yes).toBeVisible({ timeout: 500 })
    }).toPass()
  await ask()
  await phone.getByRole('button', { name: 'No', exact: true }).click()
  await ask()
  // Back declines just as "No" does. Neither may send anything, which the count of writes at the
  // end confirms.
  await host.back()
  // The refusal is in the body, as the string 'false', and not in an error status.
  await host.serve(`${ORDER}9002`, { body: { success: 'false' } })
  await ask()
  await yes.click()
  await expect(phone.getByRole('alert')).toContainText('लिस्टिंग नहीं हटाई जा सकी')
  await expect(remove).toBeVisible()
  await host.serve(`${ORDER}9002`, null)
  await ask()
  await yes.click()
  await expect(remove).toBeHidden()
  // One DELETE for the refused attempt and one for the accepted one; the two declined questions
  // add none.
  expect((await writes()).map(({ method }) => method)).toEqual(['DELETE', 'DELETE'])
  await expect(phone.getByText('सभी जानकारी')).toHaveCount(0)
})

test('a truck stays deleted when the marketplace is opened again, unless the service refuses', async ({
  page,
}) => {
  const { phone, host, writes } = await openSelling(page)
  const remove = phone.getByRole('button', { name: `Delete ${VEHICLE}` })
  // Leaves the marketplace and opens it again while the deletion is still unanswered, so the
  // reopened list must hide the truck by itself. The answer is let through at the end, and the
  // caller checks what it changes.
  const deleteAndOpenAgain = async () => {
    // Has to be in place before the tap, or the request would be gone already.
    const release = await holdRequests(page, `**${ORDER}9002`)
    await remove.click()
    await phone.getByRole('button', { name: 'Yes' }).click()
    await expect(remove).toBeHidden()
    await host.routeTo('khata')
    await host.routeTo('buynsell')
    // Waits until the reopened page is drawn. Without this, the check for a hidden button would
    // also pass on an empty screen.
    await expect(phone.getByText('आपके ट्रक')).toBeVisible()
    await expect(remove).toBeHidden()
    release()
  }
  await host.serve(`${ORDER}9002`, { body: { success: 'false' } })
  await deleteAndOpenAgain()
  await expect(remove).toBeVisible()
  await host.serve(`${ORDER}9002`, null)
  await deleteAndOpenAgain()
  // Polled, since the second request may reach the service only after its release.
  await expect.poll(writes).toHaveLength(2)
  await expect(remove).toBeHidden()
})

test('a truck whose deletion gets no answer is offered again, until it has gone after all', async ({
  page,
}) => {
  // Comes before the page is opened, so that the timers the page sets run on this clock and can be
  // moved forward below.
  await page.clock.install()
  const { phone, host } = await openSelling(page)
  const remove = phone.getByRole('button', { name: `Delete ${VEHICLE}` })
  const release = await holdRequests(page, `**${ORDER}9002`)
  await remove.click()
  await phone.getByRole('button', { name: 'Yes' }).click()
  await expect(remove).toBeHidden()
  await host.routeTo('buynsell')
  await expect(phone.getByText('आपके ट्रक')).toBeVisible()
  await expect(remove).toBeHidden()
  // Long enough for the page to give up waiting. It then can't tell whether the listing is gone,
  // so it says "perhaps" and shows the truck again.
  await page.clock.runFor(31_000)
  await expect(phone.getByText('लिस्टिंग शायद हट गई है।')).toBeVisible()
  await expect(remove).toBeVisible()
  release()
  await expect(remove).toBeHidden()
})

test('a truck that is listed anew keeps its form when the late answer to its deletion comes', async ({
  page,
}) => {
  const { phone, host, seller } = await openSelling(page)
  let answer = () => {}
  // The executor runs at once, so `answer` is the real resolver from here on; the empty function
  // above only gives the variable a value to start with.
  const held = new Promise<void>(resolve => (answer = resolve))
  await page.route(`**${ORDER}9002`, async route => {
    // The service carries out the deletion now, and only its answer to the page is held back.
    const response = await route.fetch()
    await held
    await route.fulfill({ response })
  })
  await phone.getByRole('button', { name: `Delete ${VEHICLE}` }).click()
  await phone.getByRole('button', { name: 'Yes' }).click()
  await expect.poll(() => host.requests(`${ORDER}9002`)).toHaveLength(1)
  await seller.lookUp(VEHICLE)
  await phone.getByRole('slider').click()
  await seller.next.click()
  await phone.getByLabel('अंदाज़न फीट').fill('22')
  // Starts listening before the answer is let go; afterwards the response could already have
  // passed.
  const answered = page.waitForResponse(`**${ORDER}9002`)
  answer()
  await answered
  // The next step shows the 22 typed before the late answer, so that answer has not reset the
  // form.
  await seller.next.click()
  await expect(phone.getByText('22 feet')).toBeVisible()
})

// Runs the same story with both ends of the second deletion, as the new listing has to survive
// either.
for (const [outcome, answer] of [
  ['is refused', { status: 404, body: { message: 'Listing not found' } }],
  ['is done', { body: { success: 'true' } }],
] as const)
  test(`a truck that is listed anew is saved, also when the second deletion of its old listing ${outcome}`, async ({
    page,
  }) => {
    await page.clock.install()
    const { phone, host, seller } = await openSelling(page)
    const remove = phone.getByRole('button', { name: `Delete ${VEHICLE}` })
    const confirm = phone.getByRole('button', { name: 'Yes' })
    // Applies to one request only: the first deletion is done by the service but never answered,
    // while the second one gets what host.serve sets below.
    await page.route(`**${ORDER}9002`, route => void route.fetch(), { times: 1 }) // nobody hears the answer
    await remove.click()
    await confirm.click()
    await seller.lookUp(VEHICLE)
    await phone.getByRole('slider').click()
    // Saving the new listing fails until null is served for ORDER further down.
    await host.serve(ORDER, { status: 503 })
    await seller.next.click()
    // Lets the unanswered deletion run out, after which the truck can be deleted a second time.
    await page.clock.runFor(31_000)
    await host.back()
    await host.serve(`${ORDER}9002`, answer)
    await remove.click()
    await confirm.click()
    await expect.poll(() => host.requests(`${ORDER}9002`)).toHaveLength(2)
    await host.serve(ORDER, null)
    await host.routeTo('buynsell')
    await expect(remove).toBeVisible()
  })

test('trucks that do not load are not "none", and a new seller reads what others say', async ({
  page,
}) => {
  const { phone, host } = await openSelling(page, { ownTrucks: 'none' })
  await expect(phone.getByText('जानिये सीधा ग्राहकों से')).toBeVisible()
  await host.serve(`${ORDER}listing`, { status: 500 })
  await host.routeTo('buynsell')
  const retry = phone.getByRole('button', { name: 'फिर से कोशिश करें' })
  await expect(retry).toBeVisible()
  // This text belongs to a seller without trucks; showing it here would present a failed load as
  // an empty list.
  await expect(phone.getByText('जानिये सीधा ग्राहकों से')).toBeHidden()
  await expect(phone.getByRole('button', { name: 'अपना ट्रक बेचें' })).toBeEnabled()
  await host.serve(`${ORDER}listing`, null)
  await retry.click()
  await expect(phone.getByText('जानिये सीधा ग्राहकों से')).toBeVisible()
})

test('what buyers did is pointed out once', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  await host.setPhone({ preferences: { flutterShowNotificationCoachMark: 'true' } })
  await host.turn({ marketStart: 'ownTruck' })
  await host.routeTo('buynsell')
  const ticker = phone.getByRole('button', { name: 'आपकी लिस्टिंग 247 लोग देख चुके है' })
  await ticker.scrollIntoViewIfNeeded()
  await phone.getByRole('button', { name: 'ठीक है' }).click()
  // The preference is kept as the string 'true', not as a boolean.
  expect((await host.phone()).preferences).toHaveProperty('flutterShowSellerCoachMark', 'true')
  await expect(phone.getByText('क्लिक करके जानें')).toBeHidden()
})
