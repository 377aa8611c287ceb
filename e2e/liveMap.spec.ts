/*
 * Drives the live map in a simulator that plays both the host app and the server. `openLiveMap`
 * prepares the host's vehicle data and the server's answers before it opens the page; a test then
 * swaps an answer with `host.serve` and calls `refresh` to make the page fetch it. Distances are
 * in screen pixels from the truck: `seen` turns them into coordinates for the server, `pointsOf`
 * into mouse positions. Both rest on the zoom at which the map opens. Measurements wait for
 * loading to end or are polled, because the truck and the map move gradually.
 */
import { expect, type FrameLocator, type Locator, type Page, test } from '@playwright/test'
import type { ServiceAnswer } from '../simulator/serviceControl'
import { holdRequests } from './support/holdRequests'
import { openSimulator } from './support/openModule'
import { tapUntilOpen } from './support/tapUntilOpen'
import { watchFor } from './support/watchFor'

const CURRENT_LOCATION = '/rest/orvane/vehicle/getCurrentLocation'
/**
 * Shared by the host's vehicle data and by `seen`, so `seen(0)` reports the truck exactly where
 * the host said it was.
 */
const start = { lat: 26.9, lng: 75.8 }
/** Degrees a pixel where the map opens. */
const PIXEL = 360 / (256 * 2 ** 10)

const answer = (data: unknown) => ({ body: { success: true, data } })
/**
 * Reports the truck `east` pixels from the start at the opening zoom: 60 pixels are 60 × 0.00137 =
 * 0.082 degrees, so the longitude becomes 75.882. `more` is spread last and can replace the speed
 * and mode of a standing truck.
 */
const seen = (east: number, more: object = {}) =>
  answer({
    latLngDTO: {
      lat: start.lat,
      lng: start.lng + east * PIXEL,
      addr: 'SECTOR 5,JAIPUR',
      city: 'JAIPUR',
    },
    speed: '0',
    mode: 'STOPPAGE',
    ...more,
  })

/**
 * `vehicle` changes what the host says about the truck, while `services` maps a path to what the
 * server answers there.
 */
type Setting = { vehicle?: object; services?: Record<string, ServiceAnswer> }

/** Opens the live map for a truck that stands where a test can point at it. */
async function openLiveMap(page: Page, { vehicle, services }: Setting = {}) {
  const opened = await openSimulator(page)
  // `vehicle` is spread after `start`, so a test can replace even the position, as the one with
  // `lat: null` does.
  await opened.host.answer({
    'gps.data.getVehicleData': { vId: 1001, vNo: 'HR55AK4821', ...start, ...vehicle },
  })
  // A path in `services` replaces the default for the current location. The answers must be in
  // place before `routeTo`, or the first load would miss them.
  for (const [path, answer] of Object.entries({ [CURRENT_LOCATION]: seen(0), ...services })) {
    await opened.host.serve(path, answer)
  }
  await opened.host.routeTo('gps_route')
  /** What happens after ten seconds, and whenever the owner comes back to the app. */
  const refresh = async () => {
    // Leaving the app and coming back sets off a refresh at once, which spares the tests the ten
    // seconds.
    await opened.host.setPhone({ inFront: false })
    await opened.host.setPhone({ inFront: true })
  }
  return { ...opened, refresh }
}

const truckOf = (phone: FrameLocator) => phone.locator('[data-marker=truckIcon]')

/** Where the mouse goes to point at the map, in pixels east and south of where the truck is now. */
async function pointsOf(phone: FrameLocator) {
  // Playwright measures boxes from the corner of the main page, even for elements in a frame, so
  // these numbers fit `page.mouse` as they are. They are read once: the returned points stay put
  // when the truck or the map moves later.
  const { x, y, width, height } = (await truckOf(phone).boundingBox())!
  return (east: number, south: number) => [x + width / 2 + east, y + height / 2 + south] as const
}

