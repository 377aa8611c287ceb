/*
 * Runs the media step of a truck listing end to end: photos are picked, cut and uploaded, videos
 * are checked and uploaded, and the keys they get are saved with the order. Nearly all tests start
 * from openMedia, which serves an almost complete order and opens its form, then they act through
 * phone and seller. The host sets answers per path and keeps a log of requests, so a test can
 * break an endpoint, restore it and count what went out. Tests about timing hold requests open,
 * change the state meanwhile and then release them. Results are mostly polled, because uploads and
 * saves finish after the tap that caused them.
 */
import { expect, type Page, test } from '@playwright/test'
import { holdRequests } from './support/holdRequests'
import { ORDER, openSelling } from './support/openSelling'

const VEHICLE = 'HR55AK4821'
/**
 * Used both to serve answers and, with a leading **, as the pattern for holding requests, so both
 * always concern the same truck.
 */
const PHOTO = `/rest/haulvek/image/${VEHICLE}/upload`
const ADDRESS = '/rest/haulvek/image/generate-put-presigned-url'

/**
 * Every field here counts as done in the form, which is why openMedia expects 9/10. Removing one
 * would lower that count and break the setup of each test.
 */
const filledIn = {
  vehicle_no: VEHICLE,
  vehicle_km: '185000',
  vehicle_length: 22,
  price: 450000,
  user_info: { name: 'Harpreet Singh', phone_no: '9876543210', city: 'Pune', state: 'Maharashtra' },
}

/** Opens an unfinished listing that lacks only its photos. */
async function openMedia(page: Page, { video_config, ...known }: Record<string, unknown> = {}) {
  const opened = await openSelling(page)
  const { phone, host } = opened
  if (video_config) {
    // The answer has to be in place before the module is routed to, so that the config is there
    // when the module opens.
    await host.serve('/rest/haulvek/buy-sell/media-config', { body: { data: { video_config } } })
    await host.routeTo('buynsell')
  }
  await host.serve(`${ORDER}9001`, { body: { ...filledIn, ...known } })
  await phone.getByRole('button', { name: 'लिस्टिंग पूरी करें' }).click()
  // Waiting for the count makes sure the form has taken over the served order before a test acts
  // on it.
  await expect(phone.getByText('9/10')).toBeVisible()
  return opened
}

test('photos are cut to 3:2 from the picture itself, and each goes out once', async ({ page }) => {
  const { phone, host, seller, saved } = await openMedia(page)
  await seller.addPhotos('Upright', 'Damaged', 'Panorama')
  const photos = phone.getByRole('img', { name: /^Photo \d/ })
  // Three pictures are picked but two tiles appear: the damaged one is dropped without holding up
  // the others.
  await expect(photos).toHaveCount(2)
  const cut = await photos.evaluateAll(all =>
    Promise.all(
      (all as HTMLImageElement[]).map(async ({ src, naturalWidth, naturalHeight }) => {
        // This callback runs in the page, where the src of the image can be fetched. Natural width
        // and height describe the picture itself, not the size it is drawn at.
        const { size } = await (await fetch(src)).blob()
        return { size, pixels: [naturalWidth, naturalHeight] }
      }),
    ),
  )
  // 1280 wide at 3:2 gives 1280 / 1.5 = 853.3, so 853 high. An upright picture and a panorama must
  // both end up at this size.
  expect(cut.map(({ pixels }) => pixels)).toEqual([
    [1280, 853],
    [1280, 853],
  ])
  expect(cut[0]!.size).not.toBe(cut[1]!.size) // each is a picture of its own

  const failure = phone.getByText('फोटो अपलोड नहीं हुई, कृपया फिर से प्रयास करें')
  const again = phone.getByRole('button', { name: 'दोबारा प्रयास करें' })
  await host.serve(PHOTO, { status: 500 })
  await seller.next.click()
  await expect(failure).toBeVisible()
  // An answer without an error status still counts as a failure when its body says success: false.
  await host.serve(PHOTO, { body: { success: false, message: 'Not possible now' } })
  await again.click()
  // Two photos tried twice make four requests. The count is awaited first because the failure text
  // could still be the one from the first attempt.
  await expect.poll(async () => (await host.requests(PHOTO)).length).toBe(4)
  await expect(failure).toBeVisible()
  // Null takes the served failure away, so the next attempt succeeds.
  await host.serve(PHOTO, null)
  await again.click()
  await expect(phone.getByLabel('मालिक का नाम')).toBeVisible()
  await host.back()
  // Three rounds of two photos give 6. This is the base for counting what the replacement below
  // adds.
  const uploads = (await host.requests(PHOTO)).length
  expect(uploads).toBe(6)

  // A replaced photo takes its key along, and the one that stays is not sent again.
  await phone.getByRole('button', { name: 'Remove Photo 1' }).dblclick()
  // The double tap may remove one photo only. One kept plus one new gives two keys and a single
  // extra request, 7 in all.
  await seller.addPhotos('Meter')
  await seller.next.click()
  await expect(phone.getByLabel('मालिक का नाम')).toBeVisible()
  await expect
    .poll(async () => (await saved())?.vehicle_image_keys)
    .toEqual([expect.stringContaining('front-side'), expect.stringContaining('back-side')])
  expect(await host.requests(PHOTO)).toHaveLength(uploads + 1)
  const { headers } = (await host.requests(PHOTO)).at(-1)!
  expect(headers['content-type']).toContain('multipart/form-data')
  expect(headers.token).toBeTruthy()
})

