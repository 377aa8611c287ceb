/*
 * Checks the buyer's side of a truck marketplace in the browser: searching, picking a city,
 * sorting, filtering and the timed question sheet. Each test opens its own page through
 * `openMarketplace`, taps inside the `phone` frame and uses `host` to replace answers, press the
 * back key and read what was requested. Most checks come in pairs: what the screen shows, and the
 * query of the newest listing request. A replaced answer stays in force until the test passes null
 * for its path, so the place of those calls among the taps decides which request is slow, empty or
 * failing.
 */
import { expect, type FrameLocator, test } from '@playwright/test'
import { barriersIn } from './support/barriers'
import { calmSettings, openMarketplace } from './support/openMarketplace'

/**
 * Derived from the helper's return value, so it follows `openMarketplace` without a type that has
 * to be kept in step by hand.
 */
type Host = Awaited<ReturnType<typeof openMarketplace>>['host']

const LISTINGS = '/rest/haulvek/buy-sell/order/listing'
/**
 * Used as a prefix: the brand test adds a group name to it and so slows the counts of that group
 * alone.
 */
const COUNTS = '/rest/haulvek/buy-sell/filter-count'
const SUGGESTIONS = '/rest/haulvek/search/listing/type-ahead-suggestions'

/**
 * `exact` makes a string match the whole name, so 'Jaipur' does not find a row that also carries a
 * count. It has no effect on a regular expression, which is why the patterns passed in bring their
 * own ^ and $ where the ends matter.
 */
const button = (phone: FrameLocator, name: string | RegExp) =>
  phone.getByRole('button', { name, exact: true })
const cards = (phone: FrameLocator) => phone.getByRole('article')

/** What the latest list of trucks was asked for. */
async function expectQuery(host: Host, query: Record<string, string | undefined>) {
  // Polls, because the request follows a tap with some delay. Only the given keys are compared;
  // other parameters of the query may be anything. Values are strings, also for numbers and flags.
  await expect
    .poll(async () => (await host.requests(LISTINGS)).at(-1)!.query)
    .toEqual(expect.objectContaining(query))
}

test('a picked search stays in the bar until the buyer clears it', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  await button(phone, 'ट्रक सर्च करें').click()
  const field = phone.getByRole('textbox')
  const trending = phone.getByRole('heading', { name: 'लोकप्रिय सर्च' })
  await expect(trending).toBeVisible()
  // Two letters are too few for suggestions, so the popular searches have to stay; the third
  // letter replaces them.
  await field.pressSequentially('va')
  await expect(trending).toBeVisible()
  await field.pressSequentially('y')
  await expect(trending).toBeHidden()
  await expect(button(phone, 'Vayu Jeeto')).toBeVisible()
  // Compares the full list of keys: one entry proves that neither 'v' nor 'va' was sent.
  expect((await host.requests(SUGGESTIONS)).map(({ query }) => query.search_key)).toEqual(['vay'])

  // Holds back the answer for 'vayu' by 400 ms, so that the tap can land on a suggestion found for
  // 'vay' while the newer request is still under way.
  await host.serve(SUGGESTIONS, { delay: 400 })
  await field.pressSequentially('u')
  await button(phone, 'Vayu Jeeto').click()
  await expectQuery(host, { 'filter-brands': '4' })
  await expect(phone.getByText(/^\d+ ट्रक Delhi - NCR में$/)).toBeVisible()
  await expect(field).toHaveCount(0) // its page has slid away
  await expect(phone.getByText('Vayu Jeeto', { exact: true })).toBeVisible()
  expect((await host.requests('/rest/haulvek/search/listing/history')).at(-1)!.body).toMatchObject({
    search_suggestion: 'Vayu Jeeto',
  })
  await button(phone, 'Clear search').dblclick()
  await expect(button(phone, 'ट्रक सर्च करें')).toBeVisible()
  // The parameter has to be gone, not merely empty. Polled, since clearing leads to a new listing
  // request.
  await expect
    .poll(async () => (await host.requests(LISTINGS)).at(-1)!.query)
    .not.toHaveProperty('filter-brands')
  await expect(field).toHaveCount(0) // the second tap opened no other search
})

