import type { Page } from '@playwright/test'
import type { HostMessage, SimulatedHost } from '../../simulator/host'
import type { HostSwitches } from '../../simulator/hostAnswers'
import type { FeatureKey } from '../../simulator/modules'
import type { PhoneState } from '../../simulator/phone'
import type { ServiceAnswer } from '../../simulator/serviceControl'

declare global {
  interface Window {
    host: SimulatedHost
    answerInTest: (name: string, args: unknown, at: unknown) => Promise<unknown>
  }
}

/** What the host answers: a value or a function of the arguments, by request path or method. */
type Answers = Record<string, unknown>

/** Opens a module in the simulated host, with a fleet of its own. */
export async function openModule(page: Page, key: FeatureKey, answers: Answers = {}) {
  const opened = await openSimulator(page)
  await opened.host.answer(answers)
  await opened.host.routeTo(key)
  return opened
}

/** The simulated host before a module opens, for tests that set something first. */
export async function openSimulator(page: Page) {
  await page.goto('/')
  await page.waitForFunction(() => window.host)
  const host = new Host(page)
  await page.exposeFunction('answerInTest', host.answerInTest)
  const phone = page.frameLocator('iframe')
  // A click that has to wait for a page to open scrolls it, and draws up its panel.
  await page.addLocatorHandler(phone.locator('#app > div:empty:last-child'), async () => {})
  /** The page, sheet or dialog that the owner can use. */
  const top = phone.locator('#app > :not([inert])')
  const button = (name: string | RegExp) => top.getByRole('button', { name, exact: true })
  return { phone, host, top, button }
}

/** The simulated host as a test sees it. Functions among its answers run in the test. */
class Host {
  #functions = new Map<string, (args: unknown, at: unknown) => unknown>()

  constructor(private readonly page: Page) {}

  answerInTest = (name: string, args: unknown, at: unknown) => this.#functions.get(name)!(args, at)

  async answer(answers: Answers): Promise<void> {
    for (const [name, answer] of Object.entries(answers)) {
      if (typeof answer !== 'function') {
        await this.page.evaluate(([name, answer]) => void (window.host.answers[name] = answer), [
          name,
          answer,
        ] as const)
        continue
      }
      this.#functions.set(name, answer as (args: unknown, at: unknown) => unknown)
      await this.page.evaluate(name => {
        window.host.answers[name] = (args: unknown, at: unknown) =>
          window.answerInTest(name, args, at)
      }, name)
    }
  }

  /** What the services answer to paths that start so; `null` takes it back. */
  serve(pathStart: string, answer: ServiceAnswer | null): Promise<void> {
    return this.page.evaluate(([path, answer]) => window.host.services.answer(path, answer), [
      pathStart,
      answer,
    ] as const)
  }

  /** Opens a module. The one before it has gone by then, or a test would still find its views. */
  routeTo(key: string) {
    return this.page.evaluate(async key => {
      const shown = document.querySelector('iframe')?.contentDocument?.querySelector('#app > *')
      const reply = await window.host.routeTo(key)
      while (shown?.isConnected) await new Promise(requestAnimationFrame)
      return reply
    }, key)
  }

  send(channel: string, method: string, args: unknown = null) {
    return this.page.evaluate(call => window.host.send(...call), [channel, method, args] as const)
  }

  back() {
    return this.page.evaluate(() => window.host.back())
  }

  /** Turns the switches of the host, such as its language or the chosen vehicle. */
  async turn(switches: Partial<HostSwitches>): Promise<void> {
    await this.page.evaluate(to => void Object.assign(window.host.switches, to), switches)
  }

  setPhone(state: Partial<PhoneState>): Promise<void> {
    return this.page.evaluate(to => {
      Object.assign(window.host.phone, to)
      return window.host.services.settled()
    }, state)
  }

  /** How the services treat commands to trucks, and how long a truck takes to follow. */
  setServices(settings: SimulatedHost['services']['settings']): Promise<void> {
    return this.page.evaluate(to => {
      Object.assign(window.host.services.settings, to)
      return window.host.services.settled()
    }, settings)
  }

  phone(): Promise<PhoneState> {
    return this.page.evaluate(() => ({ ...window.host.phone }))
  }

  /** All calls so far, or those of one request path or method. */
  async messages(name?: string): Promise<HostMessage[]> {
    const messages = await this.page.evaluate(() => window.host.messages)
    return messages.filter(({ method, args }) => !name || method === name || args?.path === name)
  }

  /** The analytics events so far, in whichever form they were sent. */
  async events(): Promise<Record<string, string | null>[]> {
    const messages = await this.messages()
    return messages.flatMap(({ method, args }) => {
      if (method === 'eventTrigger') return JSON.parse(args)
      return args?.path === 'base.data.eventTrigger' ? args.ad : []
    })
  }

  /** What reached the services so far, or the requests whose path starts so. */
  async requests(pathStart = '') {
    const requests = await this.page.evaluate(() => window.host.services.requests)
    return requests.filter(({ path }) => path.startsWith(pathStart))
  }

  crashReports() {
    return this.page.evaluate(() => window.host.crashReports)
  }

  modulesLeft() {
    return this.page.evaluate(() => window.host.modulesLeft)
  }
}
