/*
 * Loads the named report page and hands it to the sections component that arrives with it in the
 * loaded state. Until then a plain frame shows either the loading view or the failure with a
 * retry.
 */
import { useHolderState, useOwn } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import { fuelReportTrace } from './fuelSensorConfig'
import { ReportPageLoader } from './reportPageLoader'

/** A page of the fuel report. The server says what it shows. */
export function FuelReportScreen({ pageName }: { pageName: string }) {
  const loader = useOwn(() => new ReportPageLoader())
  const state = useHolderState(loader)
  // Opening and both retries share this function, so a retry asks for the same page again.
  const load = () => loader.send(pageName)
  useOpened(load)
  useOpened(fuelReportTrace.stop)
  if (state.kind === 'ReportPageLoaded') {
    const { ReportSections, page } = state.data
    return <ReportSections page={page} onRetry={load} />
  }
  return (
    <PageFrame className="bg-page" appBar={<AppBar />}>
      {state.kind === 'ReportPageFailed' ? (
        <LoadView failure={state.error} onRetry={load} />
      ) : (
        <LoadView />
      )}
    </PageFrame>
  )
}