test('suggestions that do not come can be asked for again', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  await button(phone, 'ट्रक सर्च करें').click()
  // Set before the text is typed, so that the first request for 'vay' is the one that fails.
  await host.serve(SUGGESTIONS, { status: 500 })
  await phone.getByRole('textbox').fill('vay')
  await expect(phone.getByText('कोई परिणाम नहीं मिला')).toBeVisible()
  // The failure is lifted before the retry. The text in the field does not change, so the
  // suggestions can come only if the button itself asks again.
  await host.serve(SUGGESTIONS, null)
  await button(phone, 'फिर से कोशिश करें').click()
  await expect(button(phone, 'Vayu Jeeto')).toBeVisible()
})

test('the city list fills while the picker is open', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  await expect(cards(phone).first()).toBeVisible()
  // The filter data fails while the route is entered anew, then answers 500 ms late. That lets the
  // picker be opened and typed into before its cities have come.
  await host.serve('/rest/haulvek/buy-sell/filters/data', { status: 500 })
  await host.routeTo('buynsell')
  await host.serve('/rest/haulvek/buy-sell/filters/data', { delay: 500 })
  await button(phone, 'Delhi - NCR').click()
  await phone.getByRole('textbox').fill('jai')
  // The opening bracket tells the city's row, which carries a count, from the button in the bar
  // with the bare name.
  await expect(button(phone, /^Delhi - NCR \(/)).toBeHidden()
  await phone.getByRole('textbox').fill('jaj')
  await expect(phone.getByText('कोई परिणाम नहीं मिला')).toBeVisible()
  await phone.getByRole('textbox').fill('jai')
  await phone.getByRole('textbox').press('Enter') // the keyboard goes, and what was found stays
  await expect(phone.getByRole('textbox')).not.toBeFocused()
  // In the picker the name comes with its number of trucks; once chosen, the bar shows 'Jaipur'
  // alone, and the query carries the bare name too.
  await button(phone, /^Jaipur \(\d+\)$/).click()
  await expect(button(phone, 'Jaipur')).toBeVisible()
  await expectQuery(host, { 'filter-cities': 'Jaipur' })
})

test('the order of the trucks counts once it is confirmed', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  await expect(cards(phone).first()).toBeVisible()
  // The number of listing requests so far. It must be the same after the radio is tapped, since
  // only the confirm button may send the new order.
  const asked = (await host.requests(LISTINGS)).length
  await button(phone, 'क्रम').click()
  await phone.getByRole('radio', { name: 'कीमत: कम से ज़्यादा' }).click()
  expect(await host.requests(LISTINGS)).toHaveLength(asked)
  await button(phone, 'कन्फर्म करें').click()
  await expectQuery(host, {
    'format_response-sort_params-sort_on': 'price',
    'format_response-sort_params-ascending': 'true',
  })
  await button(phone, 'क्रम').click()
  await expect(phone.getByRole('radio', { name: 'कीमत: कम से ज़्यादा' })).toBeChecked()
  // Looked up inside the dialog, because a button of the same name can also stand outside it, as
  // the one that clears the chips does.
  await phone.getByRole('dialog').getByRole('button', { name: 'क्लियर करें' }).click()
  await expect(phone.getByRole('radio', { checked: true })).toHaveCount(0)
})

