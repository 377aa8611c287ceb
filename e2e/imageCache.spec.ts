/*
 * Checks how pictures are shown, kept for offline use, renewed and dropped to make room. The tests
 * load a small page that shows the pictures named in its query, while servePictures answers for
 * their server inside the browser. The object it returns is shared state: a test changes it
 * between loads to go offline, alter the picture or its headers, and reads from it which addresses
 * were asked for. Keeping happens some time after showing, so a test waits with untilKept before
 * it relies on a kept picture.
 */
import { expect, type Page, test } from '@playwright/test'

test.describe.configure({ timeout: 60_000 }) // the index comes only when the page is quiet

const truck = 'https://pictures.test/truck.svg'

test('one request serves two places', async ({ page }) => {
  const server = await servePictures(page)
  await open(page, truck)
  await expectTruck(page)
  await expect(page.getByAltText('The same truck')).toBeVisible()
  expect(server.asked).toEqual([truck])
})

test('a picture seen before shows offline', async ({ page }) => {
  const server = await servePictures(page)
  await open(page, truck)
  // Without this wait the reload could come before the picture is stored, and offline there would
  // be nothing to show.
  await untilKept(page, truck)
  server.online = false
  await page.reload()
  await expectTruck(page)
  // Requests refused while offline aren't recorded, so the list still holds the first one alone.
  expect(server.asked).toEqual([truck])
})

test('a stale picture shows at once and is renewed behind', async ({ page }) => {
  const server = await servePictures(page)
  server.headers['cache-control'] = 'max-age=0'
  await open(page, truck)
  await untilKept(page, truck)
  server.width = 20
  await page.reload()
  // The server already gives width 20, so width 10 proves that the kept copy was shown first.
  await expectTruck(page, 10)
  await expect.poll(() => server.asked.length, { timeout: 15_000 }).toBe(2)
  // The new copy is stored some time after the server was asked, so the page is reloaded until it
  // shows.
  await expect(async () => {
    await page.reload()
    await expectTruck(page, 20)
  }).toPass()
})

test('a damaged index loses no picture and is made anew', async ({ page }) => {
  const server = await servePictures(page)
  await open(page, truck)
  await untilKept(page, truck)
  await open(page) // which leaves the index alone
  // A file that a sync access handle holds open can't be opened for writing, so the damage is
  // tried until it succeeds.
  await expect(() => page.evaluate(damageFiles)).toPass()
  server.online = false
  // The pictures themselves lie in Cache Storage, apart from the damaged files, so the truck must
  // still be found there.
  await open(page, truck)
  await expectTruck(page)
  server.online = true
  const another = 'https://pictures.test/another.svg'
  await open(page, another)
  await untilKept(page, another)
})

test('on a full phone old pictures make room for new ones', async ({ page, context }) => {
  const server = await servePictures(page)
  // Makes every body larger than 100,000 bytes. Spaces after the root element are valid XML, so
  // the picture still loads.
  server.padding = ' '.repeat(100_000)
  const old = [1, 2, 3, 4].map(i => `https://pictures.test/${i}.svg`)
  await open(page, ...old)
  for (const address of old) await untilKept(page, address)

  const usage = await page.evaluate(async () => (await navigator.storage.estimate()).usage!)
  const browser = await context.newCDPSession(page)
  const { origin } = new URL(page.url())
  // Leaves 20,000 bytes free, too few for the next picture, so an old one has to go. The override
  // is a Chromium DevTools command and doesn't work in other engines.
  await browser.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: usage + 20_000 })
  await open(page, truck)
  await expectTruck(page)
  // The picture that was asked for first is the one expected to leave.
  await untilKept(page, old[0]!, false)
  await page.reload()
  await untilKept(page, truck)
})

test('a picture that may be shown but not read shows all the same', async ({ page }) => {
  const server = await servePictures(page)
  // The header names another origin, so a CORS fetch can't read the answer, while a plain image
  // element may still show it.
  server.headers['access-control-allow-origin'] = 'https://another.test'
  await open(page, truck)
  await expectTruck(page)
  // To read it, then to show it: older browsers ask twice for that, as a test has no HTTP cache.
  expect([2, 3]).toContain(server.asked.length)
})

