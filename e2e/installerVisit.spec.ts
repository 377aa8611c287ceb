/*
 * Checks the booking of an installer's visit, from the form through price and order to the payment
 * in the simulated host. openVisit prepares the host, opens the form and returns the locators and
 * steps that the tests share. The tests then disturb the path at chosen moments with held answers,
 * failing services, a reloaded page or another owner. What counts in the end is how many orders
 * and payments went out, which is read from the requests and messages that the host recorded. The
 * main rule is that an unchanged visit of the same owner at the same price is ordered once, while
 * its payment may be tried again.
 */
import { expect, type FrameLocator, type Page, test } from '@playwright/test'
import { openSimulator } from './support/openModule'

type Opened = Awaited<ReturnType<typeof openSimulator>>

const ORDER = '/escalations/create-order'
const PRICE = '/escalations/payment-flow-details'

test('a paid visit is ordered once, however its payment goes', async ({ page }) => {
  const { phone, host, fill, next } = await openVisit(page)
  await fill()
  // The delay keeps the services busy long enough for the second click of each double click to
  // fall into the wait.
  await host.serve('/escalations/', { delay: 500 })
  await next.dblclick()
  const pay = phone.getByRole('button', { name: 'Pay ₹499.0' })
  await pay.dblclick()
  await page.getByRole('button', { name: 'Finish without success' }).click()
  // The failed payment must give the button back; the next tap then pays for the order that
  // already exists.
  await expect(pay).toBeEnabled()
  await pay.click()
  await page.getByRole('button', { name: 'tell the success later' }).click()
  // The summary is closed before the success is told, so the confirmation has to appear without
  // it.
  await phone.getByRole('button', { name: 'Close' }).click()
  await expect(phone.getByText('Payment Summary')).toHaveCount(0)
  await expect(phone.getByRole('heading', { name: 'Payment received' })).toBeVisible()

  const orders = await host.requests(ORDER)
  expect(orders).toHaveLength(1)
  // The times depend on the day of the run, so they are taken out and only their distance is
  // compared: 9 AM to 12 PM is 3 * 3600 = 10,800 seconds.
  const { availableTime, availableToTime, ...order } = orders[0]!.body
  expect(availableToTime - availableTime).toBe(3 * 3600)
  expect(order).toMatchObject({
    availableLocation: 'Jaipur, Rajasthan',
    driverNumber: '9000010010',
    source: 'TORVIQUE',
    packageId: 41,
  })
  const payments = await host.messages('START_ACTIVITY_FOR_RESULT')
  // Both tries must carry the same kind of content. That they belong to one order follows from the
  // single order request above.
  expect(payments.map(({ args }) => args.ad)).toEqual(
    Array(2).fill({ entityId: [expect.any(String)], entityType: 'OMS_ORDER', amount: 499 }),
  )
  await host.back()
  await expect.poll(() => host.modulesLeft()).toBe(1)
  // The host is told of the ticket once, although the payment was started twice.
  expect(await host.messages('onTicketRaisedSuccessfully')).toHaveLength(1)
})

test('an order that is refused opens no payment, and a changed one is new', async ({ page }) => {
  const { phone, host, fill, next } = await openVisit(page, 'refused')
  await fill()
  await next.click()
  await phone.getByRole('button', { name: 'Pay ₹499.0' }).click()
  await expect(phone.getByText('No installer is free at that time')).toBeVisible()
  expect(await host.messages('START_ACTIVITY_FOR_RESULT')).toEqual([])

  await phone.getByRole('button', { name: 'Close' }).click()
  // The second try differs in its time, so it must send an order of its own. As the visit is free
  // now, the button says Submit and no payment follows.
  await host.turn({ installerVisit: 'free' })
  await phone.getByRole('button', { name: '3 PM - 6 PM' }).click()
  await next.click()
  await phone.getByRole('button', { name: 'Submit' }).dblclick()
  await expect(phone.getByRole('heading', { name: 'Complaint raised!' })).toBeVisible()
  // One refused order and one accepted; the double click on Submit adds none.
  expect(await host.requests(ORDER)).toHaveLength(2)
})

