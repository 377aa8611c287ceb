/*
 * Drives the geofences of a simulated owner: listing, adding, editing and deleting places, and the
 * switch for their alerts. Tests usually start from `openPlaces` and compare the screen with the
 * writes that the host recorded. Much of it is about bad timing. A held request keeps its answer
 * back, a route that fetches and then aborts lets the host act but loses the answer, and a new
 * session brings another owner in between. Watching for short messages has to begin before the
 * click that causes them.
 */
import { expect, type FrameLocator, type Page, type Route, test } from '@playwright/test'
import type { HostSwitches } from '../simulator/hostAnswers'
import { barriersIn } from './support/barriers'
import { holdRequests } from './support/holdRequests'
import { openSimulator } from './support/openModule'
import { watchFor } from './support/watchFor'

/**
 * Saves go to this very path with POST or PUT, deletions to it with a query. The list and the
 * lookup of a place's type lie below it, which is why the routes in the tests spell out which one
 * they mean.
 */
const FENCES = '/rest/orvane/geofences'
/**
 * Given to `host.answer`, these replace the token and the number of the signed-in owner. The tests
 * then route to the module again, so that it starts under the new owner.
 */
const anotherOwner = {
  'base.data.getApiHeaderData': { token: 'of another owner' },
  operatorInfo: { number: '9000000002' },
}
/**
 * A refusal that arrives as a proper answer: the owner should read its message. A status of 500
 * stands for the other kind, which shows 'Some error occurred!'.
 */
const refused = { body: { success: false, message: 'Not possible now', data: null } }

test('the owner looks through his places, edits one and deletes another', async ({ page }) => {
  const { phone, host, top, button, writes } = await openPlaces(page, { savedPlaces: 'many' })
  const places = top.getByRole('article')
  await expect(places).toHaveCount(10)
  await expect(places.first()).toContainText('Parking  |  Radius 0.5 Kms', { useInnerText: true })
  expect(await barriersIn(phone.locator('#app'))).toEqual([])

  await button('Edit Yard 30').click()
  await expect(top.getByLabel('Geofence name')).toHaveValue('Yard 30')
  // Spaces alone count as no name, and nothing may be sent. The single write expected below
  // confirms it.
  await top.getByLabel('Geofence name').fill('  ')
  await button('Save').click()
  await expect(top.getByText('Enter name for this location')).toBeVisible()
  await top.getByLabel('Geofence name').fill(' Depot 30 ')
  // One key press is one step of the slider: the radius of 500 metres becomes 525. The spaces
  // around the name are cut off as well, and prevName carries the name the place had before.
  await top.getByRole('slider').press('ArrowRight')
  await button('Save').click()
  await expect(top.getByRole('article', { name: 'Depot 30' })).toBeVisible()
  expect(await writes()).toMatchObject([
    ['PUT', { name: 'Depot 30', prevName: 'Yard 30', radius: 525, type: 'Parking' }],
  ])

  await host.serve(FENCES, refused)
  const toldOfRefusal = await watchFor(phone, 'Not possible now')
  await button('Delete Yard 29').click()
  await button('Delete').click()
  // Forced, so that the click is made even if the button is disabled or covered at that moment. It
  // must not cause a second deletion.
  await button('Delete').click({ force: true })
  await toldOfRefusal()
  // The PUT from the edit and one refused deletion; the host's record includes requests it
  // refuses.
  expect(await writes()).toHaveLength(2)
  await host.serve(FENCES, null)
  await button('Close').click()
  await button('Delete Yard 29').click()
  await button('Delete').click()
  await expect(top.getByRole('article', { name: 'Yard 28' })).toBeVisible()
  await expect(top.getByRole('article', { name: 'Yard 29' })).toHaveCount(0)
})

