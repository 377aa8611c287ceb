/*
 * Checks the pages that show pumps, police stations and trucks around a vehicle, reached from a
 * tile of the live page or directly by a theft. The host's answer about the vehicle decides which
 * page opens and whether its place must be looked up first. Most checks compare what the page
 * shows with the requests, events and links recorded by the host.
 */
import { expect, type Page, test } from '@playwright/test'
import type { ServiceAnswer } from '../simulator/serviceControl'
import { openModule, openSimulator } from './support/openModule'

/**
 * The latitude and longitude return as the `loc` query in `near`, and the address returns in the
 * truck's window as "Nh 48, Bhilwara".
 */
const truck = { vId: 1001, vNo: 'HR55AK4821', lat: 25.45, lng: 74.6, addr: 'NH 48,BHILWARA' }
const theft = { 'gps.data.getVehicleData': { ...truck, isTheft: true } }
const near = '25.45,74.6'

/** Seven kilometres south of the truck. */
const station = {
  placeName: 'Highway Police Post',
  placeAddress: 'SECTOR 5,BHILWARA',
  placeLat: 25.45 - 0.063,
  placeLng: 74.6,
}
/**
 * Called without arguments it is a successful answer with an empty list, which the page must tell
 * from a failed request.
 */
const stations = (...data: object[]) => ({ body: { success: true, data } })

test('tiles of the live page lead to pumps, police stations and other trucks', async ({ page }) => {
  test.slow() // six maps
  const { phone, host } = await openModule(page, 'gps_route', { 'gps.data.getVehicleData': truck })
  for (const [tile, title, path] of [
    [/pumps/i, 'Nearby fuel pumps', '/nearByPetrolPumps'],
    [/theft/i, 'Nearby police station', '/nearbysearch/police'],
    [/vehicles/i, 'Nearby vehicles', '/app/vehicle/suggestedVehicle'],
  ] as const) {
    await phone.getByRole('button', { name: tile }).click()
    await expect(phone.getByRole('heading', { name: title })).toBeVisible()
    await expect(phone.getByRole('listitem').first()).toBeVisible()
    // One request for each page opened; a page that asked twice would fail here.
    expect(await host.requests(path)).toHaveLength(1)
    await phone.getByRole('banner').getByRole('button', { name: 'Back' }).click()
    await expect(phone.getByRole('heading', { name: title })).toBeHidden()
  }
})

test('a theft opens the police stations around the place that the host knows', async ({ page }) => {
  const { phone, host } = await openModule(page, 'gps_route', theft)
  await expect(phone.getByRole('listitem').first()).toBeVisible()
  // No path is given, so these are all requests made: the place from the host is used directly,
  // without asking for the location first.
  expect((await host.requests()).map(({ path, query }) => [path, query.loc])).toEqual([
    ['/nearbysearch/police', near],
  ])
  await phone.getByRole('button', { name: 'Back' }).click()
  await expect.poll(async () => (await host.events()).at(-1)?.event_name).toBe('nps_back_btn')
  expect(await host.modulesLeft()).toBe(1)
})

test('a place shows the way there, and can be shared', async ({ page }) => {
  // Half a place counts as none: with the latitude missing, sharing shows a message instead of a
  // link.
  const lost = { ...station, placeName: 'Traffic Police', placeLat: null }
  const { phone, host } = await openStations(page, stations(lost, station))
  await phone.getByRole('button', { name: 'Navigate to Highway Police Post' }).click()
  await phone.getByRole('button', { name: 'Share Highway Police Post' }).click()
  await phone.getByRole('button', { name: 'Share Traffic Police' }).click()
  await expect(phone.getByText('Location is not available')).toBeVisible()

  // 25.45 - 0.063 gives the 25.387 in the link, and %2C is the encoded comma.
  const link = 'https://www.google.com/maps?daddr=25.387%2C74.6'
  await expect
    .poll(() => host.phone())
    .toMatchObject({
      opened: [link],
      shared: [{ text: `Click here to find near by location ${link}` }],
    })
  const events = (await host.events()).filter(({ event_category }) =>
    event_category!.startsWith('nps_'),
  )
  const place = 'vehicle_number:1::location_details:Highway Police PostSECTOR 5,BHILWARA'
  // The result count includes the station without a place, but the vain attempt to share it leaves
  // no event.
  expect(events.map(event => [event.event_name, event.miscellaneous])).toEqual([
    ['nps_bottom_drawer_view', 'number_of_results:2'],
    ['nps_locate_btn', place],
    ['nps_share_btn', place],
  ])
})

