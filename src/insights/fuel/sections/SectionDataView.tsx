/*
 * Chooses between the loaded components, a failure with a retry and a loading view, by the kind of
 * the loader's state.
 */
import { LoadView } from '../../../widgets/LoadView'
import type { PageComponent } from '../api/reportPage'
import { ReportComponents } from '../components/ReportComponentView'
import type { SectionDataLoader } from './sectionData'

type SectionDataViewProps = {
  state: SectionDataLoader['state']
  components: PageComponent[]
  onRetry: () => void
}

/** The components of one period; until they are there, nothing of another one. */
export function SectionDataView({ state, components, onRetry }: SectionDataViewProps) {
  if (state.kind === 'SectionDataLoaded')
    return <ReportComponents components={components} data={state.data} />
  // Failure and loading share one box of fixed height, so going from one to the other doesn't move
  // what stands below.
  return (
    <div className="h-400">
      {state.kind === 'SectionDataFailed' ? (
        <LoadView failure={state.error} onRetry={onRetry} />
      ) : (
        <LoadView />
      )}
    </div>
  )
}
