/*
 * Answers searches over the trucks for sale from the parameters of a query: which trucks fit, in
 * what order, and how many each filter choice would leave. `find` turns the parameters present
 * into tests that a truck must pass together, and `sorted` then orders a result. The functions in
 * `counts` call `find` again, and except for the price they leave out their own filter, so that
 * the choices not taken show their numbers too. Nothing is kept between calls.
 */
import { bodyTypes, brands, fuels, lengths, weightClasses } from './catalogue'
import { contentAddress } from './pictures'
import { type TruckForSale, trucksForSale } from './trucksForSale'

/** A question for trucks. Of a key that comes twice, the first value counts. */
export type Query = URLSearchParams

/**
 * `values` holds at least one entry, because `find` leaves out a filter that has no value.
 */
type Test = (truck: TruckForSale, values: string[]) => boolean

/**
 * The keys are the query's parameter names, and `find` runs through this table, so a new entry
 * takes effect without further wiring. The bounds read just the first value, and one that is no
 * number becomes NaN, which no truck passes.
 */
const tests: Record<string, Test> = {
  'filter-cities': ({ city }, cities) => cities.includes(city),
  'filters-fuels': ({ fuel }, fuels) => fuels.includes(fuel),
  'filter-body_types': ({ model }, bodies) => bodies.includes(model.body),
  'filter-length': ({ model }, wanted) => wanted.includes(lengthText(model.length)),
  'filter-min-price': ({ price }, [min]) => price >= Number(min),
  'filter-max-price': ({ price }, [max]) => price <= Number(max),
  'filter-min-gvw': ({ model }, [min]) => model.gvw >= Number(min),
  'filter-max-gvw': ({ model }, [max]) => model.gvw <= Number(max),
}

/**
 * Gives text because the query's values are text: 22 becomes "22", while 18, which is not in
 * `lengths`, becomes "-1".
 */
const lengthText = (feet: number) => String(lengths.includes(feet) ? feet : -1)

/** The trucks that fit, but for the filters of `without`. */
export function find(query: Query, without: string[] = []): TruckForSale[] {
  // An excluded, absent or empty parameter gives undefined, which means "do not filter";
  // "DIESEL,CNG" gives two values.
  const valuesOf = (key: string) => {
    const value = without.includes(key) ? '' : query.get(key)
    return value ? value.split(',') : undefined
  }
  const asked = Object.entries(tests).flatMap(([key, test]) => {
    const values = valuesOf(key)
    return values ? [(truck: TruckForSale) => test(truck, values)] : []
  })
  // Brands and model groups share one test because a truck may pass by either. As two tests under
  // `every` it would have to pass both.
  asked.push(isOfBrands(valuesOf('filter-brands'), valuesOf('filter-model-groups')))
  return trucksForSale.filter(truck => asked.every(test => test(truck)))
}

/** A brand of which some models are chosen means these; otherwise all that it makes. */
function isOfBrands(ids: string[] = [], groups: string[] = []) {
  // Without this exit a query that names no brand and no group would match no truck.
  if (ids.length + groups.length === 0) return () => true
  // With brands 1 and 2 and the group "airavat_407" asked for, only brand 2 counts as whole: the
  // result is all of Sarathi, but of Airavat just the 407.
  const whole = brands.filter(
    ({ id, models }) =>
      ids.includes(String(id)) && !models.some(({ group }) => groups.includes(group)),
  )
  return ({ brand, model }: TruckForSale) => whole.includes(brand) || groups.includes(model.group)
}

const sortKeys: Record<string, (truck: TruckForSale) => number> = {
  price: ({ price }) => price,
  km_driven: ({ km }) => km,
  model_year: ({ year }) => year,
}