test('the truck glides to its new position, with its window and in its new colour', async ({
  page,
}) => {
  const { phone, host, refresh } = await openLiveMap(page)
  const truckWindow = phone.getByText('Sector 5, Jaipur')
  await expect(truckWindow).toBeVisible()
  // Wait for loading to end before measuring, or the first answer could still shift the position
  // that the rest is compared with.
  await expect(phone.getByRole('status', { name: 'Loading' })).toHaveCount(0)
  const before = (await truckOf(phone).boundingBox())!.x
  const moved = async () => Math.round((await truckOf(phone).boundingBox())!.x - before)
  // `%23` is the escaped `#` of a colour within the image's address.
  const [red, green] = [/%23d33636/, /%23248e28/]

  await host.serve(CURRENT_LOCATION, seen(60, { speed: '42.4', mode: 'DRIVING' }))
  await refresh()
  await expect(phone.getByText('42', { exact: true })).toBeVisible()
  // Catches the truck on its way. Polling every 50 ms finds it soon after it has left, and being
  // less than 55 of the 60 pixels along shows that it glides instead of jumping.
  await expect.poll(moved, { intervals: [50] }).toBeGreaterThan(5)
  expect(await moved()).toBeLessThan(55)
  await expect.poll(moved).toBe(60)
  await expect(truckOf(phone)).toHaveAttribute('src', green!)
  const buttons = (await phone.getByRole('button', { name: 'Zoom' }).boundingBox())!
  const { x, width } = (await truckWindow.boundingBox())!
  expect(x + width).toBeLessThan(buttons.x) // it moved aside

  // This answer carries no position. The truck must turn red and yet stay away from its first
  // place, not fall back to it.
  await host.serve(CURRENT_LOCATION, answer({ speed: '0', mode: 'STOPPAGE' }))
  await refresh()
  await expect(truckOf(phone)).toHaveAttribute('src', red!)
  expect((await truckOf(phone).boundingBox())!.x).toBeGreaterThan(before)
})

test('a tapped stoppage tells its story; windows make way for a finger on the map', async ({
  page,
}) => {
  // 3725 seconds are 1 hour, 2 minutes and 5 seconds, which the card shows as "1 hr:2 mins". The
  // place name comes in capitals without a space after the comma and is expected as "Nh 48, Dudu".
  const stoppage = {
    mode: 'STOPPAGE',
    totalTime: 3725,
    fromLat: start.lat + 38 * PIXEL, // seen through the truck's window
    fromLng: start.lng - 60 * PIXEL,
    fromDisplayTime: '10:00 am',
    toDisplayTime: '11:02 am',
    toLocName: 'NH 48,DUDU',
  }
  const services = { '/vehicle/getItinerary': answer({ itineraries: [stoppage] }) }
  const { phone, host, refresh } = await openLiveMap(page, { services })
  // Measured while the truck stands at the start, and used to the end of the test. The offsets
  // hold as long as the map keeps its zoom, so a double click that zoomed in would spoil them.
  const at = await pointsOf(phone)
  const truckWindow = phone.getByText('Sector 5, Jaipur')
  await phone.getByRole('button', { name: 'Show less' }).dblclick() // the map doesn't zoom in
  await expect(truckWindow).toBeHidden()
  await phone.getByRole('button', { name: 'Show the address' }).press('Enter') // a quick tap is guarded
  await expect(truckWindow).toBeVisible()

  const card = phone.getByText('1 hr:2 mins')
  // The 60 pixels west match the 60 `PIXEL` in the stoppage's longitude.
  await tapUntilOpen(card, () => page.mouse.click(...at(-60, -69)))
  await expect(phone.getByText('Nh 48, Dudu')).toBeVisible()
  await expect(truckWindow).toBeHidden()

  // Pressing on the map hides the card while the button is down. After a drag of 20 pixels it
  // comes back, whereas the plain click near the end of this test closes it for good.
  await page.mouse.move(...at(-100, 50))
  await page.mouse.down()
  await expect(card).toBeHidden()
  await page.mouse.move(...at(-80, 50))
  await page.mouse.up()
  await expect(card).toBeVisible()

  await host.serve(CURRENT_LOCATION, seen(10, { speed: '42', mode: 'DRIVING' }))
  await refresh()
  // The new colour proves that the refreshed answer has been applied. Without this wait the next
  // check could pass on the old state.
  await expect(truckOf(phone)).toHaveAttribute('src', /%23248e28/) // it drives on
  await expect(card).toBeVisible()

  await phone.getByRole('button', { name: 'SET ENTRY/EXIT ALERT' }).click()
  await phone.getByLabel('Geofence name').fill('Tea stop')
  // The watch starts before the click, so a message that shows only briefly is not missed.
  const saved = await watchFor(phone, 'Location alert set successfully!')
  await phone.getByRole('button', { name: 'Save', exact: true }).click()
  await saved()
  await expect(card).toBeVisible()
  await expect(phone.getByText('Tea stop')).toBeVisible()
  await page.mouse.click(...at(-100, 50))
  await expect(card).toBeHidden()
  await expect(truckWindow).toBeVisible()
  // Other events may be present and the order is free; the two names just have to occur.
  expect((await host.events()).map(event => event.event_name)).toEqual(
    expect.arrayContaining(['location_select', 'min_infobar_btn']),
  )
})

