/*
 * Checks buying trucks: lists that load page by page, filters, hearts, gallery and calls, with a
 * service that is slow, refuses or loses answers. A heart shows its new state at once and is
 * corrected when the service says otherwise, so many tests hold or spoil the requests that save a
 * truck and look at the screen before and after. holdRequests returns the function that lets such
 * requests go. Locators search afresh at each use, so a heart taken from firstCard means the first
 * card of the list now on the screen, also after a change of tab.
 */
import { expect, type FrameLocator, type Page, test } from '@playwright/test'
import { holdRequests } from './support/holdRequests'
import { openMarketplace } from './support/openMarketplace'

const LISTINGS = '/rest/haulvek/buy-sell/order/listing'
const WISHLIST = '/rest/haulvek/buy-sell/order/wishlist'
const VIEWS = '/rest/haulvek/buy-sell/vehicle/v1/increase-view'

const cards = (phone: FrameLocator) => phone.getByRole('article')
const firstCard = (phone: FrameLocator) => cards(phone).first()
const scrollToEnd = (phone: FrameLocator) =>
  phone.getByRole('main').evaluate(main => main.scrollTo(0, main.scrollHeight))

test('trucks load on as the buyer scrolls, also after a page that did not come', async ({
  page,
}) => {
  const { phone, host } = await openMarketplace(page)
  await expect(firstCard(phone)).toBeVisible()
  await expect(cards(phone).nth(1)).toBeAttached() // below the screen, and drawn by then
  await host.serve(LISTINGS, { status: 503 })
  await scrollToEnd(phone)
  const retry = phone.getByRole('button', { name: 'फिर से कोशिश करें' })
  await expect(retry).toBeVisible()
  await expect(cards(phone).last()).toBeVisible()
  await host.serve(LISTINGS, null)
  await retry.click()
  await expect(retry).toBeHidden()

  // The first page is asked for without an offset and the next with '1'. The failed request and
  // its retry repeat an offset, so duplicates are taken out before the first two are compared.
  const offsets = (await host.requests(LISTINGS)).map(
    ({ query }) => query['format_response-batch-offset'],
  )
  expect([...new Set(offsets)].slice(0, 2)).toEqual([undefined, '1'])
})

test('a first page that does not come is no empty list, and the choice stays', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  const tipper = phone.getByRole('button', { name: 'टिपर' })
  await expect(firstCard(phone)).toBeVisible()
  await host.serve(LISTINGS, { status: 500 })
  await scrollToQuickFilter(phone)
  await tipper.click()
  const retry = phone.getByRole('button', { name: 'फिर से कोशिश करें' })
  await expect(retry).toBeVisible()
  await host.serve(LISTINGS, null)
  await retry.click()
  await expect(firstCard(phone)).toBeVisible()
  expect((await host.requests(LISTINGS)).at(-1)!.query).toMatchObject({
    'filter-body_types': 'TIPPER',
  })
  // The retry asks for the trucks again, but not for the specification, which had already arrived.
  expect(await host.requests('/rest/haulvek/buy-sell/vehicle/specification')).toHaveLength(1)

  // Only an answer that can't be read gives the choice up, and asks once more.
  await host.serve(LISTINGS, { body: { count: 'many' } })
  await scrollToQuickFilter(phone)
  await phone.getByRole('button', { name: 'ट्रेलर' }).click()
  await expect(phone.getByText('Some error occurred.')).toBeVisible()
  await expect(retry).toBeVisible()
  // Both requests got the unreadable count. The first still carries the two choices, the second
  // none; it fails as well, so the button to try again is there.
  const last = (await host.requests(LISTINGS)).slice(-2).map(({ query }) => query)
  expect(last.map(query => query['filter-body_types'])).toEqual(['TIPPER,TRAILER', undefined])
})

/** The first strip of quick filters follows the fourth card. */
async function scrollToQuickFilter(phone: FrameLocator) {
  // A fixed distance, not the end of the list, where further pages would load and add to the
  // requests that the test looks at.
  await phone.getByRole('main').evaluate(main => main.scrollTo(0, 1500))
  await expect(phone.getByRole('heading', { name: 'ट्रक की बॉडी चुनें' })).toBeVisible()
}

