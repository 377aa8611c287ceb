/*
 * Exercises the ticket list and the sheets that open from it: search and tabs, failed loads,
 * payments, uploads, calls, the ticket named by the host, language and support. The host object
 * plays the phone around the app: serve and answer prepare replies, send delivers the result of an
 * activity, and back returns from a screen. Replies have to be prepared before the step that asks
 * for them. Requests, activities and calls are recorded for the whole test, so the checks compare
 * complete lists, counts or the last entry.
 */
import { expect, test } from '@playwright/test'
import { barriersIn } from './support/barriers'
import { holdRequests } from './support/holdRequests'
import { openHelp } from './support/openHelp'

const TICKETS = '/escalations/v4'

test('the owner finds a ticket by its truck and by what it is about', async ({ page }) => {
  const { top, host, phone } = await openHelp(page, { helpStart: 'tickets' })
  const field = top.getByRole('textbox', { name: 'Search vehicle number or ticket ID' })
  const cards = top.getByText(/^ID: /)
  // Turns the recorded loads into their queries. The last check of this test compares all of them,
  // so a load too many anywhere above it fails there.
  const questions = async () => (await host.requests(TICKETS)).map(({ query }) => query)
  await expect(cards).toHaveCount(10)
  expect(await barriersIn(phone.locator('#app'))).toEqual([])

  // Two letters alone start no search: the final list has no entry for HR, although the pause is
  // waited out.
  await field.pressSequentially('HR')
  await page.waitForTimeout(400) // longer than typing rests before a search
  // Coming to the end of the first ten tickets fetches pageNo 1, which takes the cards from 10 to
  // 20.
  await top.getByText('ID: 1921451').scrollIntoViewIfNeeded()
  await expect(cards).toHaveCount(20)
  // Hyphen and blank are dropped while typing, so HR followed by '-5 5' becomes HR55.
  await field.pressSequentially('-5 5')
  await expect(field).toHaveValue('HR55')
  await expect(top.getByRole('heading', { name: 'Ticket Status' })).toBeHidden() // leaves room
  // The height shrinks and then grows back. Each one stays for 100 ms because evaluate waits for
  // the promise; set back to back, the app could miss the small one and the heading would have no
  // reason to return.
  for (const height of ['340px', '640px'])
    await page.locator('.screen').evaluate(async (screen, height) => {
      screen.style.height = height // as when the keyboard comes, and goes
      await new Promise(done => setTimeout(done, 100))
    }, height)
  await expect(top.getByRole('heading', { name: 'Ticket Status' })).toBeVisible()
  await expect(cards).toHaveCount(2)
  await top.getByRole('tab', { name: 'FASTag' }).click()
  await expect(top.getByText('No tickets yet')).toBeVisible()
  await top.getByRole('tab', { name: 'GPS' }).click()
  await expect(cards).toHaveCount(2)

  await field.fill('UP')
  await page.waitForTimeout(400)
  await expect(cards).toHaveCount(2) // two letters don't reload the list …
  await top.getByRole('tab', { name: 'All' }).click() // … but count from now on
  await expect.poll(async () => (await questions()).at(-1)!.searchText).toBe('UP')
  // The tab takes the typed text along at once, and the pause that ends later must not search
  // again: RJ appears in the final list a single time, together with GPS.
  await field.fill('RJ')
  await top.getByRole('tab', { name: 'GPS' }).click() // before typing rests
  await expect.poll(async () => (await questions()).at(-1)!.searchText).toBe('RJ')
  // Backspace leaves a lone R, which Clear removes before the pause is over. One load with an
  // empty text results, still under the GPS tab.
  await field.press('Backspace')
  await top.getByRole('button', { name: 'Clear' }).click()
  await expect(cards).toHaveCount(10)
  await field.press('Enter')
  await expect(field).not.toBeFocused() // the keyboard goes
  await page.waitForTimeout(400)
  // Query values are strings, hence '10' and '0'. A new text or tab starts again at pageNo 0, and
  // neither HR, the lone R nor the Enter in an empty field adds a load.
  const all = { size: '10', service: 'ALL', searchText: '' }
  expect(await questions()).toEqual([
    { ...all, pageNo: '0' },
    { ...all, pageNo: '1' },
    { ...all, pageNo: '0', searchText: 'HR55' },
    { ...all, pageNo: '0', searchText: 'HR55', service: 'FASTAG' },
    { ...all, pageNo: '0', searchText: 'HR55', service: 'GPS' },
    { ...all, pageNo: '0', searchText: 'UP' },
    { ...all, pageNo: '0', searchText: 'RJ', service: 'GPS' },
    { ...all, pageNo: '0', service: 'GPS' },
  ])
})