test('nobody pays for a visit that he changed while it was priced or ordered', async ({ page }) => {
  const { phone, host, fill, next, freeDays } = await openVisit(page)
  await fill()
  // The hold has to be in place before Next is tapped, or the price would be answered at once.
  const price = await hold(page, PRICE)
  await next.click()
  // Makes sure that the price is under way; a change made earlier would not test the race.
  await price.isAsked
  await freeDays.nth(1).click()
  price.answer()
  // The new day has dropped the chosen time, so the late price leads back to the form and not to a
  // summary.
  await expect(phone.getByText('Please select a time to continue')).toBeVisible()

  await phone.getByRole('button', { name: '9 AM - 12 PM' }).click()
  await next.click()
  const order = await hold(page, ORDER)
  const pay = phone.getByRole('button', { name: 'Pay ₹499.0' })
  await pay.click()
  await order.isAsked
  await phone.getByRole('button', { name: 'Close' }).click()
  // The order under way is for the morning, while the form now says afternoon. Its answer must
  // therefore open no payment.
  await phone.getByRole('button', { name: '3 PM - 6 PM' }).click()
  order.answer()
  await expect(next).toHaveText('Next') // no longer busy
  await next.click()
  await pay.click()
  await page.getByRole('button', { name: 'Finish without success' }).click()
  // The order for the old time and the one for the new. Only the second reached the payment, hence
  // one message below.
  expect(await host.requests(ORDER)).toHaveLength(2)
  expect(await host.messages('START_ACTIVITY_FOR_RESULT')).toHaveLength(1)
})

test('an order that was not paid waits for its visit and its price, also when the owner comes back', async ({
  page,
}) => {
  const { phone, host, fill, next } = await openVisit(page)
  // Orders the visit and breaks off its payment, then closes the summary, so that the form is
  // ready for the next change.
  const pay = async (price: string) => {
    await next.click()
    await phone.getByRole('button', { name: `Pay ₹${price}` }).click()
    await page.getByRole('button', { name: 'Finish without success' }).click()
    await phone.getByRole('button', { name: 'Close' }).click()
  }
  await fill()
  await pay('499.0')
  await phone.getByRole('button', { name: '3 PM - 6 PM' }).click()
  await pay('499.0')
  await host.back()
  const token = await page.evaluate(() => `token-${window.host.session}`)
  // The app will send the renewed token, which the simulated service doesn't know, so each request
  // gets the token of the session put back.
  await page.route('**/services/**', route =>
    route.continue({ headers: { ...route.request().headers(), token } }),
  )
  await host.answer({ 'base.data.getApiHeaderData': { token: 'renewed' } })
  await host.routeTo('gps_route')
  // Fills in the first visit again, from 9 AM. It must find its unpaid order even after the module
  // was left and the token changed, so the count stays at 2.
  await fill()
  await pay('499.0')
  expect(await host.requests(ORDER)).toHaveLength(2)

  const packageDTO = { id: 41, name: 'Installer visit', price: 999 }
  // The visit stays the same and only its price changes, from 499 to 999, which asks for a third
  // order.
  await host.serve(PRICE, { body: { success: true, data: { packageDTO } } })
  await pay('999.0')
  expect(await host.requests(ORDER)).toHaveLength(3)
  const payments = await host.messages('START_ACTIVITY_FOR_RESULT')
  const paid = payments.map(({ args }) => [args.ad.entityId[0], args.ad.amount])
  // The payments went, in turn, to the morning order, the afternoon order, the morning order again
  // and the order at the new price. The first and third must therefore agree in id and amount, and
  // the fourth must have an id other than the first.
  expect(paid[2]).toEqual(paid[0])
  expect(paid[3]).toEqual([expect.not.stringMatching(paid[0]![0]), 999])

  // Visit and price are the same as just before, so the fourth order can only come from the change
  // of owner.
  await signIn(host, 'other', '9000000002')
  await host.routeTo('gps_route')
  await fill()
  await pay('999.0')
  expect(await host.requests(ORDER)).toHaveLength(4) // another owner's
})

