import type { BrandModelSelection, BuyerPreferences } from '../../api/filters'
import { type ChosenFilters, fullPriceRange, ofKind, weightClasses } from './chosenFilters'

/** The buyer's filters as the service remembers them. */
export function buyerPreferencesOf(filters: ChosenFilters): BuyerPreferences {
  const [min, max] = ofKind(filters, 'price')[0]?.range ?? fullPriceRange
  const weight = ofKind(filters, 'gvw').map(({ index }) => weightClasses[index]!)[0]
  return {
    'filter-max-price': max.toFixed(2),
    'filter-min-price': min.toFixed(2),
    'filter-max-gvw': weight ? String(weight.max) : null,
    'filter-min-gvw': weight ? String(weight.min) : null,
    'filter-body_types': ofKind(filters, 'body').map(({ key }) => key),
    'filter-brand-model': brandsWithModels(filters),
    'filters-fuels': ofKind(filters, 'fuel').map(({ key }) => key),
    'filter-length': ofKind(filters, 'length').map(({ text }) => text),
  }
}

function brandsWithModels(filters: ChosenFilters): BrandModelSelection[] {
  const brands = new Map(ofKind(filters, 'brand').map(({ id, groups }) => [id, new Set(groups)]))
  for (const { brandId, group } of ofKind(filters, 'model')) {
    const groups = brands.get(brandId) ?? new Set()
    brands.set(brandId, groups.add(group))
  }
  return [...brands].map(([id, groups]) => ({
    'brand-id': String(id),
    'model-groups': [...groups],
  }))
}
