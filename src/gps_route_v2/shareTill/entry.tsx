import { ModulePages } from '../../toolkit/navigator'
import { ShareLocationTillScreen } from './ShareLocationTillScreen'

export async function locationSharingModuleMain() {
  return <ModulePages first={{ view: <ShareLocationTillScreen /> }} />
}