test('chips show what is chosen and take it back', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  // Opens one filter and taps one option. `first()` is needed because an option's name can be on
  // several buttons at once, and Playwright refuses to click a locator that matches more than one
  // element.
  const choose = async (filter: string, option: string) => {
    await button(phone, filter).click()
    await button(phone, option).first().click()
  }
  await choose('बॉडी', 'टिपर')
  await choose('ईंधन', 'डीज़ल')
  await choose('लम्बाई', '17ft')
  await expectQuery(host, {
    'filter-body_types': 'TIPPER',
    'filters-fuels': 'DIESEL',
    'filter-length': '17',
  })
  // Two quick taps on one chip. The second may hit whatever moves into its place, so the checks
  // below make sure that the length and the fuel are both still chosen.
  await button(phone, 'Remove टिपर').dblclick()
  await expect(button(phone, '+ 1 more')).toBeHidden()
  await expect(button(phone, 'Remove 17')).toBeVisible()
  await expect(button(phone, 'Remove डीज़ल')).toBeVisible()
  await choose('GVW', '6,000 Kg से कम')
  // Length, fuel and weight make three choices again, and that brings back '+ 1 more'; with two it
  // was hidden. Tapping it opens the full filter screen.
  await button(phone, '+ 1 more').click()
  const filterScreen = phone.getByRole('heading', { name: 'फ़िल्टर' })
  await expect(filterScreen).toBeVisible()
  await host.back()
  await expect(filterScreen).toHaveCount(0)
  await button(phone, 'क्लियर करें').click()
  await expect(phone.getByRole('button', { name: /^Remove/ })).toHaveCount(0)
})

test('an open filter makes way for the back key and for scrolling, and other trucks begin at their top', async ({
  page,
}) => {
  const { phone, host } = await openMarketplace(page)
  const main = phone.getByRole('main')
  // `top` is handed over as an argument because the function runs inside the page, where variables
  // of the test do not exist.
  const scrollTo = (top: number) => main.evaluate((main, top) => main.scrollTo(0, top), top)
  const fold = button(phone, 'Close')
  await expect(cards(phone).first()).toBeVisible()
  await scrollTo(700)
  await button(phone, 'बॉडी').click()
  await expect(fold).toBeVisible()
  await host.back()
  await expect(fold).toBeHidden()
  // Zero means that the back key was used up by closing the filter and did not also leave the
  // marketplace.
  expect(await host.modulesLeft()).toBe(0)

  await button(phone, 'बॉडी').click()
  await expect(fold).toBeVisible()
  // Has to differ from the 700 above: scrolling to the offset where the list already stands would
  // raise no scroll event, and the filter would stay open.
  await scrollTo(600)
  await expect(fold).toBeHidden()
  await button(phone, 'बॉडी').click()
  await button(phone, 'टिपर').first().click()
  await expectQuery(host, { 'filter-body_types': 'TIPPER' })
  await expect(cards(phone).first()).toBeInViewport({ ratio: 0.5 })
  // The list was scrolled far down when the filter was chosen. Exactly 0 shows that the new trucks
  // start at the top and do not inherit the old offset.
  expect(await main.evaluate(main => main.scrollTop)).toBe(0)
})

test('the newest choice wins over answers that come late', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  await expect(cards(phone).first()).toBeVisible()
  await button(phone, 'बॉडी').click()
  // An empty list makes a wrong winner visible: if this answer were applied last, the cards would
  // vanish.
  await host.serve(LISTINGS, { body: { count: 0, data: [] }, delay: 800 })
  await button(phone, 'टिपर').first().click()
  // Waits until the slow request is out. Were the replacement lifted sooner, this request could
  // get the quick ordinary answer, and nothing would arrive late.
  await expectQuery(host, { 'filter-body_types': 'TIPPER' })
  await host.serve(LISTINGS, null)
  await button(phone, 'Remove टिपर').click()
  await expect(cards(phone).first()).toBeVisible()
  await page.waitForTimeout(900) // the late answer has come by then
  // Asked a second time on purpose. The first check can pass before the 800 ms are over; this one
  // runs after the empty answer had its chance to do harm.
  await expect(cards(phone).first()).toBeVisible()
})

