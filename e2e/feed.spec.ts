/*
 * Exercises the parts of a feed on a test page: hints, sight tracking, photos, sliding rows, video
 * and picking a contact. The page collects what its parts tell in window.notices, and tests
 * compare that list with what is visible. Leaving the app, slow downloads, refused sound and
 * native plugins are imitated inside the browser. Replacements for browser functions go in through
 * addInitScript before the page is opened, because its scripts must find them in place.
 */
import { expect, type Page, test } from '@playwright/test'
import { drag } from './support/touch'

test.use({ viewport: { width: 360, height: 640 }, hasTouch: true })

const notices = (page: Page) => page.evaluate(() => [...window.notices])

/**
 * The browser tab stays visible during a test, so `hidden` is overridden on the document and the
 * event sent by hand. Without `configurable` the second call could not define the property again.
 */
const leaveApp = (page: Page, hidden: boolean) =>
  page.evaluate(hidden => {
    Object.defineProperty(document, 'hidden', { value: hidden, configurable: true })
    document.dispatchEvent(new Event('visibilitychange'))
  }, hidden)

/**
 * The feed scrolls inside `main`, so scrolling the window would not move it.
 */
const scrollToEnd = (page: Page) =>
  page.locator('main').evaluate(feed => feed.scrollTo(0, feed.scrollHeight))

test('Hints point out what is on the screen, one after the other', async ({ page }) => {
  await page.goto('/e2e/pages/feed.html')
  await page.getByRole('button', { name: 'Bell' }).click()
  const first = page.getByRole('dialog', { name: 'You have a new notification' })
  await first.click({ position: { x: 100, y: 500 } })

  // The one whose target is missing is left out.
  const second = page.getByRole('dialog', { name: 'Tap to learn' })
  await expect(second).toBeVisible()
  await expect(first).toHaveCount(0)
  // A bounding box is null for what is not visible, so it is read after the hint has been seen.
  const target = (await page.getByRole('region', { name: 'Messages' }).boundingBox())!
  const bubble = (await second.getByText('Tap to learn').boundingBox())!
  expect(bubble.y).toBeGreaterThan(target.y + target.height) // there is no room above
  // The notice belongs to the end of the whole row of hints, so it may not come while the second
  // is open.
  expect(await notices(page)).not.toContain('hints seen')
  await second.getByRole('button', { name: 'Got it' }).click()
  await expect.poll(() => notices(page)).toContain('hints seen')
})

test('A hint on a page that just opens brings its target into sight and leaves the page in place', async ({
  page,
}) => {
  await page.goto('/e2e/pages/feed.html')
  await page.getByRole('button', { name: 'History' }).click()
  await expect(page.getByRole('dialog', { name: 'Choose other days here' })).toBeVisible()
  const history = page.getByRole('heading', { name: 'History' })
  await expect(history).toBeInViewport({ ratio: 1 })
  // Bringing the heading into sight must not push the page sideways: it keeps its distance from
  // the left edge, and the date range stays visible too.
  expect((await history.boundingBox())!.x).toBeGreaterThan(40)
  await expect(page.getByText('Date range')).toBeInViewport({ ratio: 0.99 })
})

test('A view counts as seen while all of it is in sight, its page on top and the app in front', async ({
  page,
}) => {
  await page.goto('/e2e/pages/feed.html')
  const told: string[] = []
  // Adds the expected notice and compares the whole history, so a doubled notice fails as much as
  // a missing one. After the third call the list must read seen, gone, seen.
  const photosAre = async (state: 'seen' | 'gone') => {
    told.push(`Photos ${state}`)
    await expect
      .poll(async () => (await notices(page)).filter(notice => notice.startsWith('Photos')))
      .toEqual(told)
  }
  await photosAre('seen')
  await leaveApp(page, true)
  await photosAre('gone')
  await leaveApp(page, false)
  await photosAre('seen')
  await page.getByRole('button', { name: 'Bell' }).click()
  await photosAre('gone')
  // Both presses together may add a single 'seen'; anything told between them would break the
  // list.
  await page.keyboard.press('F9')
  await page.keyboard.press('F9')
  await photosAre('seen')
  await page.locator('main').evaluate(feed => feed.scrollBy(0, 330)) // the card's top is cut off
  await photosAre('gone')
})