test('what is no picture gives the error view', async ({ page }) => {
  const server = await servePictures(page)
  // The content type still says SVG, but the root element is html, so decoding fails. The message
  // is expected twice because the page shows each picture in two places.
  server.tag = 'html'
  await open(page, truck)
  await expect(page.getByText('No picture')).toHaveCount(2)
})

const unavailable: Record<string, () => void> = {
  'no cache storage': () => Reflect.deleteProperty(window, 'caches'),
  'a cache storage that fails': () => {
    CacheStorage.prototype.open = () => Promise.reject(new Error('Private mode'))
  },
  'a cache storage that never answers': () => {
    // A promise that never settles gives no error to catch, so the picture must not wait for the
    // cache without limit.
    CacheStorage.prototype.open = () => new Promise(() => {})
  },
}
for (const [what, breakIt] of Object.entries(unavailable)) {
  test(`pictures show with ${what}`, async ({ page }) => {
    // Runs before the page's own scripts. The function is sent over as text, so it can't use
    // variables from this file.
    await page.addInitScript(breakIt)
    await servePictures(page)
    await open(page, truck)
    await expectTruck(page)
  })
}

test('pictures show while another page has the index, and are kept once it has gone', async ({
  page,
  context,
}) => {
  await servePictures(page)
  await open(page, truck)
  await untilKept(page, truck)

  const second = await context.newPage()
  // Routes belong to a single page, so the second one needs its own, though both share the storage
  // of the context.
  await servePictures(second)
  const another = 'https://pictures.test/another.svg'
  await open(second, another)
  await expectTruck(second)
  // The listener starts after the picture has shown, so this relies on the worker starting later
  // than that. The first page is closed once the second has its worker.
  await second.waitForEvent('worker')
  await page.close()
  await untilKept(second, another)
})

async function servePictures(page: Page) {
  const server = {
    online: true,
    width: 10,
    headers: { 'access-control-allow-origin': '*' } as Record<string, string>,
    tag: 'svg',
    padding: '',
    asked: [] as string[],
  }
  // The state is read anew for each request, so a change counts from the next one on.
  await page.route('https://pictures.test/**', async route => {
    if (!server.online) return route.abort()
    server.asked.push(route.request().url())
    const { tag, width, padding, headers } = server
    const body = `<${tag} xmlns="http://www.w3.org/2000/svg" width="${width}" height="10"/>${padding}`
    await route.fulfill({ contentType: 'image/svg+xml', headers, body })
  })
  return server
}

async function open(page: Page, ...pictures: string[]) {
  // Repeats the key for each picture and keeps their order; without pictures the query is empty.
  const query = new URLSearchParams(pictures.map(address => ['picture', address]))
  await page.goto(`/e2e/pages/imageCache.html?${query}`)
}

async function expectTruck(page: Page, width = 10) {
  // A picture that fails to load has the natural width 0, so this also proves that it was decoded.
  await expect(page.getByAltText('Truck', { exact: true })).toHaveJSProperty('naturalWidth', width)
}

async function untilKept(page: Page, address: string, kept = true) {
  // Runs in the page, hence the address goes in as an argument. A Response can't be handed back to
  // the test, so it is turned into a boolean.
  const isKept = () => page.evaluate(async address => !!(await caches.match(address)), address)
  await expect.poll(isKept, { timeout: 15_000 }).toBe(kept)
}

/** Writes over all files of the index, but for the first bytes, which name them. */
async function damageFiles() {
  // The list grows while the loop goes over it, which takes in nested folders without recursion.
  const folders = [await navigator.storage.getDirectory()]
  for (const folder of folders)
    for await (const entry of (folder as any).values()) {
      if (entry.kind === 'directory') folders.push(entry)
      else {
        const { size } = await entry.getFile()
        const file = await entry.createWritable({ keepExistingData: true })
        // A file of 5000 bytes keeps its first 4096 and ends up 14,095 long. Without
        // keepExistingData the kept part would be lost, and nothing reaches the file before close.
        if (size > 4096) await file.write({ type: 'write', position: 4096, data: 'x'.repeat(9999) })
        await file.close()
      }
    }
}
