import { CircleX, Search } from 'lucide-react'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { AppButton } from '../../../widgets/AppButton'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { BuyerFilterStore } from '../filters/buyerFilterStore'

const look = 'flex min-h-48 grow items-center gap-12 rounded-8 border border-outline bg-white px-12'

/** Invites to a search, or shows the one that was picked until the buyer clears it. */
export function LandingSearchBar() {
  const routes = useMarketplaceRoutes()
  const store = useHolder(BuyerFilterStore)
  const { search } = useHolderState(store)
  const clear = () => store.add({ kind: 'FiltersCleared', alsoClearSearch: true })
  const open = () => {
    MarketplaceTracker.trackClick('search_bar', 'buy_truck', 'top_nav')
    routes.open('buy_search')
  }
  return (
    <div className="flex rounded-b-12 bg-white px-16 pb-12">
      {search ? (
        <div className={look}>
          <Search size={18} className="shrink-0" />
          <p className="regular-14 min-w-0 grow truncate">{search.searchSuggestionText}</p>
          <AppButton.smallIcon label="Clear search" onTap={clear}>
            <CircleX size={20} className="text-muted" />
          </AppButton.smallIcon>
        </div>
      ) : (
        <button type="button" className={`regular-14 text-grey ${look}`} onClick={open}>
          <Search size={18} className="text-ink" />
          ट्रक सर्च करें
        </button>
      )}
    </div>
  )
}
