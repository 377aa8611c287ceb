/*
 * Checks the marketplace as a module inside a host: how it opens, follows notifications, counts
 * unread ones and takes a request for a call. A test prepares the host with serve, answer or turn,
 * opens the module with routeTo, and then looks at the phone's screen or at what the host has
 * recorded. What is prepared has to be in place before the step that asks for it. Calling serve
 * with null ends an answer that was set earlier, after which the usual one comes again.
 */
import { expect, test } from '@playwright/test'
import { holdRequests } from './support/holdRequests'
import { calmSettings, openMarketplace, skipHints } from './support/openMarketplace'
import { openModule, openSimulator } from './support/openModule'

const NAVIGATION = '/rest/haulvek/buy-sell/navigation/data'
const tabs = { buy: 'खरीदें', sell: 'बेचें', saved: 'सेव्ड', help: 'सहायता' }

test('the host decides on which page the marketplace opens', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  await skipHints(host)
  const currentTab = phone.getByRole('navigation').locator('[aria-current]')
  for (const [marketStart, tab] of [
    ['ownTruck', tabs.sell],
    ['newTrucks', tabs.buy],
    ['plain', tabs.buy],
  ] as const) {
    await host.turn({ marketStart })
    await host.routeTo('buynsell')
    await expect(currentTab).toHaveText(tab)
  }

  // A tab that the service doesn't list opens the first one.
  await host.serve(NAVIGATION, {
    body: { bottom_nav: [{ name: 'HELP', defaultLabel: 'Help' }], filter_nav: [] },
  })
  await host.routeTo('buynsell')
  await expect(currentTab).toHaveText('Help')
})

test('tabs that do not load can be loaded again, with their trucks', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  await host.setPhone({ network: 'offline' })
  await host.routeTo('buynsell')
  await expect(phone.getByText('आप ऑफ़लाइन हैं')).toBeVisible()
  await host.setPhone({ network: 'online' })
  // An answer without tabs counts as a failure just like being offline: the button to try again is
  // still there for the second click.
  await host.serve(NAVIGATION, { body: { bottom_nav: [] } })
  await phone.getByRole('button', { name: 'फिर से कोशिश करें' }).click()
  await host.serve(NAVIGATION, null)
  await phone.getByRole('button', { name: 'फिर से कोशिश करें' }).click()
  await expect(phone.getByRole('navigation').getByRole('button')).toHaveCount(4)
  await expect(phone.getByRole('article').first()).toBeVisible()
})

test('a notification that is tapped while the marketplace is open leads to its tab, once', async ({
  page,
}) => {
  const { phone, host } = await openMarketplace(page)
  const tap = (filter: object | null) =>
    host.send('COMMUNICATION_WITH_FLUTTER', 'onBuyAndSellNotificationClick', {
      action: 'x',
      filter: filter && JSON.stringify(filter),
    })
  const current = phone.getByRole('navigation').locator('[aria-current]')
  await phone.getByRole('button', { name: tabs.sell, exact: true }).click()
  await tap({ action: 'BUY_AND_SELL_BUYER_LISTING' })
  await expect(current).toHaveText(tabs.buy)
  await phone.getByRole('button', { name: 'फ़िल्टर' }).click()
  await expect(phone.getByRole('heading', { name: 'फ़िल्टर' })).toBeVisible()
  await tap({ action: 'BUY_AND_SELL_SELLER_LISTING' })
  // The screens that lie on each other are direct children of the app, so 1 means the tab alone
  // and 2 a page above it.
  await expect(phone.locator('#app > [tabindex]')).toHaveCount(1) // nothing covers the tab
  await expect(current).toHaveText(tabs.sell)
  // Neither a missing filter nor a contact without an orderID opens a page.
  await tap(null)
  await tap({ action: 'BUY_AND_SELL_SELLER_CONTACT' })
  await expect(phone.locator('#app > [tabindex]')).toHaveCount(1)
  // 7 becomes the string '7', which is valid JSON but no object, and the call is refused with an
  // error that names the filter.
  await expect(tap(7 as unknown as object)).rejects.toThrow('filter')

  await tap({ action: 'BUY_AND_SELL_SELLER_CONTACT', metadata: { orderID: '9002' } })
  await expect(phone.locator('#app > [tabindex]')).toHaveCount(2)
  await host.back()
  await expect(current).toHaveText(tabs.sell)
})

test('notifications that are tapped while the marketplace starts are followed', async ({
  page,
}) => {
  const { phone, host } = await openSimulator(page)
  await skipHints(host)
  const tap = (filter: object) =>
    host.send('COMMUNICATION_WITH_FLUTTER', 'onBuyAndSellNotificationClick', {
      filter: JSON.stringify(filter),
    })
  // A promise runs its function at once, so answerHost is the real one before the host is told to
  // wait for it.
  let answerHost = () => {}
  const info = new Promise<void>(answer => {
    answerHost = answer
  })
  await host.answer({ operatorInfo: () => info })
  const showTabs = await holdRequests(page, `**${NAVIGATION}`)
  await host.routeTo('buynsell')
  await expect.poll(() => host.messages('operatorInfo')).toHaveLength(1)
  // Not awaited until the host has answered: this tap comes while the start is held up, and its
  // reply may depend on that.
  const early = tap({ action: 'BUY_AND_SELL_SELLER_LISTING' })
  answerHost()
  await early
  // The second tap finds the module one step further, waiting for its tabs. Its page has to lie
  // above the tab that the first tap chose, which is why going back shows the sell tab.
  await tap({ action: 'BUY_AND_SELL_SELLER_CONTACT', metadata: { orderID: '9002' } })
  showTabs()
  await expect(phone.getByText('लोगों ने आपको संपर्क किया')).toBeVisible()
  await host.back()
  await expect(phone.getByRole('navigation').locator('[aria-current]')).toHaveText(tabs.sell)
})

