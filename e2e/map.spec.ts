/*
 * Drives a map in a real page by taps, raw touches and calls to window.page, and judges the result
 * by pixels of a snapshot, by the camera and by a list of notices. Before each test the page is
 * loaded and its grey line awaited, so a test starts from a drawn map. Places go through
 * screenPoint to become pixels, which tap, digits and colorAt then use. The map may work on after
 * a call has returned, which is why so many results are polled. Several tests empty the notices
 * before they wait for 'rest', lest an older one count.
 */
import { type Page, expect as promptly, test } from '@playwright/test'
import type { LatLng } from '../src/platform/map/mapObjects'
import type {} from './pages/map'

// A busy machine without a GPU draws maps slowly.
const expect = promptly.configure({ timeout: 20_000 })
test.describe.configure({ timeout: 60_000 })
test.use({ viewport: { width: 360, height: 640 }, hasTouch: true })

const truck = { lat: 26.912, lng: 75.787 }
const onPath = { lat: 26.92, lng: 75.8 }
const inFence = { lat: 26.9, lng: 75.79 }
const elsewhere = { lat: 26.9204, lng: 75.7704 }
/**
 * The grey of the line at onPath. Reading it means that the lines are drawn, and its absence that
 * this line has gone.
 */
const path = [68, 68, 68]

test.beforeEach(async ({ page }) => {
  await page.goto('/e2e/pages/map.html')
  await expect.poll(() => colorAt(page, onPath)).toEqual(path)
})

test('a tap goes to the marker, circle or place that it hits', async ({ page }) => {
  // A tap that hits nothing reports the place itself to three decimals: elsewhere, at 26.9204 and
  // 75.7704, becomes 26.920 75.770.
  const taps: [LatLng, string][] = [
    [truck, 'truck'],
    [{ lat: 26.931, lng: 75.8 }, 'stop'],
    [inFence, 'fence'],
    [elsewhere, 'map 26.920 75.770'],
  ]
  for (const [place, taker] of taps) {
    await tap(page, place)
    await expect.poll(() => lastNotice(page)).toBe(taker)
  }
  await page.evaluate(() => window.page.controller.moveMarker('truck', { lat: 26.915, lng: 75.78 }))
  // The last notice is still the map's from the loop, so 'truck' can come from this tap alone and
  // proves that the marker is hit where it was moved to.
  await tap(page, { lat: 26.915, lng: 75.78 })
  await expect.poll(() => lastNotice(page)).toBe('truck')
  await page.getByRole('button', { name: '40 km/h' }).tap()
  await expect.poll(() => lastNotice(page)).toBe('window')
})

test("the credits open outside, and the app's page stays", async ({ page }) => {
  const credit = page.getByRole('link', { name: 'Simulated map' })
  if (!(await credit.isVisible())) await page.getByLabel('Toggle attribution').click()
  const outside = page.waitForEvent('popup')
  await credit.click()
  await outside
  // Had the link replaced the page, window.page would be gone and colorAt would give an empty
  // array.
  await expect.poll(() => colorAt(page, onPath)).toEqual(path)
})

test('lines, circles and markers follow the sets that they are given', async ({ page }) => {
  const plain = await colorAt(page, elsewhere)
  await page.evaluate(
    ([center, gone]) => {
      window.page.show({
        circles: [{ id: 'new', center: center!, radius: 200, fill: '#ff0000' }],
        polylines: [{ id: 'path', points: [gone!, center!], color: '#00ff00', width: 6 }],
      })
    },
    [elsewhere, inFence],
  )
  // This point lies 0.001 degrees, about 111 m, north of the centre: inside the radius of 200 m,
  // but clear of the green line, which ends at the centre.
  await expect.poll(() => colorAt(page, { lat: 26.9214, lng: 75.7704 })).toEqual([255, 0, 0])
  await expect.poll(() => colorAt(page, onPath)).not.toEqual(path)
  const halfway = { lat: 26.9102, lng: 75.7802 }
  await expect.poll(() => colorAt(page, halfway)).toEqual([0, 255, 0])
  await page.evaluate(() => window.page.show({ circles: [], polylines: [] }))
  await expect.poll(() => colorAt(page, elsewhere)).toEqual(plain)
})

