import type { RoutePages } from '../routes'
import { IncompleteListingScreen, SellFormLoaderScreen } from './form/SellFormLoaderScreen'
import { VehicleDetailsFetchScreen } from './form/VehicleDetailsFetchScreen'
import { ListingSubmittedScreen } from './ListingSubmittedScreen'
import { PhotoSelectionScreen } from './media/PhotoSelectionScreen'
import { SellerContactsScreen } from './own/SellerContactsScreen'
import { YourListingsScreen } from './own/YourListingsScreen'
import type { SellingRoutes } from './routes'

export const sellingPages: RoutePages<SellingRoutes> = {
  buynsell_incomplete_listing_screen: () => <IncompleteListingScreen />,
  seller_contact: orderId => <SellerContactsScreen orderId={orderId} />,
  stored_listing: args => <SellFormLoaderScreen {...args} />,
  listing_form: args => <VehicleDetailsFetchScreen {...args} />,
  select_photos: args => <PhotoSelectionScreen {...args} />,
  listing_submitted: args => <ListingSubmittedScreen {...args} />,
  your_listings: () => <YourListingsScreen />,
}
