import { PerformancePageRecords } from '../../core/performanceTraces'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import type { ComponentGroup, ServerPage } from '../api/helpPage'
import { HelpFailedView } from '../contact/helpViews'
import { ServerEventTracker } from '../serverEventTracker'
import { findElement } from './elements'
import { HelpComponentView } from './HelpComponentView'
import { HelpSection } from './HelpSection'
import { HelpPageController } from './helpPageController'

/** Tickets, chat and common questions, as the service composes them. */
export function HelpPageScreen() {
  const controller = useHolder(HelpPageController)
  const state = useHolderState(controller)
  const load = () => controller.send(undefined)
  useOpened(() => {
    PerformancePageRecords.stop('helpSectionNewFlow')
    load()
  })
  useHolderListener(controller, state => {
    if (state.kind === 'HelpPageLoaded') ServerEventTracker.track(state.data.event)
  })
  if (state.kind === 'HelpPageLoaded') return <LoadedPage page={state.data} />
  return (
    <PageFrame className="bg-page" appBar={<AppBar />}>
      {state.kind === 'HelpPageFailed' ? (
        <HelpFailedView flow="newFlow" failure={state.error} onRetry={load} />
      ) : (
        <LoadView />
      )}
    </PageFrame>
  )
}

function LoadedPage({ page: { header, main } }: { page: ServerPage }) {
  return (
    <PageFrame className="bg-page" appBar={header && <HelpPageHeader header={header} />}>
      <div className="pb-24">
        {main.map((section, i) => (
          <HelpSection key={String(i)} section={section} />
        ))}
      </div>
    </PageFrame>
  )
}

/** The server decides whether there is an arrow back. */
function HelpPageHeader({ header: { components } }: { header: ComponentGroup }) {
  const title = components.map((component, i) => (
    <HelpComponentView key={String(i)} component={component} />
  ))
  if (components.some(component => findElement(component, 'icons')))
    return <AppBar title={title} className="border-b border-edge bg-white" />
  return (
    <header className="flex min-h-56 shrink-0 items-center border-b border-edge bg-white px-16">
      <h1>{title}</h1>
    </header>
  )
}