test('a line of a month is whole, and goes as a whole', async ({ page }) => {
  const on = (part: number) => ({ lat: 26.9 + 0.02 * part, lng: 75.79 - 0.02 * part })
  const points = Array.from({ length: 9001 }, (_, i) => on(i / 9000))
  // Four places spread along the 9000 segments, so that a piece missing or left behind near one of
  // them shows.
  const places = [0.15, 0.4, 0.6, 0.9].map(on)
  const colors = () => Promise.all(places.map(place => colorAt(page, place)))
  const plain = await colors()
  await page.evaluate(points => {
    window.page.show({ polylines: [{ id: 'month', points, color: '#00ff00', width: 6 }] })
  }, points)
  await expect.poll(colors).toEqual(places.map(() => [0, 255, 0]))
  await page.evaluate(() => window.page.show({ polylines: [] }))
  await expect.poll(colors).toEqual(plain)
})

test('a marker that was moved stays until it is given another position', async ({ page }) => {
  const moved = { lat: 26.92, lng: 75.78 }
  const position = () => page.evaluate(() => window.page.controller.markerPosition('truck'))
  await page.evaluate(to => window.page.controller.moveMarker('truck', to), moved)
  await page.evaluate(at => {
    window.page.show({ markers: [{ id: 'truck', position: at, moves: true }] })
  }, truck)
  // The position alone would pass before the new set is taken in, so the picture is awaited first.
  // It is read 0.0017 degrees north of the marker because the picture stands above its point.
  await expect.poll(() => colorAt(page, { lat: 26.9217, lng: 75.78 })).toEqual([234, 67, 53]) // its new picture
  expect(await position()).toEqual(moved)
  // The earlier set repeated the place where the marker had started, which is no news and leaves
  // the move in force; elsewhere differs from it and wins.
  await page.evaluate(at => {
    window.page.show({ markers: [{ id: 'truck', position: at, moves: true }] })
  }, elsewhere)
  await expect.poll(position).toEqual(elsewhere)
  await page.evaluate(() => window.page.show({ markers: [] }))
  await expect.poll(position).toBeUndefined()
  await expect(page.getByRole('button', { name: '40 km/h' })).toBeHidden()
})