test('tickets that do not load can be tried again, and support stays in reach', async ({
  page,
}) => {
  const { top, host, button, activities } = await openHelp(page)
  // The failure is set before the list is first opened, so no earlier tickets are there to show in
  // its place.
  await host.serve(TICKETS, { status: 500 })
  await button('View all tickets').click()
  await expect(top.getByText('Some error occurred!')).toBeVisible()
  await button('Contact us').click()
  await expect.poll(activities).toEqual([{ at: 'OPEN_CHAT_FLOW', ad: null }])
  await host.back() // from the chat
  await host.serve(TICKETS, null)
  await button('Retry').click()
  await expect(top.getByText('ID: 1921460')).toBeVisible()
  // After a failure and a retry, one step back still leads to the help page.
  await host.back()
  await expect(button('View all tickets')).toBeVisible()
})

test('what the owner has paid or sent shows at once, however often', async ({ page }) => {
  const { top, button, activities } = await openHelp(page, { helpStart: 'tickets' })
  // Two quick taps must open one payment. The activities are read after the payment screen has
  // appeared, since before that the list could still be empty.
  await button('Pay ₹499').dblclick()
  await expect(page.getByText('OPEN_PAYMENT_GATEWAY', { exact: true })).toBeVisible()
  const [payment, ...others] = await activities()
  expect(others).toEqual([])
  // The outer object is compared in full, whereas ad may hold further fields. The amount is in
  // hundredths: ₹499 becomes 49900.
  expect(payment).toEqual({
    at: 'OPEN_PAYMENT_GATEWAY',
    ad: expect.objectContaining({ orderId: '880041', amtInPaisa: 49900, entityId: [] }),
    vNum: 'HR55AK4821',
    vId: 1001,
    escId: 300000,
    tId: '1921460',
  })
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(top.getByText('Payment received')).toBeVisible()
  await expect(button('Payment received')).toHaveCount(0) // the ticket itself says so by now
  await expect(button('Pay ₹499')).toBeHidden()

  await top.getByText('Tag is blocked').click()
  await expect(top.getByRole('heading', { name: 'Tag is blocked' })).toBeVisible()
  // This upload starts from the open sheet, not from the list. Its success has to close the sheet
  // and show on the ticket behind it.
  await button('Upload documents').click()
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(top.getByText('Documents uploaded').first()).toBeVisible()
  await expect(top.getByRole('heading', { name: 'Ticket Status' })).toBeVisible() // its sheet has closed
})

test('what is done far down leaves the owner there, and is never asked again', async ({ page }) => {
  const { top, host, button } = await openHelp(page, { helpStart: 'tickets' })
  // The ticket paid below lies beyond the first ten, so the next page has to be fetched before it
  // can be scrolled to.
  await top.getByText('ID: 1921451').scrollIntoViewIfNeeded()
  const paid = top.getByText('ID: 1921448')
  await paid.scrollIntoViewIfNeeded()
  // The first ten tickets have a payment button of their own, so last() is needed to reach the one
  // far down.
  await button('Pay ₹499').last().click()
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(top.getByText('Payment received')).toBeVisible()
  await expect(button('Payment received')).toHaveCount(0) // the ticket itself says so by now
  await expect(paid).toBeInViewport()

  // Holds back the ticket loads until answer() is called. Both results are thus delivered while
  // fresh tickets are still outstanding, and the list must neither stay locked nor jump once they
  // arrive.
  const answer = await holdRequests(page, `**${TICKETS}*`)
  const result = { path: 'onActivityResult', at: null, ad: { resultStatus: 'true', data: null } }
  for (let i = 0; i < 2; i++)
    await host.send('COMMUNICATION_WITH_NATIVE_APP', 'communication', result)
  answer()
  await expect(button('Get OTP').last()).toBeEnabled() // the news have come
  await expect(paid).toBeInViewport()

  // The load after the OTP fails. Old cards would offer Get OTP a second time although it has been
  // done, so Retry has to replace them.
  await host.serve(TICKETS, { status: 500 })
  await button('Get OTP').last().click()
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(button('Retry')).toBeVisible()
  await expect(button('Get OTP')).toHaveCount(0)
})

