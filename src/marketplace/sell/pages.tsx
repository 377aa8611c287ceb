import { UnbuiltPage } from '../../widgets/UnbuiltPage'
import type { RoutePages } from '../routes'
import type { SellingRoutes } from './routes'

export const sellingPages: RoutePages<SellingRoutes> = {
  buynsell_incomplete_listing_screen: () => <UnbuiltPage />,
  seller_contact: () => <UnbuiltPage />,
}
