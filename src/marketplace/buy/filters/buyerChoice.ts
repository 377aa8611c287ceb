import type { TruckResultEventType, TruckSearchType } from '../../../core/enums'
import type { SearchSuggestionsFilterQuery } from '../../api/search'
import type { ChosenFilters } from './chosenFilters'

/** What decides which trucks the buyer sees, and in which order. */
export type BuyerChoice = {
  filters: ChosenFilters
  search?: TruckSearchFilerModel
  sort?: SortOrder
  /** The city that the trucks stand in. */
  location: string
}

/** Where the buyer looks until he picks another city. */
export const usualCity = 'Delhi - NCR'

/** A search that the buyer picked from those that were proposed. */
export type TruckSearchFilerModel = {
  filterQuery: SearchSuggestionsFilterQuery
  searchSuggestionText: string
  /** What he had typed by then. */
  searchKey: string
  searchType: keyof typeof TruckSearchType
  index: ListingPosition
}

/** The place in a list, from 0 on. */
export type ListingPosition = { index: number; total: number }

export const positionText = ({ index, total }: ListingPosition) => `${index}/${total}`

export const sortOrders = [
  { label: 'कीमत: कम से ज़्यादा', key: 'price', ascending: true },
  { label: 'कीमत: ज़्यादा से कम', key: 'price', ascending: false },
  { label: 'किलोमीटर रीडिंग: कम से ज़्यादा', key: 'km_driven', ascending: true },
  { label: 'किलोमीटर रीडिंग: ज़्यादा से कम', key: 'km_driven', ascending: false },
  { label: 'ट्रक मॉडल: कम से ज़्यादा', key: 'model_year', ascending: true },
  { label: 'ट्रक मॉडल: ज़्यादा से कम', key: 'model_year', ascending: false },
]
export type SortOrder = (typeof sortOrders)[number]

/** What the buyer found his trucks by. */
export function resultTypeOf({ filters, search }: BuyerChoice): keyof typeof TruckResultEventType {
  if (filters.length === 0) return search ? 'search' : 'none'
  return search ? 'filterAndSearch' : 'filter'
}
