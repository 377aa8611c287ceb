import { useState } from 'react'
import { askConnection } from '../core/hostMethods'
import { lateScreen } from '../toolkit/lateScreen'
import { ModulePages } from '../toolkit/ModulePages'
import { useOnTop } from '../toolkit/navigator'
import { loads } from '../toolkit/requestHolder'
import { useHolderState, useOwn } from '../toolkit/scope'
import { useOpened } from '../toolkit/useOpened'
import { AppBar } from '../widgets/AppBar'
import { LoadView } from '../widgets/LoadView'
import { PageFrame } from '../widgets/PageFrame'
import { LedgerActiveApi } from './api/entries'
import { registerLedgerServices } from './api/ledgerClient'
import { useBookChanges } from './bookChanges'
import { generateLedgerRoute } from './routeTable'

const LedgerOnboardingPage = lateScreen(
  async () => (await import('./entries/LedgerOnboardingPage')).LedgerOnboardingPage,
)

/** Opens the owner's khata, or says what it is for while it is empty. */
export default async function ledgerModuleMain() {
  import('./entries/ExpenseSummaryPage').catch(() => {}) // comes while host and service answer
  console.log(JSON.stringify({ eventName: 'khata_f1', eventType: 'STOP' }))
  return <ModulePages first={{ view: <LedgerHome /> }} routes={generateLedgerRoute} />
}

/** Each try asks the host anew. */
async function startLedger(_: undefined, closed: AbortSignal): Promise<boolean> {
  const connection = await askConnection()
  closed.throwIfAborted()
  registerLedgerServices(connection)
  return (await LedgerActiveApi.fetchIsExpenseUser(closed)) === true
}

class LedgerStartController extends loads('LedgerStart', startLedger) {}

function LedgerHome() {
  const controller = useOwn(() => new LedgerStartController())
  const state = useHolderState(controller)
  const isOnTop = useOnTop()
  const [isWritten, setWritten] = useState(false)
  const [hasEntries, setHasEntries] = useState(false)
  const start = () => controller.send(undefined)
  useOpened(start)
  useBookChanges(() => setWritten(true))
  if (isWritten && isOnTop && !hasEntries) setHasEntries(true) // once the owner is back
  if (state.kind === 'LedgerStartLoaded')
    return state.data && !hasEntries ? (
      <LedgerOnboardingPage />
    ) : (
      generateLedgerRoute('home_page').view
    )
  return (
    <PageFrame appBar={<AppBar />}>
      {state.kind === 'LedgerStartFailed' ? (
        <LoadView failure={state.error} onRetry={start} />
      ) : (
        <LoadView />
      )}
    </PageFrame>
  )
}
