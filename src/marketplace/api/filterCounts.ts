import { answerOf } from '../../core/rest/apiResult'
import type { QueryMap } from './buyerApiClient'
import type { FilterCountItem, FilterKind } from './filters'
import { BuyerRepository } from './repositories'

/** The latest question for trucks, one "&key=value" text for each of its entries. */
export const lastListingQuery: string[] = []

/** Counts answer the buyer's choice from now on. */
export function setLastListingQuery(query: QueryMap): void {
  const entries = Object.entries(query).map(([key, value]) => `&${key}=${value}`)
  lastListingQuery.splice(0, lastListingQuery.length, ...entries)
}

/** Each filter counts what the others leave. */
const ownKeys: Partial<Record<FilterKind, string[]>> = {
  BODY_F: ['filter-body_types'],
  FUEL_F: ['filters-fuels'],
  GVW_F: ['filter-max-gvw', 'filter-min-gvw'],
  VEHICLE_LENGTH_F: ['filter-length'],
  BRAND_MODEL_F: ['filter-brands'],
}

function entriesFor(kind: FilterKind): [key: string, value: string][] {
  return lastListingQuery
    .map((text): [string, string] => {
      const end = text.indexOf('=')
      return [text.slice(1, end), text.slice(end + 1)]
    })
    .filter(([key]) => !ownKeys[kind]?.includes(key))
}

/** Lists keep their plain commas. */
const encode = (value: string) => encodeURIComponent(value).replaceAll('%2C', ',')

/** The question for the counts of one filter, or of a brand's models. */
export function buildCountQuery(kind: FilterKind, brandId?: number): string {
  const ofBrand: [string, string][] =
    brandId === undefined
      ? []
      : [
          ['filter-brands', String(brandId)],
          ['filter-min-model-priority', '1'],
          ['filter-max-model-priority', '1'],
        ]
  return [...ofBrand, ...entriesFor(kind)]
    .map(([key, value]) => `&${key}=${encode(value)}`)
    .join('')
}

/** The choices of a filter, each with the trucks that it would leave. */
export async function fetchFilterCounts(
  kind: FilterKind,
  closed?: AbortSignal,
  brandId?: number,
): Promise<FilterCountItem[]> {
  const query = buildCountQuery(kind, brandId)
  const { data } = answerOf(await BuyerRepository.fetchCounts(kind, query, { signal: closed }))
  return data?.[kind] ?? []
}

/** A brand with the trucks that there are of it, and its models as far as they are known. */
export type BrandEntry = { id: number; name: string; count: number; models: ModelCount[] }
export type ModelCount = { group: string; name: string; count: number }

export async function fetchBrandModels(brandId: number, closed?: AbortSignal) {
  const models = await fetchFilterCounts('VEHICLE_MODEL_GROUP_F', closed, brandId)
  return models.map(
    ({ text, count, metaData }): ModelCount => ({
      group: metaData?.brandModelDto?.model_group ?? '',
      name: text ?? '',
      count,
    }),
  )
}

export const BrandSearchUseCase = {
  /** All brands, or those that a text names, with the models that it names. */
  async fetchBrands(text: string, closed?: AbortSignal): Promise<BrandEntry[]> {
    return text ? searchBrands(text, closed) : fetchAllBrands(closed)
  },
}

async function fetchAllBrands(closed?: AbortSignal): Promise<BrandEntry[]> {
  const query = Object.fromEntries(entriesFor('BRAND_MODEL_F'))
  const { data } = answerOf(await BuyerRepository.fetchBrandCounts(query, { signal: closed }))
  return (data?.BRAND_MODEL_F ?? []).flatMap(({ text, count, metaData }) => {
    const id = metaData?.brandModelDto?.brand_id
    return id == null ? [] : [{ id, name: text ?? '', count, models: [] }]
  })
}

async function searchBrands(text: string, closed?: AbortSignal): Promise<BrandEntry[]> {
  const query = {
    ...Object.fromEntries(entriesFor('SEARCH_BRAND_MODEL_GROUP_F')),
    'filter-search-key': text,
    'filter-min-model-priority': 1,
    'filter-max-model-priority': 1,
  }
  const { data } = answerOf(await BuyerRepository.searchBrandCounts(query, { signal: closed }))
  return (data?.SEARCH_BRAND_MODEL_GROUP_F ?? []).flatMap(({ text, count, metaData }) => {
    const id = metaData?.brand_id
    if (id == null) return []
    const models = metaData!.models.map(model => ({
      group: model.metaData?.model_group ?? '',
      name: model.text ?? '',
      count: model.count,
    }))
    return [{ id, name: text ?? '', count, models }]
  })
}