test('a payment whose result is lost is looked up before the next, and one that arrived is the last', async ({
  page,
}) => {
  const { phone, top, host, button, activities } = await openHelp(page, { helpStart: 'tickets' })
  const pay = button('Pay ₹499').first()
  const paymentScreen = page.getByText('OPEN_PAYMENT_GATEWAY', { exact: true })
  await pay.click()
  await expect(paymentScreen).toBeVisible()
  await host.back() // no result comes
  // This success belongs to the upload. It must not be taken for the result of the lost payment,
  // which is why the next tap on Pay still brings the warning.
  await button('Upload documents').first().click()
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(top.getByText('Documents uploaded').first()).toBeVisible()

  // Counted just before the tap, so that exactly one more load shows the look-up. The activities
  // stay at two, the payment and the upload, because this tap opens nothing.
  const loads = (await host.requests(TICKETS)).length
  await page.waitForTimeout(1000) // so long its button takes no second tap
  await pay.click()
  await expect(phone.getByText('You may already have paid.')).toBeVisible()
  await expect.poll(async () => (await host.requests(TICKETS)).length).toBe(loads + 1)
  expect(await activities()).toHaveLength(2)

  await page.waitForTimeout(1000)
  await pay.click()
  await expect(paymentScreen).toBeVisible()
  // The id marks the old document. A body without it can only be the reloaded one, so the result
  // below is not sent to a page that is about to go.
  await phone.locator('body').evaluate(body => {
    body.id = 'ended'
    location.reload()
  })
  await expect(phone.locator('body:not(#ended)')).toBeAttached()
  await expect(pay).toBeVisible()
  // The result reaches a page that has not opened any payment since it loaded and carries no
  // activity name. The app must therefore have kept across the reload that a payment was under
  // way.
  await host.send('COMMUNICATION_WITH_NATIVE_APP', 'communication', {
    path: 'onActivityResult',
    ad: { resultStatus: 'true', data: '' },
  })
  await expect(phone.getByText('Payment received for your ticket')).toBeVisible()
  await expect(button('Payment received')).toBeDisabled() // the service still asks for it
})

test('a payment counts whose result comes after the owner was told to look', async ({ page }) => {
  const { phone, host, button, activities } = await openHelp(page, { helpStart: 'tickets' })
  const pay = button('Pay ₹499').first()
  await pay.click()
  await expect(page.getByText('OPEN_PAYMENT_GATEWAY', { exact: true })).toBeVisible()
  await host.back()
  await page.waitForTimeout(1000) // so long its button takes no second tap
  await pay.click()
  await expect(phone.getByText('You may already have paid.')).toBeVisible()
  // The warning has already been shown when the result arrives. It still has to count for the
  // first payment, and the single activity at the end shows that the second tap opened no other.
  await host.send('COMMUNICATION_WITH_NATIVE_APP', 'communication', {
    path: 'onActivityResult',
    ad: { resultStatus: 'true', data: '' },
  })
  await expect(button('Payment received')).toBeDisabled()
  expect(await activities()).toHaveLength(1)
})

test('the buttons of a ticket call, ask for an OTP or rest, and do not open it', async ({
  page,
}) => {
  const { top, host, button, activities, called } = await openHelp(page, {
    helpStart: 'tickets',
  })
  await button('Call installer').first().click()
  await button('Call us').first().click()
  await expect.poll(called).toEqual(['tel:9000077001', 'tel:9000012345'])
  // Another ticket's upload button comes first in the list and can be tapped; the second one is at
  // rest.
  await expect(button('Upload documents').nth(1)).toBeDisabled()
  await button('Get OTP').first().click()
  await expect
    .poll(activities)
    .toEqual([{ at: 'OPEN_FTAG_TAG_TO_TAG_TRANSFER_OTP_FLOW', escId: 300004 }])
  await host.back()
  await top.getByText('ID: 1921457').click()
  await button('90000 77001').click()
  await expect.poll(called).toContain('tel:9000077001')
  const events = (await host.events()).map(({ event_name, entity }) => [event_name, entity])
  // The three buttons are followed directly by the card that was tapped on purpose. A button that
  // also opened its ticket would have put a help_ticket_card in between.
  expect(events.slice(-5)).toEqual([
    ['call_installer', 'ticket_id:1921457'],
    ['call_us', 'ticket_id:1921454'],
    ['generate_otp', 'ticket_id:1921456'],
    ['help_ticket_card', 'ticket_id:1921457'],
    ['ticket_detail', 'ticket_id:1921457'],
  ])
})

