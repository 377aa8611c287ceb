/** The seller's pages by name, with what they need to open. */
export type SellingRoutes = {
  /** The host names its listing: `MarketplaceSession.orderNumber`. */
  buynsell_incomplete_listing_screen: undefined
  /** A listing's order id; the host may name none. */
  seller_contact: string | undefined
}
