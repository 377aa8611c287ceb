import type { RefObject } from 'react'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder } from '../../../toolkit/scope'
import { useWhileInSight } from '../../../widgets/useWhileInSight'
import { MarketplaceSession } from '../../marketplaceSession'
import { VehicleSpecStore } from '../../sharedStores'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { openQuickFilterSheet } from './QuickFilterSheet'

/** Asks a buyer who looks at the trucks for a while what he wants, once each time that he comes. */
export function useBrandHint(landing: RefObject<HTMLElement | null>): void {
  const navigator = useNavigator()
  const store = useHolder(BuyerFilterStore)
  const answers = useHolder(VehicleSpecStore)
  useWhileInSight(landing, 0, () => {
    const asking = setInterval(() => {
      if (!MarketplaceSession.isBrandHintDue) return clearInterval(asking)
      if (store.state.kind !== 'BuyerFilterLoaded') return
      if (answers.state.kind !== 'VehicleSpecLoaded') return // nobody asked for an error
      MarketplaceSession.isBrandHintDue = false
      openQuickFilterSheet(navigator)
    }, MarketplaceSession.brandHintDelay)
    return () => clearInterval(asking)
  })
}
