/*
 * Drives a paged list by hand through window.list, which the test page provides. `asked` holds the
 * page numbers still waiting for an answer, and each answer goes to the oldest of them. The tests
 * can thus leave questions open, answer them late or let them fail, and check which rows remain
 * and which page is asked for next.
 */
import { expect, type Page, test } from '@playwright/test'

test.use({ viewport: { width: 360, height: 640 } })

test.beforeEach(async ({ page }) => {
  await page.goto('/e2e/pages/pagedList.html')
  await page.waitForFunction(() => window.list)
})

const expectAsked = (page: Page, pages: number[]) =>
  expect.poll(() => page.evaluate(() => window.list.asked)).toEqual(pages)
/**
 * The ids and the name travel as one tuple, as evaluate passes on a single argument.
 */
const answer = (page: Page, ids: number[] | 'failure' | 'no list', name?: string) =>
  page.evaluate(([ids, name]) => window.list.answer(ids, name), [ids, name] as const)
const rows = (page: Page) => page.getByRole('article')
/** Not to the last row, which may leave the page at that moment: it is drawn only near the screen. */
const scrollToEnd = (page: Page) =>
  page.getByRole('main').evaluate(list => list.scrollTo(0, list.scrollHeight))
/**
 * from(10) gives 10 to 19, a full page, and from(10, 4) gives 10 to 13, a short one that ends the
 * list.
 */
const from = (first: number, count = 10) => Array.from({ length: count }, (_, i) => first + i)
const names = (ids: number[]) => ids.map(id => `Yard ${id}`)
const expectRows = (page: Page, ids: number[]) =>
  expect(page.getByRole('heading')).toHaveText(names(ids))

/** Answers the first pages, and leaves the question for the next one open. */
async function loadPages(page: Page, count: number) {
  for (let i = 0; i < count; i++) {
    await expectAsked(page, [i])
    await answer(page, from(i * 10))
    await expect(rows(page).last()).toContainText(`Yard ${i * 10 + 9}`)
    // Nothing is asked for until the list is scrolled; a full page alone doesn't fetch the next.
    await expectAsked(page, [])
    await scrollToEnd(page)
  }
  await expectAsked(page, [count])
}

test('Pages load as the owner comes near their end, until one is short', async ({ page }) => {
  await expect(page.getByRole('status', { name: 'Loading' })).toBeVisible()
  await loadPages(page, 2)
  await answer(page, [])
  await expect(page.getByRole('status')).toHaveCount(0)
  await scrollToEnd(page)
  await expectAsked(page, [])
  await expect(rows(page).last()).toContainText('Yard 19')
})

test('A list that comes whole, or a service that knows no pages, is not asked for more', async ({
  page,
}) => {
  await expectAsked(page, [0])
  await page.evaluate(() => window.list.ask('whole'))
  await expectAsked(page, [0, 0])
  // Goes to the first question, which `ask` has made obsolete, so the empty answer must not end
  // the new list.
  await answer(page, [])
  await answer(page, from(0, 14))
  await scrollToEnd(page)
  await expect(page.getByRole('status')).toHaveCount(0)
  await expectAsked(page, [])

  await page.evaluate(() => window.list.ask('pages'))
  await loadPages(page, 1)
  // The second page brings the same ids as the first, as from a service that ignores page numbers.
  // The list ends there and shows no row twice.
  await answer(page, from(0))
  await expect(page.getByRole('status')).toHaveCount(0)
  await expectRows(page, from(0))
})

test('What is far from the screen is not drawn, nor does the spinner at the end turn there', async ({
  page,
}) => {
  // With this option, checkVisibility is also false for content that the browser skips under
  // `content-visibility: auto`.
  const turns = () =>
    page
      .getByRole('status')
      .evaluate(spinner => spinner.checkVisibility({ contentVisibilityAuto: true }))
  await loadPages(page, 5)
  await expect.poll(turns).toBe(true)
  // `exact` matters here: "Yard 1" alone would also match Yard 10 to Yard 19.
  await expect(page.getByText('Yard 1', { exact: true })).toHaveCount(0)
  await page.getByRole('main').evaluate(list => list.scrollTo(0, 0))
  await expect(page.getByText('Yard 1', { exact: true })).toBeInViewport()
  await expect.poll(turns).toBe(false)
  await expect(page.getByText('Yard 49')).toHaveCount(0)
})