test('where nothing fits, the way to other trucks is in sight', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  await expect(cards(phone).first()).toBeVisible()
  await host.serve(LISTINGS, { body: { count: 0, data: [] } })
  await button(phone, 'बॉडी').click()
  await button(phone, 'टिपर').first().click()
  const others = button(phone, /^\d+ अन्य ट्रक देखें$/)
  // A ratio of 1 asks for the whole button to be in view, without scrolling.
  await expect(others).toBeInViewport({ ratio: 1 })

  await button(phone, 'Delhi - NCR').click()
  const jaipur = button(phone, /^Jaipur \(\d+\)$/)
  // Read before the tap, while the row is still there. If it says 'Jaipur (12)', the button for
  // other trucks must say 12 after the city has changed.
  const count = (await jaipur.innerText()).match(/\d+/)![0]
  await jaipur.click()
  await expect(others).toHaveText(`${count} अन्य ट्रक देखें`)
  await host.serve(LISTINGS, null)
  await others.click()
  await expect(cards(phone).first()).toBeVisible()
  // Going to the other trucks drops the filter that left nothing.
  await expect(button(phone, 'Remove टिपर')).toHaveCount(0)
})

test('the filter screen counts the trucks that each choice leaves', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  await expect(cards(phone).first()).toBeVisible()
  await button(phone, 'फ़िल्टर').click()
  const trailers = phone.getByRole('checkbox', { name: /^ट्रेलर \(\d+\)$/ })
  // The text is read from the parent of the checkbox, where the name and the count in brackets
  // stand together. The number in brackets, say 12, is then expected on the button that shows the
  // trucks.
  const label = await trailers.locator('..').innerText()
  const cardsSeen = async () =>
    (await host.events()).filter(({ event_name }) => event_name === 'view_vehicle_card').length
  const seenBefore = await cardsSeen()
  const count = label.match(/\((\d+)\)/)![1]
  await trailers.click()
  const show = button(phone, `${count} ट्रक दिखाएँ`)
  await expect(show).toBeVisible()

  await button(phone, 'कीमत की सीमा').click()
  await expect(phone.getByText(`(${count})`, { exact: true })).toBeVisible()
  // Home sends the lower handle to its minimum, and one ArrowDown takes the upper handle a single
  // step below its maximum. That gives 0.0 and 3900000.0 in the query.
  await phone.getByRole('slider').first().press('Home')
  await phone.getByRole('slider').last().press('ArrowDown')
  await expectQuery(host, { 'filter-min-price': '0.0', 'filter-max-price': '3900000.0' })
  await button(phone, 'GVW').last().click()
  await phone.getByRole('checkbox', { name: /^16,000 Kg/ }).click()
  await button(phone, 'ट्रक की लम्बाई').click()
  // The pattern wants a count that begins with 1 to 9, so the length is picked only if it still
  // leaves trucks together with the choices before it.
  await phone.getByRole('checkbox', { name: /^32 ft \([1-9]/ }).click()
  expect(await barriersIn(phone.locator('#app'))).toEqual([])
  expect(await cardsSeen()).toBe(seenBefore) // the list below changes unseen

  // What did not come is asked for once more.
  await host.serve(LISTINGS, { status: 500 })
  // Leaves the count out of the pattern, unlike the line above, because the row must also be found
  // while listing requests fail.
  const long = phone.getByRole('checkbox', { name: /^32 ft/ })
  await long.click()
  // The exact name without a number: with no answer there is no count to show, but the button
  // stays. The row is tapped twice, off and on again, so 32 ft is chosen in the end.
  await expect(button(phone, 'ट्रक दिखाएँ')).toBeVisible()
  await long.click()
  await expect(button(phone, 'ट्रक दिखाएँ')).toBeVisible()
  await host.serve(LISTINGS, null)
  await button(phone, /ट्रक दिखाएँ$/).click()
  await expect(cards(phone).first()).toBeVisible()
  // The saved preferences are compared whole, so filters that were not touched must be sent as
  // empty lists. Prices have two decimals here, where the listing query has one. `?.` lets the
  // poll go on while nothing has been saved yet.
  await expect
    .poll(
      async () => (await host.requests('/rest/haulvek/buy-sell/buyer-preferences')).at(-1)?.body,
    )
    .toEqual({
      'filter-max-price': '3900000.00',
      'filter-min-price': '0.00',
      'filter-max-gvw': '55000',
      'filter-min-gvw': '16000',
      'filter-body_types': ['TRAILER'],
      'filter-brand-model': [],
      'filters-fuels': [],
      'filter-length': ['32'],
    })
})

