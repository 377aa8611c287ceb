/*
 * Drives the party side of the khata through a simulated phone: adding parties, settling and
 * changing payments, editing and deleting trips, sending reminders and opening the ledger.
 * openParties brings the page to a common start; the tests then bend the service with host.serve,
 * Playwright routes or held requests, and check both the screen and the requests that were sent.
 * Several of them turn on the difference between a change that was refused and one whose answer
 * was lost, because the second may already be stored. A laid down answer stays in force until it
 * is replaced or lifted with null, so the order of these calls matters.
 */
import { expect, type Page, type Route, test } from '@playwright/test'
import { barriersIn } from './support/barriers'
import { holdRequests } from './support/holdRequests'
import { openKhata } from './support/openKhata'

const BOOK = '/rest/haulvek/book-keeper'
const POSSIBLE = '/rest/haulvek/possible'

// Dates are formed in the browser's time zone, so it is pinned here; otherwise the day shown or
// sent could differ with the machine that runs the tests.
test.use({ timezoneId: 'Asia/Kolkata' })

/** The parties of the sample book, or of an owner who has one trip in his khata. */
async function openParties(page: Page, entries: 'one trip' | 'sample') {
  // Both kinds of start share the empty list of proposals, so no proposal card gets in the way.
  // With 'one trip' the book starts empty and the page is left in the filled but unsaved entry
  // form; with 'sample' it is left on the list of parties.
  const opened = await openKhata(page, entries === 'sample' ? 'sample' : 'empty')
  const { host, top, button, fillTrip } = opened
  await host.serve(POSSIBLE, { body: { data: [] } })
  await host.routeTo('khata')
  if (entries === 'one trip') {
    await button('Add Entry').click()
    await fillTrip('1000')
  } else await top.getByRole('tab', { name: 'Party Khata' }).click()
  const pending = (text: string) => top.getByText(`Total Pending amount: ${text}`)
  return { ...opened, pending, lastBody: lastBody(host) }
}

/** What was sent arrives, and nobody hears of it. */
async function loseAnswer(route: Route) {
  // Reads pass through, so lists and amounts still load while a change fails. For other methods
  // route.fetch completes the request against the service and the abort then shows the page a
  // network failure: the change is stored, but the page can't know it.
  if (route.request().method() === 'GET') return route.continue()
  await route.fetch()
  await route.abort()
}

type Host = Awaited<ReturnType<typeof openKhata>>['host']
/**
 * Filtering by method matters because one path can serve both a preview (GET) and the saving
 * (POST). The last match wins, and the result is undefined when no such request was sent.
 */
const lastBody = (host: Host) => async (method: string, path: string) =>
  (await host.requests(BOOK + path)).filter(request => request.method === method).at(-1)?.body