test('A failed page says why, keeps the rows before it and loads on request', async ({ page }) => {
  await expectAsked(page, [0])
  await answer(page, 'failure')
  await expect(page.getByText('The service does not answer. Please try again.')).toBeVisible()
  await page.getByRole('button', { name: 'Retry' }).click()
  await loadPages(page, 1)
  // An answer without a list counts as a failure and not as the end, so page 1 can be requested
  // again.
  await answer(page, 'no list')
  await expect(rows(page)).toHaveCount(10)
  await page.getByRole('button', { name: 'Retry' }).click()
  await expectAsked(page, [1])
  await answer(page, from(10, 4))
  await expect(rows(page)).toHaveCount(14)
})

test('A list that starts anew drops the answers to the one before', async ({ page }) => {
  await expectAsked(page, [0])
  await page.evaluate(() => window.list.ask('pages'))
  await expectAsked(page, [0, 0])
  await answer(page, from(0, 3), 'Old yard')
  await answer(page, [])
  await expect(page.getByText('No geofences yet')).toBeVisible()
  await expect(rows(page)).toHaveCount(0)
})

test('A refresh keeps the rows until the new ones are there, and after a failure', async ({
  page,
}) => {
  await loadPages(page, 1) // page 1 is still on its way
  const refreshed = () =>
    page.evaluate(() => {
      // The outcome is kept on the window because returning the promise would make evaluate wait
      // for the refresh, which the test still has to answer.
      const state = { done: false }
      void window.list.refresh().then(() => {
        state.done = true
      })
      Object.assign(window, { state })
    })
  const isDone = () => page.evaluate(() => (window as any).state.done)

  await refreshed()
  await expectAsked(page, [1, 0])
  // Answers the page asked for before the refresh; its rows 10 to 19 must not appear.
  await answer(page, from(10))
  await answer(page, 'failure')
  await expect(page.getByRole('alert')).toHaveText(
    'The list could not be loaded again. The service does not answer. Please try again.',
  )
  await expectRows(page, from(0))
  // The promise is fulfilled after a failed refresh too, since `done` is set only in `then`.
  expect(await isDone()).toBe(true)

  // The answer to page 1 was dropped during the refresh, so that page is asked for again.
  await expectAsked(page, [1])
  await refreshed()
  await expectAsked(page, [1, 0])
  expect(await isDone()).toBe(false)
  await expectRows(page, from(0))
  await answer(page, from(10))
  await answer(page, [7, 8, 9])
  await expectRows(page, [7, 8, 9])
  expect(await isDone()).toBe(true)
})

test('Rows change and leave, and no later row is skipped for one that left', async ({ page }) => {
  await loadPages(page, 1)
  await page.evaluate(() => {
    window.list.rename(3, 'Bus Stand')
    // Both rows disappear at once, leaving 10 - 2 = 8. The returned handles are kept to decide
    // later what the service says to each removal.
    Object.assign(window, { kept: window.list.remove(4), gone: window.list.remove(5) })
  })
  await expect(page.getByText('Bus Stand')).toBeVisible()
  await expect(rows(page)).toHaveCount(8)
  // Nobody knows whether this answer still counts the rows that leave.
  await answer(page, from(10))
  await page.evaluate(() => (window as any).kept.refuse())
  // One removal is still undecided, so the list waits before it asks again.
  await expectAsked(page, [])
  await page.evaluate(() => (window as any).gone.accept())
  await expectAsked(page, [0])
  // With 5 gone, row 10 has moved up into page 0. Going on with page 1 alone would have skipped
  // it, hence the new start from page 0.
  await answer(page, [0, 1, 2, 3, 4, 6, 7, 8, 9, 10])
  await expectAsked(page, [1])
  await answer(page, [11, 12])
  // Row 4 is back after the refusal, 5 is missing, and row 3 keeps its new name through the
  // reload.
  await expect(page.getByRole('heading')).toHaveText(
    names([0, 1, 2, 3, 4, 6, 7, 8, 9, 10, 11, 12]).with(3, 'Bus Stand'),
  )
})
