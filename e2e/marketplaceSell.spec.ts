/*
 * Checks the seller's side of the marketplace: looking up a truck, filling in its form, sending
 * the listing and finding it again among the owner's trucks. `openSelling` gives each test the
 * `phone` frame, the `host` and shared steps under `seller`; `writes` returns the saves that were
 * made, which many tests compare with what the screen claims. Much of it concerns timing: answers
 * are replaced, requests are held until `release` is called, and the page clock is moved. What was
 * typed but not sent has to outlast leaving the form, a lost connection and a change of route.
 */
import { expect, test } from '@playwright/test'
import { holdRequests } from './support/holdRequests'
import { ORDER, openSelling } from './support/openSelling'

const VEHICLE = 'TN22DC6175'

test('a truck goes from its number to the buyers: created once, then updated in order', async ({
  page,
}) => {
  const { phone, host, seller, writes } = await openSelling(page)
  // Typed in small letters here, while the saved order is expected to carry the number in
  // capitals.
  await seller.lookUp(VEHICLE.toLowerCase())
  await expect(phone.getByText('5/10')).toBeVisible()
  await seller.fillIn()
  await expect(phone.getByText('₹ 12,34,567')).toBeVisible()
  // All other answers are in at this point; it is the photos that open the way on.
  await expect(seller.next).toBeDisabled()
  await seller.addPhotos('Front', 'Side')
  await seller.next.click()

  await expect(phone.getByLabel('मालिक का नाम')).toHaveValue('Harpreet Singh')
  const confirm = phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' })
  await phone.getByLabel('फ़ोन नंबर').fill('98765')
  await expect(confirm).toBeDisabled()
  await phone.getByLabel('फ़ोन नंबर').fill('9000012345')
  // A double tap on purpose: the check on `order_status` below allows a single PENDING write.
  await confirm.dblclick()
  await expect(phone.getByText('आपकी लिस्टिंग की जांच हो रही है')).toBeVisible()

  const sent = await writes()
  // The number of saves on the way is left open. For four writes the expected list is POST, PUT,
  // PUT, PUT, so a second POST or a PUT ahead of the creation fails.
  expect(sent.map(({ method }) => method)).toEqual(['POST', ...sent.slice(1).map(() => 'PUT')])
  expect(sent.filter(({ body }) => body.order_status === 'PENDING')).toHaveLength(1)
  // Other fields may be present, but a list must match in length and order, so there are exactly
  // two image keys. The kilometres go out as text, length and price as numbers: '₹ 12,34,567'
  // becomes 1234567.
  expect(sent.at(-1)!.body).toMatchObject({
    vehicle_no: VEHICLE,
    vehicle_km: '200000',
    vehicle_length: 22,
    price: 1234567,
    user_info: {
      name: 'Harpreet Singh',
      phone_no: '9000012345',
      city: 'Gurugram',
      state: 'Haryana',
    },
    order_status: 'PENDING',
    vehicle_image_keys: [
      expect.stringContaining('front-side'),
      expect.stringContaining('back-side'),
    ],
  })
  await host.back()
  await seller.hasLeft()
  await expect(phone.getByRole('button', { name: `${VEHICLE} ₹ 12,34,567` })).toBeVisible()
  expect(await host.crashReports()).toEqual([])
})

test('the way to the next step is in sight above the keyboard', async ({ page }) => {
  const { phone, seller } = await openSelling(page)
  await seller.lookUp(VEHICLE)
  // A click lands in the middle of the slider, and that sets the reading. The tests below rely on
  // it standing for 200000 km.
  await phone.getByRole('slider').click()
  await seller.next.click()
  const length = phone.getByLabel('अंदाज़न फीट')
  await expect(length).toBeFocused()
  // Shrinks the element around the frame, since a desktop browser brings up no keyboard. The field
  // must already have the focus for this to resemble typing on a phone.
  await page.locator('.screen').evaluate(screen => {
    screen.style.height = '330px' // as when the keyboard comes
  })
  await length.press('2')
  await expect(seller.next).toBeInViewport({ ratio: 1 })
})