test('a tap on heart, papers or call does only that', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  const card = firstCard(phone)
  const sheet = phone.getByRole('dialog')
  await card.getByRole('button', { name: 'सेव' }).click()
  await expect(phone.getByRole('alert')).toHaveText('Added to saved')
  await card.getByRole('button', { name: 'कॉल करें' }).click()
  await card.getByRole('button', { name: 'WhatsApp' }).click()
  await expect.poll(async () => (await host.phone()).opened).toHaveLength(2)
  const [call, chat] = (await host.phone()).opened
  expect(call).toMatch(/^tel:\d{10}$/)
  // The ten digits get the country code 91 in front, and the text is percent-encoded UTF-8, in
  // which a Devanagari letter takes three bytes.
  expect(chat).toMatch(/^whatsapp:\/\/send\?phone=91\d{10}&text=%E0%A4%A8/)
  // Both buttons have opened something outside the app, and no dialog has come up: the taps did
  // not also count as taps on the card.
  await expect(sheet).toHaveCount(0)

  await card.getByRole('button', { name: /कागज़/ }).click()
  await expect(sheet.getByText('Permit')).toBeVisible()
  await sheet.getByRole('button', { name: 'ठीक है' }).click()
  await expect(sheet).toHaveCount(0)
  await host.serve('/rest/haulvek/buy-sell/document', { body: {} })
  await card.getByRole('button', { name: /कागज़/ }).click()
  await expect(sheet.getByRole('listitem').last()).toHaveText('Permit-----') // nobody knows
  await sheet.getByRole('button', { name: 'ठीक है' }).click()
  await expect(sheet).toHaveCount(0)

  await host.setPhone({ whatsApp: 'missing' })
  await card.getByRole('button', { name: 'WhatsApp' }).click()
  await expect(phone.getByRole('alert')).toContainText('कृपया विक्रेता को कॉल करें')

  // Reports may come late and among others, so the poll asks that these four be contained, in
  // whatever order.
  await expect
    .poll(async () => (await host.requests(VIEWS)).map(({ body }) => body.event_type))
    .toEqual(expect.arrayContaining(['call_btn', 'whatsapp_btn', 'paper_btn', 'card_view']))
})

test('what the service refuses to save is taken back with a word', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  const heart = firstCard(phone).getByRole('button', { name: 'सेव' })
  // Clicks and then reads the button inside the page one frame later. With the answer delayed,
  // this is the state shown before the service has spoken.
  const tap = () =>
    heart.evaluate(async button => {
      ;(button as HTMLElement).click()
      await new Promise(requestAnimationFrame)
      return button.ariaPressed
    })
  await host.serve(`${WISHLIST}/create`, { status: 500, delay: 300 })
  expect(await tap()).toBe('true')
  await expect(phone.getByRole('alert')).toHaveText('ट्रक सेव नहीं हो सका')
  await expect(heart).toHaveAttribute('aria-pressed', 'false')

  await host.serve(`${WISHLIST}/create`, { status: 500, delay: 2000 })
  // Saved and taken off again within the 2000 ms that the first answer takes. Both are refused;
  // the word shown is the one for the last tap, and the heart ends empty.
  await tap()
  await tap() // before the first has its answer
  await expect(phone.getByRole('alert')).toHaveText('ट्रक सेव किए गए ट्रकों से नहीं हटा')
  await expect(heart).toHaveAttribute('aria-pressed', 'false')

  // The last tap counts, whatever became of the first.
  const sent = (await host.requests(`${WISHLIST}/create`)).length
  await tap()
  // The first request must have reached the service before the answer is changed, so that it is
  // refused while later ones are accepted. The three taps go on, off and on.
  await expect.poll(() => host.requests(`${WISHLIST}/create`)).toHaveLength(sent + 1)
  await host.serve(`${WISHLIST}/create`, null)
  await tap()
  await tap()
  await expect(phone.getByRole('alert')).toHaveText('Added to saved')
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
})

