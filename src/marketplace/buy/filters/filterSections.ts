import type { FilterName } from './chosenFilters'

/** The parts of the filter screen, in their order. `key` names the filter in the service's bar. */
export const filterSections = [
  { key: 'BODY_F', label: 'बॉडी', filters: ['body'] },
  { key: 'PRICE_RANGE_F', label: 'कीमत की सीमा', filters: ['price'] },
  { key: 'BRAND_MODEL_F', label: 'ब्रांड और मॉडल', filters: ['brand', 'model'] },
  { key: 'FUEL_F', label: 'ईंधन', filters: ['fuel'] },
  { key: 'GVW_F', label: 'GVW', filters: ['gvw'] },
  { key: 'VEHICLE_LENGTH_F', label: 'ट्रक की लम्बाई', filters: ['length'] },
] as const satisfies { key: string; label: string; filters: FilterName[] }[]

export type FilterSectionKey = (typeof filterSections)[number]['key']
