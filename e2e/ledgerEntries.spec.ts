import { expect, type Page, test } from '@playwright/test'
import { holdRequests } from './support/holdRequests'
import { openKhata } from './support/openKhata'

const BOOK = '/rest/haulvek/book-keeper'
const TRANSACTION = `${BOOK}/transaction`

test.use({ timezoneId: 'Asia/Kolkata' })

test('the first entry opens the khata; it is checked, saved once, and counted', async ({
  page,
}) => {
  await page.clock.setFixedTime('2026-03-26T10:00+05:30')
  const { host, top, button, choosePlace, writes } = await openKhata(page)
  await expect(top.getByRole('heading')).toHaveText('Expense Manager')
  await button('Add Entry').click()
  const message = (text: string) => page.frameLocator('iframe').getByRole('alert').getByText(text)
  const tries = async (text: string) => {
    await button('Add Entry').click()
    await expect(message(text)).toBeVisible()
  }
  await tries('Please enter amount')
  await top.getByLabel('Amount', { exact: true }).pressSequentially('0a1200056789')
  await expect(top.getByLabel('Amount', { exact: true })).toHaveValue('1200056')
  await top.getByLabel('Amount', { exact: true }).fill('')
  await top.getByLabel('Amount', { exact: true }).pressSequentially('12000.50')
  await tries('Please select a category')
  await host.serve('/rest/haulvek/place/search', { status: 500 })
  await top.getByLabel('From', { exact: true }).pressSequentially('jai')
  const retry = button(/Retry/)
  await expect(retry).toBeVisible()
  await host.serve('/rest/haulvek/place/search', null)
  await retry.click()
  await button('Jaipur').click()
  // The phone's keyboard is open.
  await page.locator('.screen').evaluate(({ style }) => void (style.height = '380px'))
  await top.getByLabel('To', { exact: true }).pressSequentially('Pune')
  await expect(button('Pune')).toBeInViewport({ ratio: 1 })
  await tries('Please select source & destination both') // typed, but not picked
  await expect(top.getByLabel('To', { exact: true })).toHaveValue('')
  await choosePlace('To', 'pun', 'Pune')
  await top.getByLabel('Advance payment').fill('12001')
  await expect(message('Advance amount cannot be more than trip income')).toBeVisible()
  await button('Add Entry').click()
  await top.getByLabel('Advance payment').fill('Rs. 2,000.00')
  await expect(top.getByText('Pending payment: ₹10,000')).toBeVisible()
  await button('HR55AK4821').click()
  await button('26 March, 2026').click()
  await top.getByRole('button', { name: 'March 10, 2026' }).click({ button: 'right' }) // a long press
  await top.getByRole('button', { name: 'March 12, 2026' }).click()
  await button('Set Date').click()
  await expect(button('12 March, 2026')).toBeVisible()

  await host.serve(TRANSACTION, { delay: 700 })
  await button('Add Entry').dblclick()
  await host.back() // nothing typed is lost to a hasty finger
  await expect(top.getByText('Apki entry khate mei')).toBeVisible()
  expect(await writes()).toEqual([
    [
      'POST',
      {
        type: 'Income',
        category: 'Income',
        amount: '12000',
        vehicle_id: '1001',
        date: '12-03-2026',
        note: null,
        vehicle_no: 'HR55AK4821',
        user_id: null,
        promising_id: null,
        trip: { source: 'Jaipur', destination: 'Pune', advanceAmount: '2000', partyId: null },
      },
    ],
  ])

  await host.back()
  await expect(top.getByText('₹12,000', { exact: true })).toHaveCount(2) // profit and income
  await expect(top.getByRole('article')).toContainText(['Jaipur - PuneHR55AK4821+₹12,000'])
})

