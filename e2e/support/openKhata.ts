/*
 * Opens the khata in the simulated host and gives a test what an owner does there: filling in a
 * trip, choosing its places and tapping an entry. Input goes through `top`, the view in use at
 * that moment, while `writes` reads what reached the services.
 */
import type { Page } from '@playwright/test'
import { openSimulator } from './openModule'

/**
 * Pixels from the top left corner of the button.
 */
export const ENTRY_ICON = { x: 28, y: 28 }

/** The khata of an owner who has written nothing yet, or of one who writes for months. */
export async function openKhata(page: Page, ledgerBook: 'empty' | 'sample' = 'empty') {
  const { phone, host, top, button } = await openSimulator(page)
  // Set before the route, so that the module already finds this book when it opens.
  await host.turn({ ledgerBook })
  await host.routeTo('khata')
  const choosePlace = async (field: string, typed: string, name: string) => {
    // Types key by key, where `fill` would set the text at once.
    await top.getByLabel(field, { exact: true }).pressSequentially(typed)
    await button(name).click()
  }
  const fillTrip = async (amount: string) => {
    await button('Trip Income').click()
    await top.getByLabel('Amount', { exact: true }).fill(amount)
    await top.getByLabel('From', { exact: true }).click()
    await choosePlace('From', 'jai', 'Jaipur')
    await top.getByLabel('To', { exact: true }).click()
    await choosePlace('To', 'pun', 'Pune')
  }
  /** Clear of "Add Entry", which moves over it. */
  const tapEntry = () =>
    top.getByRole('article').first().getByRole('button').first().click({ position: ENTRY_ICON })
  // Matched by the start of the path, whatever the method, so each pair names its method.
  const writes = async () =>
    (await host.requests('/rest/haulvek/book-keeper/transaction')).map(({ method, body }) => [
      method,
      body,
    ])
  return { phone, host, top, button, choosePlace, fillTrip, tapEntry, writes }
}
