/*
 * Opens six modules with a token that has run out and checks that Retry loads them once the host
 * has a valid one.
 */
import { expect, test } from '@playwright/test'
import { openSimulator } from './support/openModule'

for (const [feature, loaded] of [
  ['gps_route', 'Lock engine'],
  ['khata', 'Edit & Add'],
  ['buynsell', 'कॉल करें'],
  ['ticket_status_revamp', 'Your tickets'],
  ['vehicle_score', /^Total Distance/],
  ['fuel_sensor', 'Fuel in the tank'],
] as const)
  test(`${feature} goes on with the host's new token once the old one has run out`, async ({
    page,
  }) => {
    const { host, top, button } = await openSimulator(page)
    let token = 'run out'
    // A function, so that a later request reads `token` as it stands by then; a plain object would
    // keep the old value.
    const headers = () => ({ token })
    await host.answer({ getApiHeaderData: headers, 'base.data.getApiHeaderData': headers })
    await host.routeTo(feature)
    const retry = button(/^(Retry|फिर से कोशिश करें)$/)
    await expect(retry).toBeVisible()
    token = await page.evaluate(() => `token-${window.host.session}`)
    await retry.click()
    await expect(top.getByText(loaded).first()).toBeVisible()
  })
