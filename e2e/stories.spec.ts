/*
 * Opens a full-page banner whose stories are set through switches of the simulated host, and
 * checks the pop-up, the stories behind it, and the events and requests they cause. The switches
 * have to be set before the module is opened, which openStories takes care of. Tests move with the
 * buttons for the next and previous story and read the place from the progress bar, as in "Story 2
 * of 3". Pictures are timed by a clock that a test can replace, whereas videos really play and are
 * sped up to reach their end.
 */
import { expect, type FrameLocator, type Page, test } from '@playwright/test'
import type { HostSwitches } from '../simulator/hostAnswers'
import { barriersIn } from './support/barriers'
import { holdRequests } from './support/holdRequests'
import { openSimulator } from './support/openModule'

test.use({ hasTouch: true })

const REDIRECTION = '/palvex/pages/awareness-redirection'

async function openStories(page: Page, switches: Partial<HostSwitches>) {
  const { phone, host } = await openSimulator(page)
  await host.turn(switches)
  await host.routeTo('full_page_banner')
  const button = (name: string) => phone.getByRole('button', { name, exact: true })
  // Joins name, action and details of each chosen event into one line, in the order the host
  // recorded them, so that whole sequences can be compared.
  const events = async (...names: string[]) =>
    (await host.events())
      .filter(({ event_name }) => names.includes(event_name!))
      .map(({ event_name, event_action, miscellaneous }) =>
        [event_name, event_action, miscellaneous].join(' '),
      )
  return { phone, host, button, events }
}

const story = (phone: FrameLocator) => phone.getByRole('progressbar', { name: 'Stories' })
const isAt = (phone: FrameLocator, place: string) =>
  expect(story(phone)).toHaveAttribute('aria-valuetext', place)
const video = (phone: FrameLocator) => phone.locator('video')
const timeOf = (phone: FrameLocator) =>
  video(phone).evaluate(({ currentTime }: HTMLVideoElement) => currentTime)

test('The pop-up shows up to three stories, and its cross leads back to the host', async ({
  page,
}) => {
  const { phone, host, button, events } = await openStories(page, { stories: 'none' })
  // Every button but the cross is taken for a story's card.
  const cards = phone.locator('button:not([aria-label="Close"])')
  const shows = async (count: number) => {
    await expect(phone.getByText('New for your fleet')).toBeVisible()
    await expect(cards).toHaveCount(count)
  }
  await shows(0)
  // Five stories still give three cards. The banner is opened again each time without closing the
  // one before.
  for (const [stories, count] of [
    ['one', 1],
    ['two', 2],
    ['three', 3],
    ['five', 3],
  ] as const) {
    await host.turn({ stories })
    await host.routeTo('full_page_banner')
    await shows(count)
  }
  expect(await barriersIn(phone.locator('#app'))).toEqual([])
  await button('Close').click()
  await expect(phone.locator('#app')).toBeEmpty()
  const all = 'fuel_sensor,safety_score,parking_lock,khata,sell_truck'
  // Each opening logs a view of its own, so only the last two events are compared. They name all
  // five products although the slots are three.
  await expect
    .poll(async () => (await events('awareness_popup')).slice(-2))
    .toEqual([
      `awareness_popup view slotcount:3::productload:${all}`,
      `awareness_popup click slotcount:3::productload:${all}::dismissType:cross::prodselected:`,
    ])
  // Closing reports each of the five stories, also the two without a card. The exact number shows
  // that the openings before reported none.
  expect(await host.requests('/rest/palvex/pages/update-story')).toMatchObject(
    Array(5).fill({ method: 'POST', body: { activity: 'CLOSED' } }),
  )
})

test('A banner that says nothing, or that nobody can read, leaves the owner where he was', async ({
  page,
}) => {
  const { phone, host, button } = await openStories(page, { stories: 'missing' })
  const banners = [
    '{"main": 5}',
    'no JSON',
    '{"type": "small_view"}',
    '{"main": [{"name": "story_section", "components": [{"id": 7}]}]}',
  ]
  // With no banner at all, the module leaves by itself, which is the first leaving counted.
  await expect.poll(() => host.modulesLeft()).toBe(1)
  for (const [i, banner] of banners.entries()) {
    await host.answer({ 'gps.data.getARPTData': { userScreen: 'home', banner } })
    await host.routeTo('full_page_banner')
    // One leaving came before the loop, so the first banner makes it 2 and the fourth 5.
    await expect.poll(() => host.modulesLeft()).toBe(i + 2)
  }
  await expect(phone.locator('#app')).toBeEmpty()
  expect(await host.crashReports()).toEqual([])

  // An empty object can be read, unlike the banners above, so the pop-up opens and can be closed.
  await host.answer({ 'gps.data.getARPTData': { banner: '{}' } })
  await host.routeTo('full_page_banner')
  await button('Close').waitFor()
  const [app, cross] = [
    await phone.locator('#app').boundingBox(),
    await button('Close').boundingBox(),
  ]
  expect(cross!.x).toBeGreaterThan(app!.x + app!.width / 2) // also where no words stand beside it
})

