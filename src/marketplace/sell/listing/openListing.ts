import type { SellerListing, VehicleInfo } from '../../api/sellerListings'
import { SellListingStore } from './sellListingStore'
import type { UnsavedListings } from './unsavedListings'

/** The form of a truck, as its owner left it. */
export const openListing = (
  forms: UnsavedListings,
  truck: VehicleInfo | SellerListing,
): SellListingStore =>
  forms.of(truck.vehicle_no) ?? forms.follow(new SellListingStore(truck, forms.owner))
