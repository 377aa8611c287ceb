import { type ReactNode, useRef } from 'react'
import { PerformancePageRecords } from '../../core/performanceTraces'
import { lateScreen } from '../../toolkit/lateScreen'
import { StandInContext } from '../../toolkit/moduleHost'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { HelpFailedView } from '../contact/helpViews'
import { HelpPageController } from './helpPageController'

/**
 * Both callers share one module load, since importing the same path again gives the same module.
 */
const fetchScript = () => import('./LoadedHelpPage')
const LoadedHelpPage = lateScreen(async () => (await fetchScript()).LoadedHelpPage)

/** Tickets, chat and common questions, as the service composes them. */
export function HelpPageScreen() {
  const controller = useHolder(HelpPageController)
  const state = useHolderState(controller)
  // Kept here because LoadedHelpPage is unmounted whenever the state isn't loaded, and in a ref so
  // that saving the position renders nothing.
  const place = useRef(0)
  const load = () => controller.send(undefined)
  useOpened(() => {
    PerformancePageRecords.stop('helpSectionNewFlow')
    load()
    fetchScript().catch(() => {}) // it comes while the service answers
  })
  if (state.kind === 'HelpPageFailed')
    return framed(<HelpFailedView failure={state.error} onRetry={load} />)
  if (state.kind !== 'HelpPageLoaded') return standIns.waiting
  return (
    <StandInContext value={standIns}>
      <LoadedHelpPage page={state.data} place={place} />
    </StandInContext>
  )
}

const framed = (view: ReactNode) => (
  <PageFrame className="bg-page" appBar={<AppBar title="Help" />}>
    {view}
  </PageFrame>
)

const standIns = {
  waiting: framed(<LoadView />),
  failed: (retry: () => void) => framed(<LoadView onRetry={retry} />),
}