test('a payment that outlives its page is confirmed all the same', async ({ page }) => {
  const { phone, host, pay } = await openVisit(page)
  await pay()
  await expect(paymentScreen(page)).toBeVisible()
  await endPage(phone)
  // The page that started the payment is gone, so its successor must recognise the result without
  // any memory of its own.
  await host.send(...RESULT, true)
  await expect(phone.getByRole('heading', { name: 'Payment received' })).toBeVisible()
  await phone.getByRole('button', { name: 'Okay' }).click()
  await expect.poll(() => host.modulesLeft()).toBe(1)
  await host.routeTo('gps_route')
  await pay()
  await expect(paymentScreen(page)).toBeVisible()
  // Once paid, an order is used up: the same form filled in again leads to a second one.
  expect(await host.requests(ORDER)).toHaveLength(2) // the next visit is a new one
})

test('who has paid learns it in whichever module he opens next, and nobody else does', async ({
  page,
}) => {
  const { phone, host, pay, next } = await openVisit(page)
  await pay()
  await expect(paymentScreen(page)).toBeVisible()
  // Leaves without a result, so the module is closed while the payment is still undecided.
  await host.back()
  await host.back() // closes the summary
  await host.back()
  await expect.poll(() => host.modulesLeft()).toBe(1)
  await host.send(...RESULT, true)
  // Waits until the success is in the phone's preferences. They outlive the page, which is ended
  // next.
  await expect.poll(async () => (await host.phone()).preferences.payments).toContain('"paid"')
  await endPage(phone)

  const news = phone.getByText('Your installer visit is booked')
  const token = await page.evaluate(() => `token-${window.host.session}`)
  await signIn(host, 'other', '9000000002')
  await host.routeTo('gps_route')
  await expect(next).toBeVisible()
  // That a message stays away can't be waited for, so the test gives it time to appear before it
  // counts.
  await page.waitForTimeout(1500) // by then it would be told
  await expect(news).toHaveCount(0)
  // Back to the first owner, and into another module, as the news isn't bound to the one where the
  // visit was booked.
  await signIn(host, token, '9876543210')
  await host.routeTo('khata')
  await expect(news).toBeVisible()
})

test('who does not know whether he has paid looks at his ticket first', async ({ page }) => {
  const { phone, host, pay, payButton } = await openVisit(page)
  await pay()
  await expect(paymentScreen(page)).toBeVisible()
  await host.back() // no result comes
  // With the outcome unknown, this tap must show the warning and not open a second payment.
  await payButton.click()
  await expect(phone.getByRole('heading', { name: 'You may already have paid' })).toBeVisible()
  await endPage(phone)
  // The doubt also outlasts a reload: the form is filled in anew, and the warning comes again
  // before any payment.
  await pay()
  await phone.getByRole('button', { name: 'View ticket' }).click()
  await expect(page.getByText('VEHICLE_DETAILS_VIEW_TICKET', { exact: true })).toBeVisible()
  await host.back()
  // After the look at the ticket the payment may go on, with the order of the first try. That
  // makes two payment messages in all, but one order.
  await payButton.click()
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(phone.getByRole('heading', { name: 'Payment received' })).toBeVisible()
  expect(await host.requests(ORDER)).toHaveLength(1)
  expect(await host.messages('START_ACTIVITY_FOR_RESULT')).toHaveLength(2)
})

