import { ModulePages } from '../../toolkit/ModulePages'
import { ShareLocationTillScreen } from './ShareLocationTillScreen'

export default async function locationSharingModuleMain() {
  return <ModulePages first={{ view: <ShareLocationTillScreen /> }} />
}