test('a party is added in the entry form, and a known number is not added twice', async ({
  page,
}) => {
  const { phone, host, top, button, lastBody } = await openParties(page, 'one trip')
  await button('Add new').click()
  await button('Choose from Contacts').click()
  await page.getByRole('region', { name: 'Contacts' }).getByText('Murugan Selvam').click()
  await expect(top.getByLabel('Party Name')).toHaveValue('Murugan Selvam')
  await expect(top.getByLabel('Contact number')).toHaveValue('9840012345')
  await top.getByLabel('Party Name').fill('Asha Traders')
  // Nine digits are one short of a mobile number, so the button has to stay disabled.
  await top.getByLabel('Contact number').fill('981104567')
  await expect(button('+ Add party')).toHaveAttribute('aria-disabled', 'true')
  // The field tidies what is typed or pasted: the country code, the space and the hyphen go, and
  // '+91 98110-45672' leaves the ten digits 9811045672.
  await top.getByLabel('Contact number').fill('+91 98110-45672')
  await expect(top.getByLabel('Contact number')).toHaveValue('9811045672')
  await button('+ Add party').click()
  // Answering No must not send anything, which the empty list of requests proves before the first
  // real attempt.
  await button('No').click()
  expect(await host.requests(`${BOOK}/party`)).toEqual([])
  await host.serve(`${BOOK}/party`, { status: 500 })
  // Both taps are repeated as one unit until Yes could be clicked. The first click may fail in a
  // later round, for instance when the question is already open and covers the button; that
  // failure is swallowed, so the round still gets to Yes.
  await expect(async () => {
    // A tap right after another one is dropped.
    await button('+ Add party')
      .click({ timeout: 2000 })
      .catch(() => {})
    await button('Yes').click({ timeout: 2000 })
  }).toPass()
  await expect(phone.getByRole('alert').getByText('Some error')).toBeVisible()
  // This refusal comes with an ordinary status and success: false, so the page has to read the
  // body, and it shows the service's own message instead of the general one used for the 500
  // above.
  await host.serve(`${BOOK}/party`, { body: { success: false, message: 'Not a mobile number' } })
  await button('+ Add party').click()
  await button('Yes').click()
  await expect(phone.getByRole('alert').getByText('Not a mobile number')).toBeVisible()
  await host.serve(`${BOOK}/party`, null)
  await button('+ Add party').click()
  await button('Yes').click()

  await expect(button('Asha Traders')).toBeVisible() // back in the form
  await button('Add new').click()
  // The name differs on purpose: a party is recognised by its number alone.
  await top.getByLabel('Party Name').fill('Asha again')
  await top.getByLabel('Contact number').fill('9811045672')
  await button('+ Add party').click()
  await button('Yes').click()
  await expect(top.getByText('This party is already added.')).toBeVisible()
  await button('View Party').click()
  await expect(top.getByRole('heading', { name: 'Asha Traders' })).toBeVisible()
  await host.back()
  // Changing the number must take the notice away, since it spoke of the number typed before.
  await top.getByLabel('Contact number').fill('981104567')
  await expect(top.getByText('This party is already added.')).toBeHidden()
  await host.back()

  await button('Asha Traders').click()
  // No party is chosen yet, so there is nothing to add and the button is disabled until a radio
  // button is checked.
  await expect(button('Add party')).toHaveAttribute('aria-disabled', 'true')
  await top.getByRole('radio', { name: 'Asha Traders' }).check()
  await button('Add party').click()
  await button('Add Entry').click()
  await button('Done').click()
  await top.getByRole('tab', { name: 'Party Khata' }).click()
  await expect(top.getByRole('button', { name: 'Asha Traders' })).toContainText('₹1,000')
  // The id has to travel as a string of digits; a number would not satisfy stringMatching.
  expect(await lastBody('POST', '/transaction')).toMatchObject({
    trip: { partyId: expect.stringMatching(/^\d+$/) },
  })
})