test('a stop whose place is saved in the history is a place on the live map, too', async ({
  page,
}) => {
  // The same spot as in the test before, but without a place name, so the saved geofence is what
  // supplies one.
  const stop = { fromLat: start.lat + 38 * PIXEL, fromLng: start.lng - 60 * PIXEL }
  const itineraries = [{ mode: 'STOPPAGE', totalTime: 3725, ...stop }]
  const services = { '/vehicle/getItinerary': answer({ itineraries }) }
  const { phone } = await openLiveMap(page, { services })
  await phone.getByRole('button', { name: 'Route History' }).last().click()
  await phone.getByRole('button', { name: 'Save location' }).click()
  await phone.getByLabel('Geofence name').fill('Tea stop')
  await phone.getByRole('button', { name: 'Save', exact: true }).click()
  await expect(phone.getByText('Tea stop')).toBeVisible()
  await phone.getByRole('banner').getByRole('button', { name: 'Back' }).last().click()
  // Once the name is gone, finding it again further down must come from the card on the live map
  // and not from the history.
  await expect(phone.getByText('Tea stop')).toBeHidden()
  // Measured after the return, so that the points belong to the map that is about to be clicked.
  const at = await pointsOf(phone)
  await tapUntilOpen(phone.getByText('1 hr:2 mins'), () => page.mouse.click(...at(-60, -69)))
  await expect(phone.getByText('Tea stop')).toBeVisible()
})

test('the open panel has the map’s buttons and windows out of its way', async ({ page }) => {
  const { phone } = await openLiveMap(page)
  const zoom = phone.getByRole('button', { name: 'Zoom' })
  const chip = phone.getByRole('button', { name: 'Play route' })
  await expect(chip).toBeVisible()
  await expect(phone.getByText('Sector 5, Jaipur')).toBeVisible()
  const { x, y, height } = (await chip.boundingBox())!
  // Turns the wheel at a fixed point 40 pixels below where the chip first stood. A positive amount
  // pulls the panel open and a negative one closes it.
  const pull = async (by: number) => {
    await page.mouse.move(x, y + height + 40)
    await page.mouse.wheel(0, by)
  }
  await pull(100)
  await expect(zoom).toBeHidden()
  await expect(phone.getByText('Sector 5, Jaipur')).toBeHidden()
  await pull(-100)
  await expect(zoom).toBeVisible()
  // Polled because the panel takes time to settle, and rounded so that fractions of a pixel don't
  // matter.
  await expect.poll(async () => Math.round((await chip.boundingBox())!.y)).toBe(Math.round(y))
})

/** The truck stands south-west of its middle. */
const inYard = {
  insideGeofence: true,
  geofenceName: 'Yard',
  geofenceType: 'Parking',
  geofenceLat: start.lat + 0.0035,
  geofenceLong: start.lng + 0.002,
  geofenceRadius: 500,
}

