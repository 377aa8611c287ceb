import { awaitHandlersOf, MethodChannel } from './core/hostChannel'
import type { ModuleStart } from './toolkit/moduleHost'

/** The entry of each feature key's module. Its script is loaded when the key first comes. */
const entries = {
  gps_route: () => import('./gps_route_v2/entry'),
  calendar_view: () => import('./gps_route_v2/shareTill/entry'),
  khata: () => import('./ledger/entry'),
  buynsell: () => import('./marketplace/entry'),
  full_page_banner: () => import('./pages/entry'),
  ticket_status_revamp: () => import('./help/entry'),
  vehicle_score: () => import('./insights/safety/entry'),
  fuel_sensor: () => import('./insights/fuel/entry'),
} satisfies Record<string, () => Promise<{ default: ModuleStart }>>

/** Starts the module of a feature key and returns at once. Other keys do nothing. */
export function openFeature(key: string): void {
  if (!Object.hasOwn(entries, key)) return
  const load = entries[key as keyof typeof entries]
  const entry = load()
  entry.catch(() => {}) // its start tells of it
  // A retry loads again.
  awaitHandlersOf(openOnStage(async navigator => (await entry.catch(load)).default(navigator)))
}

const page = MethodChannel.named('PAGE')
const retry = document.createElement('button')
retry.textContent = 'Some error occurred! Retry'
let latest: ModuleStart | undefined
let stage: typeof import('./stage') | undefined

/**
 * The stage comes with the first module. Until it is there, the owner can try again or go back.
 * Later starts take down the module before them at once, so that it answers nothing meant for them.
 */
async function openOnStage(start: ModuleStart): Promise<void> {
  latest = start
  retry.remove()
  try {
    stage ??= await import('./stage')
    if (latest === start) await stage.show(start)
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