test('each open brand keeps its own models, whichever come first', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  const row = (name: RegExp) => phone.getByRole('checkbox', { name })
  await button(phone, 'ब्रांड').click()
  await host.serve(`${COUNTS}/VEHICLE_MODEL_GROUP_F`, { delay: 700 })
  await button(phone, 'Models of Airavat').click()
  // The slow request for the first brand must be out before the delay is lifted. Only then can the
  // second brand's models overtake it.
  await expect.poll(() => host.requests(`${COUNTS}/VEHICLE_MODEL_GROUP_F`)).toHaveLength(1)
  await host.serve(`${COUNTS}/VEHICLE_MODEL_GROUP_F`, null)
  await button(phone, 'Models of Vayu').click()
  await expect(row(/^Jeeto/)).toBeVisible()
  await expect(row(/^LP 1109/)).toBeVisible()
  // Jeeto is a Vayu model. Finding it once shows that the two answers were not both put under each
  // open brand.
  await expect(row(/^Jeeto/)).toHaveCount(1)

  await row(/^Jeeto/).click()
  await row(/^Vayu/).click()
  // Choosing the whole of Vayu takes its models along, so Jeeto starts out checked and the three
  // taps give off, on, off. Furio 7 stays checked throughout.
  for (const checked of [false, true, false]) {
    await row(/^Jeeto/).click()
    await expect(row(/^Jeeto/)).toBeChecked({ checked })
  }
  await expect(row(/^Furio 7/)).toBeChecked()
  await expectQuery(host, { 'filter-brands': '4' })
  const { query } = (await host.requests(LISTINGS)).at(-1)!
  expect(query['filter-model-groups']).not.toContain('jeeto')

  // A section stays as it was left.
  const section = phone.locator('.overflow-y-auto', { has: row(/^Jeeto/) }).last()
  await section.evaluate(section => section.scrollTo(0, 90))
  await button(phone, 'GVW').last().click()
  await expect(row(/^Jeeto/)).toBeHidden()
  await button(phone, 'ब्रांड और मॉडल').click()
  await expect(row(/^Jeeto/)).toBeVisible()
  expect(await section.evaluate(section => section.scrollTop)).toBe(90)

  const search = phone.getByRole('textbox')
  await search.click()
  const showTrucks = button(phone, /ट्रक दिखाएँ$/)
  await expect(showTrucks).toBeVisible()
  // Changes the height of the element outside the frame, so the page inside sees its window
  // shrink. The field already has the focus: the button must hide for the lost height, not for the
  // focus alone.
  const setHeight = (height: string) =>
    page.locator('.screen').evaluate((screen, height) => {
      ;(screen as HTMLElement).style.height = height
    }, height)
  await setHeight('380px') // as when the keyboard comes, and goes
  await expect(showTrucks).toBeHidden()
  await setHeight('640px')
  await expect(showTrucks).toBeVisible()
  await search.fill('dost')
  await expect(row(/^Bada Dost/)).toBeVisible()
  await expect(row(/^Airavat/)).toHaveCount(0)
  await button(phone, 'GVW').last().click()
  await button(phone, 'ब्रांड और मॉडल').click()
  await expect(search).toHaveValue('dost')
  await expect(row(/^Bada Dost/)).toBeVisible()
  await expect(row(/^Airavat/)).toHaveCount(0)
  // Emptying the field by hand brings all brands back. The clear button further down has to do the
  // same and must also empty the field.
  await search.fill('')
  await expect(row(/^Airavat/)).toBeVisible()
  await search.fill('dost')
  await expect(row(/^Airavat/)).toHaveCount(0)
  await button(phone, 'क्लियर करें').last().click()
  await expect(search).toHaveValue('')
  await expect(row(/^Airavat/)).toBeVisible()
})