test('the gallery shows photos and video, large', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  await host.serve(LISTINGS, { body: await pageWithVideo(page, phone) })
  // The list on the screen came before this answer was set, so the module is opened again to load
  // it.
  await host.routeTo('buynsell')
  await phone
    .getByRole('button', { name: /^Photos:/ })
    .first()
    .click({ position: { x: 20, y: 240 } })
  const sheet = phone.getByRole('dialog')
  const video = sheet.locator('video')
  await expect
    .poll(() => video.evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(1.5) // the app hears of each quarter of a second
  await sheet.getByRole('button', { name: 'Next' }).click()
  await expect(sheet.getByRole('group', { name: '2 of 2' })).toBeVisible()
  await expect.poll(() => video.evaluate((video: HTMLVideoElement) => video.paused)).toBe(true)
  await sheet.getByRole('button', { name: 'Save' }).click()
  await phone.getByRole('button', { name: 'Close' }).click()
  // The gallery and the card share one state: saved in the gallery, the truck has its heart set on
  // the card as well.
  await expect(firstCard(phone).getByRole('button', { name: 'सेव' })).toHaveAttribute(
    'aria-pressed',
    'true',
  )
  const stops = () =>
    host.events().then(all => all.filter(({ event_name }) => event_name === 'stop_video'))
  await expect.poll(stops).toHaveLength(2) // for the photo, and with the gallery
  // The video had passed 1.5 seconds before it was stopped, so at least one whole second has to be
  // reported, both times.
  for (const { miscellaneous } of await stops()) expect(miscellaneous).toMatch(/::watch_time:[1-9]/)
  const events = (await host.events()).map(({ event_name, event_category }) => [
    event_name,
    event_category,
  ])
  expect(events).toEqual(
    expect.arrayContaining([
      ['video_cta', 'vehicle_card'],
      ['video_pop_up', 'video_pop_up'],
      ['stop_video', 'vehicle_card'],
      ['view_image_btn', 'vehicle_card'],
      ['add_wishlist', 'image_pop_up'],
      ['cross_btn', 'video_pop_up'],
    ]),
  )
})

/** One truck, with a video before its photo. */
async function pageWithVideo(page: Page, phone: FrameLocator) {
  await expect(firstCard(phone)).toBeVisible()
  // Fetched inside the page with the session's token, so the body has the service's own form and
  // just the photo and video are replaced. The truck is changed in place within the answer, which
  // then is ready to be served.
  const answer = await page.evaluate(async path => {
    const { session } = window.host
    const response = await fetch(
      `/services/${session}${path}?filter-cities=Delhi - NCR&format_response-batch-count=1`,
      { headers: { token: `token-${session}` } },
    )
    return response.json()
  }, LISTINGS)
  const [truck] = answer.data
  const photo = '/static-content/truck.svg'
  truck.vehicle_image_url_map = { front: photo }
  truck.videos = [{ stream_url: '/static-content/truck.mp4', thumbnail: photo }]
  return answer
}

test('saved trucks leave their list at once, and no truck is skipped', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  await expect(firstCard(phone)).toBeVisible()
  // Eleven saved trucks: two pages.
  await page.evaluate(async path => {
    const { session } = window.host
    // 5010 to 5018 are nine trucks, added to the two that are saved from the start.
    for (let id = 5010; id < 5019; id++)
      await fetch(`/services/${session}${path}/create?order_id=${id}&is_delete=false`, {
        method: 'POST',
        headers: { token: `token-${session}` },
      })
  }, WISHLIST)
  await phone.getByRole('button', { name: 'सेव्ड' }).click()
  await expect(phone.getByText('11 ट्रक')).toBeVisible()
  await firstCard(phone).getByRole('button', { name: 'सेव' }).dblclick() // takes away only one
  await expect(phone.getByText('10 ट्रक')).toBeVisible()
  // The first page brought ten of the eleven. With one gone, the service has ten left, all on its
  // first page, so simply asking for the second would miss the eleventh truck. It has to appear
  // all the same.
  await scrollToEnd(phone)
  // Counts elements with a height of their own beside the cards, so that trucks out of sight,
  // which may not be drawn as cards, are counted too.
  const shown = phone.getByRole('main').locator('article, [style*="height"]')
  await expect(shown).toHaveCount(10)

  await host.serve(`${WISHLIST}/create`, { status: 500 })
  await cards(phone).last().getByRole('button', { name: 'सेव' }).click()
  await expect(phone.getByRole('alert')).toHaveText('ट्रक सेव किए गए ट्रकों से नहीं हटा')
  await expect(phone.getByText('10 ट्रक')).toBeVisible()
  await expect(shown).toHaveCount(10)

  // Taken off among its photos, and saved again there.
  await host.serve(`${WISHLIST}/create`, null)
  await cards(phone)
    .last()
    .getByRole('button', { name: /^Photos:/ })
    .click({ position: { x: 20, y: 240 } })
  await phone.getByRole('button', { name: 'Remove from saved' }).click()
  await expect(phone.getByText('9 ट्रक')).toBeVisible()
  await phone.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(phone.getByText('10 ट्रक')).toBeVisible()
})

