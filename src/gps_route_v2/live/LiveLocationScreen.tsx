import { UnbuiltPage } from '../../widgets/UnbuiltPage'

export function LiveLocationScreen() {
  return <UnbuiltPage />
}
