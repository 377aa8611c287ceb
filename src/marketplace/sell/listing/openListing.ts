import type { SellerListing, VehicleInfo } from '../../api/sellerListings'
import type { ListingForms } from './listingForms'
import { SellListingStore } from './sellListingStore'

/** The form of a truck, as its owner left it. */
export const openListing = (
  forms: ListingForms,
  truck: VehicleInfo | SellerListing,
): SellListingStore =>
  forms.of(truck.vehicle_no) ?? forms.follow(new SellListingStore(truck, forms.session))
