import { ModulePages } from '../../toolkit/navigator'
import { ShareLocationTillScreen } from './ShareLocationTillScreen'

export default async function locationSharingModuleMain() {
  return <ModulePages first={{ view: <ShareLocationTillScreen /> }} />
}
