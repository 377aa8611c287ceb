import { realText } from '../../../core/rest/kinds'
import { PAGE_SIZE } from '../../../widgets/pagingController'
import type { QueryMap } from '../../api/buyerApiClient'
import type { BuyerChoice } from './buyerChoice'
import { ofKind, weightClasses } from './chosenFilters'

/** The question for a page of the trucks that fit a choice. */
export function listingQuery(choice: BuyerChoice, page: number): QueryMap {
  const { filters, sort, location } = choice
  const found = choice.search?.filterQuery
  const brands = ofKind(filters, 'brand')
  const models = ofKind(filters, 'model')
  const price = ofKind(filters, 'price')[0]?.range
  const weight = ofKind(filters, 'gvw').map(({ index }) => weightClasses[index])[0]
  const query: Record<string, string | number | undefined> = {
    'filter-status': 'APPROVE',
    'format_response-batch-count': PAGE_SIZE,
    'format_response-batch-offset': page || undefined,
    'filter-brands': joined([
      ...brands.map(({ id }) => id),
      ...(found?.brand == null ? [] : [found.brand]),
      ...models.map(({ brandId }) => brandId),
    ]),
    'filters-fuels': joined(ofKind(filters, 'fuel').map(({ key }) => key)),
    'filter-length': joined(ofKind(filters, 'length').map(({ text }) => text)),
    'filter-max-price': price && realText(price[1]),
    'filter-min-price': price && realText(price[0]),
    'filter-max-gvw': weight?.max,
    'filter-min-gvw': weight?.min,
    'format_response-sort_params-sort_on': sort?.key,
    'format_response-sort_params-ascending': sort && String(sort.ascending),
    'filter-cities': location,
    'filter-model-groups': joined([
      ...models.map(({ group }) => group),
      ...brands.flatMap(({ groups }) => groups),
      ...(found?.models ?? []),
    ]),
    'filter-body_types': joined(ofKind(filters, 'body').map(({ key }) => key)),
  }
  const given = Object.entries(query).filter(([, value]) => value !== undefined)
  return Object.fromEntries(given) as QueryMap
}

/** Each value once; nothing when there is none. */
const joined = (values: (string | number)[]) =>
  values.length > 0 ? [...new Set(values)].join() : undefined
