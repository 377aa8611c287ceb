import { ModulePages } from '../../toolkit/navigator'
import { ShareLocationTillScreen } from './ShareLocationTillScreen'

export async function shareLocationModuleEntry() {
  return <ModulePages first={{ view: <ShareLocationTillScreen /> }} />
}