test('an expense takes nothing along from the form of a trip', async ({ page }) => {
  const { host, top, button, fillTrip, writes } = await openKhata(page)
  await button('Add Entry').click()
  await fillTrip('300')
  await top.getByLabel('Advance payment').fill('900')
  await button('Expense').click()
  await button('Other').click()
  await expect(top.getByLabel('Other expense')).toBeFocused()
  await top.getByLabel('Other expense').fill('Tyre')
  await button('Add Entry').click()
  await button('Add New Entry').click()
  await expect(top.getByLabel('Amount', { exact: true })).toHaveValue('')
  expect(await writes()).toMatchObject([
    [
      'POST',
      {
        type: 'Other',
        category: 'Expense',
        note: 'Tyre',
        trip: { source: null, destination: null, advanceAmount: '', partyId: null },
      },
    ],
  ])
  const events = (await host.events()).map(event =>
    [event.event_name, event.screen_name, event.event_category, event.miscellaneous].join(' '),
  )
  const form = 'expense_add_entry_v1'
  expect(events).toEqual([
    'screen_view expense_onboarding  ',
    'add_entry_btn expense_onboarding bottom_nav ',
    `screen_view ${form}  `,
    `trip_income_btn ${form}  `,
    `trip_origin_btn ${form} trip_section `,
    `trip_dest_btn ${form} trip_section `,
    `expense_btn ${form}  `,
    `expense_type_btn ${form} expense_section filter_value:Other`,
    `add_entry_btn ${form} bottom_nav `,
    'screen_view expense_entry_success_v1  ',
    'add_new_entry_btn expense_entry_success_v1 bottom_nav ',
    `screen_view ${form}  `,
  ])
})

test('an entry that was refused can be sent again', async ({ page }) => {
  const { phone, host, top, button, fillTrip } = await openKhata(page)
  await button('Add Entry').click()
  await fillTrip('5000')
  const tries = async (text: string) => {
    await button('Add Entry').click()
    await expect(phone.getByRole('alert').getByText(text)).toBeVisible()
  }
  await host.setPhone({ network: 'offline' })
  await tries('You are offline')
  await host.setPhone({ network: 'online' })
  await host.serve(TRANSACTION, { status: 400, body: { message: 'This month is closed' } })
  await tries('This month is closed')
  await host.serve(TRANSACTION, { body: { success: false, id: 5 } })
  await tries('An Error Occured')
  await host.serve(TRANSACTION, null)
  await button('Add Entry').click()
  await expect(top.getByText('Apki entry khate mei')).toBeVisible()
})

test('an entry that was filled in while the token ran out goes with a new one', async ({
  page,
}) => {
  const { phone, host, top, button, fillTrip } = await openKhata(page)
  await button('Add Entry').click()
  await fillTrip('5000')
  await host.serve(TRANSACTION, { status: 401, body: { message: 'Please log in again' } })
  await button('Add Entry').click()
  await expect(phone.getByRole('alert').getByText('Please log in again')).toBeVisible()
  await host.answer({ getApiHeaderData: { token: 'renewed', lang: 'en' } })
  await host.serve(TRANSACTION, { body: { id: 5 } })
  await button('Add Entry').click()
  await expect(top.getByText('Apki entry khate mei')).toBeVisible()
  const { headers } = (await host.requests(TRANSACTION)).at(-1)!
  expect([headers.token, headers.lang]).toEqual(['renewed', undefined])
})