test('a phone that is turned shows the whole frame, and cuts what lies in it', async ({ page }) => {
  const { phone, seller } = await openMedia(page)
  await phone.getByRole('button', { name: 'फोटो अपलोड करें', exact: true }).click()
  await phone.getByRole('button', { name: 'Gallery' }).click()
  await seller.pick('Upright')
  const frame = phone.getByTestId('cropper')
  await expect(frame).toBeVisible()
  // Shrinks the screen to a landscape shape while the cropper is already open, so the frame has to
  // be laid out again.
  await page.locator('.screen').evaluate(screen => {
    Object.assign(screen.style, { width: '640px', height: '360px' })
  })
  const { height } = (await phone.locator('main').last().boundingBox())!
  // Polled because the frame adapts some time after the resize; read at once, it could still have
  // its upright height.
  await expect.poll(async () => (await frame.boundingBox())!.height).toBeLessThanOrEqual(height)
  await phone.getByRole('button', { name: '1 फोटो अपलोड करें' }).click()
  const photo = phone.getByRole('img', { name: 'Photo 1' })
  // Turning the phone must not alter the result: the cut is still 853 high.
  await expect.poll(() => photo.evaluate((img: HTMLImageElement) => img.naturalHeight)).toBe(853)
})

test('whatever the seller leaves while he picks changes nothing', async ({ page }) => {
  const { phone, host } = await openMedia(page)
  const add = phone.getByRole('button', { name: 'फोटो अपलोड करें', exact: true })
  await add.click()
  // First of three ways out: back from the open choice, cancel in the camera, and back after a
  // picture was taken but not yet confirmed. The add button must work again after each.
  await host.back()
  await add.click()
  await phone.getByRole('button', { name: 'Camera' }).click()
  await page.getByRole('region', { name: 'Camera' }).getByRole('button', { name: 'Cancel' }).click()
  await expect(add).toBeVisible()
  await add.click()
  await phone.getByRole('button', { name: 'Camera' }).click()
  await page.getByRole('region', { name: 'Camera' }).getByRole('button', { name: 'Side' }).click()
  await expect(phone.getByText('1/1')).toBeVisible()
  await host.back()
  await expect(add).toBeVisible()
  // The picture taken with Side was never confirmed, so it must leave no tile behind.
  await expect(phone.getByRole('img', { name: /^Photo/ })).toHaveCount(0)

  await host.setPhone({ camera: 'refused for good' })
  await add.click()
  await phone.getByRole('button', { name: 'Camera' }).click()
  await phone.getByRole('button', { name: 'सेटिंग खोलें' }).click()
  // With the camera refused for good, the button that opens the settings has to reach the phone
  // exactly once.
  await expect.poll(async () => (await host.phone()).opened).toHaveLength(1)
})

test('uploads go on while the tile is closed, and take along what is added', async ({ page }) => {
  const { phone, host, seller } = await openMedia(page)
  await seller.addPhotos('Front')
  // The hold must be in place before the tap on next, or the first upload could finish before the
  // second photo is added.
  const release = await holdRequests(page, `**${PHOTO}`)
  await seller.next.click()
  await seller.addPhotos('Back')
  const tile = phone.getByRole('button', { name: 'कृपया ट्रक की फोटो अपलोड करें' })
  // Closes the tile while the first upload is still held. Opening it again through its summary
  // must show both photos, which proves the state outlives the closed tile.
  await tile.click()
  await phone.getByRole('button', { name: 'ट्रक की फोटो और वीडियो 2 फोटो' }).click()
  await expect(phone.getByRole('img', { name: /^Photo/ })).toHaveCount(2)
  release()
  await expect(phone.getByLabel('मालिक का नाम')).toBeVisible()
  // One request per photo: the one added midway joins the running upload and the first is not
  // repeated.
  expect(await host.requests(PHOTO)).toHaveLength(2)
})

