import type { Page } from '@playwright/test'
import type { HostSwitches } from '../../simulator/hostAnswers'
import { openSimulator } from './openModule'

/** The help page, or the tickets, of an owner with 26 of them. */
export async function openHelp(page: Page, switches: Partial<HostSwitches> = {}) {
  const { phone, host, top, button } = await openSimulator(page)
  await host.turn(switches)
  await host.routeTo('ticket_status_revamp')
  /** What the host was asked to open. */
  const activities = async () =>
    (await host.messages('app.redirect.helpSectionStartActivity')).map(({ args }) => args.ad)
  /** Numbers that the phone was asked to call. */
  const called = async () => (await host.phone()).opened
  return { phone, host, top, button, activities, called }
}