test('a truck is among the saved ones also when the service takes its time', async ({ page }) => {
  const { phone } = await openMarketplace(page)
  const heart = firstCard(phone).getByRole('button', { name: 'सेव' })
  await expect(heart).toHaveAttribute('aria-pressed', 'false')
  // Held so that the saved list is loaded while the service doesn't know of the new truck yet: it
  // lists 2, and the third has to join once the save is done.
  const save = await holdRequests(page, `**${WISHLIST}/create*`)
  await heart.click()
  await phone.getByRole('button', { name: 'सेव्ड' }).click()
  await expect(phone.getByText('2 ट्रक')).toBeVisible()
  save()
  await expect(phone.getByText('3 ट्रक')).toBeVisible()
  await expect(cards(phone)).toHaveCount(3)
})

test('what was saved without an answer is shown as saved where the service lists it', async ({
  page,
}) => {
  const { phone, host } = await openMarketplace(page)
  const heart = firstCard(phone).getByRole('button', { name: 'सेव' })
  const isSaved = (isSaved: boolean) =>
    expect(heart).toHaveAttribute('aria-pressed', String(isSaved))
  const maybeSaved = phone.getByText("ट्रक शायद सेव हो गया है। कृपया 'सेव्ड' में देख लें।")
  const tab = (name: string) => phone.getByRole('navigation').getByRole('button', { name }).click()
  let arrives = false
  await page.route(`**${WISHLIST}/create*`, async route => {
    // With arrives set, the request reaches the service and just its answer is lost; otherwise
    // neither gets through. The app sees the same broken connection both times, so the list is
    // what tells it the truth.
    if (arrives) await route.fetch()
    await route.abort('connectionreset')
  })
  await isSaved(false)
  await heart.click()
  await expect(maybeSaved).toBeVisible()
  await isSaved(true)
  await tab('सेव्ड')
  await expect(cards(phone)).toHaveCount(2)
  await tab('खरीदें')
  await isSaved(false) // the list has told

  arrives = true
  await heart.click()
  await expect(maybeSaved).toBeVisible()
  await tab('सेव्ड')
  await expect(cards(phone)).toHaveCount(3)
  await isSaved(true)

  // And the other way round.
  arrives = false
  // The heart is now that of the first card in the saved list, which is the truck just saved. This
  // request is lost on its way, so the service still lists three and the truck has to stay.
  await heart.click()
  await expect(phone.getByText('ट्रक शायद हट गया है')).toBeVisible()
  await expect(cards(phone)).toHaveCount(3)
  await isSaved(true)
  arrives = true
  await heart.click()
  await expect(cards(phone)).toHaveCount(2)
  await tab('खरीदें')
  await isSaved(false)
  expect(await host.crashReports()).toEqual([])
})