test('an amount settles the oldest trips; the latest one counts, and all that shows the party follows', async ({
  page,
}) => {
  const { host, top, button, pending, lastBody } = await openParties(page, 'sample')
  // The paise are there to tell the shown amount from the real one: 900.75 is shown as ₹901, yet
  // 900.75 is what must be sent when the whole is settled.
  const party = { partyId: 7, name: 'Asha', pendingAmount: 900.75, phoneNo: '9811045672' }
  const trip = { tripId: 5, from: 'Agra', to: 'Pune', date: '2026-03-05', pendingAmount: 900.75 }
  await host.serve(`${BOOK}/party-pending-amount`, {
    body: {
      totalPendingAmount: 900.75,
      partyList: [party],
      unsettledTripList: [trip],
      settledTripList: [],
    },
  })
  // The khata is opened anew because openParties had already loaded the sample parties before this
  // answer was laid down.
  await host.routeTo('khata')
  await top.getByRole('tab', { name: 'Party Khata' }).click()
  await top.getByRole('button', { name: 'Asha' }).click()
  await expect(pending('₹901')).toBeVisible()
  await button('Settle').click()
  const amount = top.getByLabel('Enter amount you received')
  await expect(amount).toHaveValue('901')
  // 902 is above the shown 901 and must be refused, while 901 itself is accepted although it
  // exceeds 900.75 by a quarter of a rupee.
  await amount.fill('902')
  await expect(top.getByText('Settled amount cannot be more than pending amount')).toBeVisible()
  await expect(button('Settle ₹902')).toHaveAttribute('aria-disabled', 'true')

  const settled = (settleAmount: number) => ({
    body: { trips: [{ ...trip, settleAmount }], success: true },
  })
  await host.serve(`${BOOK}/party-level/settle-amount`, { delay: 1500, ...settled(11) })
  // The wait is set up before the amount is typed, or a response could slip by. The & after 11
  // keeps longer numbers such as 110 from matching.
  const late = page.waitForResponse(/amount=11&/)
  await amount.fill('11')
  const previews = () => host.requests(`${BOOK}/party-level/settle-amount`)
  // The slow answer may be replaced once the request for 11 has been seen. Replacing it earlier
  // could give that request the quick answer, and there would be no late one to ignore.
  await expect.poll(async () => (await previews()).at(-1)?.query.amount).toBe('11')
  await host.serve(`${BOOK}/party-level/settle-amount`, settled(900.75))
  await amount.fill('901') // as it was shown: all of it
  await expect(top.getByText('₹ 901 / 901')).toBeVisible()
  // The preview for 11 arrives after the one for 901. The same text is checked again afterwards,
  // because a late answer that was taken over would now show 11.
  await (await late).finished()
  await expect(top.getByText('₹ 901 / 901')).toBeVisible()
  expect((await previews()).at(-1)!.query).toMatchObject({ partyId: '7', amount: '900.75' })

  await host.serve(`${BOOK}/party-level/settle-amount`, { body: { paymentId: 3 } })
  await host.serve(`${BOOK}/party-pending-amount`, {
    body: { totalPendingAmount: 0, partyList: [{ ...party, pendingAmount: 0 }] },
  })
  // Two quick taps must lead to a single POST; previews go to the same path, so the count below
  // looks at the method.
  await button('Settle ₹901').dblclick()
  await expect(pending('₹0')).toBeVisible()
  expect((await previews()).filter(({ method }) => method === 'POST')).toHaveLength(1)
  // toEqual holds the body to these fields, so an additional one with a value fails the test. The
  // id and the amount are numbers here, unlike in the change of a payment further down.
  expect(await lastBody('POST', '/party-level/settle-amount')).toEqual({
    partyId: 7,
    date: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    amount: 900.75,
    remark: '',
  })
  await button('Back').click()
  await expect(top.getByRole('button', { name: 'Asha' })).toContainText('₹0')
})

test('a settlement that was refused says why, and one without an answer is not sent twice', async ({
  page,
}) => {
  const { phone, host, top, button } = await openParties(page, 'sample')
  await top.getByRole('button', { name: 'Krishna Steel Traders' }).click()
  const pending = top.getByText(/^Total Pending amount: ₹/)
  const before = await pending.innerText()
  await button('Settle').click()
  await top.getByLabel('Enter amount you received').fill('100')
  await host.setPhone({ network: 'offline' })
  await button('Settle ₹100').click()
  await expect(phone.getByRole('alert').getByText('You are offline')).toBeVisible()
  await host.setPhone({ network: 'online' }) // it never left the phone, and can be sent
  const settlements = `**${BOOK}/party-level/settle-amount*`
  // Playwright asks the handler registered last first, so a second call of refuse replaces the
  // first in effect, and loseAnswer later replaces both. Previews are let through, or the sheet
  // could not show how the amount is spread.
  const refuse = (status: number, message: string) =>
    page.route(settlements, route => {
      if (route.request().method() !== 'POST') return route.continue()
      return route.fulfill({ status, json: { message } })
    })
  await refuse(401, 'Please log in again')
  await button('Settle ₹100').click()
  await expect(phone.getByRole('alert').getByText('Please log in again')).toBeVisible()
  await refuse(409, 'This party has a new owner')
  await button('Settle ₹100').click() // with a new token
  await expect(top.getByText('This party has a new owner')).toBeVisible()
  // After the 401 the same button could be tapped again, but a 409 is final for this sheet: the
  // reason stays and no button is left to repeat the payment.
  await expect(top.getByRole('button', { name: /^Settle/ })).toHaveCount(0)
  await host.back()

  await button('Settle').click()
  await top.getByLabel('Enter amount you received').fill('100')
  // From here the payment reaches the service while the page sees a failure. Offering the button
  // again would risk booking ₹100 twice, so it has to be gone.
  await page.route(settlements, loseAnswer)
  await host.serve(`${BOOK}/party-pending-amount`, { status: 500 })
  await button('Settle ₹100').click()
  await expect(top.getByText('The amount may have been saved')).toBeVisible()
  await expect(top.getByRole('button', { name: /^Settle/ })).toHaveCount(0)
  // Waiting for these loads before the 500 is lifted makes sure that they were asked for while it
  // was in force; otherwise one of them could already bring the new amounts and the step back
  // would show little.
  const loads = async () => (await host.requests(`${BOOK}/party-pending-amount/`)).length
  await expect.poll(loads).toBe(3) // also when the owner left the refusal
  await host.serve(`${BOOK}/party-pending-amount`, null)
  await host.back() // to amounts that count what has arrived
  await expect(pending).not.toHaveText(before)
  await button('View Payments').click()
  await expect(top.getByRole('button', { name: /Payment received/ }).first()).toContainText(
    '+ ₹100',
  )
})

