import { expect, test } from 'vitest'
import { buildCountQuery, setLastListingQuery } from '../../api/filterCounts'
import type { BuyerChoice } from './buyerChoice'
import { buyerPreferencesOf } from './buyerPreferences'
import {
  type ChosenFilter,
  type ChosenFilters,
  isChosen,
  isModelChosen,
  modelChange,
  withFilter,
  withoutFilter,
} from './chosenFilters'
import { listingQuery } from './listingQuery'

const brand = (id: number, ...groups: string[]) =>
  ({ kind: 'brand', id, name: `Brand ${id}`, groups }) as const
const model = (group: string, brandId: number) =>
  ({ kind: 'model', group, name: group, brandId }) as const

const chosen: ChosenFilters = [
  brand(12),
  brand(7, 'g1', 'g2'),
  model('g1', 7),
  model('g9', 30),
  { kind: 'fuel', key: 'CNG', text: 'सीएनजी' },
  { kind: 'body', key: 'TIPPER', text: 'टिपर' },
  { kind: 'length', text: '22' },
  { kind: 'length', text: '-1' },
  { kind: 'gvw', index: 1 },
  { kind: 'price', range: [200_000, 1_500_000] },
]

function queryFor(choice: Partial<BuyerChoice>, page = 0) {
  return listingQuery({ filters: [], location: 'Delhi - NCR', ...choice }, page)
}

test('trucks are asked for by all that the buyer chose, each value once', () => {
  expect(queryFor({})).toEqual({
    'filter-status': 'APPROVE',
    'format_response-batch-count': 10,
    'filter-cities': 'Delhi - NCR',
  })
  const sort = { label: '', key: 'price', ascending: false }
  expect(queryFor({ filters: chosen, sort }, 2)).toEqual({
    'filter-status': 'APPROVE',
    'format_response-batch-count': 10,
    'format_response-batch-offset': 2,
    'filter-brands': '12,7,30',
    'filters-fuels': 'CNG',
    'filter-length': '22,-1',
    'filter-max-price': '1500000.0',
    'filter-min-price': '200000.0',
    'filter-max-gvw': 10000,
    'filter-min-gvw': 6001,
    'format_response-sort_params-sort_on': 'price',
    'format_response-sort_params-ascending': 'false',
    'filter-cities': 'Delhi - NCR',
    'filter-model-groups': 'g1,g9,g2',
    'filter-body_types': 'TIPPER',
  })
})

test('a search adds its brand and models', () => {
  const search: BuyerChoice['search'] = {
    filterQuery: { brand: 7, models: ['g2'] },
    searchSuggestionText: 'Vayu',
    searchKey: 'vay',
    searchType: 'typeAhead',
    index: { index: 0, total: 1 },
  }
  expect(queryFor({ search })).toMatchObject({
    'filter-brands': '7',
    'filter-model-groups': 'g2',
  })
})

test('a filter is held once, and a brand goes with its models', () => {
  const airavat = brand(7, 'g1')
  const add = (filters: ChosenFilters, filter: ChosenFilter) => withFilter(filters, filter)
  const all = [airavat, brand(7), model('g1', 7), model('g1', 7), model('g9', 30)].reduce(add, [])
  expect(all).toEqual([airavat, model('g1', 7), model('g9', 30)])
  const light: ChosenFilter = { kind: 'gvw', index: 1 }
  const heavy: ChosenFilter = { kind: 'gvw', index: 3 }
  expect(withFilter([light], heavy)).toEqual([heavy])
  expect([light, heavy].map(weight => isChosen([heavy], weight))).toEqual([false, true])
  expect(withoutFilter(all, brand(7))).toEqual([model('g9', 30)])
  expect(withFilter([model('g1', 7), model('g9', 30)], brand(7))).toEqual([
    model('g9', 30),
    brand(7),
  ])

  expect(isModelChosen([brand(7)], 7, 'any')).toBe(true)
  expect(isModelChosen([brand(7, 'g1')], 7, 'g2')).toBe(false)
  expect(isModelChosen([model('g2', 7)], 7, 'g2')).toBe(true)
})

/** What the buyer taps: the brand, where a search shows these of its models, or one model. */
type Tap = { brand: string[] } | { model: string }

test.each<[what: string, taps: Tap[], chosen: ChosenFilters]>([
  [
    'a found model leaves the others of its brand',
    [{ brand: [] }, { model: 'g1' }],
    [brand(7, 'g2', 'g3')],
  ],
  [
    'and comes back',
    [{ brand: [] }, { model: 'g1' }, { model: 'g1' }],
    [brand(7, 'g2', 'g3', 'g1')],
  ],
  [
    'the last one takes its brand with it',
    [{ brand: [] }, { model: 'g1' }, { model: 'g2' }, { model: 'g3' }],
    [],
  ],
  [
    'a brand in a search adds what was found',
    [{ model: 'g3' }, { brand: ['g1', 'g2'] }],
    [brand(7, 'g3', 'g1', 'g2')],
  ],
  [
    'what was found and chosen counts once',
    [{ model: 'g1' }, { brand: ['g1', 'g2'] }],
    [brand(7, 'g1', 'g2')],
  ],
  ['outside a search it takes their place', [{ model: 'g3' }, { brand: [] }], [brand(7)]],
  ['a brand goes with all its models', [{ model: 'g3' }, { brand: ['g1'] }, { brand: ['g1'] }], []],
])('brands and models: %s', (_, taps, expected) => {
  const chosen = taps.reduce<ChosenFilters>((filters, tap) => {
    const { filter, selected } =
      'brand' in tap
        ? { filter: brand(7, ...tap.brand), selected: !isChosen(filters, brand(7)) }
        : modelChange(filters, model(tap.model, 7), !isModelChosen(filters, 7, tap.model), [
            'g1',
            'g2',
            'g3',
          ])
    return selected ? withFilter(filters, filter) : withoutFilter(filters, filter)
  }, [])
  expect(chosen).toEqual(expected)
})

test('each filter counts what the others leave', () => {
  setLastListingQuery({
    'filter-cities': 'Daman & Diu',
    'filter-brands': '12,7',
    'filter-length': '22',
  })
  expect(buildCountQuery('BRAND_MODEL_F')).toBe('&filter-cities=Daman%20%26%20Diu&filter-length=22')
  expect(buildCountQuery('VEHICLE_LENGTH_F')).toBe(
    '&filter-cities=Daman%20%26%20Diu&filter-brands=12,7',
  )
  setLastListingQuery({ 'filter-cities': 'a=b' })
  expect(buildCountQuery('VEHICLE_MODEL_GROUP_F', 7)).toBe(
    '&filter-brands=7&filter-min-model-priority=1&filter-max-model-priority=1&filter-cities=a%3Db',
  )
})

test('the service remembers the filters, each brand with its models', () => {
  expect(buyerPreferencesOf(chosen)).toEqual({
    'filter-max-price': '1500000.00',
    'filter-min-price': '200000.00',
    'filter-max-gvw': '10000',
    'filter-min-gvw': '6001',
    'filter-body_types': ['TIPPER'],
    'filter-brand-model': [
      { 'brand-id': '12', 'model-groups': [] },
      { 'brand-id': '7', 'model-groups': ['g1', 'g2'] },
      { 'brand-id': '30', 'model-groups': ['g9'] },
    ],
    'filters-fuels': ['CNG'],
    'filter-length': ['22', '-1'],
  })
  expect(buyerPreferencesOf([])).toMatchObject({
    'filter-max-price': '4000000.00',
    'filter-min-gvw': null,
  })
})