test('what a search finds is chosen beside the rest of its brand', async ({ page }) => {
  const { phone } = await openMarketplace(page)
  await button(phone, 'ब्रांड').click()
  const search = phone.getByRole('textbox')
  // The pattern covers the full name with its count, so a brand is not confused with longer names
  // that begin alike. The name goes into the expression as it is and must not contain special
  // characters.
  const row = (name: string) =>
    phone.getByRole('checkbox', { name: new RegExp(`^${name} \\(\\d+\\)$`) })
  const countOf = async (name: string) =>
    Number((await row(name).locator('..').innerText()).match(/\((\d+)\)/)![1])
  const expectTrucks = (count: number) => expect(button(phone, `${count} ट्रक दिखाएँ`)).toBeVisible()
  const whole = await countOf('Sarathi')

  await row('Sarathi').click()
  await expectTrucks(whole)
  await search.fill('ecom')
  const first = await countOf('Ecom 1115')
  const second = await countOf('Ecom 1415')
  await expect(row('Bada Dost')).toHaveCount(0)
  // The brand is chosen as a whole, so tapping a model takes it away. With 20 trucks in the brand
  // and 3 of this model, the button has to offer 17.
  await row('Ecom 1415').click()
  await expect(row('Ecom 1415')).not.toBeChecked()
  await expect(row('Ecom 1115')).toBeChecked()
  await expectTrucks(whole - second)

  await button(phone, 'क्लियर करें').last().click()
  await search.fill('dost')
  const dost = await countOf('Bada Dost')
  await row('Bada Dost').click()
  await expectTrucks(dost)
  await search.fill('ecom')
  await expect(row('Ecom 1115')).not.toBeChecked()
  // Tapped while the search is narrowed, the brand adds only the models found. The total is
  // therefore Bada Dost plus the two Ecom counts, not the whole brand.
  await row('Sarathi').click()
  await expectTrucks(dost + first + second)
})

test('who looks for a while is asked what he wants, though not over another page', async ({
  page,
}) => {
  // Must come before the page is opened, so that timers started on loading already obey the test's
  // clock.
  await page.clock.install()
  const { phone, host } = await openMarketplace(page)
  const sheet = phone.getByRole('dialog')
  await expect(cards(phone).first()).toBeVisible()
  const main = phone.getByRole('main')
  await main.evaluate(main => main.scrollTo(0, 1500))
  await expect(button(phone, 'टिपर')).toBeVisible() // the answers are there
  await main.evaluate(main => main.scrollTo(0, 0))
  await button(phone, 'ट्रक सर्च करें').click()
  await expect(phone.getByRole('heading', { name: 'लोकप्रिय सर्च' })).toBeVisible()
  // The full waiting time passes while the search page is open, and the sheet must not appear over
  // it. After the way back, the same time has to bring it up.
  await page.clock.fastForward(calmSettings.flutter_filter_deploy_time)
  await expect(sheet).toHaveCount(0)
  await host.back()
  await expect(phone.getByRole('textbox')).toHaveCount(0)
  await page.clock.fastForward(calmSettings.flutter_filter_deploy_time)

  await sheet.getByRole('button', { name: 'Sarathi' }).click()
  await sheet.getByRole('button', { name: 'ब्रांड चुनें' }).click()
  await sheet.getByRole('button', { name: 'टिपर' }).click()
  await sheet.getByRole('button', { name: 'बॉडी-प्रकार चुनें' }).click()
  await sheet.getByRole('button', { name: '17' }).click()
  await sheet.getByRole('button', { name: 'लम्बाई चुने' }).click()
  await expect(sheet).toHaveCount(0)
  // The three answers end up together in one query.
  await expectQuery(host, {
    'filter-brands': '2',
    'filter-body_types': 'TIPPER',
    'filter-length': '17',
  })
})