test('a deletion whose answer is lost leaves the owner where he was, with what is there', async ({
  page,
}) => {
  const { phone, host, top, button } = await openPlaces(page, { savedPlaces: 'many' })
  const lastPlace = top.getByRole('article', { name: 'Jaipur depot' })
  // The list grows while it is scrolled, so the last article keeps changing until the real end is
  // reached. The short timeout makes each round give up quickly and scroll again.
  await expect(async () => {
    await top.getByRole('article').last().scrollIntoViewIfNeeded()
    await expect(lastPlace).toBeInViewport({ timeout: 500 })
  }).toPass()
  const listCalls = async () => (await host.requests(`${FENCES}/list`)).length
  const before = await listCalls()
  // The fetch lets the host carry out the deletion, the abort takes the answer away. For the page
  // the outcome is unknown although the place is gone.
  await page.route(`**${FENCES}?*`, async route => {
    await route.fetch()
    await route.abort()
  })
  const told = await watchFor(phone, 'No answer came')
  await button('Delete Jaipur depot').click()
  await button('Delete').click()
  await told()
  await button('Close').click()
  await expect(lastPlace).toHaveCount(0)
  await expect(top.getByRole('article').last()).toBeInViewport()
  // After the lost answer the list is asked for once. The owner stays at its end without every
  // page being loaded again.
  expect(await listCalls()).toBe(before + 1)
})

test("the alerts follow the owner's last choice, and show what the service holds", async ({
  page,
}) => {
  const { phone, host, top, button } = await openPlaces(page)
  const alerts = top.getByRole('switch', { name: 'Geo-fence alerts' })
  await alerts.click()
  await button('No').click()
  await expect(alerts).toBeChecked()

  // Keeps the bodies of the POSTs in order; a GET yields an empty list, which flatMap drops.
  const choices = async () =>
    (await host.requests('/setting')).flatMap(({ method, body }) => (method === 'POST' ? body : []))
  // With the first answer held, the loop makes four choices: off, on, off, on. The switch must
  // follow each one at once, without waiting for the service.
  const answer = await holdRequests(page, '**/setting')
  for (const _ of ['first', 'again']) {
    await alerts.click()
    await button('Yes').click()
    await expect(alerts).not.toBeChecked()
    await alerts.click()
    await expect(alerts).toBeChecked()
  }
  answer()
  const choice = (notificationEnabled: boolean) => ({ name: 'GEOFENCE', notificationEnabled })
  // The first 'off' was already on its way. Of the three that waited only the last counts, so the
  // service hears off and then on, not all four.
  await expect.poll(choices).toEqual([choice(false), choice(true)])
  await expect(alerts).toBeChecked()

  await host.serve('/setting', refused)
  const told = await watchFor(phone, 'Not possible now')
  await alerts.click()
  await button('Yes').click()
  await told()
  // The switch had turned off in advance and must return to what the service still holds.
  await expect(alerts).toBeChecked()

  await host.serve('/setting', null)
  await page.route('**/setting', async route => {
    // Reading the setting must keep working, since the page learns from it how the lost POST
    // ended.
    if (route.request().method() !== 'POST') return route.continue()
    await route.fetch()
    await route.abort() // saved, but the answer is lost
  })
  // Awaited only after the clicks but set up before them, otherwise a quick answer could pass
  // unseen.
  const askedAgain = page.waitForResponse(answer => {
    return answer.url().endsWith('/setting') && answer.request().method() === 'GET'
  })
  await alerts.click()
  await button('Yes').click()
  await askedAgain
  await expect(alerts).not.toBeChecked()
})

test('a choice that waits stays with its owner when another one signs in', async ({ page }) => {
  const { host, top, button } = await openPlaces(page)
  const alerts = top.getByRole('switch', { name: 'Geo-fence alerts' })
  const choices: (string | undefined)[] = []
  // Listens to the page rather than to the host, so a POST is noted when it is sent, even while
  // its answer is held.
  page.on('request', request => {
    if (request.method() === 'POST' && request.url().endsWith('/setting'))
      choices.push(request.headers().token)
  })
  await expect(alerts).toBeChecked()
  const answer = await holdRequests(page, '**/setting')
  // The first choice is under way and held, the second one waits for it. Then the owner changes,
  // before the second can go.
  await alerts.click()
  await button('Yes').click()
  await alerts.click()
  await expect(alerts).toBeChecked()
  await host.answer(anotherOwner)
  await host.routeTo('gps_route')
  answer()
  // The session now belongs to the simulator's record of this run, from which the expected token
  // is built. Both choices must carry it, the waiting one too, and not the token of the other
  // owner.
  const token = await page.evaluate(() => `token-${window.host.session}`)
  await expect.poll(() => choices).toEqual([token, token])
})