test('an entry that may have arrived is not sent again; a late answer finishes its form', async ({
  page,
}) => {
  await page.clock.install()
  const { phone, host, top, button, fillTrip, writes } = await openKhata(page)
  const mayBeSaved = phone.getByText('The entry may have been saved')
  await button('Add Entry').click()
  await fillTrip('777')
  await host.serve(TRANSACTION, { status: 500 })
  await button('Add Entry').click()
  await expect(mayBeSaved).toBeVisible()
  await top.getByLabel('Amount', { exact: true }).fill('888')
  await expect(mayBeSaved).toBeVisible()
  await expect(button('Add Entry')).toHaveCount(0)
  await button('Back to Khata').click()

  await host.serve(TRANSACTION, null)
  await button('Add Entry').click()
  await fillTrip('999')
  const answer = await holdRequests(page, `**${TRANSACTION}`)
  await button('Add Entry').click()
  await expect(button('Add Entry')).toHaveCount(0)
  await page.clock.fastForward(31_000)
  await expect(mayBeSaved).toBeVisible()
  answer()
  await button('Done').click()
  await expect(top.getByRole('article')).toContainText(['Jaipur - Pune+₹999'])
  expect(await writes()).toHaveLength(2)

  const toll = { category: 'Expense', type: 'Toll', amount: '50.0', date: '05-03-2026' }
  const proposals = [7, 8].map(id => ({ ...toll, id }))
  await host.serve('/rest/haulvek/possible/transactions', { body: { data: proposals } })
  await host.routeTo('khata')
  const card = (place: string) => top.getByRole('group', { name: place })
  await card('1 of 2').getByRole('button', { name: 'Edit & Add' }).click()
  await holdRequests(page, `**${TRANSACTION}`)
  await button('Add Entry').click()
  await expect(button('Add Entry')).toHaveCount(0)
  await page.clock.fastForward(31_000)
  await expect(mayBeSaved).toBeVisible()
  await host.routeTo('khata')
  await expect(card('1 of 1')).toBeVisible() // the other one is on its way
})

/** The form of an entry, on a clock that the test moves. */
async function openToll(page: Page) {
  await page.clock.install()
  const opened = await openKhata(page, 'sample')
  const { host, button, tapEntry } = opened
  const toll = { id: 7, category: 'Expense', type: 'Toll', amount: '90.0', date: '05-03-2026' }
  await host.serve(`${BOOK}/ledger`, { body: { data: [toll] } })
  await host.serve('/rest/haulvek/possible', { body: { data: [] } })
  await host.serve(TRANSACTION, { body: { id: 7 } })
  await host.routeTo('khata')
  await tapEntry()
  await button('Edit').click()
  return opened
}

test('a corrected entry is saved once its own answer has come, not a late one', async ({
  page,
}) => {
  const { phone, top, button } = await openToll(page)
  const save = async (amount: string) => {
    await top.getByLabel('Amount', { exact: true }).fill(amount)
    const answer = await holdRequests(page, `**${TRANSACTION}/7`)
    await button('Edit Entry').click()
    await expect(button('Edit Entry')).toHaveCount(0)
    return answer
  }
  const first = await save('900')
  await page.clock.fastForward(31_000)
  await expect(phone.getByText('it may be done')).toBeVisible()
  const second = await save('9000')
  const reloaded = page.waitForResponse(/\/ledger\?/)
  first()
  await reloaded
  await expect(button('Edit Entry')).toHaveCount(0)
  await expect(top.getByRole('heading', { name: 'Edit Entry' })).toBeVisible()
  second()
  await expect(top.getByRole('tab', { name: 'Apna Khata' })).toBeVisible()
})

test('a late save takes nothing from who corrects it, and does not undo what he saved since', async ({
  page,
}) => {
  const { phone, host, top, button } = await openToll(page)
  const amount = top.getByLabel('Amount', { exact: true })
  const saveSlowly = async (typed: string) => {
    await amount.fill(typed)
    const answer = await holdRequests(page, `**${TRANSACTION}/7`)
    await button('Edit Entry').click()
    await expect(button('Edit Entry')).toHaveCount(0)
    await page.clock.fastForward(31_000)
    await expect(button('Edit Entry')).toBeVisible()
    return answer
  }
  const first = await saveSlowly('900')
  await amount.fill('950')
  first()
  await expect(phone.getByText('The entry is saved with ₹900')).toBeVisible()
  await expect(amount).toHaveValue('950')

  const second = await saveSlowly('950')
  await amount.fill('9000')
  await page.route(`**${TRANSACTION}/7`, route => route.continue())
  await button('Edit Entry').click()
  await expect(top.getByRole('tab', { name: 'Apna Khata' })).toBeVisible()
  await host.answer({
    getApiHeaderData: { token: 'of another' },
    operatorInfo: { number: '9000000002' },
  })
  await host.routeTo('khata')
  second()
  const sent = async () =>
    (await host.requests(TRANSACTION)).map(({ body, headers }) => [body.amount, headers.token])
  await expect
    .poll(async () => (await sent()).map(([amount]) => amount))
    .toEqual([...['900', '9000', '950', '9000']])
  expect(new Set((await sent()).map(([, token]) => token)).size).toBe(1)
})

