/*
 * Checks how an owner gives the place of a visit: from the list, as typed text, or from the
 * phone's location. Each test opens a booking inside the simulated phone, goes through the sheet
 * for the area and reads the address that the booking has kept. The host's answers are changed
 * between the steps to make a look-up slow or failing, or to refuse the location, and such an
 * outcome must leave the address as it was.
 */
import { expect, type Page, test } from '@playwright/test'
import { openModule } from './support/openModule'

test('the owner picks a listed area, or confirms what he typed', async ({ page }) => {
  const { phone, address, chooseArea } = await openBooking(page)
  await chooseArea()
  await phone.getByRole('button', { name: 'Jaipur Bus Stand, Jaipur' }).click()
  await expect(address).toHaveText('Bus Stand, Jaipur')

  await chooseArea()
  const search = phone.getByLabel('Search address')
  const confirm = phone.getByRole('button', { name: 'Confirm Location' })
  await search.fill('Bus')
  // Text that matches a listed area narrows the list and offers no button to confirm; "Pun" below
  // matches none and does.
  await expect(phone.getByText('Transport Nagar, Jaipur')).toBeHidden()
  await expect(confirm).toBeHidden()
  await search.fill('Pun')
  await expect(confirm).toBeVisible()
  await phone.getByRole('button', { name: 'Clear' }).click()
  await expect(phone.getByText('Transport Nagar, Jaipur')).toBeVisible()
  await search.fill('Village Pundri')
  await confirm.click()
  await expect(address).toHaveText('Village Pundri')
})

test('the phone knows the place; an old look-up changes no newer choice', async ({ page }) => {
  const { phone, host, address, chooseArea } = await openBooking(page)
  const useCurrentLocation = phone.getByRole('button', { name: 'Use current location' })
  await chooseArea()
  await useCurrentLocation.click()
  await expect(address).toHaveText('Gurugram, Gurugram, 122001')

  // The look-up now takes 1.5 seconds, which leaves time to choose a listed area before its answer
  // is there.
  await host.serve('/rest/orvane/kestrav/reverseGeoCode', { delay: 1500 })
  await chooseArea()
  await useCurrentLocation.click()
  // The sheet closes without waiting for the look-up, so it can be opened again at once.
  await expect(useCurrentLocation).toBeHidden()
  await chooseArea()
  await phone.getByRole('button', { name: 'Jaipur Bus Stand, Jaipur' }).click()
  // Longer than the delay, so the old answer has arrived by now and would show if it replaced the
  // newer choice.
  await page.waitForTimeout(2000)
  await expect(address).toHaveText('Bus Stand, Jaipur')

  await host.serve('/rest/orvane/kestrav/reverseGeoCode', { status: 503 })
  await chooseArea()
  await useCurrentLocation.click()
  await expect(phone.getByText('Unable to fetch location')).toBeVisible()
  await expect(address).toHaveText('Bus Stand, Jaipur')
})

test('each answer of the phone has its message, and its way to the settings', async ({ page }) => {
  const { phone, host, address, chooseArea } = await openBooking(page)
  for (const [location, message, settings] of [
    ['refused', 'Please allow it when your phone asks', undefined],
    ['refused for good', "Please allow it in your phone's settings", 'application_details'],
    ['off', "Please switch on your phone's location", 'location'],
  ] as const) {
    // The list of opened settings is emptied too, so each case sees only what it has opened
    // itself.
    await host.setPhone({ location, opened: [] })
    await chooseArea()
    await phone.getByRole('button', { name: 'Use current location' }).click()
    await expect(phone.getByText(`Unable to fetch location. ${message}`)).toBeVisible()
    const button = phone.getByRole('button', { name: 'Settings' })
    if (settings) await button.click()
    // Holds for both kinds of case: the button goes away after its tap, and after a plain refusal
    // there is none.
    await expect(button).toBeHidden()
    await expect
      .poll(async () => (await host.phone()).opened)
      .toEqual(settings ? [`settings:${settings}`] : [])
  }
  // None of the three refusals may have filled in an address.
  await expect(address).toBeEmpty()
})

/** A booking that asks for the place of a visit. */
async function openBooking(page: Page) {
  const { phone, host } = await openModule(page, 'khata') // any module readies the page
  await expect(phone.getByText('Apna Khata')).toBeVisible()
  // Runs in the phone's own document, so the booking is drawn there. The path is a runtime value,
  // which leaves the import to the browser instead of the bundler.
  await phone.locator('body').evaluate(async () => {
    const { openBooking } = await import(/* @vite-ignore */ `${'/e2e/inSystem/confirmLocation.js'}`)
    await openBooking()
  })
  const chooseArea = () => phone.getByRole('button', { name: 'Choose the area' }).click()
  return { phone, host, address: phone.getByTestId('address'), chooseArea }
}
