import { ArrowDownUp, ChevronDown, ChevronUp, SlidersHorizontal } from 'lucide-react'
import type { ReactNode } from 'react'
import { useNavigator } from '../../../toolkit/navigator'
import { useHolder, useHolderState } from '../../../toolkit/scope'
import { TrianglePainter } from '../../../widgets/painters'
import { showTransparentBottomSheet } from '../../../widgets/showTransparentBottomSheet'
import { marketplaceTraces } from '../../marketplaceTraces'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { useMarketplaceRoutes } from '../../routes'
import { MarketplaceTabsStore } from '../../shell/marketplaceTabsStore'
import { BuyerFilterStore } from '../filters/buyerFilterStore'
import { type FilterSectionKey, filterSections } from '../filters/filterSections'
import { SortPopup } from './SortPopup'

type FilterBarProps = {
  /** The filter whose choices are shown below the bar. */
  opened: FilterSectionKey | undefined
  onOpen: (section: FilterSectionKey | undefined) => void
}

/** All filters, those that the service proposes, and the order of the trucks. */
export function FilterBar({ opened, onOpen }: FilterBarProps) {
  const navigator = useNavigator()
  const routes = useMarketplaceRoutes()
  const { filters } = useHolderState(useHolder(BuyerFilterStore))
  const proposed = useProposedFilters()

  function openFilterScreen(section: FilterSectionKey) {
    onOpen(undefined)
    routes.open('filter_screen', { section })
  }
  function openAll() {
    MarketplaceTracker.trackClick('filter_btn', 'buy_truck', 'top_nav')
    marketplaceTraces.startPerfTrace('buySell_F52')
    openFilterScreen(filterSections[0].key)
  }
  function openOne({ key, label }: ProposedFilter) {
    // These two need more room.
    if (key === 'PRICE_RANGE_F' || key === 'BRAND_MODEL_F') openFilterScreen(key)
    else onOpen(key === opened ? undefined : key)
    MarketplaceTracker.trackClick('filter_click', 'filter_screen', 'filter_value_card', {
      filter_type: label,
    })
  }
  function openSort() {
    MarketplaceTracker.trackView('sort_pop_up', 'buy_truck', 'sort_pop_up')
    MarketplaceTracker.trackClick('sort_btn', 'buy_truck', 'top_nav')
    showTransparentBottomSheet(navigator, <SortPopup />)
  }

  return (
    <div
      className="no-scrollbar flex gap-8 overflow-x-auto px-16"
      onScroll={() => onOpen(undefined)}
    >
      <BarButton isMarked={filters.length > 0} onTap={openAll}>
        <SlidersHorizontal size={16} />
        फ़िल्टर
      </BarButton>
      {proposed.map(filter => {
        const isOpen = filter.key === opened
        return (
          <BarButton
            key={filter.key}
            isMarked={isOpen}
            isOpen={isOpen}
            onTap={() => openOne(filter)}
          >
            {filter.label}
            {isOpen ? <ChevronUp size={16} /> : <ChevronDown size={16} />}
          </BarButton>
        )
      })}
      <BarButton onTap={openSort}>
        <ArrowDownUp size={16} />
        क्रम
      </BarButton>
    </div>
  )
}

type ProposedFilter = { key: FilterSectionKey; label: string }

/** As the service orders and words them. */
function useProposedFilters(): ProposedFilter[] {
  const tabs = useHolderState(useHolder(MarketplaceTabsStore))
  const entries = tabs.kind === 'NavigationDataLoaded' ? tabs.data.filter_nav : []
  return entries.flatMap(({ name, defaultLabel }) => {
    const section = filterSections.find(({ key }) => key === name)
    return section ? [{ key: section.key, label: defaultLabel }] : []
  })
}

type BarButtonProps = {
  isMarked?: boolean
  /** It points at the choices below. */
  isOpen?: boolean
  onTap: () => void
  children: ReactNode
}

const BarButton = ({ isMarked = false, isOpen, onTap, children }: BarButtonProps) => (
  <button
    type="button"
    aria-expanded={isOpen}
    className="relative min-h-48 shrink-0 py-4"
    onClick={onTap}
  >
    <span
      className={`medium-14 flex min-h-36 items-center gap-4 rounded-full border px-12 whitespace-nowrap ${isMarked ? 'border-brand bg-brand-soft text-brand' : 'border-line bg-white'}`}
    >
      {children}
    </span>
    {isOpen && (
      <span className="absolute bottom-0 left-1/2 w-12 -translate-x-1/2 text-brand-soft">
        <TrianglePainter />
      </span>
    )}
  </button>
)
