import type { SectionEnum } from '../core/enums'
import { HomeContextRequest } from '../core/hostRequest'
import { read } from '../core/rest/kinds'
import { BannerPage, type PageComponent } from './bannerPage'

/** What the module was opened for. */
export const HomeBannerStore = {
  page: null as BannerPage | null,

  get storyComponents(): PageComponent[] {
    return componentsOf('storySection')
  },

  get headerComponents(): PageComponent[] {
    return componentsOf('headerSection')
  },
}

const componentsOf = (section: SectionEnum) =>
  HomeBannerStore.page?.main.find(({ name }) => name === section)?.components ?? []

/** Nothing where the host has no banner, or none that can be read. */
export async function fetchBanner(): Promise<BannerPage | undefined> {
  const context = await HomeContextRequest.send()
  try {
    return read(BannerPage, JSON.parse(String(context?.banner)))
  } catch (error) {
    console.log(`The banner can't be shown: ${error}`)
  }
}

/** The items with the one at an index first, and the first one in its place. */
export function swapWithFirst<Item>(items: Item[], index: number): Item[] {
  if (!(index in items)) throw new RangeError('Index out of bounds')
  const swapped = [...items]
  swapped[index] = items[0]!
  swapped[0] = items[index]!
  return swapped
}
