import { formatIndianNumber } from '../../../core/formats'

/** A body or fuel: the service knows it by its key. */
export type KeyedOption = { key: string; text: string }
export type ModelGroup = { group: string; name: string; brandId: number }
export type PriceRange = readonly [min: number, max: number]

/** One filter that the buyer has set. He sees each as a chip. */
export type ChosenFilter =
  | ({ kind: 'body' | 'fuel' } & KeyedOption)
  /** Feet, or "-1" for every length that is not offered by itself. */
  | { kind: 'length'; text: string }
  /** The place of a weight class in its list. */
  | { kind: 'gvw'; index: number }
  | { kind: 'price'; range: PriceRange }
  /** With those of its models that count; without any, all of them do. */
  | { kind: 'brand'; id: number; name: string; groups: readonly string[] }
  | ({ kind: 'model' } & ModelGroup)

export type FilterName = ChosenFilter['kind']
export type ChosenFilters = readonly ChosenFilter[]
type Chosen<Kind extends FilterName> = Extract<ChosenFilter, { kind: Kind }>

export const fullPriceRange: PriceRange = [0, 4_000_000]

export const weightClasses = [
  { label: 'less than 6,000 Kg', min: 0, max: 6000 },
  { label: '6,000 - 10,000 Kg', min: 6001, max: 10000 },
  { label: '10,000 - 14,000 Kg', min: 10000, max: 14000 },
  { label: '14,000 - 16,000 Kg', min: 14000, max: 16000 },
  { label: 'More than 16,000 Kg', min: 16000, max: 55000 },
]

export const ofKind = <Kind extends FilterName>(filters: ChosenFilters, kind: Kind) =>
  filters.filter((filter): filter is Chosen<Kind> => filter.kind === kind)

/** What tells a filter from others of its kind. Of price there is only one. */
function idOf(filter: ChosenFilter): string | number | undefined {
  switch (filter.kind) {
    case 'body':
    case 'fuel':
      return filter.key
    case 'length':
      return filter.text
    case 'brand':
      return filter.id
    case 'model':
      return filter.group
    case 'gvw':
      return filter.index
    default:
      return undefined
  }
}

const isSame = (one: ChosenFilter, other: ChosenFilter) =>
  one.kind === other.kind && idOf(one) === idOf(other)

export const isChosen = (filters: ChosenFilters, filter: ChosenFilter) =>
  filters.some(other => isSame(filter, other))

/** With a filter, which takes the place of the same one, or of another weight class. A new brand stands for its models, and keeps those that are known of it. */
export function withFilter(filters: ChosenFilters, filter: ChosenFilter): ChosenFilters {
  const place = filters.findIndex(
    other => isSame(filter, other) || (filter.kind === 'gvw' && other.kind === 'gvw'),
  )
  if (place < 0) return [...withoutFilter(filters, filter), withOwnModels(filters, filter)]
  const knowsLess = filter.kind === 'brand' && filter.groups.length === 0
  return knowsLess ? filters : filters.with(place, filter)
}

/** Where only some models of a brand count, those that were chosen before it do, too. */
function withOwnModels(filters: ChosenFilters, filter: ChosenFilter): ChosenFilter {
  if (filter.kind !== 'brand' || filter.groups.length === 0) return filter
  const own = ofKind(filters, 'model').filter(({ brandId }) => brandId === filter.id)
  const groups = new Set([...own.map(({ group }) => group), ...filter.groups])
  return { ...filter, groups: [...groups] }
}

/** Without a filter. A brand takes its models with it. */
export const withoutFilter = (filters: ChosenFilters, filter: ChosenFilter): ChosenFilters =>
  filters.filter(
    other =>
      !isSame(filter, other) &&
      !(filter.kind === 'brand' && other.kind === 'model' && other.brandId === filter.id),
  )

export function isModelChosen(filters: ChosenFilters, brandId: number, group: string): boolean {
  const brand = ofKind(filters, 'brand').find(({ id }) => id === brandId)
  const isOfBrand = brand && (brand.groups.length === 0 || brand.groups.includes(group))
  return isOfBrand || ofKind(filters, 'model').some(model => model.group === group)
}

/** What a tap on a model changes: the model alone or, where its brand is chosen, which of `all` its models count. */
export function modelChange(
  filters: ChosenFilters,
  { group, name, brandId }: ModelGroup,
  selected: boolean,
  all: readonly string[],
): { filter: ChosenFilter; selected: boolean } {
  const brand = ofKind(filters, 'brand').find(({ id }) => id === brandId)
  if (!brand) return { filter: { kind: 'model', group, name, brandId }, selected }
  const counting = brand.groups.length > 0 ? brand.groups : all
  const others = counting.filter(other => other !== group)
  const groups = selected ? [...others, group] : others
  return { filter: { ...brand, groups }, selected: groups.length > 0 }
}

/** What a chip says. */
export function labelOf(filter: ChosenFilter): string {
  switch (filter.kind) {
    case 'length':
      return filter.text === '-1' ? 'अन्य' : filter.text
    case 'gvw':
      return weightClasses[filter.index]!.label
    case 'price':
      return filter.range.map(price => `₹${formatIndianNumber(price)}`).join(' - ')
    case 'brand':
    case 'model':
      return filter.name
    default:
      return filter.text
  }
}