test('Photos turn by a swipe, which is no tap, and load as the owner comes near', async ({
  page,
}) => {
  const asked: string[] = []
  // Listens before the page opens, so that the first pictures are recorded as well.
  page.on('request', request => asked.push(new URL(request.url()).pathname))
  await page.goto('/e2e/pages/feed.html')
  const photos = page.getByRole('region', { name: 'Photos' })
  await expect(photos.getByRole('group', { name: '2 of 4' }).locator('img')).toBeInViewport()
  expect(asked).not.toContain('/static-content/back.png')
  await photos.tap({ trial: true }) // a page that has just opened takes no fingers
  const { x, y, width } = (await photos.boundingBox())!
  // Starts 40 pixels inside the right edge and moves 200 to the left. With a region 360 wide at x
  // 0, that is from 320 to 120.
  await drag(page, { from: { x: x + width - 40, y: y + 60 }, across: -200 })
  await expect(photos.getByRole('group', { name: '3 of 4' }).locator('img')).toBeInViewport({
    ratio: 0.9,
  })
  await expect.poll(() => asked).toContain('/static-content/back.png')
  await photos.tap()
  // The one 'open' notice comes from the tap. Had the swipe counted as a tap too, there would be
  // another.
  expect((await notices(page)).filter(notice => /^(photo|open)/.test(notice))).toEqual([
    'photo 2',
    'open right',
  ])
})

test('A photo tells how much of it has come, or that it does not come', async ({ page }) => {
  await page.addInitScript(() => {
    const load = window.fetch
    // Half of the 1000 bytes that content-length promises, so the progress bar has to stand at 50.
    const half = new Uint8Array(500)
    const slowly = new ReadableStream({
      start(body) {
        body.enqueue(half)
        // The second half waits for a click, which holds the download at the halfway mark for as
        // long as the test needs.
        window.addEventListener('click', () => {
          body.enqueue(half)
          body.close()
        })
      },
    })
    // Other addresses go to the real fetch, so just this one picture is slowed down.
    window.fetch = async (asked, options) =>
      String(asked).endsWith('left.png')
        ? new Response(slowly, { headers: { 'content-length': '1000' } })
        : load(asked, options)
  })
  await page.goto('/e2e/pages/feed.html')
  const photo = page.getByRole('group', { name: '2 of 4' })
  await expect(photo.getByRole('progressbar')).toHaveAttribute('aria-valuenow', '50')
  // The click lets the download finish. Its 1000 bytes are all zero and make no picture, so the
  // complete file still has to end in the error image.
  await page.mouse.click(5, 300)
  await expect(photo.getByRole('img', { name: 'Picture not available' })).toBeVisible()
})

test('Arrows lead to the first and the last slide, also after one has gone', async ({ page }) => {
  await page.goto('/e2e/pages/feed.html')
  const offers = page.getByRole('region', { name: 'Offers' })
  const previous = offers.getByRole('button', { name: 'Previous slide' })
  const next = offers.getByRole('button', { name: 'Next slide' })
  // A slide is recognised by its own Close button; the ratio of 0.99 leaves room for fractions of
  // a pixel.
  const shown = (name: string) =>
    expect(offers.getByRole('button', { name: `Close ${name}` })).toBeInViewport({ ratio: 0.99 })
  await offers.scrollIntoViewIfNeeded()
  await shown('Diesel')
  await expect(previous).toHaveCount(0)
  await next.click()
  await shown('Toll')
  // Tyres moves into the gap and is now the last slide, so the arrow forward must go.
  await offers.getByRole('button', { name: 'Close Toll' }).click()
  await shown('Tyres')
  await expect(next).toHaveCount(0)
  // With the last slide closed there is nothing to move up, so the row has to step back to Diesel,
  // now also the first.
  await offers.getByRole('button', { name: 'Close Tyres' }).click()
  await shown('Diesel')
  await expect(previous).toHaveCount(0)
})