export function sorted(trucks: TruckForSale[], query: Query): TruckForSale[] {
  const key = sortKeys[query.get('format_response-sort_params-sort_on') ?? '']
  // An unknown or absent sort key hands back the same array, not a copy.
  if (!key) return trucks
  // Anything but "true" sorts downwards, a missing parameter included.
  const way = query.get('format_response-sort_params-ascending') === 'true' ? 1 : -1
  // `toSorted` leaves the given array alone and keeps trucks with equal keys in their earlier
  // order.
  return trucks.toSorted((a, b) => way * (key(a) - key(b)))
}

interface CountItem {
  text: string
  count: number
  metaData: unknown
}

/** The choices of a filter, each with the trucks that it would leave. */
export const counts: Record<string, (query: Query) => CountItem[]> = {
  BODY_F(query) {
    const trucks = find(query, ['filter-body_types'])
    return bodyTypes.map(({ key, text }) => ({
      text,
      count: trucks.filter(({ model }) => model.body === key).length,
      metaData: { name: key, logoUrl: contentAddress(`body/${key}.svg`) },
    }))
  },

  FUEL_F(query) {
    const trucks = find(query, ['filters-fuels'])
    return fuels.map(({ key, text }) => ({
      text,
      count: trucks.filter(({ fuel }) => fuel === key).length,
      metaData: { key },
    }))
  },

  GVW_F(query) {
    // Both bounds are lifted, since a weight class is chosen by the pair of them.
    const trucks = find(query, ['filter-min-gvw', 'filter-max-gvw'])
    return weightClasses.map(({ text, min, max }) => ({
      text,
      count: trucks.filter(({ model }) => model.gvw >= min && model.gvw <= max).length,
      metaData: null,
    }))
  },

  VEHICLE_LENGTH_F(query) {
    const trucks = find(query, ['filter-length'])
    // The extra -1 collects lengths outside the list, such as 16 or 40 feet.
    return [...lengths, -1].map(length => ({
      text: String(length),
      count: trucks.filter(({ model }) => lengthText(model.length) === String(length)).length,
      metaData: null,
    }))
  },

  // Here no filter is left out, so the count respects the price bounds already chosen.
  PRICE_RANGE_F: query => [{ text: 'price', count: find(query).length, metaData: null }],

  BRAND_MODEL_F(query) {
    const trucks = find(query, ['filter-brands', 'filter-model-groups'])
    return brands.map(brand => ({
      text: brand.name,
      count: trucks.filter(truck => truck.brand === brand).length,
      metaData: {
        brandModelDto: { brand_id: brand.id },
        logoUrl: contentAddress(`brand/${brand.id}.svg`),
      },
    }))
  },

  VEHICLE_MODEL_GROUP_F(query) {
    const trucks = find(query, ['filter-brands', 'filter-model-groups'])
    // The whole parameter is compared, so models are listed only when exactly one brand is chosen;
    // "1,2" gives an empty list.
    const brand = brands.find(({ id }) => String(id) === query.get('filter-brands'))
    return (brand?.models ?? []).map(({ name, group }) => ({
      text: name,
      count: trucks.filter(({ model }) => model.group === group).length,
      metaData: { brandModelDto: { brand_id: brand!.id, model_group: group } },
    }))
  },

  SEARCH_BRAND_MODEL_GROUP_F(query) {
    const trucks = find(query, ['filter-brands', 'filter-model-groups'])
    const text = (query.get('filter-search-key') ?? '').trim().toLowerCase()
    return brands.flatMap(({ id, name, models }) => {
      // A match on the brand's name brings in all its models: "vayu" finds three, while "ecom"
      // finds just two of Sarathi's four. Without a search text each brand matches.
      const isNamed = name.toLowerCase().includes(text)
      const found = models.filter(model => isNamed || model.name.toLowerCase().includes(text))
      if (found.length === 0) return []
      const counted = found.map(({ name, group }) => ({
        text: name,
        count: trucks.filter(({ model }) => model.group === group).length,
        metaData: { model_group: group },
      }))
      // Adds up the models found, so a brand's number can be smaller than its total.
      const count = counted.reduce((sum, { count }) => sum + count, 0)
      return [{ text: name, count, metaData: { brand_id: id, models: counted } }]
    })
  },
}