test('the bell counts unread notifications while it is in sight, and opens them', async ({
  page,
}) => {
  // Installed before the page loads, so that the timers that ask for the count run on this clock.
  await page.clock.install()
  const { phone, host } = await openMarketplace(page, {
    getUnreadBuyAndSellNotificationCount: 12,
  })
  const bell = phone.getByRole('button', { name: /^Notifications/ })
  const asked = async () => (await host.messages('getUnreadBuyAndSellNotificationCount')).length
  await expect(bell).toBeVisible()
  await expect
    .poll(async () => {
      await page.clock.runFor(1000)
      return phone.getByText('9+').isVisible()
    })
    .toBe(true)

  await phone.getByRole('button', { name: tabs.help }).click()
  await expect(bell).toBeHidden()
  // A question already under way may still finish in this second; after it, ten seconds without
  // the bell must bring no new one.
  await page.clock.runFor(1000)
  const before = await asked()
  await page.clock.runFor(10_000)
  expect(await asked()).toBe(before)

  await phone.getByRole('button', { name: tabs.buy }).click()
  await bell.click()
  await expect(page.getByText('Notifications', { exact: true })).toBeVisible()
  // The event carries the true count of 12, although the bell shows 9+.
  await expect
    .poll(async () =>
      (await host.events()).find(({ event_name }) => event_name === 'notification_cta'),
    )
    .toMatchObject({
      screen_name: 'buy_truck',
      event_category: 'top_nav',
      entity: null,
      miscellaneous: 'notification_count:12',
      target_product: 'buy_and_sell',
    })
})

test('the bell is pointed out once', async ({ page }) => {
  await page.clock.install()
  const { phone, host } = await openModule(page, 'buynsell', {
    flutterRemoteConfig: JSON.stringify(calmSettings),
  })
  const hint = phone.getByText('You have a new notification')
  const isShown = async () => {
    await page.clock.runFor(1000)
    return hint.isVisible()
  }
  await expect.poll(isShown).toBe(true)
  await host.back()
  await expect(hint).toBeHidden()
  await host.routeTo('buynsell')
  await expect(phone.getByRole('button', { name: /^Notifications/ })).toBeVisible()
  // isShown moves the clock on by a second each time, so the hint gets six chances to come back.
  for (let second = 0; second < 6; second++) expect(await isShown()).toBe(false)
})

test('a call is promised once the service has taken the request', async ({ page }) => {
  const { phone, host } = await openMarketplace(page)
  const HELP = '/rest/haulvek/buy-sell/user/help'
  await phone.getByRole('button', { name: tabs.help }).click()
  await phone.getByRole('button', { name: 'कॉल बैक' }).click()
  const number = phone.getByLabel('फ़ोन नंबर')
  await expect(phone.getByLabel('मालिक का नाम')).toHaveValue('Harpreet Singh')
  await number.fill('')
  // Typed key by key: the leading 0 is dropped and digits beyond ten are ignored, so
  // 09000012345678 ends as 9000012345.
  await number.pressSequentially('09000012345678')
  await expect(number).toHaveValue('9000012345')

  const confirm = phone.getByRole('button', { name: 'कन्फर्म करें' })
  await number.fill('12345')
  await confirm.click()
  await expect(phone.getByRole('alert')).toHaveText('This is not a mobile number')
  await number.fill('9000012345')
  // This refusal comes as the text 'false', which is truthy in JavaScript, and must not be taken
  // for a promise.
  await host.serve(HELP, { body: { success: 'false' } })
  await confirm.click()
  await expect(phone.getByRole('alert')).toContainText('फिर से कोशिश करें')
  await host.serve(HELP, null)
  await confirm.click()
  await expect(phone.getByText('धन्यवाद, हमारी टीम जल्दी ही 9000012345, पर')).toBeVisible()
  expect((await host.requests(HELP)).at(-1)!.body).toEqual({
    name: 'Harpreet Singh',
    phone_no: '9000012345',
  })

  // What he confirmed stands until the module opens anew.
  await phone.getByRole('button', { name: tabs.buy }).click()
  await phone.getByRole('button', { name: tabs.help }).click()
  await phone.getByRole('button', { name: 'कॉल बैक' }).click()
  await expect(number).toHaveValue('9000012345')
  await phone.getByRole('button', { name: 'Close' }).click()
  await phone.getByRole('button', { name: 'Back' }).click()
  // The module has to have left before it is opened again, or the number kept in it could still be
  // there.
  await expect.poll(() => host.modulesLeft()).toBe(1)

  // This owner has neither name nor number, so an empty field shows that nothing was carried over.
  await host.answer({ operatorInfo: { isToggle: true } })
  await host.routeTo('buynsell')
  await phone.getByRole('button', { name: tabs.help }).click()
  await phone.getByRole('button', { name: 'कॉल बैक' }).click()
  await expect(number).toHaveValue('')
})

test('without the headers of the session the marketplace does not open', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  await host.turn({ headers: 'missing' })
  await host.routeTo('buynsell')
  const retry = phone.getByRole('button', { name: 'फिर से कोशिश करें' })
  await expect(retry).toBeVisible()
  // Nothing may be sent to the service without the headers. Trying again has to ask the host for
  // them anew, or the retry below could not succeed.
  expect(await host.requests('/rest/haulvek')).toEqual([])
  await host.turn({ headers: 'given' })
  await retry.click()
  await expect(phone.getByRole('navigation')).toBeVisible()
})
