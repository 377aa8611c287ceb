import type { ScreenNameEnum } from '../../core/enums'
import { answerOf } from '../../core/rest/apiResult'
import { loads } from '../../toolkit/requestHolder'
import type { MarketplaceNavigationData } from '../api/navigation'
import { MarketplaceRepository } from '../api/repositories'

/** The tabs of the bottom bar and the filters of the buyer's page, as the service orders them. */
export class MarketplaceTabsStore extends loads('NavigationData', fetchNavigationData) {}

async function fetchNavigationData(_: void, closed: AbortSignal) {
  const data = answerOf(await MarketplaceRepository.fetchNavigationData({ signal: closed }))
  if (data.bottom_nav.length === 0) throw new Error('The marketplace has no tabs')
  return data
}

const tabs: Record<string, ScreenNameEnum> = {
  BUY: 'buyScreen',
  SELL: 'sellScreen',
  SAVED: 'savedScreen',
}

export const tabFromName = (name: string): ScreenNameEnum => tabs[name] ?? 'helpScreen'

/** The place of a tab in the bottom bar, or -1. */
export const indexOf = ({ bottom_nav }: MarketplaceNavigationData, tab: ScreenNameEnum): number =>
  bottom_nav.findIndex(({ name }) => tabFromName(name) === tab)

/** `wanted`, or the first tab where the service doesn't list it. */
export const listedTab = (data: MarketplaceNavigationData, wanted: ScreenNameEnum) =>
  indexOf(data, wanted) < 0 ? tabFromName(data.bottom_nav[0]!.name) : wanted