test('who adds a place while the alerts are off is asked before he leaves', async ({ page }) => {
  const { host, top, button } = await openPlaces(page)
  const alerts = top.getByRole('switch', { name: 'Geo-fence alerts' })
  const turnOff = async () => {
    await alerts.click()
    await button('Yes').click()
    await expect(alerts).not.toBeChecked()
  }
  await turnOff()
  await button('+ Add geo-fence').click()
  await button(/^Stop near/)
    .first()
    .click()
  await top.getByLabel('Geofence name').fill('Tea stop')
  await button('Save').click()
  await expect(top.getByRole('article', { name: 'Tea stop' })).toBeVisible()
  // Saving a place must not turn the alerts on by itself; the question comes on leaving.
  await expect(alerts).not.toBeChecked()

  await button('Back').click()
  // Accepting turns the alerts on and stays in the list. The second time 'No' is chosen, and only
  // then does the module close.
  await button('Turn on').click()
  await expect(alerts).toBeChecked()
  await turnOff()
  await button('Back').click()
  await expect(top.getByText('Geo-fence notifications are OFF!')).toBeVisible()
  expect(await host.modulesLeft()).toBe(0)
  await button('No').click()
  await expect.poll(() => host.modulesLeft()).toBe(1)
})

test('without places each flow begins in its own way, and ends in the list or with the host', async ({
  page,
}) => {
  test.slow() // maps
  const { host, top, button } = await openPlaces(page, { savedPlaces: 'none' })
  await button('Play video').click()
  // Own properties on the element hide the real playback position, so the share seen doesn't
  // depend on loading speed. 30.9 of 120 seconds is 25.75 per cent, which is reported as 25.0.
  await top.locator('video').evaluate(video => {
    Object.defineProperties(video, { currentTime: { value: 30.9 }, duration: { value: 120 } })
  })
  await button('Back').click()
  await expect
    .poll(async () => (await host.events()).map(({ miscellaneous }) => miscellaneous))
    .toContain('percent_seen:25.0::dismissType:screen back')
  await button('+ Add location').click()
  await expect(button('Search any location')).toBeVisible()
  const stop = top.getByRole('button', { name: /^Stop near/ }).first()
  // The button's text has several lines and the last is the address. The map must then show the
  // address of the very stop that was clicked.
  const address = (await stop.innerText()).split('\n').at(-1)!
  await stop.dblclick() // the second click doesn't go to the map, which comes into sight there
  await expect(button(address)).toBeVisible()
  await host.back()
  await expect(top.getByText('No saved places')).toBeVisible()
  await button('Back').click()
  await expect.poll(() => host.modulesLeft()).toBe(1)

  // This flow begins on the map instead of the list, but going back still leads through the list.
  await host.turn({ geofenceFlow: 'GEOFENCE_WITH_OLD_SEARCH' })
  await host.routeTo('gps_route')
  await expect(button('Search any location')).toBeVisible()
  await button('Back').click()
  await expect(top.getByText('No saved places')).toBeVisible()

  // The second value is one the module doesn't know; it must behave like the new search.
  for (const geofenceFlow of ['GEOFENCE_WITH_NEW_SEARCH', 'GEOFENCE_OF_TOMORROW'] as const) {
    // The count of closed modules goes on through the test, so each round compares with its own
    // start.
    const left = await host.modulesLeft()
    await host.turn({ geofenceFlow })
    await host.routeTo('gps_route')
    await expect(top.getByRole('heading', { name: 'Search location' })).toBeVisible()
    await top
      .getByRole('button', { name: /^Stop near/ })
      .first()
      .click()
    await expect(top.getByLabel('Geofence name')).toBeVisible()
    await host.back()
    await expect(top.getByText('No saved places')).toBeVisible()
    await button('Back').click()
    await expect.poll(() => host.modulesLeft()).toBeGreaterThan(left)
  }
})

