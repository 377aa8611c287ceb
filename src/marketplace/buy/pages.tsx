/*
 * Ties the buyer's route names to their screens, whose modules are loaded through dynamic imports,
 * so that importing this table doesn't pull the screens in.
 */
import { lateScreen } from '../../toolkit/lateScreen'
import type { RoutePages } from '../routes'
import type { BuyingRoutes } from './routes'

const FilterScreen = lateScreen(
  async () => (await import('./filterScreen/FilterScreen')).FilterScreen,
)
const TruckSearchScreen = lateScreen(
  async () => (await import('./search/TruckSearchScreen')).TruckSearchScreen,
)
const LocationPickerScreen = lateScreen(
  async () => (await import('./search/LocationPickerScreen')).LocationPickerScreen,
)

export const buyingPages: RoutePages<BuyingRoutes> = {
  buy_search: () => <TruckSearchScreen />,
  buy_location: () => <LocationPickerScreen />,
  // The route's arguments become the screen's props, here its section.
  filter_screen: args => <FilterScreen {...args} />,
}
