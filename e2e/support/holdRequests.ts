import type { Page } from '@playwright/test'

/** Holds the page's requests to these addresses until the function that it gives is called. */
export async function holdRequests(page: Page, addresses: string | RegExp): Promise<() => void> {
  let release!: () => void
  const released = new Promise<void>(done => {
    release = done
  })
  await page.route(addresses, async route => {
    await released
    await route.continue()
  })
  return release
}
