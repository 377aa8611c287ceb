import type { ModuleStart } from '../toolkit/moduleHost'

const unbuilt = () => import('../widgets/UnbuiltPage').then(module => module.unbuiltModule)

/** The module behind each feature key. A module's script is loaded when its key first comes. */
const features = new Map<string, () => Promise<ModuleStart>>([
  ['gps_route', () => import('../gps_route_v2/entry').then(module => module.gpsModuleMain)],
  ['buynsell', unbuilt],
  [
    'vehicle_score',
    () => import('../insights/safety/entry').then(module => module.startSafetyScoreModule),
  ],
  ['ticket_status_revamp', unbuilt],
  ['fuel_sensor', unbuilt],
  [
    'calendar_view',
    () => import('../gps_route_v2/shareTill/entry').then(module => module.shareLocationModuleEntry),
  ],
  ['khata', unbuilt],
  ['full_page_banner', unbuilt],
])

/** Starts the module of a feature key and returns at once. Other keys do nothing. */
export function openFeature(key: string): void {
  const load = features.get(key)
  if (!load) return
  const module = load()
  const start: ModuleStart = async pages => (await module.catch(load))(pages) // a retry loads again
  void import('../stage').then(({ stage }) => stage.open(start))
}
