/*
 * Checks the owner's own side of the khata: totals and entries for the chosen days, vehicle and
 * kind, proposals, deletion, long lists and the calendar. openLaidDown fixes the answers for
 * totals and entries and then opens the khata on them, so figures can be compared exactly; other
 * tests work on the sample or start from the bare simulator. Timing is steered by delayed answers
 * and held requests, and a test that swaps an answer first waits until the earlier request has
 * gone out. The day is fixed, since the headings and the date ranges in the queries depend on it.
 */
import { expect, test } from '@playwright/test'
import { barriersIn } from './support/barriers'
import { holdRequests } from './support/holdRequests'
import { ENTRY_ICON, openKhata } from './support/openKhata'
import { openSimulator } from './support/openModule'
import { drag } from './support/touch'

const BOOK = '/rest/haulvek/book-keeper'
const POSSIBLE = '/rest/haulvek/possible'

test.use({ timezoneId: 'Asia/Kolkata', hasTouch: true })
// Only the date stands still; timers keep running, so animations and delays work as usual. With 26
// March as today, the first range on screen is 1 Mar to 26 Mar.
test.beforeEach(({ page }) => page.clock.setFixedTime('2026-03-26T10:00+05:30'))

/**
 * The sums are strings, and profit follows from the sign: '-1234.5' gives false. The halves test
 * the rounding away from zero: -1234.5 is shown as -1,235, 6234.5 as 6,235 and 349.5 as 350.
 */
const totals = (balance: string, diesel = '0') => ({
  total_income: '5000.0',
  total_expense: '6234.5',
  balance,
  profit: !balance.startsWith('-'),
  expense: ['Diesel', 'Toll', 'Kisht', 'Driver', 'Other'].map(expense_type => ({
    expense_type,
    total_sum: expense_type === 'Diesel' ? diesel : '0',
  })),
})
/**
 * Amount and title both derive from the id, so an entry can be recognised by either: id 31 gives
 * 'Toll 31' and is shown as -₹31. The date is written day first.
 */
const expense = (id: number, date: string) => ({
  id,
  date,
  category: 'Expense',
  type: 'Toll',
  amount: `${id}`,
  title_text: `Toll ${id}`,
})

/** A khata whose answers the test lays down. */
async function openLaidDown(page: Parameters<typeof openKhata>[0], entries: object[]) {
  const opened = await openKhata(page, 'sample')
  await opened.host.serve(POSSIBLE, { body: { data: [] } })
  await opened.host.serve(`${BOOK}/pnl`, { body: totals('-1234.5', '349.5') })
  await opened.host.serve(`${BOOK}/ledger`, { body: { data: entries } })
  // Routing comes last, so that the khata loads with the answers laid down above.
  await opened.host.routeTo('khata')
  return opened
}