test('a payment counts on when the token runs out, and nobody says whose the next one is', async ({
  page,
}) => {
  const { phone, host, pay, payButton, next } = await openVisit(page)
  await pay()
  await expect(paymentScreen(page)).toBeVisible()
  const token = await page.evaluate(() => `token-${window.host.session}`)
  await page.route('**/services/**', route => {
    const headers = route.request().headers()
    // Refuses everything sent with the old token. A request with the renewed one goes on under the
    // session's token, which the simulated service knows.
    if (headers.token !== 'renewed') return route.fulfill({ status: 401 })
    return route.continue({ headers: { ...headers, token } })
  })
  // From here on the host gives no number, so the app can't learn from it whose payment this is.
  // The undecided payment must count all the same.
  await host.answer({ 'base.data.getApiHeaderData': { token: 'renewed' }, operatorInfo: null })
  await host.back() // no result comes
  await phone.getByRole('button', { name: 'Close' }).click()
  // The first try still carries the old token and fails; the second, below, gets its price.
  await next.click()
  await expect(phone.getByText('The price could not be loaded. Try again.')).toBeVisible()
  await next.click()
  await payButton.click()
  await expect(phone.getByRole('heading', { name: 'You may already have paid' })).toBeVisible()
  await phone.getByRole('button', { name: 'View ticket' }).click()
  await expect(page.getByText('VEHICLE_DETAILS_VIEW_TICKET', { exact: true })).toBeVisible()
  await host.back()
  await payButton.click()
  await expect(paymentScreen(page)).toBeVisible()
  await endPage(phone)
  await host.send(...RESULT, true)
  await expect(phone.getByRole('heading', { name: 'Payment received' })).toBeVisible()
  // Through the new token, the missing owner and the reload, the first order stayed in use.
  expect(await host.requests(ORDER)).toHaveLength(1)
})

test('an order that was paid on its ticket is not paid for again', async ({ page }) => {
  const { phone, host, pay } = await openVisit(page)
  const order = { orderId: 880041, ticketId: 1921460 }
  // Fixes the order and its ticket, so that the payment made on the ticket below can be matched
  // with this order.
  await host.serve(ORDER, { body: { success: true, data: order } })
  await pay()
  await page.getByRole('button', { name: 'Finish without success' }).click()
  await host.turn({ helpStart: 'tickets' })
  await host.routeTo('ticket_status_revamp')
  // The name matches as a part, and more than one ticket may offer to pay, hence the first.
  await phone.getByRole('button', { name: 'Pay ₹499' }).first().click()
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(phone.getByText('Payment received for your ticket')).toBeVisible()
  await host.routeTo('gps_route')
  await pay()
  await expect(phone.getByRole('heading', { name: 'Payment received' })).toBeVisible()
  // The one message comes from the broken-off payment in the form. The second visit to the form
  // must confirm at once and start no other.
  expect(await host.messages('START_ACTIVITY_FOR_RESULT')).toHaveLength(1)
})

/**
 * The const assertion keeps this a tuple, which can be spread in front of the result. Tests
 * further up may use it, as their bodies run after the whole module has been evaluated.
 */
const RESULT = ['COMMUNICATION_WITH_FLUTTER', 'ON_ACTIVITY_RESULT'] as const

/** As Android does while another app is open. The host then loads it again, with the open module. */
async function endPage(phone: FrameLocator) {
  await phone.locator('body').evaluate(body => {
    // Marks the old document. The reloaded one lacks the mark, so the wait below can't be
    // satisfied by the page that is about to go.
    body.id = 'ended'
    location.reload()
  })
  await expect(phone.locator('body:not(#ended)')).toBeAttached()
}

/**
 * Looked for in the outer page, as the host shows this screen outside the phone's frame.
 */
const paymentScreen = (page: Page) => page.getByText('OPEN_PAYMENT_GATEWAY', { exact: true })

const signIn = (host: Opened['host'], token: string, number: string) =>
  host.answer({ 'base.data.getApiHeaderData': { token }, operatorInfo: { number } })

test('who may have booked reads that, and nothing is paid', async ({ page }) => {
  const { phone, host, fill, next } = await openVisit(page)
  await fill()
  await next.click()
  // Set after the price has come, so that the order alone fails. A 502 doesn't tell whether the
  // order was made, so the app may neither promise a visit nor ask for money.
  await host.serve(ORDER, { status: 502 })
  await phone.getByRole('button', { name: 'Pay ₹499.0' }).click()
  await expect(phone.getByText('The visit may already be booked.')).toBeVisible()
  expect(await host.messages('START_ACTIVITY_FOR_RESULT')).toEqual([])
})

