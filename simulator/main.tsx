import '@fontsource-variable/baloo-2'
import './simulator.css'
import { createRoot } from 'react-dom/client'
import { SimulatedHost } from './host'
import { SimulatorPage } from './SimulatorPage'

// The address keeps the fleet and the open module when an edit makes the page load again.
const address = new URL(location.href)
const session = address.searchParams.get('session') ?? Math.random().toString(36).slice(2, 10)
const openFeature = address.searchParams.get('module')

const host = new SimulatedHost(session)
window.host = host
host.changes.subscribe(() => {
  const { searchParams } = address
  if (searchParams.get('module') === (host.openFeature ?? null)) return
  searchParams.set('session', session)
  searchParams.delete('module')
  if (host.openFeature) searchParams.set('module', host.openFeature)
  history.replaceState(null, '', address)
})
// The choices stay too: the services, which run on, still follow them.
const kept = sessionStorage.getItem(session)
if (kept) host.choose(JSON.parse(kept))
addEventListener('pagehide', () => sessionStorage.setItem(session, JSON.stringify(host.chosen)))

createRoot(document.getElementById('simulator')!).render(<SimulatorPage host={host} />)
if (openFeature) void host.routeTo(openFeature)