test('totals and entries follow the chosen days, vehicle and kind', async ({ page }) => {
  const { host, top, button } = await openLaidDown(page, [
    expense(1, '05-03-2026'),
    expense(2, '05-03-2026'),
    expense(3, '04-03-2026'),
  ])
  await expect(top.getByRole('heading', { name: 'March Summary' })).toBeVisible()
  await expect(top.getByText('Loss₹-1,235')).toBeVisible()
  expect(await barriersIn(top.first())).toEqual([])
  // Three entries on two days give two headings, newest day first.
  await expect(top.getByRole('heading', { level: 3 })).toHaveText(['5 Mar, 26', '4 Mar, 26'])
  const lastQuery = async (path: string) => (await host.requests(BOOK + path)).at(-1)!.query

  await top.getByRole('tab', { name: 'Party Khata' }).click()
  await top.getByRole('tab', { name: 'Apna Khata' }).click()
  await button('KA01AL9043').click() // the list doesn't lie over it
  const days = { start_date: '01-03-2026', end_date: '26-03-2026' }
  // toEqual is strict about additional parameters: the query for the totals carries the vehicle
  // and the days, but no kind of entry.
  await expect.poll(() => lastQuery('/pnl')).toEqual({ vehicle_ids: '1003', ...days })
  await button('Expense').click()
  await button('Diesel').click()
  await expect(top.getByText('Total Diesel Expense : 350')).toBeVisible()
  await button('MH04KF2187').click()
  await button('Search').click()
  await button('MP09HH 3412').click()
  // A vehicle found by search may sit far along the row of buttons, so the row has to bring it
  // fully into view.
  await expect(button('MP09HH3412')).toBeInViewport({ ratio: 1 })
  await button('All Vehicles').click()
  // No vehicle_ids here: choosing all vehicles must drop the parameter, while the chosen kind and
  // days stay.
  const filter = { categories: 'Expense', types: 'Diesel', page_size: '10', page_no: '0' }
  await expect.poll(() => lastQuery('/ledger')).toEqual({ ...days, ...filter })

  await button('1 Mar to 26 Mar').click()
  // The day has to be an enabled button; one that can't be chosen is left out even if its name
  // matches.
  const day = (name: string) => top.getByRole('button', { name }).and(top.locator(':enabled'))
  // The later day is tapped first, and the range still has to run from the 3rd to the 10th.
  await day('March 10, 2026').click()
  await day('March 3, 2026').click()
  await button('Set Date').click()
  await expect(top.getByRole('heading', { name: '3 Mar to 10 Mar Summary' })).toBeVisible()
  await button('3 Mar to 10 Mar').click()
  await button('Today').click()
  await button('Set Date').click()
  await expect(top.getByRole('heading', { name: "Today's Summary" })).toBeVisible()
  await button('26 Mar, 26').click()
  await button('Set Date').click() // both ends are the same day
  await expect(top.getByRole('heading', { name: "Today's Summary" })).toBeVisible()
  await expect
    .poll(() => lastQuery('/pnl'))
    .toEqual({ start_date: '26-03-2026', end_date: '26-03-2026' })
  await button('26 Mar, 26').click()
  // The month isn't taken whole: with today fixed at 26 March, December begins at the 26th,
  // although the heading still names just the month.
  await button('December').click()
  await button('Set Date').click()
  await expect(top.getByRole('heading', { name: 'December Summary' })).toBeVisible()
  await expect(button('26 Dec to 31 Dec')).toBeVisible()
})

test('on a small phone nothing covers the totals, or the way out of a failure', async ({
  page,
}) => {
  const { host, top, button } = await openLaidDown(page, [expense(1, '05-03-2026')])
  await page.locator('.screen').evaluate(({ style }) => {
    Object.assign(style, { width: '320px', height: '568px' })
  })
  await button('Expense').click()
  // A trial click checks that the element is visible, at rest and not covered at the point of the
  // click, without clicking. That is what finds a button lying over the totals.
  await top.getByText('₹6,235').click({ trial: true })
  await host.serve(`${BOOK}/ledger`, { status: 500 })
  await button('Income').click()
  await button('Retry').click({ trial: true })
  await button('Add Entry').click()
  await expect(top.getByRole('heading', { name: 'Add Entry' })).toBeVisible()
})

test('answers to an older question are dropped', async ({ page }) => {
  const { host, top, button } = await openLaidDown(page, [expense(1, '05-03-2026')])
  await expect(top.getByText('Toll 1')).toBeVisible()
  // The first vehicle gets slow answers and the second quick ones, so the older answers arrive
  // last. The numbers 11 and 22 tell which of them is on screen.
  await host.serve(`${BOOK}/pnl`, { delay: 1500, body: totals('11.0') })
  await host.serve(`${BOOK}/ledger`, { delay: 1500, body: { data: [expense(11, '01-03-2026')] } })
  const questions = async () => (await host.requests(`${BOOK}/ledger`)).length
  const before = await questions()
  const late = page.waitForResponse(/\/pnl\?vehicle_ids=1001/)
  await button('HR55AK4821').click()
  // The slow answers are replaced after the request for the first vehicle was seen; otherwise it
  // could receive the quick ones, and nothing would arrive late.
  await expect.poll(questions).toBe(before + 1)
  await host.serve(`${BOOK}/pnl`, { body: totals('22.0') })
  await host.serve(`${BOOK}/ledger`, { body: { data: [expense(22, '01-03-2026')] } })
  await button('RJ14GG7306').click()
  await expect(top.getByText('Toll 22')).toBeVisible()
  // The checks after this point are the real ones: the old answer has now arrived in full and must
  // not have replaced the 22.
  await (await late).finished()
  await expect(top.getByText('Profit₹22')).toBeVisible()
  await expect(top.getByText('Toll 22')).toBeVisible()
})