test('a searched place is saved with its type, and the first one tells the host', async ({
  page,
}) => {
  const { phone, host, top, button, writes } = await openPlaces(page, {
    savedPlaces: 'none',
    geofenceFlow: 'GEOFENCE_WITH_NEW_SEARCH',
  })
  // The suggestions still come, but the details of the chosen place fail, which brings up the
  // Retry used below.
  await host.serve('/rest/orvane/kestrav/place', { status: 500 })
  await top.getByRole('textbox').fill('jaip')
  await top.getByRole('button', { name: /^Transport Nagar, Jaipur/ }).click()
  await host.serve('/rest/orvane/kestrav/place', null)
  await button('Retry').click()
  await button('Save').click()
  const typeMissing = top.getByText('Please select a location type')
  await expect(typeMissing).toBeVisible()
  // A low frame leaves no room for the slider and the message together. Without it the message
  // would stay in view, and nothing would show that Save scrolls back to it.
  await page.locator('iframe').evaluate(phone => void (phone.style.height = '500px'))
  await top.getByRole('slider').scrollIntoViewIfNeeded()
  await expect(typeMissing).not.toBeInViewport()
  await button('Save').click()
  await expect(typeMissing).toBeInViewport()
  await button('Other').click()
  // This text has 24 characters, above the limit of 20. 'Cold store' has 10.
  await top.getByLabel('Mention the type of geofence').fill('A store that is too cold')
  await expect(top.getByText('Type can’t  be more than 20 characters')).toBeVisible()
  await top.getByLabel('Mention the type of geofence').fill('Cold store')
  await button('Continue').click()
  await button('Save').click()
  await expect(top.getByText('Enter name for this location')).toBeVisible()
  expect(await barriersIn(phone.locator('#app'))).toEqual([])
  await top.getByLabel('Geofence name').fill('Hub')
  await host.serve(FENCES, { status: 500 })
  await button('Save').click()
  await expect(top.getByText('Some error occurred!')).toBeVisible()
  await host.serve(FENCES, null)
  // Begun after the failed save, so that the list of messages holds only what the successful one
  // says.
  const told = await watchMessages(phone)
  await button('Save').click()
  await expect(top.getByRole('article', { name: 'Hub' })).toContainText('Cold store')
  await expect.poll(told).toEqual(['Location alert set successfully!'])
  const order = { name: 'Hub', type: 'Other', subType: 'Cold store', radius: 500, prevName: null }
  // The failed try and the repeated one carry the same order. A new place has no prevName, and the
  // owner's own words go into subType while type stays 'Other'.
  expect(await writes()).toMatchObject([
    ['POST', order],
    ['POST', order],
  ])
  // Two POSTs were made but only one saved the place, so the host is told once.
  expect(await host.messages('base.data.refreshSettingApiForUpdateGeoFence')).toHaveLength(1)
})

test('a place whose address is still looked up is saved once, also when another owner signs in', async ({
  page,
}) => {
  const { phone, host, top, button, writes } = await openPlaces(page)
  // Opens the depot and moves it while the lookup of the new address is held. The map may not take
  // a tap right away, so tapping is repeated until the form shows that it is looking. Returns the
  // function that lets the address come.
  const moveDepot = async () => {
    await button('Edit Jaipur depot').click()
    const answer = await holdRequests(page, '**/reverseGeoCode*')
    await expect(async () => {
      await tapMap(page)
      await expect(button('Finding the address…')).toBeVisible({ timeout: 500 })
    }).toPass()
    return answer
  }

  const answer = await moveDepot()
  const told = await watchMessages(phone)
  // Both clicks fall while the address is unknown. They must end in a single PUT once it arrives.
  await button('Save').dblclick()
  answer()
  await expect(top.getByRole('article', { name: 'Jaipur depot' })).toBeVisible()
  await expect.poll(told).toEqual(['Place updated successfully!'])
  expect(await writes()).toHaveLength(1)

  const answerTooLate = await moveDepot()
  await button('Save').click()
  // The save still waits for its address when the owner changes. It must go out all the same,
  // under the first owner.
  await host.answer(anotherOwner)
  await host.routeTo('gps_route')
  answerTooLate()
  await expect.poll(writes).toHaveLength(2)
  const orders = (await host.requests(FENCES)).filter(({ method }) => method === 'PUT')
  // The first PUT was sent before the change of owner, so its token is the one the second must
  // carry.
  expect(orders[1]!.headers.token).toBe(orders[0]!.headers.token)
})

