import type { NearByDataEnum } from '../../core/enums'
import { UnbuiltPage } from '../../widgets/UnbuiltPage'

export function NearbyPlacesScreen(_args: { screenType: NearByDataEnum }) {
  return <UnbuiltPage />
}