test('The tapped story comes first; taps lead on and back, and the last one stays', async ({
  page,
}) => {
  const { phone, host, button, events } = await openStories(page, { stories: 'three' })
  await button('Lock at night').click()
  await isAt(phone, 'Story 1 of 3')
  await expect(button('Learn more')).toBeVisible()
  expect(await barriersIn(phone.locator('#app'))).toEqual([])
  // There is nothing before the first story, so this tap leaves it in place; the next one leads to
  // story 2.
  await button('Previous story').click()
  await button('Next story').click()
  await isAt(phone, 'Story 2 of 3')
  await expect(video(phone)).toBeVisible()
  await button('Next story').click()
  // The second of these taps falls on the last story, which stays.
  await button('Next story').click()
  await isAt(phone, 'Story 3 of 3')
  await expect(button('Get a fuel sensor')).toBeVisible()
  await button('Previous story').click()
  await isAt(phone, 'Story 2 of 3')

  await host.back()
  await expect(phone.locator('#app')).toBeEmpty()
  expect(await host.modulesLeft()).toBe(1)
  // Builds the expected line for a tap. The number and product are those of the story that was
  // tapped, not of the one it leads to.
  const click = (number: number, clickType: string, product: string, seek = 'manual') =>
    `story_tray click storynumber:${number}::seekType:${seek}::clickType:${clickType}::product:${product}`
  // The tapped third story and the first have changed places in Seqload. Taps that lead nowhere,
  // left on 1 and right on 3, are logged all the same.
  await expect
    .poll(() => events('story_tray'))
    .toEqual([
      'story_tray view slotcount:3::productload:fuel_sensor,safety_score,parking_lock::Seqload:parking_lock,safety_score,fuel_sensor',
      click(1, 'left', 'parking_lock'),
      click(1, 'right', 'parking_lock'),
      click(2, 'right', 'safety_score'),
      click(3, 'right', 'fuel_sensor'),
      click(3, 'left', 'fuel_sensor'),
      click(2, 'device back', 'safety_score', ''),
    ])
  // The second story brings no such event, and the third one only one, although it was tapped
  // again while it stayed.
  expect(await events('cta_view')).toEqual([
    'cta_view view productload:parking_lock',
    'cta_view view productload:fuel_sensor',
  ])
})

test('A picture stays when its time is over, and the host hears of it once', async ({ page }) => {
  // Installed before the page opens, so that the timers of the app run on this clock from the
  // start.
  await page.clock.install()
  const { phone, button, events } = await openStories(page, {
    stories: 'two',
    storyView: 'small_view',
  })
  await expect(button('Get a fuel sensor')).toBeVisible()
  // Runs 100 seconds of timers, more than three times the 30 seconds of a picture. A timer that
  // began again would log more than one event.
  await page.clock.runFor(100_000)
  await expect
    .poll(() => events('story_tray'))
    .toEqual([
      expect.stringContaining('Seqload:fuel_sensor,safety_score'),
      'story_tray click storynumber:1::seekType:auto::clickType:::product:fuel_sensor',
    ])
  await isAt(phone, 'Story 1 of 2')
})

test('A video stands while the owner holds it or is away, and leads on at its end', async ({
  page,
}) => {
  const { phone, host, button } = await openStories(page, {
    stories: 'three',
    storyView: 'small_view',
  })
  await button('Next story').click()
  // A time above 0 means that the video really plays, without which the pauses below would prove
  // nothing.
  await expect.poll(() => timeOf(phone)).toBeGreaterThan(0)
  const stands = async () => {
    await expect(video(phone)).toHaveJSProperty('paused', true)
    await isAt(phone, 'Story 2 of 3')
  }

  // The finger rests on the button for the next story, so its release could be mistaken for a tap.
  // Story 2 must stay and play on.
  await button('Next story').hover()
  await page.mouse.down()
  await stands()
  await page.waitForTimeout(400) // longer than a tap
  await page.mouse.up()
  await expect(video(phone)).toHaveJSProperty('paused', false)
  await isAt(phone, 'Story 2 of 3')

  await host.setPhone({ inFront: false })
  await stands()
  await host.setPhone({ inFront: true })
  await expect(video(phone)).toHaveJSProperty('paused', false)

  await video(phone).evaluate((shown: HTMLVideoElement) => {
    // At 16 times the speed the video soon reaches its own end, which has to lead on by itself.
    shown.playbackRate = 16
  })
  await isAt(phone, 'Story 3 of 3')
})