test('a type that the owner has not touched stays, and a refused place can be changed', async ({
  page,
}) => {
  const { host, top, button, writes } = await openPlaces(page, {
    geofenceFlow: 'GEOFENCE_WITH_NEW_SEARCH',
  })
  // Without the present type the form can't tell what to send for it. Saving has to stop with a
  // message and send nothing, instead of overwriting the type.
  await host.serve(`${FENCES}/geofence-location`, { status: 500 })
  await button('Edit Jaipur depot').click()
  await top.getByLabel('Geofence name').fill('Depot')
  await button('Save').click()
  await expect(top.getByText('Not saved: the type of this place')).toBeVisible()
  expect(await writes()).toEqual([])

  await host.serve(`${FENCES}/geofence-location`, null)
  const overlap = { success: false, message: 'Overlaps with Delhi hub', data: {} }
  // Answered in the browser a single time and never passed to the host. Therefore the record at
  // the end holds one PUT, although Save was pressed again.
  await page.route(`**${FENCES}`, route => route.fulfill({ json: overlap }), { times: 1 })
  await button('Save').click()
  // The same place would be refused again, so Save stays disabled until something changes; the
  // slider step below is such a change.
  await expect(button('Save')).toBeDisabled()
  await button('Edit location').scrollIntoViewIfNeeded()
  await expect(top.getByText('Overlaps with Delhi hub')).toBeInViewport()
  await top.getByRole('slider').press('ArrowLeft')
  await button('Save').click()
  await expect(top.getByRole('article', { name: 'Depot' })).toBeVisible()
  expect(await writes()).toMatchObject([['PUT', { name: 'Depot', type: 'Parking', subType: null }]])
})

test('a changed place is saved although the owner leaves before its type is known', async ({
  page,
}) => {
  const { host, top, button, writes } = await openPlaces(page)
  const answer = await holdRequests(page, `**${FENCES}/geofence-location`)
  await button('Edit Jaipur depot').click()
  await top.getByLabel('Geofence name').fill('Depot')
  await button('Save').click()
  await host.routeTo('khata')
  // Makes sure that the form is gone before the type arrives, so the save can't depend on it being
  // open.
  await expect(top.getByLabel('Geofence name')).toHaveCount(0)
  answer()
  await expect.poll(writes).toMatchObject([['PUT', { name: 'Depot', type: 'Parking' }]])
})

test('an owner who has left hears that his place was refused', async ({ page }) => {
  const { phone, host, button } = await openPlaces(page)
  await button('Edit Jaipur depot').click()
  const answer = await holdRequests(page, `**${FENCES}`)
  await button('Save').click()
  await host.routeTo('khata')
  // A held request reaches the host only when it is released, so this refusal still applies to a
  // save that was clicked earlier.
  await host.serve(FENCES, refused)
  answer()
  // The form is no longer there to show the refusal, so the message names the place it is about.
  await expect(phone.getByRole('alert')).toHaveText('Jaipur depot: Not possible now')
})

test('a place that never went out does not keep the next try from going', async ({ page }) => {
  // Timers now move with `runFor`, which lets the long waits below pass without real time.
  await page.clock.install()
  const { host, top, button, writes } = await openPlaces(page)
  const types = `${FENCES}/geofence-location`
  // The first lookup of the type, made when the form opens, is turned down. Save then has to ask
  // again.
  await host.serve(types, { status: 401 })
  const refusal = page.waitForResponse(`**${types}`)
  await button('Edit Jaipur depot').click()
  await refusal
  // The executor runs at once, so `answer` is set before it is used; the exclamation mark tells
  // the compiler so.
  let answer!: (headers: unknown) => void
  const headers = new Promise(resolve => (answer = resolve))
  await host.answer({ 'base.data.getApiHeaderData': () => headers })
  await page.route(`**${types}`, () => {}) // no answer
  await button('Save').click()
  // The headers arrive after four seconds, and the lookup that follows gets no answer at all. The
  // waiting save runs out of time without its PUT ever having been sent.
  await page.clock.runFor(4000)
  answer({ token: await page.evaluate(() => `token-${window.host.session}`) })
  // The clock is moved in steps because a timer counts only from when the page sets it, which may
  // be after an earlier step.
  await expect(async () => {
    await page.clock.runFor(5000)
    await expect(top.getByText('Not saved: the type of this place')).toBeVisible({ timeout: 100 })
  }).toPass()
  // The silent route has to go first, or the next lookup would never reach the host. One PUT in
  // the record shows that the abandoned try doesn't block this one.
  await page.unroute(`**${types}`)
  await host.serve(types, null)
  await button('Save').click()
  await expect.poll(writes).toMatchObject([['PUT', { name: 'Jaipur depot' }]])
})