test('the keyboard opens for another expense only when the owner taps it', async ({ page }) => {
  const { host, top, button, tapEntry } = await openKhata(page, 'sample')
  const tyre = { id: 7, category: 'Expense', type: 'Other', note: 'Tyre', amount: '900.0' }
  await host.serve(`${BOOK}/ledger`, { body: { data: [{ ...tyre, date: '05-03-2026' }] } })
  await host.serve('/rest/haulvek/possible', { body: { data: [] } })
  await host.routeTo('khata')
  await tapEntry()
  await button('Edit').click()
  await expect(top.getByLabel('Other expense')).toHaveValue('Tyre')
  await expect(top.getByLabel('Other expense')).not.toBeFocused()
  await button('Diesel').click()
  await button('Other').click()
  await expect(top.getByLabel('Other expense')).toBeFocused()
})

test('an edit keeps what the owner does not touch, and waits for the check of what he does', async ({
  page,
}) => {
  const { phone, host, top, button, tapEntry } = await openKhata(page, 'sample')
  const trip = { source: 'Agra', destination: 'Pune', advanceAmount: '100.25', partyId: '0' }
  const entry = {
    id: 77,
    type: 'Income',
    category: 'Income',
    amount: '1500.75',
    date: '05-03-2026',
    vehicle_no: 'XX99ZZ0001',
    vehicle_id: '9',
    title_text: 'Agra - Pune',
    trip,
  }
  await host.serve(`${BOOK}/ledger`, { body: { data: [entry] } })
  await host.serve('/rest/haulvek/possible', { body: { data: [] } })
  await host.routeTo('khata')
  await tapEntry()
  await button('Edit').click()
  await expect(button('5 March, 2026')).toBeVisible()
  await expect(button('XX99ZZ0001')).toHaveAttribute('aria-pressed', 'true')
  await expect(top.getByLabel('Amount', { exact: true })).toHaveValue('1,501')

  await host.serve(`${BOOK}/edit-validate`, { delay: 800, body: { message: 'Already paid' } })
  await top.getByLabel('Advance payment').fill('200')
  await button('Edit Entry').click()
  await expect(top.getByText('Already paid')).toBeVisible()
  await button('Edit Entry').click()
  await host.serve(`${BOOK}/edit-validate`, { delay: 800, status: 500 })
  await top.getByLabel('Advance payment').fill('300')
  await host.serve(TRANSACTION, { body: { id: 77 } })
  await button('Edit Entry').click()
  await expect(top.getByRole('tab', { name: 'Apna Khata' })).toBeVisible()
  const [first, ...others] = await host.requests(TRANSACTION)
  expect(others).toEqual([])
  expect(first).toMatchObject({ method: 'PUT', path: `${TRANSACTION}/77` })
  expect(first!.body).toEqual({
    type: 'Income',
    amount: '1500.75',
    vehicle_id: '9',
    vehicle_no: 'XX99ZZ0001',
    date: '05-03-2026',
    trip: { ...trip, advanceAmount: '300' },
  })
  expect(first!.headers.token).toMatch(/^token-/)
  await expect(phone.getByText('something went wrong!')).toHaveCount(0)
})
