import { expect, type FrameLocator, type Page } from '@playwright/test'
import type { HostSwitches } from '../../simulator/hostAnswers'
import { skipHints } from './openMarketplace'
import { openSimulator } from './openModule'

/** The calls that keep and load the owner's listings. */
export const ORDER = '/rest/haulvek/buy-sell/order/'

/** Opens the marketplace where the owner sells. */
export async function openSelling(page: Page, switches: Partial<HostSwitches> = {}) {
  const opened = await openSimulator(page)
  await skipHints(opened.host)
  await opened.host.turn({ marketStart: 'ownTruck', ...switches })
  await opened.host.routeTo('buynsell')
  const writes = async () =>
    (await opened.host.requests(ORDER)).filter(({ method }) => method !== 'GET')
  const saved = async () => (await writes()).at(-1)?.body
  /** The host may not know the owner's number. `first` is the one for whom the page has opened. */
  const signIn = async (owner: 'first' | 'second', number: string | null) => {
    const session = await page.evaluate(() => window.host.session)
    const name = owner === 'first' ? session : `${session}-second`
    await opened.host.answer({
      getHostUrl: new URL(`/services/${name}`, page.url()).href,
      getApiHeaderData: { token: `token-${name}` },
      operatorInfo: number && { number },
    })
    await opened.host.routeTo('buynsell')
    await expect(opened.phone.getByText('आपके ट्रक')).toBeVisible()
  }
  return { ...opened, writes, saved, signIn, seller: new Seller(page, opened.phone) }
}

/** What the owner does in the form of a truck. */
class Seller {
  constructor(
    private readonly page: Page,
    private readonly phone: FrameLocator,
  ) {}

  /** Closed tiles keep theirs out of sight. */
  get next() {
    return this.phone.getByRole('button', { name: 'आगे बढ़ें' }).last()
  }

  async lookUp(vehicleNumber: string) {
    await this.phone.getByLabel('लिस्टिंग के लिए ट्रक नंबर डालें').fill(vehicleNumber)
    await this.phone.getByRole('button', { name: 'अपना ट्रक बेचें' }).click()
  }

  /** The form slides away over his trucks. */
  async hasLeft() {
    await expect(this.phone.locator('#app > [tabindex]')).toHaveCount(1)
  }

  /** All steps before the photos. */
  async fillIn() {
    await this.phone.getByRole('slider').click()
    await this.next.click()
    await this.phone.getByLabel('अंदाज़न फीट').fill('22')
    await this.next.click()
    await this.phone.getByLabel('अपना शहर खोजें').fill('guru')
    await this.phone.getByRole('button', { name: 'Gurugram, Haryana' }).click()
    await this.next.click()
    await this.phone.getByRole('textbox', { name: 'अंदाज़न दाम' }).fill('1234567')
    await this.next.click()
  }

  /** Picks photos from the gallery, and takes them as they lie in the frame. */
  async addPhotos(...names: string[]) {
    await this.phone.getByRole('button', { name: 'फोटो अपलोड करें', exact: true }).click()
    await this.phone.getByRole('button', { name: 'Gallery' }).click()
    await this.pick(...names)
    for (let i = 1; i < names.length; i++) {
      await this.phone.getByText(`${i}/${names.length}`).waitFor()
      await this.next.click()
    }
    await this.phone.getByRole('button', { name: /^\d फोटो अपलोड करें$/ }).click()
  }

  /** In the phone's own gallery. */
  async pick(...names: string[]) {
    const gallery = this.page.getByRole('region', { name: 'Gallery' })
    for (const name of names) await gallery.getByRole('button', { name }).click()
    const add = gallery.getByRole('button', { name: /^Add/ })
    if (await add.isVisible()) await add.click()
  }
}