test('an entry is deleted once the service says so; the rest of the list stays', async ({
  page,
}) => {
  const { phone, host, top, button, tapEntry } = await openLaidDown(page, [
    expense(1, '05-03-2026'),
    expense(2, '05-03-2026'),
  ])
  const deletion = async () => {
    await tapEntry()
    await button('Delete').click()
    await button('Yes').click()
  }
  await expect(top.getByRole('article')).toHaveCount(2)
  await host.setPhone({ network: 'offline' })
  await deletion()
  await expect(phone.getByText('You are offline')).toBeVisible()
  await host.setPhone({ network: 'online' })
  // The service sends success as a string. 'false' is truthy in JavaScript, so a plain truth test
  // would take this refusal for a deletion.
  await host.serve(`${BOOK}/transaction/1`, { body: { success: 'false', message: 'It was paid' } })
  // After the offline attempt the question is still open, so Yes alone is enough to try again.
  await button('Yes').click()
  await expect(phone.getByText('The entry could not be deleted. It was paid')).toBeVisible()
  // A 500 leaves open whether the entry was deleted, so the message asks the owner to look and
  // both entries stay in the list.
  await host.serve(`${BOOK}/transaction/1`, { status: 500 })
  await deletion()
  await expect(phone.getByText('look whether it is still there')).toBeVisible()
  await expect(top.getByRole('article')).toHaveCount(2)

  await host.serve(`${BOOK}/transaction/1`, { body: { success: 'true' } })
  await host.serve(`${BOOK}/ledger`, { body: { data: [expense(2, '05-03-2026')] } })
  // With the totals held back, the entry must go at once and the old loss must remain readable
  // until the new totals come.
  const newTotals = await holdRequests(page, `**${BOOK}/pnl*`)
  await deletion()
  await expect(top.getByRole('article')).toHaveCount(1)
  await expect(top.getByText('Loss₹-1,235')).toBeVisible()
  newTotals()
  await expect(top.getByText('Toll 2')).toBeVisible()

  const loads = async () => (await host.requests(`${BOOK}/ledger`)).length
  const before = await loads()
  await expect(async () => {
    // The drag starts inside the remaining entry and pulls it down by 200 pixels, which makes the
    // list load again. The number of requests was taken before, so a load caused by the deletion
    // can't be mistaken for it.
    const { x, y } = (await phone.getByRole('article').boundingBox())!
    await drag(page, { from: { x: x + 100, y: y + 20 }, by: 200 })
    expect(await loads()).toBeGreaterThan(before)
  }).toPass() // the dialog may still slide away
})

test('an accepted proposal leaves its sheet without what the owner did not see; a closed one does not come back', async ({
  page,
}) => {
  const { host, top, button } = await openKhata(page, 'sample')
  // The advance and the party aren't shown on the card, so accepting the proposal must not send
  // them: they go out as '' and '0', as the body below shows.
  const trip = { source: 'Agra', destination: 'Pune', advanceAmount: '1000.5', partyId: '7' }
  const proposal = { ...expense(31, '24-03-2026'), amount: '9000.75' }
  const income = { category: 'Income', type: 'Income', title_text: 'Agra - Pune', trip }
  await host.serve(`${POSSIBLE}/transactions`, {
    body: { data: [proposal, { ...proposal, ...income, id: 32 }, { ...proposal, id: 33 }] },
  })
  await host.routeTo('khata')
  const card = (place: string) => top.getByRole('group', { name: place })
  await button('Next slide').click()
  await expect(card('2 of 3')).toContainText('Add this Trip for 24-03-2026')
  await expect(card('2 of 3')).toContainText('+₹9,000')
  await card('2 of 3').getByRole('button', { name: 'Edit & Add' }).click()
  await expect(top.getByRole('heading', { name: 'Edit Agra - Pune' })).toBeVisible()
  // The paise are cut off and not rounded, since 9000.75 would otherwise be 9001. As the field is
  // left alone, the full 9000.75 is still what gets sent.
  await expect(top.getByLabel('Amount', { exact: true })).toHaveValue('9000')
  await host.serve(`${BOOK}/transaction`, { status: 500 }) // it may be in the khata all the same
  await button('Add Entry').click()
  await expect(top.getByText('The entry may have been saved')).toBeVisible()
  await host.serve(`${BOOK}/ledger`, { body: { data: [{ ...proposal, ...income }] } })
  expect((await host.requests(`${BOOK}/transaction`))[0]!.body).toMatchObject({
    amount: '9000.75',
    promising_id: 32,
    trip: { source: 'Agra', destination: 'Pune', advanceAmount: '', partyId: '0' },
  })
  await host.back()
  // The accepted proposal, 32, has left the sheet even though its saving is uncertain, so 33 is
  // now the second of two.
  await expect(card('2 of 2')).toBeVisible()
  await card('2 of 2').getByRole('button', { name: 'Don’t add' }).dblclick()
  await expect(button('Next slide')).toHaveCount(0)
  await card('1 of 1').getByRole('button', { name: 'Don’t add' }).click()
  await expect(top.getByRole('article')).toContainText(['Agra - Pune'])
  const closed = await host.requests(`${POSSIBLE}/transaction/disable`)
  // The double tap closed 33 alone: a second request would appear in this list, or 31 would have
  // gone along with it.
  expect(closed.map(({ query }) => query.id)).toEqual(['33', '31'])
})

