import { X } from 'lucide-react'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { type ChosenFilter, labelOf } from '../filters/chosenFilters'
import { filterSections } from '../filters/filterSections'

const SHOWN = 2

/** What the buyer has chosen, and the way back from it. */
export function AppliedFilters() {
  const store = useHolder(BuyerFilterStore)
  const { filters } = useHolderState(store)
  const routes = useMarketplaceRoutes()
  if (filters.length === 0) return null
  const remove = (filter: ChosenFilter) => {
    MarketplaceTracker.trackClick('clear_filter', 'buy_truck', 'top_nav', {
      filter_type: filter.kind,
      value: labelOf(filter),
    })
    store.add({ kind: 'FilterToggled', filter, selected: false })
  }
  return (
    <div className="medium-14 no-scrollbar flex items-center gap-8 overflow-x-auto px-16 whitespace-nowrap">
      <button
        type="button"
        className="min-h-44 shrink-0 underline"
        onClick={() => store.add({ kind: 'FiltersCleared', alsoClearSearch: true })}
      >
        क्लियर करें
      </button>
      <span className="h-20 w-1 shrink-0 bg-outline" />
      {filters.slice(0, SHOWN).map(filter => (
        <span
          key={`${filter.kind} ${labelOf(filter)}`}
          className="flex min-h-32 shrink-0 items-center rounded-full border border-line bg-white pl-12"
        >
          {labelOf(filter)}
          <button
            type="button"
            aria-label={`Remove ${labelOf(filter)}`}
            className="-my-6 flex size-44 items-center justify-center"
            onClick={() => remove(filter)}
          >
            <X size={16} />
          </button>
        </span>
      ))}
      {filters.length > SHOWN && (
        <button
          type="button"
          className="min-h-44 shrink-0"
          onClick={() => routes.open('filter_screen', { section: filterSections[0].key })}
        >
          {`+ ${filters.length - SHOWN} more`}
        </button>
      )}
    </div>
  )
}
