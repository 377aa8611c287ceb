import * as z from 'zod/mini'
import { isMap } from '../../core/hostRequest'
import { RestError } from '../../core/rest/apiResult'
import { flag, list, orElse, read, text, whole } from '../../core/rest/kinds'
import { pageOf } from '../../widgets/pagingController'

const textOrEmpty = orElse(z.string(), '')

/** A photo or video of a listing. */
export const ListingMedia = z.object({
  url: textOrEmpty,
  /** The video in a form that plays while it loads. */
  stream_url: textOrEmpty,
  thumbnail: textOrEmpty,
  key: textOrEmpty,
})
export type ListingMedia = z.infer<typeof ListingMedia>

/** The first of a listing's videos. */
export const firstVideo = z.pipe(
  z.transform((videos: unknown) => (Array.isArray(videos) ? (videos[0] ?? null) : null)),
  z.nullable(ListingMedia),
)

export const ListingSellerInfo = z.object({
  name: z.string(),
  state: z.string(),
  city: z.string(),
  phone_no: z.string(),
})
export type ListingSellerInfo = z.infer<typeof ListingSellerInfo>

/** A truck that someone offers for sale. */
export const ListingCard = z.pipe(
  z.object({
    brand: z.string(),
    model: z.string(),
    /** Kilograms. */
    gvw: z.int(),
    axle: z.int(),
    /** Rupees. */
    price: z.number(),
    vehicle_no: z.string(),
    order_id: z.string(),
    order_status: z.string(),
    order_note_text: z.string(),
    model_year: z.string(),
    fuel_type: z.string(),
    /** Feet. */
    vehicle_length: z.int(),
    body_type: z.string(),
    user_info: ListingSellerInfo,
    vehicle_km: z.string(),
    vehicle_image_url_map: z.record(z.string(), z.string()),
    complete_document: z.boolean(),
    incomplete_document_count: z.int(),
    /** The owner has saved it. */
    is_wish: orElse(z.boolean(), false),
    videos: firstVideo,
  }),
  z.transform(({ vehicle_image_url_map, videos, ...listing }) => ({
    ...listing,
    photos: Object.values(vehicle_image_url_map),
    video: videos,
  })),
)
export type ListingCard = z.infer<typeof ListingCard>

/**
 * Trucks that can't be shown count, too: their page is as full as it came. Where the first page has several
 * and none to show, the service is at fault; a later page like that ends the list.
 */
export const listingPage = (page: string | number = 0) =>
  z.pipe(
    z.object({
      /** Of all trucks that match. */
      count: z.int(),
      /** How many cards lie between two quick filters. */
      show_line_breaker_count: whole,
      data: z.array(z.unknown()),
      banners_List: list(z.string()),
    }),
    z.transform(({ data, ...answer }) => {
      const rows = completeListings(data)
      if (page === 0 && rows.length === 0 && data.length > 1)
        throw new RestError('notJson', 'None of the listings can be read')
      return { ...answer, trucks: { ...pageOf(data), rows } }
    }),
  )
export type ListingPage = z.infer<ReturnType<typeof listingPage>>

/** What one seller left open must not hide the trucks of the others. */
const completeListings = (data: unknown[]): ListingCard[] =>
  data.flatMap(listing => {
    try {
      return [read(ListingCard, listing)]
    } catch (gap) {
      const id = isMap(listing) && listing.order_id
      reportError(new TypeError(`Listing ${id}: ${(gap as Error).message}`))
      return []
    }
  })

export const ListingDocument = z.object({
  doc_type: text,
  expiry_date: text,
  title_text: text,
  /** "UP_TO_DATE", "EXPIRED" … */
  status: text,
})
export type ListingDocument = z.infer<typeof ListingDocument>

/** The papers of a truck: fitness, insurance and road tax, in this order, and its permits. */
export const ListingDocuments = z.object({
  documents: list(ListingDocument),
  national_permit: flag,
  state_permit: flag,
})
export type ListingDocuments = z.infer<typeof ListingDocuments>