test('leaving the form saves what is pending before the trucks are listed', async ({ page }) => {
  const { phone, host, seller, writes } = await openSelling(page)
  await seller.lookUp(VEHICLE)
  await phone.getByRole('slider').click()
  await seller.next.click()
  // Goes back right after the step, without waiting for a save, so that leaving has to take care
  // of it.
  await host.back()
  await seller.hasLeft()
  await expect(phone.getByRole('button', { name: `Delete ${VEHICLE}` })).toBeVisible()
  // One write and no more: leaving sends the pending change and does not repeat it.
  expect(await writes()).toHaveLength(1)

  // He goes on where he stopped.
  await phone.getByRole('button', { name: VEHICLE, exact: false }).first().click()
  await expect(phone.getByLabel('अंदाज़न फीट')).toBeVisible()
  await expect(phone.getByText('2,00,000 Km')).toBeVisible()
  // The look-up gives five of the ten answers and the kilometres make the sixth, so the form opens
  // again at the length.
  await expect(phone.getByText('6/10')).toBeVisible()
})

test('what leaving could not save is told, kept and made up for', async ({ page }) => {
  const { phone, host, seller, writes } = await openSelling(page)
  // The refusal is in the body, as `success: false`, and not in an HTTP status. Its message must
  // reach the seller behind the form's own sentence.
  await host.serve(ORDER, { body: { success: false, message: 'ट्रक बिक चुका है', data: {} } })
  await seller.lookUp(VEHICLE)
  await phone.getByRole('slider').click()
  await seller.next.click()
  await phone.getByRole('button', { name: 'Back' }).last().click()
  await seller.hasLeft()
  await expect(phone.getByText('आपके बदलाव सेव नहीं हो सके। ट्रक बिक चुका है')).toBeVisible()

  await host.serve(ORDER, null)
  // The reading that was refused is still in the form. Nothing is typed again, so the next leaving
  // has to save it from what was kept.
  await phone.getByRole('button', { name: 'जारी रखें' }).click()
  await expect(phone.getByText('2,00,000 Km')).toBeVisible()
  await host.back()
  await seller.hasLeft()
  await expect(phone.getByRole('button', { name: `Delete ${VEHICLE}` })).toBeVisible()
  await expect(phone.getByText('Your latest changes')).toHaveCount(0)
  // A refused creation has made no truck, so there can be more than one POST. Only the last has to
  // carry the reading.
  const created = (await writes()).filter(({ method }) => method === 'POST')
  expect(created.at(-1)!.body.vehicle_km).toBe('200000')
})

test('a truck whose saving hangs is named at once, beside those that are there', async ({
  page,
}) => {
  const { phone, host, seller } = await openSelling(page)
  // The pattern ends with the path itself, so it holds the creation but not addresses that go on,
  // such as the one ending in 'listing'. The other trucks can therefore load while this save
  // hangs.
  const release = await holdRequests(page, `**${ORDER}`)
  await seller.lookUp(VEHICLE)
  await phone.getByRole('slider').click()
  await seller.next.click()
  await host.back()
  await seller.hasLeft()
  // Number and message stand in separate elements, and their texts are joined without a space when
  // matched.
  await expect(phone.getByText(`${VEHICLE}सेव हो रहा है।`)).toBeVisible()
  await expect(phone.getByText('आपके ट्रक')).toBeVisible()
  release()
  await expect(phone.getByRole('button', { name: `Delete ${VEHICLE}` })).toBeVisible()
  await expect(phone.getByText('सेव हो रहा है।')).toBeHidden()
})

test('a new truck that was filled in offline is saved once the phone is online', async ({
  page,
}) => {
  const { phone, host, seller, saved } = await openSelling(page)
  await seller.lookUp(VEHICLE)
  // The look-up needs the network, so its result has to be there before the phone goes offline.
  await expect(phone.getByText('5/10')).toBeVisible()
  await host.setPhone({ network: 'offline' })
  await phone.getByRole('slider').click()
  await seller.next.click()
  await host.back()
  await seller.hasLeft()
  await expect(phone.getByText('आप ऑफ़लाइन हैं। ऑनलाइन होते ही')).toBeVisible()
  // Another route is open when the connection returns, so the save has to happen while neither the
  // form nor the list is being used.
  await host.routeTo('khata')
  await host.setPhone({ network: 'online' })
  await expect.poll(saved).toMatchObject({ vehicle_no: VEHICLE, vehicle_km: '200000' })
  await host.routeTo('buynsell')
  await expect(phone.getByRole('button', { name: `Delete ${VEHICLE}` })).toBeVisible()
  await expect(phone.getByRole('button', { name: 'जारी रखें' })).toBeHidden()
})