test('a free visit that is booked late is confirmed all the same', async ({ page }) => {
  // Must come before the page loads, so that the app's time limits run on this clock.
  await page.clock.install()
  const { phone, host, fill, next } = await openVisit(page, 'free')
  await fill()
  await next.click()
  const order = await hold(page, ORDER)
  await phone.getByRole('button', { name: 'Submit' }).click()
  await order.isAsked
  // Goes beyond the time the app waits for an answer, without a real wait. The request itself is
  // still held and can be answered afterwards.
  await page.clock.fastForward(31_000)
  await expect(phone.getByText('The visit may already be booked.')).toBeVisible()
  order.answer()
  await expect(phone.getByRole('heading', { name: 'Complaint raised!' })).toBeVisible()
  expect(await host.requests(ORDER)).toHaveLength(1)
})

/** The service's next answer waits. */
async function hold(page: Page, path: string) {
  let answer = () => {}
  const released = new Promise<void>(resolve => {
    // A promise runs its executor at once, so the real resolver is in place before the function
    // returns.
    answer = resolve
  })
  await page.route(
    url => url.pathname.endsWith(path),
    async route => {
      await released
      await route.continue()
    },
    { times: 1 },
  )
  return { isAsked: page.waitForRequest(RegExp(path)), answer: () => answer() }
}

const days = '/rest/zintaro/escalations/get-day-slots'

test('nobody is asked for a day where none is left', async ({ page }) => {
  const { phone, host, next } = await openVisit(page)
  await host.serve(days, { body: { success: true, data: [] } })
  // Opens the form again, as the first one had already loaded its days.
  await host.routeTo('gps_route')
  await expect(phone.getByText('No day is left for a visit')).toBeVisible()
  await next.click()
  // The question itself turns to the error style, as there is no day that a request to select one
  // could mean.
  await expect(phone.getByText('When is your vehicle available?')).toHaveClass('text-wrong')
  await expect(phone.getByText('Please select a date to continue')).toHaveCount(0)
})

test('the form names what is missing, and what could not be loaded', async ({ page }) => {
  const { phone, host, next, fill, freeDays } = await openVisit(page, 'paid', days)
  await expect(phone.getByText('The days could not be loaded')).toBeVisible()
  // Null takes the failure back, so the simulator gives its usual days again.
  await host.serve(days, null)
  await phone.getByRole('button', { name: 'Retry' }).click()
  await expect(phone.getByRole('button', { name: 'Vehicle not available' })).toBeVisible()
  await next.click()
  await expect(phone.getByText('Please select a date to continue')).toBeVisible()
  await freeDays.first().click()
  await next.click()
  await expect(phone.getByText('Please select a time to continue')).toBeVisible()
  const resize = (height: string) =>
    page.locator('.screen').evaluate((screen, height) => {
      screen.style.height = height
    }, height)
  // On so low a screen the state field lies out of sight, so its message can be in view only if
  // the form scrolls to it.
  await resize('420px')
  await phone.getByRole('button', { name: '9 AM - 12 PM' }).click()
  await next.click()
  await expect(phone.getByText('Please select a state to continue')).toBeInViewport({ ratio: 1 })
  await resize('640px')
  await fill()
  // Five digits are too few for a phone number, so the field counts as missing.
  await phone.getByLabel('Driver’s phone number').fill('98765')
  await next.click()
  await expect(phone.getByText('Please enter phone number to continue')).toBeInViewport()
  await phone.getByLabel('Driver’s phone number').fill('9876543210')

  await host.serve(PRICE, { status: 500 })
  await next.click()
  await expect(phone.getByText('The price could not be loaded. Try again.')).toBeVisible()
  // A package without a price is an answer, not a failure, and so has a message of its own.
  const packageDTO = { id: 41, name: 'Installer visit', price: null }
  await host.serve(PRICE, { body: { success: true, data: { packageDTO } } })
  await next.click()
  await expect(phone.getByText('packages for the issue type does not exist')).toBeVisible()

  await phone.getByRole('button', { name: 'Vehicle not available' }).click()
  await expect(phone.getByText('Can’t raise a complaint currently')).toBeVisible()
  await phone.getByRole('button', { name: 'Close' }).click()
  await expect(phone.getByText('Vehicle Location')).toHaveCount(0)
})

