import type { ModuleHost, ModuleStart } from '../toolkit/moduleHost'
import { awaitHandlersOf, MethodChannel } from './hostChannel'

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
    () =>
      import('../gps_route_v2/shareTill/entry').then(module => module.locationSharingModuleMain),
  ],
  ['khata', unbuilt],
  ['full_page_banner', unbuilt],
])

/** Starts the module of a feature key and returns at once. Other keys do nothing. */
export function openFeature(key: string): void {
  const load = features.get(key)
  if (!load) return
  const module = load()
  module.catch(() => {}) // its start tells of it
  // A retry loads again.
  awaitHandlersOf(openOnStage(async navigator => (await module.catch(load))(navigator)))
}

const page = MethodChannel.named('PAGE')
const retry = document.createElement('button')
retry.textContent = 'Some error occurred! Retry'
let latest: ModuleStart | undefined
let stage: ModuleHost | undefined

/**
 * The stage comes with the first module. Until it is there, the owner can try again or go back.
 * Later starts take down the module before them at once, so that it answers nothing meant for them.
 */
async function openOnStage(start: ModuleStart): Promise<void> {
  latest = start
  retry.remove()
  try {
    stage ??= (await import('../stage')).stage
    if (latest === start) await stage.open(start)
  } catch (error) {
    reportError(error)
    if (latest !== start) return
    retry.onclick = () => void openOnStage(start)
    document.getElementById('app')!.append(retry)
  }
}

// The stage takes this key over.
page.handle('back', () => {
  if (!latest) return
  latest = undefined
  retry.remove()
  page.invoke('leaveModule').catch(() => {})
})