test('Messages turn by themselves without end, but not while covered or held', async ({ page }) => {
  await page.clock.install()
  await page.goto('/e2e/pages/feed.html')
  // Messages out of turn are inert, which leaves the current one as the single match.
  const shown = page.getByRole('region', { name: 'Messages' }).locator('[role=group]:not([inert])')
  await expect(shown).toHaveText('3 photo views')
  await expect(shown).toHaveText('2 calls')
  await expect(shown).toHaveText('12 views')

  // Reads whichever message is showing at that moment, runs five seconds of page time and expects
  // the same text.
  const staysStill = async () => {
    const resting = await shown.textContent()
    await page.clock.runFor(5000)
    await expect(shown).toHaveText(resting!)
  }
  const { x, y } = (await shown.boundingBox())!
  await page.mouse.move(x + 30, y + 20)
  await page.mouse.down()
  await staysStill()
  await page.mouse.up()
  await page.getByRole('button', { name: 'Bell' }).click()
  // The dialog must be there before time runs on, or a message could still turn uncovered.
  await expect(page.getByRole('dialog')).toBeVisible()
  await staysStill()
})

test('Offers slide by until a finger stops them, and leave nothing behind', async ({ page }) => {
  await page.goto('/e2e/pages/feed.html')
  // The text occurs several times in the row; the test follows the third one throughout.
  const offer = page.getByText('Insurance').nth(2)
  const place = async () => (await offer.boundingBox())!.x
  const first = await place()
  await expect.poll(place).toBeLessThan(first - 10)
  const { y } = (await offer.boundingBox())!
  await page.mouse.move(180, y + 10)
  await page.mouse.down()
  await page.waitForTimeout(100) // it stops with the next frame
  const held = await place()
  await page.waitForTimeout(300)
  // Compared exactly, since a held row may not creep on by even a fraction of a pixel.
  expect(await place()).toBe(held)
  await page.mouse.up()
  await expect.poll(place).toBeLessThan(held - 10)

  // A weak reference lets the test ask for the element later without itself keeping it in memory.
  const shown = await offer.evaluateHandle(view => new WeakRef(view))
  await page.keyboard.press('F9')
  await expect(offer).toHaveCount(0)
  // Garbage collection is requested through the DevTools protocol, which ties this test to
  // Chromium.
  const browser = await page.context().newCDPSession(page)
  const isKept = async () => {
    await browser.send('HeapProfiler.collectGarbage')
    return shown.evaluate(view => view.deref() !== undefined)
  }
  // Polled, because one collection may not yet free everything that was just removed.
  await expect.poll(isKept).toBe(false)
})

test('A video rests while the owner does not see it, and goes on afterwards', async ({ page }) => {
  await page.goto('/e2e/pages/feed.html')
  const video = page.locator('video')
  const isPaused = () => video.evaluate(({ paused }: HTMLVideoElement) => paused)
  // Waits for the video to report itself ready, so that Play does not meet one that is still
  // loading.
  await expect(page.getByText('Video ready')).toBeAttached()
  await scrollToEnd(page)
  await page.getByRole('button', { name: 'Play' }).click()
  await expect.poll(isPaused).toBe(false)
  await leaveApp(page, true)
  await expect.poll(isPaused).toBe(true)
  await leaveApp(page, false)
  await expect.poll(isPaused).toBe(false)
  await page.getByRole('button', { name: 'Bell' }).click()
  await expect.poll(isPaused).toBe(true)
  await page.keyboard.press('F9')
  await page.keyboard.press('F9')
  await expect.poll(() => notices(page)).toContain('hints seen') // they have scrolled the video away
  await scrollToEnd(page)
  await expect.poll(isPaused).toBe(false)

  // From here the owner has paused it himself. Coming back into sight must then not start it
  // again, unlike after the pauses above.
  await page.getByRole('button', { name: 'Pause' }).click()
  const lastOfVideo = async () => (await notices(page)).findLast(notice => /^Video/.test(notice))
  // Scrolling and checking are repeated together, as a single scroll may stop short of the new
  // end.
  await expect(async () => {
    await scrollToEnd(page) // pictures that have come meanwhile make the page longer
    expect(await lastOfVideo()).toBe('Video seen')
  }).toPass()
  await leaveApp(page, true)
  await expect.poll(lastOfVideo).toBe('Video gone')
  await leaveApp(page, false)
  await expect.poll(lastOfVideo).toBe('Video seen')
  expect(await isPaused()).toBe(true)
})

