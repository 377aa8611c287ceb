/*
 * Checks in the simulated phone how the way of a vehicle is played back. Each test gives the
 * simulated host its start page and the answers of the services before routeTo opens the module,
 * so that the first load already finds them. The served ways make a point's index its speed as
 * well, so the speed in the truck's window tells where the play-back stands. Later calls of serve
 * prepare the load that the next tap sets off. The last tests tap stops on the map by coordinates,
 * reckoned from the place of the truck's marker.
 */
import { expect, type FrameLocator, type Page, test } from '@playwright/test'
import { encodePath } from '../simulator/tracking/tracking'
import { barriersIn } from './support/barriers'
import { openSimulator } from './support/openModule'
import { tapUntilOpen } from './support/tapUntilOpen'

const PATH = '/v2/vehicle/getPathDetail'
const START = 1_790_000_000

/** A way to the east, a point a minute; the speed tells the point. */
function wayOf(points: number) {
  // Latitude stays the same and longitude grows by a thousandth of a degree, so point 70 lies at
  // 75.87, has the speed 70 and comes 70 minutes after START, which counts in seconds.
  const path = Array.from({ length: points }, (_, i) => ({
    lat: 26.9,
    lng: 75.8 + i / 1000,
    time: START + i * 60,
    speed: i,
  }))
  return { body: { success: true, data: { followedPolyLine: encodePath(path) } } }
}

async function openPlayback(page: Page, points: number) {
  const opened = await openSimulator(page)
  // The start page and the way must be set before routeTo; otherwise the module would open without
  // them.
  await opened.host.turn({ trackingStart: 'GPS_VD_PLAY_ROUTE' })
  await opened.host.serve(PATH, wayOf(points))
  await opened.host.routeTo('gps_route')
  return opened
}

const button = (phone: FrameLocator, name: string) => phone.getByRole('button', { name })

test('a way plays by itself, faster if the owner likes, and stops at its end', async ({ page }) => {
  const { phone, host } = await openPlayback(page, 60)
  await expect(button(phone, 'Pause')).toBeVisible()
  await button(phone, 'Speed 1x').dblclick() // chooses none yet
  await phone.getByRole('button', { name: '8x', exact: true }).click()
  // The last of 60 points has index 59, so this speed shows that the way was played to its end.
  await expect(phone.getByText('59km/h')).toBeVisible()
  await expect(button(phone, 'Play')).toBeVisible()
  await expect(phone.getByText('00:14')).toBeVisible()
  const heading = phone.locator('[data-marker=playedTruck]')
  // The way runs due east, which is 90 degrees clockwise from north.
  await expect(heading).toHaveAttribute('style', /rotate\(90deg\)/)
  const events = (await host.events()).filter(event => event.event_name === 'speed_change')
  // Holds the list to a single entry: the double click on the speed button above must not report a
  // change of speed.
  expect(events.map(event => event.miscellaneous)).toEqual(['multiplier:8x'])
  expect(await barriersIn(phone.locator('#app'))).toEqual([])
})

test('the owner pauses, goes to a point, and chooses other days', async ({ page }) => {
  const { phone, host } = await openPlayback(page, 500)
  await button(phone, 'Pause').click()
  const slider = phone.getByRole('slider', { name: 'Point of the way' })
  await slider.press('End')
  await expect(phone.getByText('499km/h')).toBeVisible()
  await expect(phone.getByText('00:00')).toBeVisible()
  await slider.press('Home')
  // Without exact, the text would also match as a part of others, such as 10km/h or 490km/h.
  await expect(phone.getByText('0km/h', { exact: true })).toBeVisible()

  // A single tap on the marker may open nothing, so tap and check are repeated together. The short
  // timeout lets a failed try end soon, and force skips Playwright's wait for a marker that is
  // still and uncovered.
  await expect(async () => {
    await phone.locator('[data-marker=playedTruck]').click({ force: true })
    await expect(button(phone, 'Navigate')).toBeVisible({ timeout: 2000 })
  }).toPass()
  await button(phone, 'Date range').click()
  await button(phone, 'Close').click()
  // Opening and closing the date range also puts away what the tap on the truck had opened.
  await expect(button(phone, 'Navigate')).toHaveCount(0)

  await host.serve(PATH, { status: 503 })
  await button(phone, 'Yesterday').click()
  await expect(button(phone, 'Retry')).toBeVisible()
  // A way of one point is at its start and its end at once, so it shows speed 0 and offers Play.
  await host.serve(PATH, wayOf(1))
  await button(phone, 'Last 7 days').click()
  await expect(phone.getByText('0km/h', { exact: true })).toBeVisible()
  await expect(button(phone, 'Play')).toBeVisible()

  // Without a way the itinerary can still give stops, hence the message about stops. Below, the
  // itinerary is empty too and the way can't be decoded, and then no route is reported at all.
  await host.serve(PATH, { body: { success: true, data: null } })
  await button(phone, 'Today').click()
  await expect(phone.getByText('Only the stops of this time are known')).toBeVisible()
  await host.serve('/vehicle/getItinerary', { body: { success: true, data: null } })
  await host.serve(PATH, { body: { success: true, data: { followedPolyLine: 'broken' } } })
  await button(phone, 'Yesterday').click()
  await expect(phone.getByText('No route in this time')).toBeVisible()
})