test('what is saved is confirmed, also when the new amounts take long or do not come', async ({
  page,
}) => {
  const { phone, host, top, button } = await openParties(page, 'sample')
  await top.getByRole('button', { name: 'Krishna Steel Traders' }).click()
  const pending = top.getByText(/^Total Pending amount: ₹/)
  const outdated = top.getByText('This page doesn’t show your last change yet')
  // The confirmation is part of the helper since it must appear in both uses: when the new amounts
  // fail to load and when they are still on their way.
  const settle = async (amount: string) => {
    await button('Settle').click()
    await top.getByLabel('Enter amount you received').fill(amount)
    await button(`Settle ₹${amount}`).click()
    await expect(phone.getByText(`The payment of ₹${amount} is saved`)).toBeVisible()
  }
  const before = await pending.innerText()
  // Only the reading of amounts fails, not the payment. The old total therefore stays on screen
  // with a notice, and Retry has to replace it and clear the notice.
  await host.serve(`${BOOK}/party-pending-amount`, { status: 500 })
  await settle('100')
  await expect(outdated).toBeVisible()
  await host.serve(`${BOOK}/party-pending-amount`, null)
  await button('Retry').click()
  await expect(pending).not.toHaveText(before)
  await expect(outdated).toBeHidden()

  const newAmounts = await holdRequests(page, `**${BOOK}/party-pending-amount/*`)
  await settle('200')
  await expect(top.locator('[aria-busy=true]')).toHaveCount(2) // the total, and the trips
  // The sheet is opened while the amounts are held, so it offers the old sum. Once they are
  // released, an untouched field must follow to the new sum.
  await button('Settle').click()
  const offered = top.getByLabel('Enter amount you received')
  const old = await offered.inputValue()
  newAmounts()
  await expect(offered).not.toHaveValue(old)
  await host.back()
  await expect(top.locator('[aria-busy=true]')).toHaveCount(0)

  await button('View Payments').click()
  // This is a locator and not a fixed element, so after the change it finds the first row again,
  // whatever was drawn anew in between.
  const latest = top.getByRole('button', { name: /Payment received/ }).first()
  await latest.click()
  await top.getByLabel('Enter amount you received').fill('150')
  await expect(top.getByText('₹ 150 /')).toBeVisible()
  // The change is stored but the list can't be read again. The row must still show ₹150, which
  // then comes from what the page knows and not from a fresh list.
  await host.serve(`${BOOK}/payment-received`, { status: 500 })
  await button('Save changes').click()
  await expect(latest).toContainText('+ ₹150')
  await expect(phone.getByText('The list could not be loaded again.')).toBeVisible()
})