test('a tap on a place or on the truck opens its window', async ({ page }) => {
  const { phone } = await openStations(page, stations(station))
  const truckWindow = phone.getByText('Nh 48, Bhilwara')
  const named = phone.getByText('Highway Police Post') // in the list, and in the window
  await expect(truckWindow).toBeVisible()
  // One match is the row in the list; a second one means that the window on the map is open too.
  await expect(named).toHaveCount(1)
  const truckMarker = phone.locator('[data-marker=truckIcon]')
  /** Taps the map some pixels below the truck. */
  const tap = async (down: number) => {
    // Measured anew for each tap, since the marker may have moved with the map.
    const { x, y, width, height } = (await truckMarker.boundingBox())!
    await page.mouse.click(x + width / 2, y + height / 2 + down)
  }
  // How many pixels seven kilometres take depends on the zoom, so the tap moves down by 10 each
  // try, at 30, 40, 50 and so on, until it hits the station.
  let down = 20 // pixels
  await expect(async () => {
    await tap((down += 10))
    await expect(named).toHaveCount(2, { timeout: 500 })
  }).toPass()
  // Only one window is open at a time: the station's replaces the truck's, and the tap on the
  // truck reverses that.
  await expect(truckWindow).toBeHidden()

  await tap(0)
  await expect(truckWindow).toBeVisible()
  await expect(named).toHaveCount(1)
  await phone.getByRole('button', { name: 'Satellite view' }).click()
  await expect(phone.getByText('Satellite view ON')).toBeVisible()
})

test('a failed look around is told from one that finds nothing', async ({ page }) => {
  const { phone, host } = await openStations(page, { status: 503 })
  await expect(phone.getByText('Some error occurred!')).toBeVisible()
  await host.serve('/nearbysearch/police', stations())
  await phone.getByRole('button', { name: 'Retry' }).click()
  await expect(phone.getByText('No Nearby Police Station Found')).toBeVisible()
  await expect(phone.getByText('Some error occurred!')).toBeHidden()
})

test('a stolen truck whose place the host doesn’t know is located first', async ({ page }) => {
  const { phone, host } = await openSimulator(page)
  const location = '/rest/orvane/vehicle/getCurrentLocation'
  await host.answer({ 'gps.data.getVehicleData': { ...truck, lat: null, isTheft: true } })
  await host.serve(location, { status: 503 })
  await host.routeTo('gps_route')
  await expect(phone.getByText('Vehicle location is not available')).toBeVisible()
  // Without a place there is nothing to search around, so the police stations are not asked for
  // yet.
  expect((await host.requests()).map(({ path }) => path)).toEqual([location])
  // A refusal with a message shows the service's own words, unlike the 503 before it, which gets
  // the general text.
  await host.serve(location, { body: { success: false, message: 'Your plan has ended' } })
  await phone.getByRole('button', { name: 'Retry' }).click()
  await expect(phone.getByText('Your plan has ended')).toBeVisible()
  await host.serve(location, null)
  await phone.getByRole('button', { name: 'Retry' }).click()
  await expect(phone.getByRole('listitem').first()).toBeVisible()
})

/** What a theft opens, with these police stations near the truck. */
async function openStations(page: Page, answer: ServiceAnswer) {
  const opened = await openSimulator(page)
  await opened.host.answer(theft)
  await opened.host.serve('/nearbysearch/police', answer)
  // Comes last, because the module asks the host and the service as soon as it opens.
  await opened.host.routeTo('gps_route')
  return opened
}