test('a way waits for an owner who has left the app, ends at its last point, but not under the finger, and a tap at its start begins anew', async ({
  page,
}) => {
  // The clock must be replaced before the page loads, so that its timers are the ones runFor
  // drives.
  await page.clock.install()
  const { phone, host } = await openPlayback(page, 500)
  await expect(button(phone, 'Pause')).toBeVisible()
  const slider = phone.getByRole('slider', { name: 'Point of the way' })
  await host.setPhone({ inFront: false })
  const leftAt = Number(await slider.getAttribute('aria-valuenow'))
  await page.clock.runFor(20_000)
  // Twenty seconds pass on the page's clock while the app is behind. The bound leaves room for a
  // few points instead of asking for a complete standstill.
  expect(Number(await slider.getAttribute('aria-valuenow')) - leftAt).toBeLessThan(20)
  await host.setPhone({ inFront: true })
  // boundingBox counts from the main page's viewport even for an element in a frame, so its
  // numbers fit page.mouse directly.
  const { x, y, width, height } = (await slider.boundingBox())!
  await page.mouse.move(x + width / 2, y + height / 2)
  await page.mouse.down()
  await page.mouse.move(x + 300, y + height / 2, { steps: 5 })
  await expect(phone.getByText('499km/h')).toBeVisible()
  // The finger is still down at the last point. A second passes to show that the slider stays
  // there, and Play is expected only after the mouse button is released.
  await page.clock.runFor(1000)
  await expect(slider).toHaveAttribute('aria-valuenow', '499')
  await page.mouse.up()
  await expect(button(phone, 'Play')).toBeVisible()
  await expect(phone.getByText('499km/h')).toBeVisible()
  await slider.click()
  await expect(phone.getByText('0km/h', { exact: true })).toBeVisible()
})

test('in a paused play-back the address of a tapped stop stands in for the truck’s window', async ({
  page,
}) => {
  // Degrees of longitude per pixel on a Web Mercator map at zoom 10: the world is 256 * 1024 =
  // 262144 pixels wide, so a pixel is about 0.00137 degrees. The stop thus lies 80 pixels west of
  // the way's first point, which holds only at this zoom.
  const pixel = 360 / (256 * 2 ** 10)
  const stop = { mode: 'STOPPAGE', fromLat: 26.9, fromLng: 75.8 - 80 * pixel, fromLocName: 'DUDU' }
  const { phone, host } = await openSimulator(page)
  await host.turn({ trackingStart: 'GPS_VD_PLAY_ROUTE' })
  await host.serve(PATH, wayOf(500))
  await host.serve('/vehicle/getItinerary', {
    body: { success: true, data: { itineraries: [stop] } },
  })
  await host.routeTo('gps_route')
  await button(phone, 'Pause').click()
  const slider = phone.getByRole('slider', { name: 'Point of the way' })
  // Puts the truck on the first point, from which the 80 pixels to the stop are counted.
  await slider.press('Home')
  const speed = phone.getByText(/^\d+km\/h$/)
  // A string given to getByText matches without regard to case, so this also finds the name as it
  // was served.
  const address = phone.getByText('Dudu')
  const truck = phone.locator('[data-marker=playedTruck]')
  const tapStop = () =>
    tapUntilOpen(address, async () => {
      const { x, y, width, height } = (await truck.boundingBox())!
      await page.mouse.click(x + width / 2 - 80, y + height / 2 - 10)
    })
  await tapStop()
  await expect(speed).toHaveCount(0)
  await slider.press('ArrowRight')
  // One step from point 0 leads to point 1; the move closes the address and brings the truck's
  // window back.
  await expect(speed).toHaveText('1km/h')
  await expect(address).toHaveCount(0)
  await slider.press('Home')
  await tapStop()
  await button(phone, 'Play').click()
  await expect(address).toHaveCount(0)
  await expect(speed).toBeVisible()
})

test('the address of a tapped stop makes way when the truck comes there', async ({ page }) => {
  // 75.87 is the longitude of point 70, so the truck drives onto this stop while it plays.
  const stop = { mode: 'STOPPAGE', fromLat: 26.9, fromLng: 75.87, fromLocName: 'DUDU' }
  const { phone, host } = await openSimulator(page)
  await host.turn({ trackingStart: 'GPS_VD_PLAY_ROUTE' })
  await host.serve(PATH, wayOf(500))
  await host.serve('/vehicle/getItinerary', {
    body: { success: true, data: { itineraries: [stop] } },
  })
  await host.routeTo('gps_route')
  const address = phone.getByText('Dudu')
  const speed = phone.getByText(/^\d+km\/h$/)
  const truck = phone.locator('[data-marker=playedTruck]')
  await button(phone, 'Pause').click()
  const slider = phone.getByRole('slider', { name: 'Point of the way' })
  await slider.press('Home')
  await expect(speed).toHaveText('0km/h')
  await button(phone, 'Play').click()
  await tapUntilOpen(address, async () => {
    const { x, y, width, height } = (await truck.boundingBox())!
    const point = Number(await slider.getAttribute('aria-valuenow'))
    // Turns the points still to go into pixels: at point 20, 50 points are 0.05 degrees, about 36
    // pixels to the right of the truck. The truck keeps moving, so each try has to measure box and
    // point anew.
    const pixels = ((70 - point) / 1000) * ((256 * 2 ** 10) / 360)
    await page.mouse.click(x + width / 2 + pixels, y + height / 2 - 15)
  })
  // The order matters: first the address has replaced the truck's window, then the window returns
  // without a tap. Pause at the end proves that the way was still playing.
  await expect(speed).toHaveCount(0)
  await expect(speed).toBeVisible()
  await expect(address).toHaveCount(0)
  await expect(button(phone, 'Pause')).toBeVisible()
})
