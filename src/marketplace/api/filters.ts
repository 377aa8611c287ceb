/*
 * Holds the schemas for the choices of the filters, the trucks counted for them, and what a buyer
 * chose last. Count answers share one item shape whatever the filter, and `filterCounts.ts` picks
 * from its `metaData` the part that the filter in question fills. Most fields tolerate gaps, so
 * one incomplete choice doesn't spoil the whole answer.
 */
import * as z from 'zod/mini'
import { flag, list, nested, orElse, text, untyped, whole } from '../../core/rest/kinds'

/** The filters that the service counts trucks for. */
export type FilterKind =
  | 'BODY_F'
  | 'PRICE_RANGE_F'
  | 'BRAND_MODEL_F'
  | 'FUEL_F'
  | 'GVW_F'
  | 'VEHICLE_LENGTH_F'
  | 'VEHICLE_MODEL_GROUP_F'
  | 'SEARCH_BRAND_MODEL_GROUP_F'

/**
 * Brand counts carry the brand's id in here, while a brand search has `brand_id` directly in
 * `metaData`. Entries without an id are left out of the brand list.
 */
const BrandModelDto = z.object({ brand_id: whole, model_group: text })

/**
 * The models inside a brand that a search found. A missing count reads as 0, so the model still
 * shows up in the list.
 */
const ModelCount = z.object({
  text,
  count: orElse(z.int(), 0),
  metaData: nested(z.object({ model_group: text })),
})

/** One choice of a filter, with the trucks that it would leave. */
export const FilterCountItem = z.object({
  text,
  count: orElse(z.int(), 0),
  /** What it holds depends on the filter. */
  metaData: nested(
    z.object({
      key: text,
      name: text,
      logoUrl: text,
      brand_id: whole,
      brandModelDto: nested(BrandModelDto),
      models: list(ModelCount),
    }),
  ),
})
/**
 * Schema and type share one name, so the same word serves as a value for reading and as a type in
 * signatures.
 */
export type FilterCountItem = z.infer<typeof FilterCountItem>

/**
 * The keys of `data` are the members of `FilterKind`, because `fetchFilterCounts` looks up
 * `data[kind]`. A new kind has to be added in both places: the schema drops keys it doesn't know,
 * and the filter would then come out with no choices.
 */
export const FilterCountResponse = z.object({
  message: text,
  success: flag,
  serverTime: whole,
  data: nested(
    z.object({
      BRAND_MODEL_F: list(FilterCountItem),
      GVW_F: list(FilterCountItem),
      FUEL_F: list(FilterCountItem),
      BODY_F: list(FilterCountItem),
      VEHICLE_LENGTH_F: list(FilterCountItem),
      PRICE_RANGE_F: list(FilterCountItem),
      VEHICLE_MODEL_GROUP_F: list(FilterCountItem),
      SEARCH_BRAND_MODEL_GROUP_F: list(FilterCountItem),
    }),
  ),
})
export type FilterCountResponse = z.infer<typeof FilterCountResponse>

export const FilterOption = z.object({ key: text, text, logoUrl: text })
export type FilterOption = z.infer<typeof FilterOption>

/** All that a truck can be. */
export const VehicleSpecOptions = z.object({
  range: list(z.string()),
  /** Feet. */
  len: list(z.int()),
  'body-types': list(FilterOption),
  'fuel-types': list(FilterOption),
  'vehicle-brands': list(FilterOption),
})
export type VehicleSpecOptions = z.infer<typeof VehicleSpecOptions>

/**
 * Stricter than the count answer: `message`, `success` and `serverTime` must all be there with the
 * right type, or the whole answer fails to read.
 */
export const VehicleSpecEnvelope = z.object({
  message: z.string(),
  success: z.boolean(),
  serverTime: z.int(),
  data: VehicleSpecOptions,
})

export const CityCount = z.object({ city_id: whole, city_name: text, count: whole })
export type CityCount = z.infer<typeof CityCount>

export const CityFilterData = z.object({
  rto_code: untyped,
  city_list: list(z.string()),
  city_data: list(CityCount),
  district_list: untyped,
})
export type CityFilterData = z.infer<typeof CityFilterData>

/** A brand of which the buyer wants certain models, or all. */
export const BrandModelSelection = z.object({
  'brand-id': text,
  'model-groups': list(z.string()),
})
export type BrandModelSelection = z.infer<typeof BrandModelSelection>

/** What a buyer looked for last. */
export const BuyerPreferences = z.object({
  'filter-max-price': text,
  'filter-min-price': text,
  'filter-max-gvw': text,
  'filter-min-gvw': text,
  'filter-body_types': list(z.string()),
  'filter-brand-model': list(BrandModelSelection),
  'filters-fuels': list(z.string()),
  'filter-length': list(z.string()),
})
export type BuyerPreferences = z.infer<typeof BuyerPreferences>