test('a truck has one form, also after the host has opened another module', async ({ page }) => {
  const { phone, host, seller, saved } = await openMedia(page)
  const release = await holdRequests(page, `**${PHOTO}`)
  await seller.addPhotos('Front')
  await expect(phone.getByRole('img', { name: 'Photo 1' })).toBeVisible()
  // Nobody tapped next here. Leaving for another module is what sets the held upload going.
  await host.routeTo('khata')
  await host.routeTo('buynsell')
  await expect(phone.getByText('फोटो और वीडियो अपलोड हो रहे हैं।')).toBeVisible()
  await phone.getByRole('button', { name: 'लिस्टिंग पूरी करें' }).click()
  await expect(phone.getByRole('img', { name: 'Photo 1' })).toBeVisible()
  release()
  await phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' }).click()
  await expect(phone.getByText('आपकी लिस्टिंग की जांच हो रही है')).toBeVisible()
  // A second form for the same truck would send the photo again, so one request shows that the
  // reopened form took over the running upload.
  expect(await host.requests(PHOTO)).toHaveLength(1)
  expect(await saved()).toMatchObject({
    order_status: 'PENDING',
    vehicle_image_keys: [expect.stringContaining('front-side')],
  })
})

test('a truck stays with the owner who began it when another one signs in', async ({ page }) => {
  const { phone, seller, signIn, writes } = await openMedia(page)
  const release = await holdRequests(page, `**${PHOTO}`)
  await seller.addPhotos('Front')
  await expect(phone.getByRole('img', { name: 'Photo 1' })).toBeVisible()
  await signIn('second', '9000000002')
  // The unfinished listing belongs to the first owner and must not be offered to the second.
  await expect(phone.getByRole('button', { name: 'जारी रखें' })).toBeHidden()
  release()
  // The upload ends after the change of owner, and its key is still saved, in a single write.
  await expect.poll(writes).toHaveLength(1)
  const [saved] = await writes()
  expect(saved!.body.vehicle_image_keys).toHaveLength(1)
  expect(saved!.headers['x-app-version']).toBe('901')
})

test('a stored video without an address stays until another one takes its place', async ({
  page,
}) => {
  const { phone, seller, saved } = await openMedia(page, { videos: [{ key: 'stored', url: '' }] })
  await seller.addPhotos('Front')
  await seller.next.click()
  await expect(phone.getByLabel('मालिक का नाम')).toBeVisible()
  await expect.poll(async () => (await saved())?.vehicle_image_keys).toHaveLength(1)
  // Saving a new photo must send the stored video key along, otherwise the save would drop that
  // video.
  expect((await saved())!.vehicle_video_keys).toEqual(['stored'])
  await phone.getByRole('button', { name: 'Close' }).click()
  await phone.getByRole('button', { name: 'वीडियो अपलोड करें' }).click()
  await seller.pick('Walk around')
  // The exact list shows that the new video replaces the stored one instead of joining it.
  await expect
    .poll(async () => (await saved())!.vehicle_video_keys)
    .toEqual([expect.stringContaining('walk_around')])
})

test('photos that were picked follow when the seller leaves', async ({ page }) => {
  const { phone, host, seller, saved } = await openMedia(page)
  await seller.addPhotos('Front')
  await expect(phone.getByRole('img', { name: 'Photo 1' })).toBeVisible()
  // Going back without tapping next is enough to send the photo and save its key.
  await host.back()
  await seller.hasLeft()
  await expect(phone.getByText('आपके ट्रक')).toBeVisible()
  await expect.poll(async () => (await saved())?.vehicle_image_keys).toHaveLength(1)
})

test('a video that fails after the seller has left waits for him', async ({ page }) => {
  const { phone, host, seller, saved } = await openMedia(page)
  const release = await holdRequests(page, '**/presigned/**')
  await phone.getByRole('button', { name: 'वीडियो अपलोड करें' }).click()
  await seller.pick('Walk around')
  // Shows that the upload has begun before the seller leaves. The match is exact because 0% is
  // also part of 10%.
  await expect(phone.getByText('0%', { exact: true })).toBeVisible()
  await host.back()
  await seller.hasLeft()
  // Set before the release, so that the held upload meets the failure once it goes on.
  await host.serve('/presigned/', { status: 500 })
  release()
  await phone.getByRole('button', { name: 'जारी रखें' }).click()
  await host.serve('/presigned/', null)
  await phone.getByRole('button', { name: 'दोबारा प्रयास करें' }).click()
  await expect.poll(async () => (await saved())?.vehicle_video_keys).toHaveLength(1)
})

