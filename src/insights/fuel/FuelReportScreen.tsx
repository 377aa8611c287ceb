import type { ReactNode } from 'react'
import { Provide, useHolder, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { LoadView } from '../../widgets/LoadView'
import { PageFrame } from '../../widgets/PageFrame'
import type { ServerPage } from './api/reportPage'
import { NoDataView } from './components/NoDataView'
import { fuelReportTrace } from './fuelSensorConfig'
import { FuelGuardTracker } from './fuelTracker'
import { ReportPageLoader, SectionDataLoader } from './reportLoaders'
import { AnalyticsSectionView } from './sections/AnalyticsSectionView'
import { EventsSectionView } from './sections/EventsSectionView'
import { HeaderSectionView } from './sections/HeaderSectionView'
import { SensorInfoSectionView } from './sections/SensorInfoSectionView'
import type { SectionProps } from './sections/sectionData'

/** A page of the fuel report. The server says what it shows; each section loads its own data. */
export function FuelReportScreen({ pageName }: { pageName: string }) {
  useOpened(fuelReportTrace.stop)
  return (
    <Provide holders={[[ReportPageLoader, () => new ReportPageLoader()]]}>
      <FuelReportPage pageName={pageName} />
    </Provide>
  )
}

function FuelReportPage({ pageName }: { pageName: string }) {
  const loader = useHolder(ReportPageLoader)
  const state = useHolderState(loader)
  const load = () => loader.send(pageName)
  useOpened(load)
  if (state.kind === 'ReportPageLoaded') return <LoadedPage page={state.data} />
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

const sectionViews = new Map<string | null, (props: SectionProps) => ReactNode>([
  ['sensorInfo', SensorInfoSectionView],
  ['recentEvents', SensorInfoSectionView],
  ['analytics', AnalyticsSectionView],
  ['events', EventsSectionView],
])

function LoadedPage({ page: { main, header, event } }: { page: ServerPage }) {
  useOpened(() => FuelGuardTracker.trackServerEvent(event))
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <AppBar
          title={
            header && (
              <SectionScope>
                <HeaderSectionView section={header} />
              </SectionScope>
            )
          }
        />
      }
    >
      <div className="flex flex-col gap-24 p-16">
        {[...main.entries()].map(([place, section]) => {
          const View = sectionViews.get(section.type)
          if (!View) return null
          return (
            <SectionScope key={place}>
              <View section={section} screen={event?.screen_name} />
            </SectionScope>
          )
        })}
        {main.length === 0 && <NoDataView text="There is nothing to show for this truck yet" />}
      </div>
    </PageFrame>
  )
}

const SectionScope = ({ children }: { children: ReactNode }) => (
  <Provide holders={[[SectionDataLoader, () => new SectionDataLoader()]]}>{children}</Provide>
)