test('a place that is changed again is saved, although the answer to the first change comes late', async ({
  page,
}) => {
  await page.clock.install()
  const { top, button } = await openPlaces(page)
  await button('Edit Jaipur depot').click()
  const held: Route[] = []
  // Keeps the routes without continuing them, so both saves hang until the test lets them go.
  await page.route(`**${FENCES}`, route => void held.push(route))
  await button('Save').click()
  await expect.poll(() => held.length).toBe(1)
  // After this time without an answer the form must accept another save.
  await page.clock.runFor(30_000)
  await top.getByLabel('Geofence name').fill('Depot')
  await button('Save').click()
  await expect.poll(() => held.length).toBe(2)
  // Released one by one, each answer awaited before the next goes. The host thus takes the older
  // name first, and its late answer must not undo the newer one.
  for (const route of held) {
    const answer = page.waitForResponse(route.request().url())
    await route.continue()
    await answer
  }
  // Names are otherwise matched by part and without regard to case, so 'Jaipur depot' would pass
  // for 'Depot'.
  await expect(top.getByRole('article', { name: 'Depot', exact: true })).toBeVisible()
})

test("saving the host's proposal closes the module", async ({ page }) => {
  const { host, top, button, writes } = await openPlaces(page, { savedPlaces: 'proposed' })
  await top.getByLabel('Geofence name').fill('Nagar')
  await button('Save').click()
  await expect.poll(() => host.modulesLeft()).toBe(1)
  // The test typed only the name; the coordinates come from the host's proposal. Here saving leads
  // back to the host and not to the list.
  expect(await writes()).toMatchObject([['POST', { lat: 26.9124, long: 75.7873, name: 'Nagar' }]])
})

test('a stop of the history becomes a place, although the first try fails', async ({ page }) => {
  const { phone, host, top, button, writes } = await openPlaces(page, {
    trackingStart: 'GPS_VD_ROUTE_HISTORY',
  })
  await top.getByRole('button', { name: 'Save location' }).first().click()
  await top.getByLabel('Geofence name').fill('Tea stop')
  await host.serve(FENCES, { status: 500 })
  await button('Save').click()
  await expect(top.getByText('Some error occurred!')).toBeVisible()
  await host.serve(FENCES, null)
  await button('Save').click()
  await expect(top.getByText('Tea stop')).toBeVisible()
  expect((await writes()).map(([method]) => method)).toEqual(['POST', 'POST'])

  // Leaves the form while its save is held and only then lets the answer come. The form being gone
  // is checked first, so the result has to show in the history behind it.
  const saveAndLeave = async (name: string) => {
    await top.getByRole('button', { name: 'Save location' }).first().click()
    await top.getByLabel('Geofence name').fill(name)
    const answer = await holdRequests(page, `**${FENCES}`)
    await button('Save').click()
    await button('Back').click()
    await expect(button('Save')).toHaveCount(0)
    answer()
  }
  await saveAndLeave('Dhaba')
  await expect(top.getByText('Dhaba')).toBeVisible()
  const told = await watchFor(phone, 'A geofence with this name already exists')
  // The name was taken by the call above, so the host refuses this one, and the owner must hear of
  // it although he has left the form.
  await saveAndLeave('Dhaba')
  await told()
})