test('an upload that ends after its listing was deleted does not bring it back', async ({
  page,
}) => {
  const { phone, host, seller, writes } = await openMedia(page)
  const release = await holdRequests(page, `**${PHOTO}`)
  await seller.addPhotos('Front')
  await seller.next.click()
  await host.back()
  await seller.hasLeft()
  await host.serve(`${ORDER}9001`, null)
  // Takes over the page's timers so that the wait further down can be skipped through instead of
  // sat out.
  await page.clock.install()
  await phone.getByRole('button', { name: `Delete ${VEHICLE}` }).click()
  await phone.getByRole('button', { name: 'Yes' }).click()
  await expect.poll(async () => (await writes()).at(-1)?.method).toBe('DELETE')
  release()
  // Makes sure the late upload really went out; without this the final check could pass before
  // anything had happened.
  await expect.poll(() => host.requests(PHOTO)).toHaveLength(1)
  // Runs timers due within five seconds, so a delayed save would show up as a write after the
  // DELETE.
  await page.clock.runFor(5000)
  await host.setPhone({})
  expect((await writes()).at(-1)?.method).toBe('DELETE')
})

test('a listing that is sent without its failed video is not waited for any more', async ({
  page,
}) => {
  const { phone, host, seller, writes } = await openMedia(page)
  await host.serve('/presigned/', { status: 500 })
  await phone.getByRole('button', { name: 'वीडियो अपलोड करें' }).click()
  await seller.pick('Walk around')
  await expect(phone.getByText('कृपया फिर से प्रयास करें')).toBeVisible()
  await host.back()
  await seller.hasLeft()
  await phone.getByRole('button', { name: 'जारी रखें' }).click()
  await seller.addPhotos('Front')
  await seller.next.click()
  await phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' }).click()
  await expect(phone.getByText('आपकी लिस्टिंग की जांच हो रही है')).toBeVisible()
  await host.back()
  await seller.hasLeft()
  // Waits for the list to be drawn, since the absence checked next would also hold on an empty
  // screen. first() is needed because Playwright rejects a click or check that matches several
  // elements.
  await expect(phone.getByRole('button', { name: `Delete ${VEHICLE}` }).first()).toBeVisible()
  await expect(phone.getByRole('button', { name: 'जारी रखें' })).toHaveCount(0)
  expect((await writes()).at(-1)!.body.order_status).toBe('PENDING')
})

test('a video is checked, goes out bare and belongs to the listing', async ({ page }) => {
  // The limits reach the seller as text: 10 is shown as it is, while 299 seconds are 4.98 minutes
  // and appear as 4. The empty resolution list turns no video away, as the valid one below is
  // accepted.
  const video_config = { min_length_seconds: 10, max_length_seconds: 299, allowed_resolutions: [] }
  const { phone, host, seller, saved } = await openMedia(page, { video_config })
  const choose = phone.getByRole('button', { name: 'वीडियो अपलोड करें' })
  for (const [video, reason] of [
    ['Damaged video', 'यह वीडियो आपके फ़ोन पर नहीं खुल रही, कृपया दूसरी वीडियो चुनें'],
    ['Very short', '10 सेकंड से कम की वीडियो अपलोड नहीं हो सकती'],
    ['Very long', '4 मिनट से ज्यादा की वीडियो अपलोड नहीं हो सकती'],
    ['Very large', '47 MB से ज्यादा की वीडियो अपलोड नहीं हो सकती'],
  ] as const) {
    await choose.click()
    await seller.pick(video)
    await expect(phone.getByText(reason)).toBeVisible()
  }
  // All four are refused on the phone, before an upload address is asked for.
  expect(await host.requests(ADDRESS)).toEqual([])

  await host.serve(ADDRESS, { status: 500 })
  await choose.dblclick()
  const taps = async () =>
    (await host.events()).filter(({ event_name }) => event_name === 'upload_video_cta').length
  // Four refused picks and one double tap make 5; a second tap that counted would make it 6.
  await expect.poll(taps).toBe(5) // the phone opens its gallery once
  await seller.pick('Walk around')
  await expect(phone.getByText('वीडियो अपलोड नहीं हुआ हैं कृपया फिर से प्रयास करें')).toBeVisible()
  await host.serve(ADDRESS, null)
  await phone.getByRole('button', { name: 'दोबारा प्रयास करें' }).click()
  await expect(phone.getByText('00:14')).toBeVisible()
  const key = `buy_sell_${VEHICLE}/walk_around.mp4`
  await expect.poll(async () => (await saved())?.vehicle_video_keys).toEqual([key])
  const [upload] = await host.requests('/presigned/')
  // A presigned address carries its own authorisation, so the session token must not travel with
  // the file, and no content type is sent either.
  expect(upload!.headers).not.toHaveProperty('token')
  expect(upload!.headers).not.toHaveProperty('content-type')

  await phone.getByRole('button', { name: 'Remove the video' }).dblclick()
  await expect.poll(async () => (await saved())?.vehicle_video_keys).toEqual([])
  // Once the video is gone, the second tap may land on what takes its place. Checking after the
  // save has arrived gives a gallery time to appear.
  await expect(page.getByRole('region', { name: 'Gallery' })).toHaveCount(0) // of the second tap
})