test('a party whose answer was lost can be picked', async ({ page }) => {
  const { phone, top, button } = await openParties(page, 'one trip')
  await button('Select party').click()
  // The pattern also covers paths that merely begin with party, which does no harm because
  // loseAnswer lets reads through. The list of parties can therefore load the new one after the
  // step back.
  await page.route(`**${BOOK}/party*`, loseAnswer)
  await button('Add new').click()
  await top.getByLabel('Party Name').fill('Asha Traders')
  await top.getByLabel('Contact number').fill('9811045672')
  await button('+ Add party').click()
  await button('Yes').click()
  await expect(phone.getByText('it may be done')).toBeVisible()
  await button('Back').click()
  await top.getByRole('radio', { name: 'Asha Traders' }).check()
  await button('Add party').click()
  await expect(button('Asha Traders')).toBeVisible()
})

test('payments beyond the first ten are seen, changed and deleted', async ({ page }) => {
  const { phone, host, top, button, lastBody } = await openParties(page, 'sample')
  await top.getByRole('button', { name: 'Balaji Cement Agency' }).click()
  await button('View Payments').click()
  const rows = top.getByRole('button', { name: /Payment received/ })
  // Scrolling to the last row makes the list ask for more, which takes a while, so scroll and
  // count are repeated until more than ten rows are there.
  const scrollToEnd = () =>
    expect(async () => {
      await rows.last().scrollIntoViewIfNeeded()
      expect(await rows.count()).toBeGreaterThan(10)
    }).toPass()
  await scrollToEnd()
  const count = await rows.count()

  const oldest = await rows.last().innerText()
  await rows.last().click()
  await expect(top.getByText('Below trips will be settled')).toBeVisible()
  await top.getByLabel('Enter amount you received').fill('9999999999')
  await expect(button('Save changes')).toHaveAttribute('aria-disabled', 'true')
  await expect(top.getByText('Settled amount cannot be more than pending amount')).toBeVisible()
  await top.getByLabel('Enter amount you received').fill('1')
  await expect(top.getByText('₹ 1 /')).toBeVisible()
  await button('Save changes').click()
  await expect(rows.last()).toContainText('+ ₹1')
  // Changing a payment from a later page must not throw the list back to its first page, so the
  // number of rows has to stay the same.
  await expect(rows).toHaveCount(count)
  // A changed payment is sent with strings: the typed '1' becomes '1.0', and both ids are strings
  // too.
  expect(await lastBody('PUT', '/party-level/edit-payment')).toMatchObject({
    amount: '1.0',
    partyId: expect.any(String),
    paymentId: expect.any(String),
  })
  expect(await rows.last().innerText()).not.toBe(oldest)

  const deletion = async () => {
    await rows.first().click()
    await button('Delete').click()
    await button('Yes').click()
  }
  // The delay leaves time to see the row vanish before the answer is known; the 404 then has to
  // bring it back.
  await host.serve(`${BOOK}/delete-payment`, { delay: 1200, status: 404 })
  await deletion()
  await expect(rows).toHaveCount(count - 1) // gone at once
  await expect(phone.getByText('The payment could not be deleted')).toBeVisible()
  await expect(rows).toHaveCount(count)
  await host.serve(`${BOOK}/delete-payment`, null)
  // Here the deletion did reach the service, so unlike after the 404 the row has to stay away,
  // though the message can't promise it.
  await page.route(`**${BOOK}/delete-payment*`, loseAnswer)
  await deletion()
  await expect(phone.getByText('The payment may have been deleted')).toBeVisible()
  await expect(rows).toHaveCount(count - 1)
})

