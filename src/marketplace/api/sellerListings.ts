import * as z from 'zod/mini'
import { bare } from '../../core/rest/endpoints'
import { flag, list, nested, orElse, real, text, whole } from '../../core/rest/kinds'
import { firstVideo } from './listings'

export const PHOTO_SLOTS = 5

/** What a slot holds, for each of the five; an empty one holds null. */
export type PhotoSlots = (string | null)[]

/** How to reach the owner of a truck, and where it stands. */
export const SellerInfo = z.object({ name: text, phone_no: text, city: text, state: text })
export type SellerInfo = z.infer<typeof SellerInfo>

/** How often buyers used something on a listing, and what the service says to that. */
export const ButtonEventStats = z.object({
  count: orElse(z.int(), 0),
  negative: text,
  positive: text,
})
export type ButtonEventStats = z.infer<typeof ButtonEventStats>

const noEvents: ButtonEventStats = { count: 0, negative: null, positive: null }
const photoMap = nested(z.record(z.string(), z.string()))

const ownListing = {
  view_count: whole,
  brand: text,
  model: text,
  /** Kilograms. */
  gvw: whole,
  axle: whole,
  /** Rupees. */
  price: real,
  vehicle_no: text,
  order_id: text,
  /** "APPROVE", "PENDING", "REJECT" or "INCOMPLETE". */
  order_status: text,
  order_note_text: text,
  model_year: text,
  fuel_type: text,
  /** Feet. */
  vehicle_length: whole,
  body_type: text,
  user_info: nested(SellerInfo),
  vehicle_km: text,
  vehicle_image_url_map: photoMap,
  complete_document: flag,
  /** dd-MM-yyyy. */
  created_at: text,
}

/** One of the owner's trucks for sale, as their list shows it. */
export const SellerOrder = z.pipe(
  z.object({
    ...ownListing,
    call_btn_event: orElse(ButtonEventStats, noEvents),
    whatsapp_btn_event: orElse(ButtonEventStats, noEvents),
    paper_btn_event: orElse(ButtonEventStats, noEvents),
    img_click_event: orElse(ButtonEventStats, noEvents),
    complete_document_count: whole,
    incomplete_document_count: whole,
  }),
  z.transform(({ vehicle_image_url_map: photos, ...listing }) => ({
    ...listing,
    photos: slotsOf(Object.values(photos ?? {})),
  })),
)
export type SellerOrder = z.infer<typeof SellerOrder>

export const SellerOrderPage = z.object({ count: whole, data: list(SellerOrder) })

/** One of the owner's trucks for sale, with all that its form needs. */
export const SellerListing = z.pipe(
  z.object({ ...ownListing, brand_id: whole, model_id: whole, videos: firstVideo }),
  z.transform(({ vehicle_image_url_map: photos, videos, ...listing }) => ({
    ...listing,
    photoKeys: slotsOf(Object.keys(photos ?? {})),
    photos: slotsOf(Object.values(photos ?? {})),
    video: videos,
  })),
)
export type SellerListing = z.infer<typeof SellerListing>

const slotsOf = (filled: string[]): PhotoSlots =>
  Array.from({ length: PHOTO_SLOTS }, (_, slot) => filled[slot] ?? null)

/** What is known of a vehicle by its number. */
export const VehicleInfo = z.object({
  /** The owner offers it already. */
  listing_status: flag,
  brand: text,
  model: text,
  gvw: whole,
  axle: whole,
  vehicle_no: text,
  brand_id: whole,
  model_id: whole,
  model_year: text,
  fuel_type: text,
  body_type: text,
  user_info: nested(SellerInfo),
})
export type VehicleInfo = z.infer<typeof VehicleInfo>

/** Why a vehicle can't be listed. */
export const VehicleInfoError = z.object({
  message: z.string(),
  /** "430" to "434", "500". */
  errorCode: z.string(),
  success: flag,
  serverTime: whole,
})
export type VehicleInfoError = z.infer<typeof VehicleInfoError>

export const VehicleLookup = z.union([
  VehicleInfoError,
  bare(z.extend(VehicleInfo, { errorCode: z.optional(z.null()) })),
])
export type VehicleLookup = z.infer<typeof VehicleLookup>

/** A listing as it is saved. */
export const OrderRequest = z.object({
  /** Ids are texts here; "null" for an unknown one. */
  brand_id: z.string(),
  model_id: z.string(),
  gvw: whole,
  axle: whole,
  vehicle_no: text,
  model_year: text,
  fuel_type: text,
  body_type: text,
  /** -1 while it is not chosen. */
  vehicle_length: whole,
  price: real,
  /** "-1" while they are not chosen. */
  vehicle_km: text,
  vehicle_image_keys: list(z.string()),
  user_info: nested(SellerInfo),
  order_status: text,
  vehicle_video_keys: list(z.string()),
})
export type OrderRequest = z.infer<typeof OrderRequest>

export const OrderSaveAnswer = z.object({
  order_id: whole,
  order_status: text,
  order_note_text: text,
})
export type OrderSaveAnswer = z.infer<typeof OrderSaveAnswer>

export const OperatorVehicles = z.object({ vehicles: list(z.string()) })

export const BuyerContact = z.object({ code: text, phone: text, name: text })
export type BuyerContact = z.infer<typeof BuyerContact>

/** Buyers who contacted the seller about one truck. */
export const VehicleEngagement = z.object({
  /** The truck's number. */
  vn: text,
  /** How many there are in all. */
  tcc: whole,
  /** Those of this page. */
  udl: list(BuyerContact),
})
export type VehicleEngagement = z.infer<typeof VehicleEngagement>

export const SellerReview = z.object({
  rating: z.int(),
  experience: z.string(),
  review: z.string(),
  /** Address of the seller's picture; may be empty. */
  image: z.string(),
  vhl_sold: z.string(),
  sold_by: z.string(),
})
export type SellerReview = z.infer<typeof SellerReview>

export const SellerReviewsAnswer = z.object({
  message: z.string(),
  success: z.boolean(),
  serverTime: z.int(),
  data: z.object({ reviews: z.array(SellerReview) }),
})