test('a change that was saved stands in the list, and can be sent again, although its answer was lost', async ({
  page,
}) => {
  const { host, top, button, writes } = await openPlaces(page)
  const saveAndHearNothing = async (name: string) => {
    await top.getByLabel('Geofence name').fill(name)
    // The host saves the place, then the answer is thrown away. It works for one request only, so
    // the next save gets through as usual.
    const loseAnswer = async (route: Route) => {
      await route.fetch()
      await route.abort()
    }
    await page.route(`**${FENCES}`, loseAnswer, { times: 1 })
    await button('Save').click()
    await expect(top.getByText('No answer came, but it may be done.')).toBeVisible()
  }
  const renameAndHearNothing = async (before: string, name: string) => {
    await button(`Edit ${before}`).click()
    await saveAndHearNothing(name)
  }
  await renameAndHearNothing('Jaipur depot', 'Godown')
  await host.back()
  await expect(top.getByRole('article', { name: 'Godown' })).toBeVisible()

  await renameAndHearNothing('Godown', 'Store')
  // Sends the same change again from the open form. The host already has the new name, and this
  // must still end well.
  await button('Save').click()
  await expect(top.getByRole('article', { name: 'Store' })).toBeVisible()

  await button('+ Add geo-fence').click()
  await top
    .getByRole('button', { name: /^Stop near/ })
    .first()
    .click()
  await saveAndHearNothing('Tea stop')
  // The lost POST did create 'Tea stop'. A save under another name must rename that place instead
  // of adding a second one.
  await top.getByLabel('Geofence name').fill('Dhaba')
  await button('Save').click()
  await expect(top.getByRole('article', { name: 'Dhaba' })).toBeVisible()
  await expect(top.getByRole('article', { name: 'Tea stop' })).toHaveCount(0)
  // Godown, Store and Store again are PUTs; 'Tea stop' is the one POST, and its renaming to
  // 'Dhaba' is a PUT.
  expect((await writes()).map(([method]) => method)).toEqual(['PUT', 'PUT', 'PUT', 'POST', 'PUT'])
})

test('a list that does not come can be asked for again', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  await host.turn({ trackingStart: 'GPS_VD_GEOFENCE' })
  // Goes without `openPlaces`, which enters the module at once: the answer must be in place
  // before. An empty list is treated here as one that didn't come.
  await host.serve(`${FENCES}/list`, { body: { success: true, data: { geofences: [] } } })
  await host.routeTo('gps_route')
  await expect(phone.getByText('Some error occurred!')).toBeVisible()
  await host.serve(`${FENCES}/list`, null)
  await phone.getByRole('button', { name: 'Retry' }).click()
  await expect(phone.getByRole('article')).toHaveCount(3)
  // Opening the list, even with a failed try, must not change the owner's alert setting.
  expect((await host.requests('/setting')).filter(({ method }) => method === 'POST')).toEqual([])
})

/** Opens the geofences of an owner with three of them. */
async function openPlaces(page: Page, switches: Partial<HostSwitches> = {}) {
  const { phone, host, top, button } = await openSimulator(page)
  // The given switches are spread last, so a test can also replace the starting screen, as the one
  // about the history does.
  await host.turn({ trackingStart: 'GPS_VD_GEOFENCE', ...switches })
  await host.routeTo('gps_route')
  // Returns method and body of all requests here but GETs, in the order the host got them. Failed
  // and refused ones count too; those stopped in the browser do not.
  const writes = async () =>
    (await host.requests(FENCES))
      .filter(({ method }) => method !== 'GET')
      .map(({ method, body }) => [method, body])
  return { phone, host, top, button, writes }
}

/** Short messages may be gone before a slow test looks. Answers those since then. */
async function watchMessages(phone: FrameLocator): Promise<() => Promise<string[]>> {
  const body = phone.locator('body')
  // The list lives in the page and only a handle comes back, so the observer can go on adding to
  // it after this call has returned.
  const messages = await body.evaluateHandle(body => {
    const texts: string[] = []
    new MutationObserver(changes => {
      // Takes the text at the moment a node is added inside a fixed layer. A message that
      // disappears soon afterwards stays in the list.
      for (const layer of changes.flatMap(({ addedNodes }) => [...addedNodes]))
        if (layer.parentElement?.closest('.fixed')) texts.push(layer.textContent!)
    }).observe(body, { childList: true, subtree: true })
    return texts
  })
  // Each call copies the list as it is then, which lets a poll see messages that come later.
  return () => messages.jsonValue()
}

/** Somewhere between the buttons and the panel. */
async function tapMap(page: Page) {
  // The mouse works in coordinates of the outer page, so the frame's place is added. In a frame
  // 800 pixels high the click lands 320 below its top and 60 from its left edge.
  const { x, y, height } = (await page.locator('iframe').boundingBox())!
  await page.mouse.click(x + 60, y + height * 0.4)
}