test('the latest day counts, and a listed area is taken over', async ({ page }) => {
  const { phone, host, fill, freeDays } = await openVisit(page)
  const slots = '/rest/zintaro/escalations/get-time-slots'
  const slot = { s: 6, e: 7, b: true }
  await host.serve(slots, { body: { success: true, data: [slot] }, delay: 5000 })
  await freeDays.nth(0).click()
  // The first day's request must be out before the second day is tapped, or there would be nothing
  // to drop.
  await expect.poll(async () => (await host.requests(slots)).length).toBe(1)
  await host.serve(slots, null)
  // The listener has to be there before the tap, since the tap itself breaks off the old request.
  const isDropped = page.waitForEvent('requestfailed', request => request.url().includes(slots))
  await freeDays.nth(1).click()
  await isDropped
  await expect(phone.getByRole('button', { name: '9 AM - 12 PM' })).toBeVisible()
  // This slot exists only in the answer for the first day, so it would betray that the late answer
  // had been used.
  await expect(phone.getByRole('button', { name: '6 AM - 7 AM' })).toHaveCount(0)

  await fill()
  await phone.getByRole('button', { name: 'Select which area' }).click()
  // Typed in small letters and cut short, the text must still find the area.
  await phone.getByLabel('Search address').fill('bus stand, jai')
  await phone.getByRole('button', { name: 'Bus Stand, Jaipur' }).click()
  await expect(phone.getByRole('button', { name: /^Bus Stand, Jaipur/ })).toBeVisible()
})

async function openVisit(
  page: Page,
  installerVisit: 'paid' | 'free' | 'refused' = 'paid',
  broken?: string,
) {
  const { phone, host } = await openSimulator(page)
  await host.turn({ trackingStart: 'INSTALLER_VISIT', installerVisit })
  // A broken service has to fail from the first load on, so it is set before the form opens.
  if (broken) await host.serve(broken, { status: 500 })
  await host.routeTo('gps_route')
  // Within this function the name stands for the buttons of the days and hides the path of the
  // same name above.
  const days = phone.getByRole('group', { name: 'Day' }).getByRole('button')
  const freeDays = days.filter({ hasNotText: 'Unavailable' })
  const next = phone.getByRole('button', { name: 'Next' })
  const payButton = phone.getByRole('button', { name: 'Pay ₹499.0' })
  async function fill() {
    const time = phone.getByRole('button', { name: '9 AM - 12 PM' })
    // Picks a day only if no times are shown yet, so a day that the test chose before stays
    // chosen. isVisible answers at once and doesn't wait.
    if (!(await time.isVisible())) await freeDays.first().click()
    await time.click()
    await phone.getByRole('button', { name: 'Select which state' }).click()
    await phone.getByRole('button', { name: 'Rajasthan' }).click()
    await phone.getByRole('button', { name: 'Select which city' }).click()
    await phone.getByRole('button', { name: 'Jaipur' }).click()
    await phone.getByRole('button', { name: 'Contacts' }).click()
    await page.getByRole('button', { name: 'Ramesh Yadav' }).click()
    // The number comes back from the host's contacts after the tap, so the form is complete only
    // once it has arrived.
    await expect(phone.getByLabel('Driver’s phone number')).toHaveValue('9000010010')
  }
  async function pay() {
    await fill()
    await next.click()
    await payButton.click()
  }
  return { phone, host, next, freeDays, payButton, fill, pay }
}