test('the last tap on a heart counts, however slow the service is', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  const heart = firstCard(phone).getByRole('button', { name: 'सेव' })
  const saves = async () =>
    (await host.requests(`${WISHLIST}/create`)).map(({ query }) => query.is_delete)
  await expect(heart).toHaveAttribute('aria-pressed', 'false')
  const release = await holdRequests(page, `**${WISHLIST}/create*`)
  await page.clock.install()
  await heart.click()
  // 31 seconds are more than the app waits for an answer, so it speaks of a doubt while the
  // request is still held.
  await page.clock.runFor(31_000)
  await expect(phone.getByText('ट्रक शायद सेव हो गया है')).toBeVisible()
  await heart.click()
  await expect(heart).toHaveAttribute('aria-pressed', 'false')
  release()
  // These are the values of is_delete in the order in which the service got them: the save first,
  // then the removal. The other way round, the truck would end up saved against the last tap.
  await expect.poll(saves).toEqual(['false', 'true'])
  await expect(heart).toHaveAttribute('aria-pressed', 'false')

  // Taken off slowly, a truck is back until that is done.
  await phone.getByRole('navigation').getByRole('button', { name: 'सेव्ड' }).click()
  await expect(phone.getByText('2 ट्रक')).toBeVisible()
  // The card goes at once, comes back when the app gives up waiting, and after answer() its fate
  // depends on the service. With two trucks the count goes 2, 1, 2, and then 1 if the removal is
  // accepted.
  const takeOffSlowly = async () => {
    const answer = await holdRequests(page, `**${WISHLIST}/create*`)
    const before = await cards(phone).count()
    await heart.click()
    await expect(cards(phone)).toHaveCount(before - 1)
    await page.clock.runFor(31_000)
    await expect(cards(phone)).toHaveCount(before)
    answer()
  }
  await takeOffSlowly()
  await expect(phone.getByText('1 ट्रक')).toBeVisible()
  await expect(cards(phone)).toHaveCount(1)
  // This time the service refuses, so the truck that came back during the wait stays, and the
  // service's own message is shown.
  await host.serve(`${WISHLIST}/create`, { status: 400, body: { message: 'Not now' } })
  await takeOffSlowly()
  await expect(phone.getByText('Not now')).toBeVisible()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
})

test('a truck that is taken off stays away, whatever the owner looks at meanwhile', async ({
  page,
}) => {
  const { phone, host } = await openMarketplace(page)
  const tab = (name: string) => phone.getByRole('navigation').getByRole('button', { name }).click()
  const takeOff = () => firstCard(phone).getByRole('button', { name: 'सेव' }).click()
  await expect(firstCard(phone)).toBeVisible()
  await tab('सेव्ड')
  await expect(phone.getByText('2 ट्रक')).toBeVisible()
  const release = await holdRequests(page, `**${WISHLIST}/create*`)
  await takeOff()
  await expect(phone.getByText('1 ट्रक')).toBeVisible()
  await takeOff()
  const empty = phone.getByText('कोई ट्रक सेव्ड नहीं है')
  await expect(empty).toBeVisible()
  await tab('खरीदें')
  // One more request than this shows that the tab has loaded its list anew. The service still
  // lists both trucks, as the removals are held, and yet the screen must stay empty.
  const listed = (await host.requests(`${WISHLIST}/user`)).length
  await tab('सेव्ड')
  await expect.poll(() => host.requests(`${WISHLIST}/user`)).toHaveLength(listed + 1)
  await expect(empty).toBeVisible()
  // Held requests go on to the service at the release, so the refusal has to be set before it.
  await host.serve(`${WISHLIST}/create`, { status: 500 })
  release()
  await expect(cards(phone)).toHaveCount(2) // refused, they are back
  await expect(phone.getByText('2 ट्रक')).toBeVisible()

  await host.serve(`${WISHLIST}/create`, null)
  await takeOff()
  await expect(phone.getByText('Removed from saved')).toBeVisible()
  await expect(phone.getByText('1 ट्रक')).toBeVisible()
  await expect(cards(phone)).toHaveCount(1)
})