test('a trip of a party is edited with what it is known by, and deleted with its payments', async ({
  page,
}) => {
  const { phone, host, top, button, lastBody } = await openParties(page, 'sample')
  await top.getByRole('button', { name: 'Krishna Steel Traders' }).click()
  const trips = top.getByRole('button', { name: / - / })
  // The third line of the row's text is kept to find this trip again after the edit, when its
  // place in the list may have changed.
  const name = (await trips.first().innerText()).split('\n')[2]!
  await trips.first().click()
  await button('Edit Trip').click()
  await expect(top.getByText('Krishna Steel Traders')).toBeVisible()
  await top.getByLabel('Advance payment').fill('1')
  await button('Edit Entry').click()
  await expect(top.getByRole('tab', { name: 'Apna Khata' })).toBeVisible()
  const change = await lastBody('PUT', '/transaction')
  // The comparison covers the order of the keys as well as their names, so moving or adding a
  // field in the body breaks it.
  expect(Object.keys(change)).toEqual(['type', 'amount', 'trip'])
  expect(change.trip).toMatchObject({ advanceAmount: '1', partyId: expect.any(String) })

  await top.getByRole('tab', { name: 'Party Khata' }).click()
  await top.getByRole('button', { name: 'Krishna Steel Traders' }).click()
  // count() doesn't wait, so a visible trip is awaited first; otherwise the number could be taken
  // from a list that is still loading.
  await expect(trips.first()).toBeVisible()
  const before = await trips.count()
  expect(await barriersIn(top.first())).toEqual([])
  // The confirming button has one of two labels, and either is accepted here.
  const confirmed = top.getByRole('button', { name: /^(Yes, Delete|Delete trip & payments)$/ })
  const openDeletion = async () => {
    await trips.filter({ hasText: name }).first().click()
    await button('Delete').click()
    await expect(confirmed).toBeVisible()
  }
  await openDeletion()
  // The delay of 1500 ms lets the sheet be closed before the failure arrives, so the message must
  // not depend on the sheet still being there.
  await host.serve(`${BOOK}/delete-trip`, { delay: 1500, status: 500 })
  await confirmed.click()
  await host.back() // the answer comes when the sheet has gone
  await expect(phone.getByText('The trip may have been deleted')).toBeVisible()
  await host.serve(`${BOOK}/delete-trip`, null)
  await openDeletion()
  await confirmed.click()
  await expect(trips).toHaveCount(before - 1)
})

test('a party is reminded once, and its ledger opens outside', async ({ page }) => {
  // The clock is taken over before the page opens, so that timers the page starts later can be
  // moved on by fastForward.
  await page.clock.install()
  const { phone, host, top, button } = await openParties(page, 'sample')
  await top.getByRole('button', { name: 'Krishna Steel Traders' }).click()
  await button('Remind').click()
  await button('Send reminder to party').dblclick()
  await expect(top.getByText('Reminder sent to party !')).toBeVisible()
  expect(await host.requests(`${BOOK}/remind`)).toHaveLength(1)
  await button('Done').click()
  // An answer with just this message counts as failed although its wording sounds like success, so
  // the wording alone must not decide.
  await host.serve(`${BOOK}/remind`, { body: { message: 'Sent successfully.' } })
  await button('Send reminder to party').click()
  await expect(top.getByText('Reminder failed to send !')).toBeVisible()
  await button('Done').click()
  await host.serve(`${BOOK}/remind`, null)
  const answer = await holdRequests(page, `**${BOOK}/remind*`)
  await button('Send reminder to party').click()
  // The waiting state has to be on screen before time is moved on, or the page's time limit might
  // not be running yet.
  await expect(top.getByRole('status')).toBeVisible()
  await page.clock.fastForward(31_000)
  await expect(top.getByText('The reminder may have been sent')).toBeVisible()
  // The answer comes after the page stopped waiting, and it still replaces the uncertain message
  // with the certain one.
  answer()
  await expect(top.getByText('Reminder sent to party !')).toBeVisible()
  await button('Done').click()

  // A link with the javascript: scheme must not be handed to the phone. The single opened address
  // at the end counts both attempts, so it also shows that this one opened nothing.
  await host.serve(`${BOOK}/fetch-ledger`, { body: { downloadLink: 'javascript:alert(1)' } })
  await button('Download Party Ledger').click()
  await expect(phone.getByText('The ledger could not be opened')).toBeVisible()
  await host.serve(`${BOOK}/fetch-ledger`, null)
  await button('Download Party Ledger').click()
  await expect.poll(async () => (await host.phone()).opened).toHaveLength(1)
})
