/*
 * Draws a loaded server page: the header goes into the app bar, and the main sections stand below
 * each other in the order of their map. Each section gets a view by its type and reports a failure
 * upwards through onFailure. That failure is held here, because a section that fails may draw
 * nothing, and the page must then explain itself once instead of staying blank.
 */
import { type ReactNode, useState } from 'react'
import { useOpened } from '../../../toolkit/useOpened'
import { AppBar } from '../../../widgets/AppBar'
import { LoadView } from '../../../widgets/LoadView'
import { PageFrame } from '../../../widgets/PageFrame'
import type { ServerPage } from '../api/reportPage'
import { NoDataView } from '../components/NoDataView'
import { FuelGuardTracker } from '../fuelTracker'
import { AnalyticsSectionView } from './AnalyticsSectionView'
import { EventsSectionView } from './EventsSectionView'
import { HeaderSectionView } from './HeaderSectionView'
import { SensorInfoSectionView } from './SensorInfoSectionView'
import type { SectionProps } from './sectionData'

/**
 * Keyed by the type that the server sends. Two types share SensorInfoSectionView, so a change
 * there affects both.
 */
const sectionViews = new Map<string | null, (props: SectionProps) => ReactNode>([
  ['sensorInfo', SensorInfoSectionView],
  ['recentEvents', SensorInfoSectionView],
  ['analytics', AnalyticsSectionView],
  ['events', EventsSectionView],
])

type ReportSectionsProps = { page: ServerPage; onRetry: () => void }

/** A loaded page: each section loads its own data. */
export function ReportSections({ page: { main, header, event }, onRetry }: ReportSectionsProps) {
  // One value serves all sections: a later failure replaces an earlier one, and it is seen only
  // when no section has drawn anything.
  const [failure, setFailure] = useState<unknown>()
  useOpened(() => FuelGuardTracker.trackServerEvent(event))
  return (
    <PageFrame
      className="bg-page"
      appBar={<AppBar title={header && <HeaderSectionView section={header} />} />}
    >
      <div className="flex flex-col gap-24 p-16">
        {[...main.entries()].map(([place, section]) => {
          // A type without an entry, null included, gives undefined and is skipped, so an unknown
          // section doesn't break the rest of the page.
          const View = sectionViews.get(section.type)
          if (!View) return null
          return (
            <View
              key={place}
              section={section}
              screen={event?.screen_name}
              onFailure={setFailure}
            />
          )
        })}
        {/* In sight where no section shows anything. */}
        <div className="hidden not-[:not(:empty)~*]:block">
          {failure ? (
            <LoadView failure={failure} onRetry={onRetry} />
          ) : (
            <NoDataView text="There is nothing to show for this truck yet" />
          )}
        </div>
      </div>
    </PageFrame>
  )
}