test('trucks that can not be shown end their list, and are not counted above an empty one', async ({
  page,
}) => {
  const { phone, host } = await openMarketplace(page)
  const tab = (name: string) => phone.getByRole('navigation').getByRole('button', { name }).click()
  const answer = await pageWithVideo(page, phone)
  const [truck] = answer.data
  // With nothing but an id, these two trucks can't be shown.
  const gaps = [{ order_id: '1' }, { order_id: '2' }]
  const full = Array.from({ length: 10 }, (_, i) => ({ ...truck, order_id: `of page 1: ${i}` }))
  await page.route(`**${WISHLIST}/user*`, route => {
    const isFirst = route.request().url().endsWith('batch-offset=0')
    // The count says 12 but ten trucks can be shown, so a list that went on loading until it had
    // 12 would never end. The second page has to close it, without a sign of progress or a button
    // to try again.
    return route.fulfill({ json: { ...answer, count: 12, data: isFirst ? full : gaps } })
  })
  await tab('सेव्ड')
  await expect(phone.getByText('12 ट्रक')).toBeVisible()
  // The wait begins before the scroll that sets off the request, or a quick answer would be
  // missed.
  const second = page.waitForResponse(/wishlist\/user.*batch-offset=1$/)
  await scrollToEnd(phone)
  await second
  await scrollToEnd(phone)
  await expect(phone.getByRole('status')).toHaveCount(0)
  await expect(phone.getByRole('button', { name: 'फिर से कोशिश करें' })).toHaveCount(0)

  await tab('खरीदें')
  // A route of the page answers before a request can reach the host, so it has to go before serve
  // can take effect for the same path.
  await page.unroute(`**${WISHLIST}/user*`)
  await host.serve(`${WISHLIST}/user`, { body: { ...answer, count: 1, data: [gaps[0]] } })
  await tab('सेव्ड')
  await expect(phone.getByText('कोई ट्रक सेव्ड नहीं है')).toBeVisible()
  await expect(phone.getByText('1 ट्रक')).toHaveCount(0)

  await tab('खरीदें')
  await host.serve(LISTINGS, { body: { ...answer, count: 1, data: [gaps[0]] } })
  await phone.getByRole('button', { name: 'बॉडी' }).click()
  await phone.getByRole('button', { name: 'टिपर' }).first().click()
  await expect(phone.getByText('ट्रक उपलब्ध नहीं है', { exact: true })).toBeVisible()
  // The button of the filter must agree with the empty list: it offers 0 trucks, though the
  // service has counted 1.
  await phone.getByRole('button', { name: 'फ़िल्टर', exact: true }).click()
  await expect(phone.getByRole('button', { name: '0 ट्रक दिखाएँ' })).toBeVisible()
})

test('a tap that waits for an earlier one belongs to the owner who made it', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  const heart = firstCard(phone).getByRole('button', { name: 'सेव' })
  await expect(heart).toHaveAttribute('aria-pressed', 'false')
  // With the first save held, the second tap has to wait behind it, and is still waiting when the
  // owner changes.
  const release = await holdRequests(page, `**${WISHLIST}/create*`)
  await heart.click()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')
  await heart.click()
  await expect(heart).toHaveAttribute('aria-pressed', 'false')
  // Read before the owner changes, to be compared with the headers of both requests at the end.
  const token = await page.evaluate(() => `token-${window.host.session}`)
  await host.answer({
    operatorInfo: { number: '9000000002', name: 'Meena' },
    getApiHeaderData: { token: 'of another owner' },
  })
  await host.routeTo('buynsell')
  await expect(phone.getByRole('button', { name: 'फिर से कोशिश करें' })).toBeVisible()
  // The waiting tap is sent now, when the host already gives out another token. It has to carry
  // the earlier one, or it would change the saved trucks of the wrong owner.
  release()
  await expect.poll(() => host.requests(`${WISHLIST}/create`)).toHaveLength(2)
  for (const { headers } of await host.requests(`${WISHLIST}/create`))
    expect(headers.token).toBe(token)
})

test('an owner without saved trucks is led to all', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  // An empty list has to offer a way on. The card that appears after the button comes from the
  // listings, which keep their usual answer.
  await host.serve(`${WISHLIST}/user`, { body: { count: 0, data: [] } })
  await phone.getByRole('button', { name: 'सेव्ड' }).click()
  await phone.getByRole('button', { name: 'सभी ट्रक देखें' }).click()
  await expect(firstCard(phone)).toBeVisible()
})