test('a price that the seller only typed waits for him, and is dropped when he says so', async ({
  page,
}) => {
  const { phone, host, seller, writes } = await openSelling(page)
  // Opens the first listing and then its price step. Used again at the end to see which price the
  // form starts from.
  const edit = async () => {
    await phone.getByRole('button', { name: 'एडिट करें' }).first().click()
    await phone.getByRole('button', { name: 'अंदाज़न दाम' }).click()
  }
  const price = phone.getByRole('textbox', { name: 'अंदाज़न दाम' })
  const unsent = phone.getByText('RJ14GG7306आपके बदलाव अभी भेजे नहीं गए हैं।')
  await edit()
  await price.fill('900000')
  // Leaves by a change of route with the price typed but not confirmed by the next button.
  await host.routeTo('khata')
  await host.answer({ operatorInfo: null }) // it has said before who he is
  await host.routeTo('buynsell')
  await expect(unsent).toBeVisible()
  await phone.getByRole('button', { name: 'एडिट करें' }).first().click()
  // The typed 900000 comes back, grouped as 9,00,000. The listing itself still has 12,50,000,
  // which returns once the changes are dropped.
  await expect(price).toHaveValue('9,00,000')
  expect(await host.requests(`${ORDER}9002`)).toHaveLength(1) // it was there already
  // The typed price has not been accepted with the next button yet, and until then the listing can
  // not be sent.
  await expect(phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' })).toBeDisabled()
  await seller.next.click()
  await phone.getByRole('button', { name: 'किलोमीटर रीडिंग 1,85,000 Km' }).click()
  await expect(phone.getByRole('slider')).toHaveAttribute('aria-valuetext', '1,85,000 Km')
  await host.back()
  await seller.hasLeft()

  const drop = phone.getByRole('button', { name: 'Drop the changes' })
  const question = phone.getByRole('dialog', { name: 'RJ14GG7306 के बदलाव हटाएँ?' })
  await drop.click()
  // Saying no first shows that the question alone drops nothing.
  await question.getByRole('button', { name: 'नहीं' }).click()
  await expect(unsent).toBeVisible()
  await drop.click()
  await question.getByRole('button', { name: 'हटाएँ' }).click()
  await expect(unsent).toBeHidden()
  await edit()
  await expect(price).toHaveValue('12,50,000')
  // For a listing that buyers already see, neither typing nor leaving nor dropping may write
  // anything.
  expect(await writes()).toEqual([])
})

test('a listing that buyers know changes only when it is sent, which can fail', async ({
  page,
}) => {
  const { phone, host, seller, writes } = await openSelling(page)
  await phone.getByRole('button', { name: 'एडिट करें' }).first().click()
  const confirm = phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' })
  await expect(confirm).toBeEnabled()
  await expect(phone.getByRole('button', { name: 'ट्रक की फोटो और वीडियो' })).toBeInViewport()

  await phone.getByRole('button', { name: 'संपर्क जानकारी बदलें' }).click()
  await phone.getByLabel('फ़ोन नंबर').fill('98')
  await host.back()
  await expect(phone.getByRole('dialog')).toHaveCount(0)
  // Two digits make no phone number. Closing the dialog keeps the gap, so the form names the
  // contact as missing and blocks the sending.
  await expect(confirm).toBeDisabled()
  await expect(phone.getByText('बाकी है: संपर्क जानकारी')).toBeVisible()
  await phone.getByRole('button', { name: 'संपर्क जानकारी बदलें' }).click()
  await phone.getByLabel('फ़ोन नंबर').fill('9876543210')
  await host.back()
  await expect(phone.getByRole('dialog')).toHaveCount(0)

  await phone.getByRole('button', { name: 'अंदाज़न दाम' }).click()
  const price = phone.getByRole('textbox', { name: 'अंदाज़न दाम' })
  await expect(price).toHaveValue('12,50,000')
  // There is nothing to confirm while the price is unchanged; the button comes with the first
  // edit.
  await expect(seller.next).toBeHidden()
  await price.press('End')
  // Takes the last digit from 1250000, which leaves 125000, and the separators move along to
  // 1,25,000.
  await price.press('Backspace')
  await expect(price).toHaveValue('1,25,000')
  await expect(confirm).toBeDisabled()
  await expect(phone.getByText('बाकी है: अंदाज़न दाम')).toBeVisible()
  await seller.next.click()

  await phone.getByRole('button', { name: 'ट्रक की लंबाई' }).click()
  const length = phone.getByLabel('अंदाज़न फीट')
  // 51 is one foot over the limit and 50 is the limit itself, which must be accepted.
  await length.fill('51')
  await expect(phone.getByText('लंबाई 50 फ़ीट से ज्यादा नहीं हो सकती')).toBeVisible()
  await expect(confirm).toBeDisabled()
  await length.fill('50')
  await seller.next.click()

  const refusal = { success: false, message: 'दाम बहुत कम है', data: null }
  // The delay leaves time to press the back key while the listing is being sent. That key must not
  // close the form, as the refusal has to be read there and the confirm button used again.
  await host.serve(ORDER, { body: refusal, delay: 300 })
  await confirm.click()
  await host.back() // while it is on its way
  await expect(phone.getByRole('alert')).toContainText('लिस्टिंग नहीं भेजी जा सकी। दाम बहुत कम है')
  await host.serve(ORDER, null)
  await confirm.click()
  await expect(phone.getByText('आपकी लिस्टिंग की जांच हो रही है')).toBeVisible()
  // Two equal updates, the refused one and its repetition. A save of its own during the editing
  // above would show up as a third entry.
  expect(
    (await writes()).map(({ method, body }) => [method, body.price, body.vehicle_length]),
  ).toEqual([
    ['PUT', 125000, 50],
    ['PUT', 125000, 50],
  ])
})

test('a listing that is left while it is sent tells how that ends, and is over once it has arrived', async ({
  page,
}) => {
  const { phone, host, seller } = await openSelling(page)
  await phone.getByRole('button', { name: 'एडिट करें' }).first().click()
  await phone.getByRole('button', { name: 'अंदाज़न दाम' }).click()
  await phone.getByRole('textbox', { name: 'अंदाज़न दाम' }).fill('90000')
  await seller.next.click()
  const release = await holdRequests(page, `**${ORDER}9002`)
  // The answer is set while the request is held, so the refusal takes effect only after `release`,
  // when the form has long been left.
  await host.serve(`${ORDER}9002`, { status: 400, body: { message: 'दाम बहुत कम है' } })
  const confirm = phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' })
  await confirm.click()
  await host.routeTo('khata')
  await host.routeTo('buynsell')
  await expect(phone.getByText('RJ14GG7306लिस्टिंग भेजी जा रही है।')).toBeVisible()
  release()
  await expect(phone.getByText('आपके बदलाव अभी भेजे नहीं गए हैं। दाम बहुत कम है')).toBeVisible()

  const goOn = phone.getByRole('button', { name: 'जारी रखें' })
  await goOn.click()
  await host.serve(`${ORDER}9002`, null)
  // Makes the owner's list fail to load, so the message that the listing was sent has to come from
  // what the app itself remembers of the sending.
  await host.serve(`${ORDER}listing`, { status: 500 })
  await confirm.click()
  await expect(phone.getByText('आपकी लिस्टिंग की जांच हो रही है')).toBeVisible()
  await host.back()
  await seller.hasLeft()
  await expect(phone.getByText('RJ14GG7306लिस्टिंग भेज दी गई।')).toBeVisible()
  await expect(goOn).toBeHidden()
})

/** Fills in all of the unfinished truck but its contact, for which the form asks. */
const complete = {
  order_id: '9001',
  order_status: 'INCOMPLETE',
  vehicle_no: 'HR55AK4821',
  vehicle_km: '185000',
  vehicle_length: 22,
  price: 450000,
  user_info: { name: 'Harpreet Singh', phone_no: '9876543210', city: 'Pune', state: 'Maharashtra' },
  vehicle_image_url_map: { front: '' },
}

test('a silent service holds the seller up for half a minute, and he reads how the sending ends', async ({
  page,
}) => {
  const { phone, host, top, seller, writes } = await openSelling(page)
  await host.serve(`${ORDER}9001`, { body: complete })
  await phone.getByRole('button', { name: 'लिस्टिंग पूरी करें' }).click()
  const name = phone.getByLabel('मालिक का नाम')
  await expect(name).toHaveValue('Harpreet Singh')
  // The prepared answer served only to open the form. It is taken away, and the hold and the clock
  // are set after that, so that loading is not caught by either.
  await host.serve(`${ORDER}9001`, null)
  const release = await holdRequests(page, `**${ORDER}9001`)
  await page.clock.install()
  // After each letter two seconds pass, time enough for a pause to count as one. As the first save
  // is held, the later letters have to wait for it and not start saves of their own.
  for (const letter of 'Anu') {
    await name.press(letter)
    await page.clock.runFor(2000) // he rests
  }
  await phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' }).click()
  const loader = phone.getByRole('alertdialog', { name: 'Please wait' })
  await expect(loader).toBeVisible()
  // One second more than the half minute for which the loader may block the form. The request is
  // still held, so only the loader ends, not the sending.
  await page.clock.runFor(31_000)
  await expect(loader).toBeHidden()
  await expect(top.getByRole('status')).toContainText('लिस्टिंग भेजी जा रही है।')
  await host.back()
  // The clock is moved on after each back key, so that timed steps in closing can finish before
  // the next key or check.
  await page.clock.runFor(1000)
  await host.back()
  await page.clock.runFor(1000)
  await seller.hasLeft()
  await expect(phone.getByText(`HR55AK4821लिस्टिंग भेजी जा रही है।`)).toBeVisible()
  // Has to be in place before `release`, or the held request would get the ordinary answer and no
  // refusal could be read.
  await host.serve(`${ORDER}9001`, { status: 400, body: { message: 'दाम बहुत कम है' } })
  release()
  // Either message may introduce the reason; what counts is that the truck is named and the line
  // ends with the refusal.
  await expect(phone.getByText(/^HR55AK4821(आपके बदलाव|लिस्टिंग).*दाम बहुत कम है$/)).toBeVisible()
  const sent = (await writes()).map(({ body }) => body.order_status)
  // Three letters lead to one unfinished save, followed directly by the sending. Writes after
  // these two are not judged here.
  expect(sent.slice(0, 2)).toEqual(['INCOMPLETE', 'PENDING']) // not one save for each letter
})

test('what a seller changes while his listing is slowly sent waits for his word', async ({
  page,
}) => {
  const { phone, host, seller, writes } = await openSelling(page)
  await phone.getByRole('button', { name: 'एडिट करें' }).first().click()
  const confirm = phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' })
  await expect(confirm).toBeEnabled()
  const release = await holdRequests(page, `**${ORDER}9002`)
  await page.clock.install()
  await confirm.click()
  // Passes the half minute, after which the form can be used again although the first sending is
  // still open.
  await page.clock.runFor(31_000)
  await phone.getByRole('button', { name: 'अंदाज़न दाम' }).click()
  await phone.getByRole('textbox', { name: 'अंदाज़न दाम' }).fill('900000')
  await seller.next.click()
  // Held back as long as the first sending has no answer, so two versions can not overtake each
  // other. `release` frees the button without sending the new price.
  await expect(confirm).toBeDisabled()
  release()
  await expect(confirm).toBeEnabled()
  await confirm.click()
  await expect(phone.getByText('आपकी लिस्टिंग की जांच हो रही है')).toBeVisible()
  // The first sending keeps the price it started with, and the second follows only on the second
  // tap.
  expect((await writes()).map(({ body }) => body.price)).toEqual([1250000, 900000])
  expect(await host.crashReports()).toEqual([])
})

test('a photo that the seller cuts to size when his listing has been sent still finds its form', async ({
  page,
}) => {
  const { phone, host, seller } = await openSelling(page)
  await phone.getByRole('button', { name: 'एडिट करें' }).nth(1).click()
  const confirm = phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' })
  await expect(confirm).toBeEnabled()
  // The star at the end takes in any order id, which an edit has behind the path.
  const release = await holdRequests(page, `**${ORDER}*`)
  await page.clock.install()
  await confirm.click()
  await page.clock.runFor(31_000)
  await phone.getByRole('button', { name: 'ट्रक की फोटो' }).click()
  await phone.getByRole('button', { name: 'फोटो अपलोड करें', exact: true }).click()
  await phone.getByRole('button', { name: 'Gallery' }).click()
  await seller.pick('Front')
  const upload = phone.getByRole('button', { name: '1 फोटो अपलोड करें' })
  await expect(upload).toBeEnabled()
  // Let go only when the photo is chosen and ready to upload, so the sending ends while the
  // cutting page lies over the form. The upload then has to reach that same form.
  release()
  await expect(phone.getByText('लिस्टिंग भेज दी गई।')).toBeVisible()
  await upload.click()
  await page.clock.runFor(1000)
  await expect(phone.getByRole('img', { name: /^Photo/ }).last()).toBeVisible()
  expect(await host.crashReports()).toEqual([])
})

test('a changed listing whose sending lost only its answer counts as sent', async ({ page }) => {
  const { phone, host, seller, writes } = await openSelling(page)
  await phone.getByRole('button', { name: 'एडिट करें' }).nth(1).click()
  await phone.getByRole('button', { name: 'अंदाज़न दाम' }).click()
  await phone.getByRole('textbox', { name: 'अंदाज़न दाम' }).fill('90000')
  await seller.next.click()
  // `fetch` passes the request on, so the change does arrive; `abort` then gives the page a
  // network failure in place of the answer. A plain abort would test a listing that was never
  // changed.
  await page.route(`**${ORDER}9003`, async route => {
    await route.fetch()
    await route.abort()
  })
  await phone.getByRole('button', { name: 'लिस्टिंग कन्फर्म करें' }).click()
  await expect(phone.getByText('कोई जवाब नहीं मिला, पर काम शायद हो गया है।')).toBeVisible()
  // Lifted before going back, so that later requests for this listing get through again.
  await page.unroute(`**${ORDER}9003`)
  await host.back()
  await seller.hasLeft()
  await expect(phone.getByText('₹ 90,000')).toBeVisible()
  await expect(phone.getByRole('button', { name: 'जारी रखें' })).toBeHidden()
  // The doubtful sending is not repeated: the change has arrived, and the list shows the new
  // price.
  expect(await writes()).toHaveLength(1)
})

test('a step that is changed again hides nothing of what was filled in', async ({ page }) => {
  const { phone, host, seller } = await openSelling(page)
  await host.serve(`${ORDER}9001`, { body: complete })
  await phone.getByRole('button', { name: 'लिस्टिंग पूरी करें' }).click()
  await phone.getByRole('button', { name: 'Close' }).click()
  await phone.getByRole('button', { name: 'किलोमीटर रीडिंग' }).click()
  // Changes the reading without confirming it, so the form is left with a finished step open
  // again.
  await phone.getByRole('slider').press('ArrowRight')
  await expect(seller.next).toBeVisible()
  await host.back()
  await seller.hasLeft()
  await phone.getByRole('button', { name: 'जारी रखें' }).click()
  // The open step still counts as filled in: all ten are there, the price below stays visible, and
  // the form returns to the slider and not to the contact dialog.
  await expect(phone.getByText('10/10')).toBeVisible()
  await expect(phone.getByRole('button', { name: 'अंदाज़न दाम ₹ 4,50,000' })).toBeVisible()
  await expect(phone.getByRole('slider')).toBeVisible()
  await expect(phone.getByRole('dialog')).toHaveCount(0)
})

test('what an owner typed waits for him, also if the host says only later who he is', async ({
  page,
}) => {
  const { phone, signIn } = await openSelling(page)
  const unsent = phone.getByText('RJ14GG7306आपके बदलाव अभी भेजे नहीं गए हैं।')
  // Null stands in the place of the phone number, so the price is typed before the host has told
  // it.
  await signIn('second', null)
  await phone.getByRole('button', { name: 'एडिट करें' }).first().click()
  await phone.getByRole('button', { name: 'अंदाज़न दाम' }).click()
  await phone.getByRole('textbox', { name: 'अंदाज़न दाम' }).fill('900000')
  await signIn('first', '9876543210')
  // Another owner on the same phone must not see the change. It is kept for the second one and
  // shows up when he returns, now with his number.
  await expect(unsent).toBeHidden()
  await signIn('second', '9000000002')
  await expect(unsent).toBeVisible()
})

test('look-ups say why a truck can not be listed, and only the latest counts', async ({ page }) => {
  const { phone, host, seller } = await openSelling(page)
  const number = phone.getByLabel('लिस्टिंग के लिए ट्रक नंबर डालें')
  await phone.getByRole('button', { name: 'अपना ट्रक बेचें' }).click()
  await expect(phone.getByText('Please enter a vehicle number')).toBeVisible()
  // Small letters become capitals, and the space and the hyphen are dropped, which leaves ABC1.
  await number.pressSequentially('ab c-1')
  await expect(number).toHaveValue('ABC1')
  await expect(phone.getByText('Please enter a vehicle number')).toBeHidden()
  await seller.lookUp('ABC1')
  await expect(phone.getByText('यह ट्रक नंबर सही नहीं है')).toBeVisible()

  await seller.lookUp('UP14XX1417')
  await expect(phone.getByText('इस ट्रक की जानकारी नहीं मिली')).toBeVisible()
  await phone.getByRole('button', { name: 'Close' }).click()
  await seller.lookUp('RJ14GG7306')
  await phone.getByRole('button', { name: 'View listing' }).click()
  // The headings have to match in number and order as well: days rise within March, and April
  // follows.
  const days = ['1 - March', '3 - March', '5 - March', '2 - April', '4 - April']
  await expect(phone.locator('main').last().getByRole('heading', { level: 2 })).toHaveText(
    days.map(day => `${day} - 2025`),
  )
  await host.back()

  const LOOK_UP = '/rest/haulvek/buy-sell/vehicle-info/'
  // The beginning of the number is enough to slow this one look-up. The next one is not delayed,
  // so it overtakes, and the first result must not take the form over.
  await host.serve(`${LOOK_UP}KA01`, { delay: 1500 })
  await seller.lookUp('KA01AL9043')
  await seller.lookUp(VEHICLE)
  await expect(phone.getByText(`${VEHICLE}- सभी जानकारी`)).toBeVisible()
  await expect(phone.getByText('KA01AL9043- ')).toHaveCount(0)
  const events = await host.events()
  // One event for each refusal, in order: the empty field and ABC1 both count as a wrong format,
  // then the number without data, then the truck already listed. The overtaken look-up adds none.
  expect(events.filter(({ event_name }) => event_name === 'listing_error')).toMatchObject(
    ['wrongFormat', 'wrongFormat', 'noDataFound', 'vehicleListed'].map(status => ({
      event_action: 'view',
      miscellaneous: `error_type:FormErrorStatus.${status}`,
    })),
  )
  expect(events.find(({ event_name }) => event_name === 'cross_btn')).toMatchObject({
    event_category: 'vehicle_not_found_pop_up',
    miscellaneous: 'vehicle_number:UP14XX1417',
  })
})

test('the place comes from the phone or from the list, never from loose text', async ({ page }) => {
  const { phone, host, seller } = await openSelling(page)
  await host.serve('/rest/haulvek/buy-sell/vehicle/specification', { status: 500 }) // not needed
  await phone.getByRole('button', { name: 'एडिट करें' }).first().click()
  await phone.getByRole('button', { name: 'आपकी लोकेशन Gurugram, Haryana' }).click()
  const search = phone.getByLabel('अपना शहर खोजें')
  const ownPlace = phone.getByRole('button', { name: 'आपकी अभी की लोकेशन' })
  const PLACES = '/rest/haulvek/place/search'
  await host.serve(PLACES, { status: 500 })
  await search.fill('zzz')
  const again = phone.getByRole('button', { name: 'कुछ गड़बड़ हो गई! फिर से कोशिश करें' })
  await expect(again).toBeInViewport({ ratio: 1 })
  await host.serve(PLACES, null)
  await again.click()
  await expect(phone.getByText('“zzz” के लिए कोई परिणाम नहीं मिला')).toBeVisible()
  // Leaving the field throws away the loose text and puts back the last real place. Nothing has
  // changed then, so there is no step to confirm.
  await search.blur()
  await expect(search).toHaveValue('Gurugram, Haryana')
  await expect(seller.next).toBeHidden()

  await host.setPhone({ location: 'refused' })
  await ownPlace.click()
  await expect(phone.getByRole('alert')).toContainText('Unable to fetch location')
  await host.setPhone({ location: 'granted' })
  // An answer with a state but no city: the place must read 'Goa' alone, without a comma or a gap
  // for the city.
  await host.serve('/rest/haulvek/place/location', { body: { state: 'Goa' } })
  await ownPlace.click()
  await expect(search).toHaveValue('Goa')
  await seller.next.click()
  await expect(phone.getByRole('button', { name: 'आपकी लोकेशन Goa' })).toBeVisible()
})

test("the owner's own trucks are proposed as he types", async ({ page }) => {
  const { phone, host } = await openSelling(page)
  const number = phone.getByLabel('लिस्टिंग के लिए ट्रक नंबर डालें')
  await number.click()
  const proposal = phone.getByRole('button', { name: 'RJ14GG7306', exact: true })
  await expect(proposal).toBeVisible()
  await page.locator('.screen').evaluate(screen => {
    screen.style.height = '330px' // as when the keyboard comes
  })
  await expect(proposal).toBeInViewport({ ratio: 1 })
  await number.pressSequentially('tn22')
  await expect(proposal).toBeHidden()
  await phone.getByRole('button', { name: VEHICLE, exact: true }).click()
  await expect(number).toHaveValue(VEHICLE)
  await expect(phone.getByRole('button', { name: VEHICLE, exact: true })).toBeHidden()
  // Two requests in all: one for the empty field on focus and one for the finished 'TN22', in
  // capitals. Neither the single letters nor the choice of a proposal asks again.
  const asked = await host.requests('/rest/haulvek/buy-sell/operator/vehicles')
  expect(asked.map(({ query }) => query.vehicleSearch)).toEqual(['', 'TN22'])
})

test('a listing that does not load leads back, and the host’s one to the owner’s trucks', async ({
  page,
}) => {
  const { phone, host, seller } = await openSelling(page)
  await host.serve(`${ORDER}9002`, { status: 500 })
  await phone.getByRole('button', { name: 'एडिट करें' }).first().click()
  await expect(phone.getByRole('alert')).toContainText('गड़बड़')
  await expect(phone.getByText('आपके ट्रक')).toBeVisible()

  // From here on, entering the route opens the unfinished truck directly, without a tap in the
  // list.
  await host.turn({ marketStart: 'unfinished' })
  await host.serve(`${ORDER}9001`, { delay: 3000 })
  await host.routeTo('buynsell')
  await expect(phone.getByText('Please Wait,')).toBeVisible()
  // Pressed during the three seconds of loading. As no list was open before, going back has to
  // lead to the owner's trucks.
  await host.back()
  await seller.hasLeft()
  await expect(phone.getByText('आपके ट्रक')).toBeVisible()
  // Without the delay the same route must open the form, so the earlier way back has not switched
  // it off for good.
  await host.serve(`${ORDER}9001`, null)
  await host.routeTo('buynsell')
  await expect(phone.getByText('HR55AK4821- सभी जानकारी')).toBeVisible()
})