test('a truck that enters a geofence is in sight there, named and above the chips', async ({
  page,
}) => {
  const { phone, host, refresh } = await openLiveMap(page)
  await page.getByLabel('Screen').selectOption('320x568')
  await expect(phone.getByText('Sector 5, Jaipur')).toBeVisible()
  await expect(phone.getByRole('status', { name: 'Loading' })).toHaveCount(0)
  await page.mouse.click(...(await pointsOf(phone))(-80, 0)) // a mere tap leaves the map to the app
  const before = (await truckOf(phone).boundingBox())!.x
  // The truck reports the same coordinates as before. If it shows up further left, the map has
  // moved, towards a geofence whose middle lies to the east.
  await host.serve(CURRENT_LOCATION, seen(0, inYard))
  await refresh()
  // Gives the top and bottom of an element, with y growing downwards.
  const edges = async (view: Locator) => {
    const { y, height } = (await view.boundingBox())!
    return [y, y + height] as const
  }
  // The whole block is repeated until it passes, since the map is still moving and the elements
  // are measured one after another.
  await expect(async () => {
    const [name] = await edges(phone.getByText('Parking: Yard'))
    const [truck, below] = await edges(truckOf(phone))
    const [, card] = await edges(phone.getByText('Km Today'))
    const [chips] = await edges(phone.getByRole('button', { name: 'Play route' }))
    // Comparing the list with a sorted copy checks the order from top to bottom: the card's lower
    // edge, the geofence's name, the truck, the chips. The comparator is needed because `toSorted`
    // would otherwise compare the numbers as text and put 100 before 20.
    expect([card, name, truck, below, chips]).toEqual(
      [card, name, truck, below, chips].toSorted((a, b) => a - b),
    )
    expect((await truckOf(phone).boundingBox())!.x).toBeLessThan(before - 40)
  }).toPass()
})

test('on a small phone nothing covers a button of the map', async ({ page }) => {
  const { phone } = await openLiveMap(page, {
    vehicle: { vId: 1009, vNo: 'TS08UB5729', getGeofenceMarkerLimit: 3 },
  })
  await page.getByLabel('Screen').selectOption('320x568')
  await expect(phone.getByText('Facing GPS issues ?')).toBeVisible()
  await expect(phone.getByRole('button', { name: 'Play route' })).toBeVisible()
  // A trial click runs Playwright's checks without clicking. It fails when another element would
  // receive the click, which is how a covered button is found.
  const areFree = async (...names: string[]) => {
    for (const name of names) await phone.getByRole('button', { name }).click({ trial: true })
  }
  const buttons = ['Satellite view', 'Traffic view', 'Zoom', 'Show less']
  // Checked twice, because the banner takes up room of its own: first with it, then with it closed
  // and the geofence button in reach.
  await areFree('Close', ...buttons)
  await phone.getByRole('button', { name: 'Close' }).click()
  await areFree('Hide geofences', ...buttons)
})

test('however large the text is, the truck’s window shows a whole line of its address', async ({
  page,
}) => {
  const { phone } = await openLiveMap(page)
  // Runs inside the page and returns how many pixels of the address the style sheet's height limit
  // cuts off at five text sizes, from 14.7 to 25.2 pixels.
  const cutOff = await phone.getByText('Sector 5, Jaipur').evaluate(address => {
    const window = address.closest<HTMLElement>('[data-window]')!
    window.style.setProperty('--room', '50px')
    // An inline `none` lifts the limit, and an empty value removes the inline style so that the
    // style sheet applies again. Reading the box forces a new layout, so the height belongs to the
    // style just set.
    const heightWith = (maxHeight: string) => {
      address.style.maxHeight = maxHeight
      return address.getBoundingClientRect().height
    }
    return [1.05, 1.1, 1.3, 1.6, 1.8].map(factor => {
      address.style.fontSize = `${14 * factor}px`
      return heightWith('none') - heightWith('')
    })
  })
  expect(cutOff).toEqual([0, 0, 0, 0, 0])
})