test('who looks for an entry that may be saved finds the khata open on its day', async ({
  page,
}) => {
  const { host, top, button } = await openKhata(page, 'sample')
  await host.serve(`${POSSIBLE}/transactions`, {
    body: { data: [expense(31, '28-02-2026'), expense(32, '27-02-2026')] },
  })
  await host.routeTo('khata')
  await button('Edit & Add').first().click()
  // The entry is stored and its answer is lost, so the khata can show it while the form has to
  // treat it as uncertain.
  await page.route(`**${BOOK}/transaction`, async route => {
    await route.fetch()
    await route.abort()
  })
  await button('Add Entry').click()
  await button('Back to Khata').click()
  // The entry is from February, outside the range of the current month. The khata therefore has to
  // open on 28 February and with all vehicles, or the entry would not be in the list.
  await expect(top.getByRole('heading', { name: '28 Feb, 26 Summary' })).toBeVisible()
  await expect(button('All Vehicles')).toHaveAttribute('aria-pressed', 'true')
  await expect(top.getByRole('article').filter({ hasText: '-₹31' })).toBeVisible()
})

test('days far from the screen are not drawn, and keep their room', async ({ page }) => {
  const { host, top, button } = await openLaidDown(page, [])
  // Thirty entries a day: index 0 to 29 falls on the 26th and 120 to 149 on the 22nd, which makes
  // five days.
  const all = Array.from({ length: 150 }, (_, i) =>
    expense(i + 1, `${26 - Math.floor(i / 30)}-03-2026`),
  )
  await page.route(`**${BOOK}/ledger*`, route => {
    // Pages count from 0 and hold ten entries, so page_no 2 starts at index 20, which is Toll 21.
    // After the last page the slice is empty.
    const at = Number(new URL(route.request().url()).searchParams.get('page_no')) * 10
    return route.fulfill({ json: { data: all.slice(at, at + 10) } })
  })
  await host.routeTo('khata')
  await button('Show more entries').click()
  // The hyphen belongs to the amount that follows the title. It keeps 'Toll 1' from also matching
  // 'Toll 15' or 'Toll 150'.
  const card = (id: number) => top.getByRole('article').filter({ hasText: `Toll ${id}-` })
  const scrollTo = (id: number, by: number) =>
    expect(async () => {
      await page.mouse.wheel(0, by)
      await expect(card(id)).toBeInViewport({ timeout: 50 })
    }).toPass({ intervals: [20] })
  const places = () =>
    top
      .locator('section:has(h3)')
      .evaluateAll(days => days.map(day => (day as HTMLElement).offsetTop))
  await card(1).getByRole('button').click() // it is open
  await scrollTo(150, 1000)
  await expect.poll(() => top.getByRole('article').count()).toBeLessThan(100)
  // Days whose entries aren't drawn keep their heading, so all five are still found.
  await expect(top.getByRole('heading', { level: 3 })).toHaveCount(5)
  await card(150).getByRole('button').click() // which closes the other one
  await expect.poll(() => top.getByRole('article').count()).toBeLessThan(100)
  // The places are taken at the bottom and compared at the top. If a day that isn't drawn kept the
  // wrong height, the days after it would have moved.
  const before = await places()
  await scrollTo(1, -1000)
  await expect(card(150)).toHaveCount(0)
  expect(await places()).toEqual(before)
})

