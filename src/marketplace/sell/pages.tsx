/*
 * Ties each selling route's name to a function that builds its screen from the route's arguments.
 * The screens come through dynamic imports wrapped in `lateScreen`, so their code can be split
 * from this table; a plain import of a screen here would undo that for its module.
 */
import { lateScreen } from '../../toolkit/lateScreen'
import type { RoutePages } from '../routes'
import type { SellingRoutes } from './routes'

/**
 * Lives in the same module as the next screen, so the two share one load.
 */
const IncompleteListingScreen = lateScreen(
  async () => (await import('./form/SellFormLoaderScreen')).IncompleteListingScreen,
)
const SellFormLoaderScreen = lateScreen(
  async () => (await import('./form/SellFormLoaderScreen')).SellFormLoaderScreen,
)
const VehicleDetailsFetchScreen = lateScreen(
  async () => (await import('./form/VehicleDetailsFetchScreen')).VehicleDetailsFetchScreen,
)
const PhotoSelectionScreen = lateScreen(
  async () => (await import('./media/PhotoSelectionScreen')).PhotoSelectionScreen,
)
const ListingSubmittedScreen = lateScreen(
  async () => (await import('./form/ListingSubmittedScreen')).ListingSubmittedScreen,
)
const YourListingsScreen = lateScreen(
  async () => (await import('./own/YourListingsScreen')).YourListingsScreen,
)
const SellerContactsScreen = lateScreen(
  async () => (await import('./own/SellerContactsScreen')).SellerContactsScreen,
)

export const sellingPages: RoutePages<SellingRoutes> = {
  buynsell_incomplete_listing_screen: () => <IncompleteListingScreen />,
  // The argument is a bare id, not an object to spread. If it is undefined, the screen uses its
  // default.
  seller_contact: orderId => <SellerContactsScreen orderId={orderId} />,
  stored_listing: args => <SellFormLoaderScreen {...args} />,
  listing_form: args => <VehicleDetailsFetchScreen {...args} />,
  select_photos: args => <PhotoSelectionScreen {...args} />,
  listing_submitted: args => <ListingSubmittedScreen {...args} />,
  your_listings: () => <YourListingsScreen />,
}