test('the owner switches what the map shows, and hidden geofences stay hidden', async ({
  page,
}) => {
  const { phone, host } = await openLiveMap(page, { vehicle: { getGeofenceMarkerLimit: 3 } })
  const button = (name: string) => phone.getByRole('button', { name, exact: true })
  await expect(phone.getByText('3 Active Geofence')).toBeVisible()
  // The second click lands where the button was. "Hide geofences" must still be on offer in the
  // next step.
  await button('Close').dblclick() // hides none
  await button('Hide geofences').click()
  await expect(phone.getByText('Nearby geofence visibility OFF')).toBeVisible()
  await button('Satellite view').dblclick() // the second tap doesn't undo the first
  await expect(phone.getByText('Satellite view ON')).toBeVisible()
  await button('Satellite view').click()
  await expect(phone.getByText('Satellite view OFF')).toBeVisible()
  const views = async () => {
    const events = await host.events()
    return events.filter(event => event.event_name === 'satellite_click').map(e => e.miscellaneous)
  }
  // The events carry the view as it was before the tap: switching on logs `off`, switching off
  // logs `on`. Two entries in total confirm that the double click counted once.
  await expect.poll(views).toEqual(['view_type:off', 'view_type:on'])

  // Opens the page anew. The button now reads "Show geofences", so the choice has outlasted the
  // restart.
  await host.routeTo('gps_route')
  await button('Show geofences').click()
  await expect(phone.getByText('Nearby geofence visibility ON')).toBeVisible()
})

test('what failed to load comes with a later refresh, and the truck is there all the time', async ({
  page,
}) => {
  // Both services fail, but the host's own data has an address and a speed, which is enough to
  // show the truck and its window.
  const { phone, host, refresh } = await openLiveMap(page, {
    vehicle: { addr: 'NH 48,DUDU', speed: '0' },
    services: { [CURRENT_LOCATION]: { status: 503 }, '/v2/vehicle/getPathDetail': { status: 503 } },
  })
  const trouble = phone.getByText('Some error occurred! Trying again…')
  await expect(trouble).toBeVisible()
  await expect(phone.getByText('Nh 48, Dudu')).toBeVisible()

  await host.serve(CURRENT_LOCATION, seen(0, { angle: 200 }))
  // `null` withdraws the failure set above, so the simulator answers by itself again.
  await host.serve('/v2/vehicle/getPathDetail', null)
  await refresh()
  await expect(trouble).toBeHidden()
  await expect(phone.getByText('Sector 5, Jaipur')).toBeVisible()
  await expect(truckOf(phone)).toHaveAttribute('style', /rotate\(200deg\)/)
})

test('what failed in a dead zone is called offline until it is there, which a retry hastens', async ({
  page,
}) => {
  const { phone, host } = await openLiveMap(page)
  const trouble = phone.getByText('Trying again…')
  await host.setPhone({ network: 'offline' })
  await host.routeTo('gps_route')
  await expect(trouble).toHaveText('You are offline. Trying again…')
  await expect(phone.getByText('Please check your internet connection')).toBeVisible()

  // Holding the requests keeps the page between asking and being answered, so the checks before
  // `answer()` have a state to look at. It has to be in place before the phone is online again.
  const answer = await holdRequests(page, /getCurrentLocation|bottom-menu/)
  // The wait is set up before the click and awaited after it; set up later, it could miss the
  // request.
  const asked = page.waitForRequest(/getCurrentLocation/, { timeout: 5000 }) // the next refresh is later
  await host.setPhone({ network: 'online' })
  await phone.getByRole('button', { name: 'Retry' }).click()
  await asked
  await expect(phone.getByRole('button', { name: 'Retry' })).toBeHidden()
  // Asking again is not enough to clear the message; it stays until the held answers arrive.
  await expect(trouble).toHaveText('You are offline. Trying again…')
  answer()
  await expect(trouble).toBeHidden()
  await expect(phone.getByText('Share location')).toBeVisible()
})

test('a truck that was not located yet is nowhere, and then where it is', async ({ page }) => {
  // Neither side knows the position: `lat: null` overrides the start, and the server's answer has
  // no coordinates.
  const { phone, host, refresh } = await openLiveMap(page, {
    vehicle: { lat: null },
    services: { [CURRENT_LOCATION]: answer({ speed: '0' }) },
  })
  const truck = truckOf(phone)
  const notice = phone.getByText('Vehicle location is not available')
  await expect(notice).toBeVisible()
  await expect(truck).toHaveCount(0)
  await host.serve(CURRENT_LOCATION, seen(0))
  await refresh()
  await expect(truck).toBeInViewport()
  await expect(notice).toBeHidden()
})

