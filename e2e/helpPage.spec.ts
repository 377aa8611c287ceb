/*
 * Walks through the help page, first along the ways that lead on from it, then with answers that
 * it cannot show. Controls inside the phone are found through top and button, while the buttons
 * that finish an opened screen are found on page itself. Opened activities and events pile up
 * during a test, so the checks compare whole lists or take the last entry.
 */
import { expect, test } from '@playwright/test'
import { barriersIn } from './support/barriers'
import { openHelp } from './support/openHelp'

const PAGE = '/palvex/pages/help_support_new_v1'

test('the help page shows tickets, answers questions and leads on', async ({ page }) => {
  const { phone, top, host, button, activities, called } = await openHelp(page)
  await expect(top.getByRole('heading', { name: 'Help · HR55AK4821' })).toBeVisible()
  expect(await barriersIn(phone.locator('#app'))).toEqual([])
  await expect(top.getByText('Only newer versions')).toBeHidden()
  expect((await host.requests(PAGE))[0]!.query).toEqual({ flowDecider: 'false', vId: '1001' })

  await button('My truck is not seen on the map').click()
  // This button belongs to the first answer, so its absence two lines on shows that opening one
  // question closes the other.
  await expect(button('Chat with us')).toBeVisible()
  await button('How do I recharge my FASTag?').click()
  await expect(button('Chat with us')).toBeHidden()
  await button('Call us').click()
  await expect.poll(called).toEqual(['tel:9000012345'])
  await button('I need a GPS for another truck').click()
  await button('Buy a GPS').click()
  // Arrays in toMatchObject must agree in length, so this also proves that nothing else was
  // opened.
  await expect.poll(activities).toMatchObject([{ at: 'BUY_GPS', vNo: null, ad: { entityId: [] } }])
  await host.back()

  await button('Ticket: Installer visit').click()
  await expect(top.getByRole('heading', { name: 'Installer visit' })).toBeVisible()
  await expect(top.getByText('Pay for the visit to confirm it.')).toBeVisible()
  await button('Pay ₹499').click()
  await expect
    .poll(async () => (await activities()).at(-1))
    .toMatchObject({
      at: 'OPEN_PAYMENT_GATEWAY',
      ad: { orderId: '880041' },
      vNum: 'HR55AK4821',
      tId: '1921460',
    })
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(top.getByText('Payment received')).toBeVisible()
  await expect(button('Pay ₹499')).toBeHidden()
  // The names are compared as a complete ordered list: an extra or repeated event fails just like
  // one left out.
  await expect
    .poll(async () => (await host.events()).map(({ event_name }) => event_name))
    .toEqual([
      ...['screen_view', 'question_btn', 'question_btn'],
      ...['ticket_card', 'ticket_detail', 'ticket_btn', 'screen_view'],
    ])

  await button('View all tickets').click()
  await button('Upload documents').first().click()
  await page.getByRole('button', { name: 'Finish with success' }).click()
  await expect(top.getByText('Documents uploaded').first()).toBeVisible()
  await host.back()
  // Without first(), the locator must match exactly one element, unlike in the list before.
  await expect(top.getByText('Documents uploaded')).toBeVisible() // here too
  await expect(button('View all tickets')).toBeInViewport() // where he was
})

test('a help page that fails keeps the way back, and offers support', async ({ page }) => {
  const { top, host, button, activities } = await openHelp(page)
  await button('Chat').waitFor()
  // The reply reports success, but its component has nothing except a style. It is set while the
  // good page still shows, and the error is expected once the chat has ended.
  await host.serve(PAGE, {
    body: { success: true, data: { main: [{ components: [{ style: { color: 'red' } }] }] } },
  })
  await button('Chat').click()
  await page.getByRole('button', { name: 'Finish without success' }).click()
  await expect(top.getByText('Some error occurred!')).toBeVisible()
  await button('Contact us').click()
  await expect
    .poll(activities)
    .toMatchObject([{ ad: { flowId: 'help_home', vId: null } }, { at: 'OPEN_CHAT_FLOW', ad: null }])
  await page.getByRole('button', { name: 'Finish without success' }).click()

  await host.serve(PAGE, { body: { success: true, data: { main: [{ type: 'hologram' }] } } })
  await button('Retry').click()
  await expect(button('Chat')).toBeVisible() // another page doesn't take its place
  // Here the unknown name sits inside a heading instead of being the type of a main entry, and
  // this page ends at Retry.
  const unknown = { name: 'hologram', elements: [{ id: 'title', name: 'Later' }] }
  const main = [{ type: 'heading', components: [unknown] }]
  await host.serve(PAGE, { body: { success: true, data: { main } } })
  await host.routeTo('ticket_status_revamp')
  await expect(button('Retry')).toBeVisible()
  await button('Back').click()
  // Back on the failed page has to leave the module, and just once.
  await expect.poll(() => host.modulesLeft()).toBe(1)
})