test('A video plays without sound where the phone refuses it, and tells when it fails', async ({
  page,
}) => {
  await page.addInitScript(() => {
    const { play } = HTMLMediaElement.prototype
    // Imitates a phone that refuses sound: a muted video reaches the real play, any other is
    // rejected with the error browsers use for this.
    HTMLMediaElement.prototype.play = function () {
      if (this.muted) return play.call(this)
      return Promise.reject(new DOMException('No sound yet', 'NotAllowedError'))
    }
  })
  await page.goto('/e2e/pages/feed.html')
  await expect(page.getByText('Video ready')).toBeAttached()
  await scrollToEnd(page)
  await page.getByRole('button', { name: 'Play' }).click()
  // A time above zero shows that the video really runs, not just that play was called.
  await expect
    .poll(() => page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime))
    .toBeGreaterThan(0)
  await page.goto('/e2e/pages/feed.html#missing')
  // Changing just the part after # does not load the page again, so the reload is needed for it to
  // take effect.
  await page.reload()
  await expect(page.getByText('Video failed')).toBeAttached()
})

test('The owner picks a contact, or learns where to allow it', async ({ page }) => {
  await page.addInitScript(() => {
    // Stands in for the native plugins, keyed by plugin and method. The permission answer is
    // whatever follows # in the address, so #granted yields 'granted'.
    const plugins: Record<string, () => unknown> = {
      'Contacts.requestPermissions': () => ({ contacts: location.hash.slice(1) }),
      'Contacts.pickContact': () => ({
        contact: { name: { display: 'Ravi' }, phones: [{ number: '+91 98765 43210' }] },
      }),
      'NativeSettings.open': () => window.notices.push('settings'),
    }
    // Splits each key at the dot: 'Contacts.pickContact' becomes the plugin Contacts with the
    // method pickContact. The order of the keys counts, as the first two are merged into one
    // plugin below and the third stands alone.
    const headers = Object.keys(plugins).map(call => {
      const [name, method] = call.split('.')
      return { name, methods: [{ name: method, rtype: 'promise' }] }
    })
    Object.assign(window, {
      Capacitor: {
        PluginHeaders: [
          { name: 'Contacts', methods: headers.slice(0, 2).flatMap(({ methods }) => methods) },
          headers[2],
        ],
        nativePromise: async (plugin: string, method: string) => plugins[`${plugin}.${method}`]!(),
      },
    })
  })
  const pick = page.getByRole('button', { name: 'Choose from Contacts' })
  await page.goto('/e2e/pages/feed.html#granted')
  await pick.click()
  await expect(page.getByText('Ravi +91 98765 43210')).toBeVisible()

  // Changes the next permission answer without a reload, so the replaced plugins stay as they are.
  await page.evaluate(() => (location.hash = 'denied'))
  await pick.click()
  const popup = page.getByRole('dialog', { name: 'You need to grant access to contacts' })
  await popup.getByRole('button', { name: 'Close' }).click()
  await expect(popup).toHaveCount(0)
  await expect(page.getByText('nobody')).toBeVisible()
  await pick.click()
  await expect(popup).toBeVisible()
  // Goes away and returns with the popup still open, as an owner would who finds the settings by
  // himself.
  await leaveApp(page, true)
  await leaveApp(page, false)
  // Read once without polling, so the notice must be there as soon as the app is back.
  expect(await notices(page)).toContain('back from settings')
  await popup.getByRole('button', { name: 'Open Settings' }).click()
  await expect(popup).toHaveCount(0)
  expect(await notices(page)).toContain('settings')
})
