/*
 * Plays the owner's Yes or No to the question of a ticket, from the tap to the request that
 * carries it. Both tests start on the ticket list, set the service's reply before the tap or
 * reload that meets it, and then read the requests recorded so far. The first covers a failed and
 * a repeated answer, the second answers kept on the phone until the service settles them.
 */
import { expect, type Page, test } from '@playwright/test'
import { openHelp } from './support/openHelp'

const FEEDBACK = '/escalations/feedback/'
const QUESTION = 'Is your issue resolved?'

async function openTickets(page: Page) {
  const help = await openHelp(page, { helpStart: 'tickets' })
  const { top, host } = help
  const openTicket = (id: string) => top.getByText(`ID: ${id}`).click()
  // The ticket is what follows the prefix, so /escalations/feedback/1921458 gives 1921458.
  const sent = async () =>
    (await host.requests(FEEDBACK)).map(({ path, query, headers }) => [
      path.slice(FEEDBACK.length),
      query.review,
      headers.token,
    ])
  return { ...help, openTicket, sent }
}

test('an answer that does not arrive keeps its question; one that is taken ends it', async ({
  page,
}) => {
  const { phone, top, host, button, called, openTicket, sent } = await openTickets(page)
  await openTicket('1921458')
  // The delay lets the sheet close before the failure is known, so the alert has to appear without
  // it.
  await host.serve(FEEDBACK, { status: 500, delay: 1000 })
  await button('No').click()
  await expect(top.getByText(QUESTION)).toBeHidden()
  await button('Close').click()
  await expect(phone.getByRole('alert')).toContainText('could not be sent')
  await openTicket('1921458')
  await expect(top.getByText(QUESTION)).toBeVisible()
  await host.serve(FEEDBACK, null)
  await button('No').click()
  await expect(top.getByRole('status')).toContainText('Sorry. We will call you soon')
  await button('90000 12345').click()
  await expect.poll(called).toEqual(['tel:9000012345'])
  // The failed try was recorded too, hence two equal entries.
  expect((await sent()).map(([ticket, answer]) => `${ticket} ${answer}`)).toEqual([
    '1921458 No',
    '1921458 No',
  ])

  await button('Close').click()
  await openTicket('1921458')
  await expect(top.getByRole('heading', { name: 'GPS shows no information' })).toBeVisible()
  await expect(phone.getByText(QUESTION)).toBeHidden()
})

test('answers given offline wait without a secret, until the service has decided on them', async ({
  page,
}) => {
  const { phone, top, host, button, openTicket, sent } = await openTickets(page)
  // With a single preference, join returns its text unchanged, which JSON.parse and the comparison
  // with '{}' rely on.
  const waiting = async () => Object.values((await host.phone()).preferences).join()
  await host.serve(FEEDBACK, { status: 401 })
  for (const [ticket, answer] of [
    ['1921458', 'Yes'],
    ['1921451', 'No'],
  ] as const) {
    await openTicket(ticket)
    await host.setPhone({ network: 'offline' })
    await button(answer).click()
    await expect(top.getByRole('status')).toContainText(/thanks for your feedback/i)
    await button('Close').click()
    await host.setPhone({ network: 'online' })
  }
  const answers = { 9876543210: { 1921458: 'Yes', 1921451: 'No' } }
  expect(JSON.parse(await waiting())).toEqual(answers)
  // A refused answer may be sent repeatedly, so the set counts tickets, not requests.
  await expect.poll(async () => new Set((await sent()).map(([ticket]) => ticket)).size).toBe(2)
  await openTicket('1921458') // the list has loaded anew, and still asks
  await expect(top.getByRole('heading', { name: 'GPS shows no information' })).toBeVisible()
  await expect(phone.getByText(QUESTION)).toBeHidden()
  expect(JSON.parse(await waiting())).toEqual(answers)

  const tries = (await sent()).length
  const token = (await sent())[0]![2]
  await host.serve(FEEDBACK, null)
  // The longer path refuses one ticket while the other is taken. Both replies settle an answer, so
  // nothing stays waiting.
  await host.serve(`${FEEDBACK}1921451`, { status: 404 })
  // Only the session differs from before, so 'new' in the headers below shows that they were read
  // again after the reload.
  await host.answer({ 'base.data.getApiHeaderData': { token, session: 'new' } })
  await phone.locator('body').evaluate(() => location.reload())
  await expect.poll(waiting).toBe('{}')
  const last = (await host.requests(FEEDBACK)).slice(tries)
  expect(last.map(({ query, headers }) => `${query.review} ${headers.session}`).sort()).toEqual([
    'No new',
    'Yes new',
  ])
})
