import { lastListingQuery } from '../../api/filterCounts'
import { MarketplaceTracker } from '../../marketplaceTracker'
import { type BuyerChoice, positionText, resultTypeOf } from './buyerChoice'
import { type ChosenFilters, labelOf } from './chosenFilters'

const searchSources = { typeAhead: 'type', trending: 'trnd', unknown: '' }

type Listed = BuyerChoice & { listingCount: number }

/** A page of trucks has come. */
export function trackFilteredList(listed: Listed, page: number): void {
  const { search, listingCount } = listed
  if (page === 0 && search && resultTypeOf(listed) === 'search')
    MarketplaceTracker.trackSearchSuccess(search.searchSuggestionText, {
      src: searchSources[search.searchType],
      results: listingCount,
      index: positionText(search.index),
      src_str: search.searchKey,
    })
  MarketplaceTracker.trackView('filter_listing_view', 'buy_truck', '', {
    filter: `[${lastListingQuery.join(', ')}]`,
    total_listing: listingCount,
  })
}

export const trackFiltersApplied = ({ filters, listingCount }: Listed): void =>
  MarketplaceTracker.trackClick('available_btn', 'filter_screen', 'filter_value_card', {
    listing: listingCount,
    ...chipSummary(filters),
  })

export const trackSeeOtherTrucks = (filters: ChosenFilters): void =>
  MarketplaceTracker.trackClick('see_other_truck_cta', 'buy_truck', '', chipSummary(filters))

function chipSummary(filters: ChosenFilters) {
  const summary = { body: '', price: '', brand: '', model: '', fuel: '', gvw: '' }
  for (const filter of filters)
    if (filter.kind !== 'length')
      summary[filter.kind] += `${'key' in filter ? filter.key : labelOf(filter)},`
  return summary
}