test('A video that gets ready late never plays over another story; the last one stays at its end', async ({
  page,
}) => {
  // Keeps the video from loading until the owner has gone back to the picture.
  const come = await holdRequests(page, '**/upright_video.mp4')
  await page.clock.install()
  const { phone, button } = await openStories(page, { stories: 'five', storyView: 'small_view' })
  await button('Next story').click()
  await isAt(phone, 'Story 2 of 5')
  await expect(phone.getByRole('status', { name: 'Loading' })).toBeVisible()
  await page.clock.fastForward(5000) // the story is shown without the video's first frame
  await expect(video(phone)).toBeVisible()
  await button('Previous story').click()
  // Let go only now, when another story is on the screen.
  come()
  await expect(button('Get a fuel sensor')).toBeVisible()
  await expect(video(phone)).toHaveCount(0)
  await page.waitForTimeout(500) // the video would be ready by then
  // Reads how long the bar's running animations take, in whole seconds.
  const seconds = await story(phone).evaluate(bar =>
    bar
      .getAnimations({ subtree: true })
      .map(({ effect }) => Math.round(Number(effect!.getTiming().duration) / 1000)),
  )
  // Exactly one animation of 30 seconds: the late video has neither added one nor put its own
  // length in place of the picture's.
  expect(seconds).toEqual([30]) // the picture keeps its own time

  for (const place of [2, 3, 4, 5]) {
    await button('Next story').click()
    await isAt(phone, `Story ${place} of 5`)
  }
  await video(phone).evaluate((shown: HTMLVideoElement) => {
    shown.playbackRate = 16
  })
  await expect(video(phone)).toHaveJSProperty('ended', true)
  // Holding and letting go starts a paused video again, as the test above shows. One that has
  // ended must stay at its end, and the release must not lead back.
  await button('Previous story').hover()
  await page.mouse.down()
  await page.waitForTimeout(400) // longer than a tap
  await page.mouse.up()
  await expect(video(phone)).toHaveJSProperty('ended', true)
  await isAt(phone, 'Story 5 of 5')
})

test('Pictures and videos that fail let the owner go on', async ({ page }) => {
  // Two kinds of failure: the picture's request breaks off, while the videos get an answer with
  // status 404.
  await page.route('**/story/fuel_sensor.svg', route => route.abort())
  await page.route('**/*.mp4', route => route.fulfill({ status: 404 }))
  const { phone, button } = await openStories(page, { stories: 'three' })
  const broken = phone.getByRole('img', { name: 'Picture not available' })
  await expect(broken).toHaveCount(1)
  await button('Stop fuel theft').click()
  await expect(button('Next story')).toBeVisible()
  // More than one picture may be marked as missing by now, so the last one is looked at.
  await expect(broken.last()).toBeVisible()
  await button('Next story').click()
  await isAt(phone, 'Story 2 of 3')
  await expect(broken.last()).toBeVisible()
  await button('Next story').click()
  // The third story is whole and shows its button, so the two before it have not stopped the tray.
  await expect(button('Learn more')).toBeVisible()
})

test("A picture that may only be shown is shown; its server never sees the owner's session", async ({
  page,
}) => {
  const address = 'https://pictures.test/story.svg'
  const headers: Record<string, string>[] = []
  await page.route(address, route => {
    headers.push(route.request().headers())
    const body = '<svg xmlns="http://www.w3.org/2000/svg" width="9" height="16"/>'
    // Allows only another origin to read the picture. A script's fetch would be refused, but an
    // image element may still show it.
    const forOthers = { 'Access-Control-Allow-Origin': 'https://others.test' }
    return route.fulfill({ contentType: 'image/svg+xml', headers: forOthers, body })
  })
  const { phone, host } = await openSimulator(page)
  const components = [{ id: 'abroad', onClickAction: { route: address } }]
  const banner = JSON.stringify({
    type: 'small_view',
    main: [{ name: 'story_section', components }],
  })
  await host.answer({ 'gps.data.getARPTData': { banner } })
  await host.routeTo('full_page_banner')
  await expect(phone.locator(`img[src="${address}"]`)).toBeVisible()
  // Holds for every request made for the picture, whether by script or by the image element: none
  // has a token header.
  expect(headers.filter(({ token }) => token)).toEqual([])
})

test('The button of a story opens the host, and says so when nobody knows where it leads', async ({
  page,
}) => {
  const { phone, host, button, events } = await openStories(page, {
    stories: 'one',
    storyView: 'small_view',
  })
  const follow = button('Get a fuel sensor')
  // A successful answer without a destination, which the owner must be told about instead of
  // nothing happening.
  await host.serve(REDIRECTION, { body: { success: true, data: null } })
  await follow.click()
  await expect(phone.getByText('Some error occurred!')).toBeVisible()

  await host.serve(REDIRECTION, null)
  await follow.click()
  await expect(
    page.getByText('VEHICLE_DETAILS_GPS_SUBSCRIPTION_PAGE', { exact: true }),
  ).toBeVisible()
  // One message for two taps: the one that led nowhere has not reached the host.
  expect(await host.messages('app.redirect.handleActionResponse')).toMatchObject([
    { args: { ad: { vehicleData: { vNumber: expect.any(String) }, hardwareType: 'GPS' } } },
  ])
  // Both taps asked the server, so the first, empty answer was not kept for the second.
  expect((await host.requests(REDIRECTION)).map(({ query }) => query)).toEqual([
    { name: 'Get a fuel sensor' },
    { name: 'Get a fuel sensor' },
  ])
  expect((await events('story_tray')).at(-1)).toContain('clickType:CTA')
})