test('numbers stand on their pins; pins in front cover those behind, but for low ones', async ({
  page,
}) => {
  // The second pin is a little further south, so it stands lower on the screen and in front of the
  // first.
  const pins = [truck, { lat: truck.lat - 0.0006, lng: truck.lng }]
  const show = (numbers: (number | undefined)[], lowPin?: number) =>
    page.evaluate(
      ([places, numbers, lowPin]) => {
        const picture = { source: window.page.square('blue'), width: 40 }
        const markers = places.map((position, i) => {
          const value = numbers[i]
          const number = value === undefined ? value : { value, up: 20 }
          return { id: String(i), position, picture: { ...picture, number }, isLow: i === lowPin }
        })
        window.page.show({ markers })
      },
      [pins, numbers, lowPin] as const,
    )
  // Without numbers both pins are still shown, as the markers are made from the places; the next
  // call then adds numbers to pins that are already there.
  await show([])
  await show([88, 11])
  /** How much of a pin's middle is white, from its left to its right. */
  const digits = async (pin: number) => {
    // Reads one row of 30 pixels, 20 above the pin's point, which is where up: 20 puts the number.
    // The pin is 40 wide, so the row begins and ends on blue, and the digits leave runs of #.
    const { x, y } = await page.evaluate(at => window.page.controller.screenPoint(at), pins[pin]!)
    const colours = await coloursAt(
      page,
      Array.from({ length: 30 }, (_, i) => ({ x: x - 15 + i, y: y - 20 })),
    )
    return colours.map(([red]) => (red! > 128 ? '#' : ' ')).join('')
  }
  await expect.poll(() => digits(1)).toMatch(/^ +#{1,5} +#{1,5} +$/) // 11
  await page.evaluate(() => window.page.controller.moveCamera({ zoom: 19 }))
  // An 8 is wider than a 1 in this row: two runs of 6 to 9 pixels, against 1 to 5 for the number
  // 11.
  const isEightyEight = /^ +#{6,9} +#{6,9} +$/
  await expect.poll(() => digits(0)).toMatch(isEightyEight)
  // Six levels further out than 19, the pins are 64 times closer together, and the front one
  // covers the number behind it until it is marked as low.
  await page.evaluate(() => window.page.controller.moveCamera({ zoom: 13 }))
  await expect.poll(() => digits(0)).not.toMatch(isEightyEight)
  await show([88, 11], 1)
  await expect.poll(() => digits(0)).toMatch(isEightyEight)
})

test('the info window follows its marker and the camera', async ({ page }) => {
  const window = page.getByRole('button', { name: '40 km/h' })
  // Measures from the marker's point to the middle of the window's lower edge: [0, -30] means
  // centred on the marker and 30 pixels above it.
  const offset = async () => {
    const box = (await window.boundingBox())!
    const { x, y } = await page.evaluate(() => {
      const { controller } = globalThis.window.page
      return controller.screenPoint(controller.markerPosition('truck')!)
    })
    // Math.round can give -0, which toEqual tells apart from 0; adding 0 makes it a plain 0.
    return [box.x + box.width / 2 - x, box.y + box.height - y].map(gap => Math.round(gap) + 0)
  }
  expect(await offset()).toEqual([0, -30])
  await page.evaluate(to => globalThis.window.page.controller.moveMarker('truck', to), elsewhere)
  expect(await offset()).toEqual([0, -30])
  await page.evaluate(() => globalThis.window.page.controller.moveCamera({ zoom: 12, bearing: 30 }))
  await expect.poll(offset).toEqual([0, -30])
})

test('info windows hide while a finger is on the map, also when the system cancels it', async ({
  page,
}) => {
  const window = page.getByRole('button', { name: '40 km/h' })
  const touch = await touches(page)
  for (const end of ['touchEnd', 'touchCancel'] as const) {
    // Two fingers land in one event, and yet one 'finger down' is expected, and one 'fingers up'
    // when both leave.
    await touch('touchStart', [100, 500], [200, 500])
    await expect(window).toBeHidden()
    await touch(end)
    await expect(window).toBeVisible()
  }
  const notices = await page.evaluate(() => globalThis.window.page.notices)
  expect(notices.filter(notice => notice.startsWith('finger'))).toEqual([
    'finger down',
    'fingers up',
    'finger down',
    'fingers up',
  ])
})

test('one finger pans, two zoom, and turn the map only where that is allowed', async ({ page }) => {
  const touch = await touches(page)
  const camera = () => page.evaluate(() => window.page.controller.camera)
  await touch('touchStart', [180, 500])
  for (const y of [480, 440, 400]) await touch('touchMove', [180, y])
  await touch('touchEnd')
  await expect.poll(async () => (await camera()).target.lat).toBeLessThan(truck.lat - 0.005)

  const turnAndSpread = async () => {
    await touch('touchStart', [80, 450], [280, 450])
    // The fingers start 200 pixels apart on a level and end at [40, 370] and [320, 530]: 280
    // across and 160 down, about 322 apart. That is a spread of 1.6, some 0.7 of a zoom level, and
    // a turn of about 30 degrees.
    for (const step of [20, 40, 60, 80]) {
      await touch('touchMove', [80 - step / 2, 450 - step], [280 + step / 2, 450 + step])
    }
    await touch('touchEnd')
  }
  await page.evaluate(() => window.page.show({ gestures: 'no rotation' }))
  await turnAndSpread()
  // Waiting for the zoom shows that the gesture has been handled, without which a bearing of 0
  // would prove nothing.
  await expect.poll(async () => (await camera()).zoom).toBeGreaterThan(13.5)
  expect((await camera()).bearing).toBe(0)
  await page.evaluate(() => window.page.show({ gestures: 'all' }))
  await turnAndSpread()
  await expect.poll(async () => (await camera()).bearing).not.toBe(0)
  await page.getByRole('button', { name: 'Turn the map north' }).tap()
  await expect.poll(async () => (await camera()).bearing).toBe(0)
})

test('the camera shows all points, and one point from a sensible height', async ({ page }) => {
  const fitTo = async (points: LatLng[]) => {
    await page.evaluate(all => {
      window.page.notices.length = 0
      window.page.controller.fitToPoints(all, 100)
    }, points)
    await expect.poll(() => lastNotice(page)).toBe('rest')
    return page.evaluate(all => {
      const { controller } = window.page
      return { zoom: controller.camera.zoom, at: all.map(point => controller.screenPoint(point)) }
    }, points)
  }
  const two = await fitTo([truck, { lat: 19, lng: 73 }])
  // The height decides the zoom: with the 440 pixels between the margins filled, the points are
  // about 143 apart sideways, less than the 160 available there. So they touch the margins above
  // and below.
  expect(two.at[0]!.y).toBeCloseTo(100, 0)
  expect(two.at[1]!.y).toBeCloseTo(540, 0)
  await page.evaluate(() =>
    window.page.layOut({ covered: { top: 0, right: 0, bottom: 90, left: 0 } }),
  )
  const abovePanel = await fitTo([truck, { lat: 19, lng: 73 }])
  // With 90 pixels covered below, the lower point keeps 32 clear of them: 640 - 90 - 32 = 518.
  expect(abovePanel.at[1]!.y).toBeCloseTo(518, 0)
  await page.evaluate(() =>
    window.page.layOut({ covered: { top: 0, right: 0, bottom: 0, left: 0 } }),
  )
  const one = await fitTo([truck])
  // A single point has no extent that could set the zoom, so 17 is expected; with nothing covered,
  // the point is at half of 640.
  expect(one.zoom).toBe(17)
  expect(one.at[0]!.y).toBeCloseTo(320, 0)
})

test('who makes room for a place and for buttons in the corner below it leaves no truck under them', async ({
  page,
}) => {
  const screenY = (place: LatLng) =>
    page.evaluate(place => window.page.controller.screenPoint(place).y, place)
  const place = { lat: truck.lat + 0.005, lng: truck.lng + 0.01 }
  await page.evaluate(
    ([place, target]) => {
      const { controller } = window.page
      // A target 0.045 degrees north of the truck puts the truck low or out of view. The buttons
      // are as wide as the map, so the truck can't stay beside them and has to come up.
      controller.moveCamera({ target })
      controller.makeRoom(place, 100, { width: 360, height: 50 })
    },
    [place, { lat: truck.lat + 0.045, lng: truck.lng }] as const,
  )
  // 640 less the 50 of the buttons and a gap of 32 gives 558. The place is north of the truck, so
  // it must be higher up, at a smaller y.
  await expect.poll(() => screenY(truck)).toBeCloseTo(640 - 50 - 32, 0)
  expect(await screenY(place)).toBeLessThan(558)
})

test('a camera that follows steps reports its rest once, after the last one', async ({ page }) => {
  const rests = await page.evaluate(async () => {
    const { controller, notices } = window.page
    notices.length = 0
    // Each step goes 0.001 further north, and two frames later the next one cuts in, long before
    // 2000 ms are over. The interrupted movements must not report a rest. The last, of 10 ms, ends
    // at 26.912 + 3 / 1000 = 26.915.
    for (const [step, ms] of [2000, 2000, 2000, 10].entries()) {
      controller.keepUpWith({ lat: 26.912 + step / 1000, lng: 75.787 }, ms)
      await new Promise(requestAnimationFrame)
      await new Promise(requestAnimationFrame)
    }
    while (notices.length === 0) await new Promise(requestAnimationFrame)
    return notices
  })
  expect(rests).toEqual(['rest'])
  const { target } = await page.evaluate(() => window.page.controller.camera)
  expect(target.lat).toBeCloseTo(26.915, 5)
})

test('the map goes along with a marker that would leave it, until the owner looks elsewhere', async ({
  page,
}) => {
  const north = { lat: 27.1, lng: 75.787 }
  const latitude = () => page.evaluate(() => window.page.controller.camera.target.lat)
  const send = (place: LatLng) =>
    page.evaluate(place => window.page.controller.goWith('truck', place, 10), place)
  const before = await latitude()
  await page.evaluate(() => window.page.controller.keepInSight('truck'))
  await send({ lat: 26.913, lng: 75.787 })
  expect(await latitude()).toBe(before)
  await send(north)
  await expect.poll(latitude).toBeCloseTo(north.lat, 4)

  await page.evaluate(place => window.page.controller.moveMarker('truck', place), north)
  const zoom = () => page.evaluate(() => window.page.controller.camera.zoom)
  const far = await zoom()
  await page.evaluate(() => {
    window.page.notices.length = 0
  })
  // Zooming is not looking elsewhere: the wheel turns over the middle of the 360 by 640 map, which
  // keeps its centre, and the marker is still followed afterwards.
  await page.mouse.move(180, 320)
  await page.mouse.wheel(0, -200)
  await expect.poll(zoom).toBeGreaterThan(far)
  await expect.poll(() => lastNotice(page)).toBe('rest')
  const next = { lat: 27.3, lng: 75.787 }
  await send(next)
  await expect.poll(latitude).toBeCloseTo(next.lat, 4)

  // Dragging is what ends the following. How far it moves the target south depends on the zoom, so
  // the check asks for a small difference.
  await page.mouse.move(180, 400)
  await page.mouse.down()
  await page.mouse.move(180, 300, { steps: 5 })
  await page.mouse.up()
  await expect.poll(latitude).toBeLessThan(next.lat - 0.0001)
  await expect.poll(() => lastNotice(page)).toBe('rest')
  await send(truck)
  expect(await latitude()).toBeGreaterThan(27)
})

test('a map that rests gives its memory back, and returns with all that happened', async ({
  page,
}) => {
  const map = page.locator('.maplibregl-canvas')
  await page.evaluate(() => window.page.layOut({ rests: true }))
  await expect(map).toHaveCount(0)
  // With the canvas gone there is no map to draw on, so these calls have to be kept by the
  // controller until the map returns.
  await page.evaluate(at => {
    const { controller, show } = window.page
    controller.moveMarker('truck', at)
    controller.moveCamera({ target: at })
    show({ circles: [{ id: 'new', center: at, radius: 900, fill: '#ff0000' }] })
  }, elsewhere)
  await page.evaluate(() => window.page.layOut({ rests: false }))
  await expect(map).toHaveCount(1)
  // 0.006 degrees of longitude are about 600 m here, inside the circle's 900 m but away from the
  // truck's picture at its centre.
  await expect.poll(() => colorAt(page, { ...elsewhere, lng: 75.7764 })).toEqual([255, 0, 0])
  await expect.poll(() => colorAt(page, elsewhere)).toEqual([0, 136, 0]) // the truck
})

test('markers and lines return after a lost graphics context', async ({ page }) => {
  const fence = await colorAt(page, inFence)
  await page.evaluate(async () => {
    const canvas = document.querySelector('canvas')!
    // Asking the canvas again gives the context that the map already draws with, so the extension
    // takes away the map's own.
    const context = canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!
    const event = (name: string) =>
      new Promise(done => canvas.addEventListener(name, done, { once: true }))
    const lost = event('webglcontextlost')
    context.loseContext()
    await lost
    // Shown while nothing can be drawn: the new line and the emptied circles have to be remembered
    // and take effect with the restored context.
    const points = [
      { lat: 26.915, lng: 75.77 },
      { lat: 26.915, lng: 75.8 },
    ]
    window.page.show({
      polylines: [{ id: 'path', points, color: '#00ff00', width: 6 }],
      circles: [],
    })
    await new Promise(done => setTimeout(done, 100))
    context.restoreContext()
  })
  await expect.poll(() => colorAt(page, { lat: 26.915, lng: 75.78 })).toEqual([0, 255, 0])
  await expect.poll(() => colorAt(page, onPath)).not.toEqual(path)
  await expect.poll(() => colorAt(page, inFence)).not.toEqual(fence)
})

test('markers and lines show without the map below them, which follows', async ({ page }) => {
  let offline = true
  // The handler reads the flag at each request, so clearing it later lets a repeated request
  // through. The page is reloaded because its first load came before this route.
  await page.route(/\/map\/[a-z]+\.json/, route => (offline ? route.abort() : route.continue()))
  await page.reload()
  await expect.poll(() => colorAt(page, onPath)).toEqual(path)
  expect(await colorAt(page, elsewhere)).toEqual([0, 0, 0]) // nothing there
  offline = false
  await expect.poll(() => colorAt(page, elsewhere)).not.toEqual([0, 0, 0])
})

test('streets whose address hangs are asked for again', async ({ page }) => {
  await page.clock.install()
  let hangs = true
  // A handler that neither answers nor continues leaves the request open. The page sees no error,
  // so time alone can make it ask again, which is why its clock is moved on in steps of ten
  // seconds below.
  await page.route(/\/map\/[a-z]+\.json/, route => (hangs ? undefined : route.continue()))
  await page.reload()
  await expect.poll(() => colorAt(page, onPath)).toEqual(path)
  hangs = false
  await expect
    .poll(async () => {
      await page.clock.fastForward(10_000)
      return colorAt(page, elsewhere)
    })
    .not.toEqual([0, 0, 0])
})

test('a closed map leaves nothing behind', async ({ page }) => {
  const warnings: string[] = []
  page.on('console', message => {
    if (message.type() === 'warning') warnings.push(message.text())
  })
  // Browsers keep a limited number of WebGL contexts alive, 16 in Chromium, and warn when they
  // drop one. Twenty rounds go beyond that if closing doesn't free them.
  for (let opened = 0; opened < 20; opened++) {
    await page.evaluate(() => window.page.leave())
    await expect(page.locator('canvas')).toHaveCount(0)
    await page.evaluate(() => window.page.enter())
    await expect(page.locator('canvas')).toHaveCount(1)
  }
  await expect.poll(() => colorAt(page, onPath)).toEqual(path)
  expect(warnings.filter(text => text.includes('WebGL contexts'))).toEqual([])
})

async function tap(page: Page, place: LatLng) {
  const { x, y } = await page.evaluate(at => window.page.controller.screenPoint(at), place)
  await page.touchscreen.tap(x, y)
}

function lastNotice(page: Page) {
  return page.evaluate(() => window.page.notices.at(-1))
}

/** The colour that the map's picture has at a place, as red, green and blue. */
async function colorAt(page: Page, place: LatLng): Promise<number[]> {
  // Right after loading there may be no window.page yet, and no picture. Both give an empty array
  // instead of an error, so a poll just tries again.
  const point = await page.evaluate(at => window.page?.controller.screenPoint(at), place)
  return (point && (await coloursAt(page, [point]))[0]) ?? []
}

/**
 * Takes one snapshot for all points, paints it on a canvas of its own and reads single pixels,
 * without their alpha. Points are in CSS pixels, so they are scaled: with a picture 720 wide in a
 * window of 360, x 100 is read at 200.
 */
function coloursAt(page: Page, points: { x: number; y: number }[]): Promise<number[][]> {
  return page.evaluate(async points => {
    const shown = await window.page.controller.snapshot().catch(() => undefined)
    if (!shown) return [] // not drawn yet
    const picture = await createImageBitmap(shown)
    const canvas = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
    canvas.drawImage(picture, 0, 0)
    const scale = picture.width / innerWidth
    return points.map(({ x, y }) => [
      ...canvas.getImageData(x * scale, y * scale, 1, 1).data.slice(0, 3),
    ])
  }, points)
}

type Touch = 'touchStart' | 'touchMove' | 'touchEnd' | 'touchCancel'

/**
 * Playwright's touchscreen can tap but not drag or use two fingers, so the events go through the
 * DevTools protocol, which ties this to Chromium. A finger's id is its place in the list, so
 * fingers must keep their order from one event to the next.
 */
async function touches(page: Page) {
  const session = await page.context().newCDPSession(page)
  return (type: Touch, ...fingers: [x: number, y: number][]) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: fingers.map(([x, y], id) => ({ x, y, id })),
    })
}
