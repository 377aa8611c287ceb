import type { FilterSectionKey } from './filters/filterSections'

/** The buyer's pages by name, with what they need to open. */
export type BuyingRoutes = {
  buy_search: undefined
  buy_location: undefined
  filter_screen: { section: FilterSectionKey }
}