test('a tapped entry stays under the finger when the one above it closes', async ({ page }) => {
  const entries = Array.from({ length: 9 }, (_, i) => expense(i + 1, '05-03-2026'))
  const { top, button } = await openLaidDown(page, entries)
  await button('Show more entries').click()
  const row = (id: number) =>
    top
      .getByRole('article')
      .filter({ hasText: `Toll ${id}-` })
      .getByRole('button')
      .first()
  const placeOf = async (id: number) => (await row(id).boundingBox())!.y
  const tap = async (id: number) => {
    // The trial click scrolls the row into view and waits until it is at rest. Measuring before
    // that would count the scrolling as movement of the row.
    await row(id).click({ position: ENTRY_ICON, trial: true })
    const before = await placeOf(id)
    await row(id).click({ position: ENTRY_ICON })
    await page.waitForTimeout(500) // by then the panel has come to rest
    return (await placeOf(id)) - before
  }
  await tap(1)
  // Opening the second entry closes the first one above it, which would pull the row up by the
  // height of the panel unless the list makes up for it. Less than one pixel of movement is
  // allowed.
  expect(Math.abs(await tap(2))).toBeLessThan(1) // the list is at its start
  expect(Math.abs(await tap(9))).toBeLessThan(1)
  await button('Edit').scrollIntoViewIfNeeded()
  await tap(9) // the list is shorter now, and at its end
  expect(Math.abs(await tap(8))).toBeLessThan(1)
  await expect(top.getByRole('button', { expanded: true })).toContainText('Toll 8')
})

test('a list that still scrolls when the owner leaves breaks nothing', async ({ page }) => {
  const { phone, host } = await openKhata(page, 'sample')
  // An element handle still points to the heading's element after the page has moved on, whereas a
  // locator would search for it anew.
  const summary = (await phone.getByText('March Summary').elementHandle())!
  await host.routeTo('vehicle_score')
  const error = await summary.evaluate(summary => {
    let error: unknown
    // An error thrown in an event listener doesn't come out of dispatchEvent; it is reported to
    // the window. The dispatch is synchronous, so the variable is set by the time it is returned.
    summary.ownerDocument.defaultView!.onerror = message => {
      error = message
    }
    summary.dispatchEvent(new Event('scroll'))
    return error
  })
  expect(error).toBeUndefined()
})

test('the khata opens once host and service answer', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  // This starts from the bare simulator because the headers have to be absent before the khata
  // opens.
  await host.turn({ headers: 'missing' })
  await host.routeTo('khata')
  const retry = phone.getByRole('button', { name: 'Retry' })
  await expect(retry).toBeVisible()
  await host.turn({ headers: 'given' })
  // The failures are laid down before Retry is tapped, so the khata gets past the host and then
  // meets a service that fails.
  await host.serve(`${BOOK}/pnl`, { status: 500 })
  await host.serve(`${BOOK}/ledger`, { status: 500 })
  await retry.click()
  await expect(retry).toHaveCount(2)
  await host.serve(`${BOOK}/pnl`, null)
  await host.serve(`${BOOK}/ledger`, null)
  await host.back() // the proposals
  await retry.last().click() // loads both
  await expect(phone.getByText(/^(Profit|Loss)$/)).toBeVisible()
  await expect(retry).toHaveCount(0)
})

test('the arrows of the calendar stay under the finger, however many weeks a month has', async ({
  page,
}) => {
  const { top, button } = await openKhata(page)
  await button('Add Entry').click()
  await top.getByRole('button', { name: /20\d\d$/ }).click()
  await button('Previous month').click({ trial: true }) // by then the dialog is at rest
  // The place is measured once and used for three clicks, since a locator would follow an arrow
  // that moved and hide the fault. Four pixels below the upper edge, a small shift downwards
  // already makes the click miss.
  const { x, y } = (await button('Previous month').boundingBox())!
  const month = top.getByRole('region', { name: 'Calendar' }).getByRole('heading')
  // Months differ in their number of rows: if weeks begin on Sunday, February 2026 fills four and
  // January five.
  for (const next of ['February 2026', 'January 2026', 'December 2025']) {
    await page.mouse.click(x + 22, y + 4)
    await expect(month).toHaveText(next)
    // The height may still be changing after the heading has, so the running animations are
    // awaited before the next click.
    await top.locator('[style*="--week"]').evaluate(async weeks => {
      await Promise.all(weeks.getAnimations().map(({ finished }) => finished))
    })
  }
})
