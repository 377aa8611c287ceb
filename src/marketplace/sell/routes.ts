import type { SellListingStore } from './listing/sellListingStore'
import type { PhotoSelectionArgs } from './media/PhotoSelectionScreen'

export type OpenListingArgs = {
  orderId: string
  /** The seller wants to add photos. */
  opensPhotos?: boolean
}

/** The seller's pages by name, with what they need to open. */
export type SellingRoutes = {
  /** The host names its listing: `MarketplaceSession.orderNumber`. */
  buynsell_incomplete_listing_screen: undefined
  /** A listing's order id; the host may name none. */
  seller_contact: string | undefined
  stored_listing: OpenListingArgs
  listing_form: { listing: SellListingStore; opensPhotos?: boolean }
  select_photos: PhotoSelectionArgs
  listing_submitted: { orderId: string }
  your_listings: undefined
}