test('the ticket that the host names opens once, and no other', async ({ page }) => {
  const { top, host } = await openHelp(page, { helpStart: 'ticket' })
  const sheet = top.getByRole('heading', { name: 'Engine lock does not work' })
  await expect(sheet).toBeVisible()
  // Back closes the sheet and leaves the list, where the named ticket must not open again.
  await host.back()
  await expect(top.getByText('ID: 1921460')).toBeVisible()

  // The new answer has to be in place before routeTo, which opens the screen that asks for it.
  await host.answer({ 'base.data.getHelpSectionData': { ticketId: '4821' } }) // part of a truck's number
  await host.routeTo('ticket_status_revamp')
  await expect(top.getByRole('heading', { name: 'Installer visit' })).toBeVisible() // the first one found

  await host.answer({ 'base.data.getHelpSectionData': { ticketId: '4821', vehicleID: 1001 } })
  await host.routeTo('ticket_status_revamp') // unreadable: the ticket of the settings opens
  await expect(top.getByRole('heading', { name: 'GPS shows no information' })).toBeVisible()
})

test('at his first visit the owner chooses a language, and gets it', async ({ page }) => {
  const { phone, top, host, button } = await openHelp(page, { languageChoice: 'open' })
  await button('View all tickets').click()
  // The locator must match a single heading, so the choice of language has taken the place of the
  // page, although the tap was meant for the tickets.
  await expect(top.getByRole('heading')).toHaveText('Select language')
  await expect(button('Select')).toBeDisabled()
  expect(await barriersIn(phone.locator('#app'))).toEqual([])
  // Marking a language already translates the chooser, before it is confirmed.
  await top.getByRole('radio').last().click()
  await expect(top.getByRole('heading')).toHaveText('மொழியை தேர்ந்தெடுங்கள்')
  await button('முன்னோக்கி நகர்த்தவும்').click()
  await expect(button('Language: Tamil')).toHaveText('Tam')
  const [change] = await host.messages('app.redirect.changeLocale')
  expect(change!.args.ad).toEqual({ localCode: 'ta', localName: 'Tamil' })
  // Earlier requests may carry another language, so the last one to each service is polled until
  // it asks for Tamil.
  for (const path of [TICKETS, '/palvex/pages/help_support_new_v1'])
    await expect.poll(async () => (await host.requests(path)).at(-1)!.headers.lang).toBe('ta')

  await button('Language: Tamil').click()
  await expect(top.getByRole('radio').last()).toBeChecked()
})

test('support is called until the host says that it chats; offline it cannot be reached', async ({
  page,
}) => {
  // The promise runs its callback at once, so tell is already the real resolve when it is called
  // below. The empty function merely gives the variable a value until then.
  let tell = (_: object) => {}
  const late = new Promise<object>(resolve => {
    tell = resolve
  })
  const { phone, top, host, button, activities, called } = await openHelp(page, {
    helpStart: 'tickets',
  })
  // The reply stays outstanding until tell is called. Meanwhile the button has to offer a call,
  // and vCB: true then turns it into the chat.
  await host.answer({ 'base.data.getAppServiceData': () => late })
  await host.routeTo('ticket_status_revamp')
  await button('Call 90000 12345').click()
  await expect.poll(called).toEqual(['tel:9000012345'])
  tell({ vCB: true })
  await button('Contact us').click()
  await expect.poll(activities).toEqual([{ at: 'OPEN_CHAT_FLOW', ad: null }])
  await host.back()

  await expect(button('Contact us')).toHaveText('Contact us')
  // The width is taken at the top of the list. Scrolling shrinks the button to 44 pixels, and the
  // poll allows for the time this takes.
  const wide = (await button('Contact us').boundingBox())!.width
  await top.getByText('ID: 1921454').scrollIntoViewIfNeeded()
  await expect.poll(async () => (await button('Contact us').boundingBox())!.width).toBe(44)
  expect(wide).toBeGreaterThan(100)

  await host.setPhone({ network: 'offline' })
  await expect(top.getByText(/Internet connection seems unstable/)).toBeVisible()
  await button('Contact us').click()
  await expect(phone.getByRole('alert')).toHaveText('Please check your internet connectivity')
  // Still the one chat from before: the tap made offline has opened nothing.
  await expect.poll(activities).toHaveLength(1)
})