test('a truck that has driven on since the host saw it is in the middle of the map', async ({
  page,
}) => {
  // 2000 pixels are about 2.7 degrees of longitude, far beyond the edge of a phone's screen, so
  // the map has to follow.
  const { phone } = await openLiveMap(page, { services: { [CURRENT_LOCATION]: seen(2000) } })
  await expect(phone.getByText('Sector 5, Jaipur')).toBeVisible()
  const map = (await phone.locator('canvas').first().boundingBox())!
  // Horizontal distance between the middle of the truck and that of the map; height is left out.
  const offCentre = async () => {
    const { x, width } = (await truckOf(phone).boundingBox())!
    return Math.abs(x + width / 2 - (map.x + map.width / 2))
  }
  await expect.poll(offCentre).toBeLessThan(40)
})

test('a truck seen from close by stays in sight while it drives on', async ({ page }) => {
  const { phone, host, refresh } = await openLiveMap(page)
  await expect(phone.getByRole('status', { name: 'Loading' })).toHaveCount(0)
  await phone.getByRole('button', { name: 'Zoom' }).click()
  await host.serve(CURRENT_LOCATION, seen(2, { speed: '42.4' })) // out of the map as it is now
  await refresh()
  await expect(phone.getByText('42', { exact: true })).toBeVisible()
  // A check made at once could pass while the truck is still near its old place, so the glide has
  // to be over first.
  await page.waitForTimeout(5500) // its way there takes five seconds
  await expect(truckOf(phone)).toBeInViewport()
})

test('a truck that the owner looks at while it is being located is in sight once it is', async ({
  page,
}) => {
  // Set before the page opens, so that its first request is caught. The trailing `*` lets the
  // address go on with a query.
  const finishLoad = await holdRequests(page, `**${CURRENT_LOCATION}*`)
  const { phone } = await openLiveMap(page, { services: { [CURRENT_LOCATION]: seen(2000) } })
  const loading = phone.getByRole('status', { name: 'Loading' }).first()
  await phone.getByRole('button', { name: 'Zoom' }).click()
  await expect(truckOf(phone)).toBeInViewport()
  await expect(loading).toBeVisible()
  finishLoad()
  await expect(loading).toBeHidden()
  await expect(phone.getByText('Sector 5, Jaipur')).toBeVisible()
  await expect(truckOf(phone)).toBeInViewport()
})

test('a map that the owner has moved stays where he leaves it', async ({ page }) => {
  const finishLoad = await holdRequests(page, `**${CURRENT_LOCATION}*`)
  const { phone, host, refresh } = await openLiveMap(page)
  const truck = truckOf(phone)
  const loading = phone.getByRole('status', { name: 'Loading' }).first()
  await expect(truck).toBeVisible()
  await expect(loading).toBeVisible()
  await expect(phone.getByRole('button', { name: 'Show less' })).toHaveCount(0) // no address yet
  const before = (await truck.boundingBox())!.x
  const at = await pointsOf(phone)
  // Drags the map 60 pixels east while the truck is still being located. The intermediate steps
  // make it a drag and not a single leap.
  await page.mouse.move(...at(-80, 40))
  await page.mouse.down()
  await page.mouse.move(...at(-20, 40), { steps: 5 })
  await page.mouse.up()
  finishLoad()
  await expect(loading).toBeHidden()
  // The same answer moves the map left by more than 40 pixels in the geofence test. Here the
  // owner's drag has to win.
  await host.serve(CURRENT_LOCATION, seen(0, inYard))
  await refresh()
  await expect(phone.getByText('Parking: Yard')).toBeVisible()
  // Gives an unwanted move time to show. The truck must still be over 40 of the dragged 60 pixels
  // to the right.
  await page.waitForTimeout(500)
  expect((await truck.boundingBox())!.x).toBeGreaterThan(before + 40)
})
