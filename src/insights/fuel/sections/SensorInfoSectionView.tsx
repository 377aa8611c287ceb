import { useHolderListener } from '../../../toolkit/scope'
import { LoadView } from '../../../widgets/LoadView'
import { colourOf } from '../../../widgets/serverDriven'
import type { PageComponent } from '../api/reportPage'
import { ReportComponents } from '../components/ReportComponentView'
import { type SectionProps, useSectionData } from './sectionData'

/** How the sensor and the tank stand. After a failure it takes no room. */
export function SensorInfoSectionView({ section, onFailure }: SectionProps) {
  const { components, style } = section
  const { loader, state } = useSectionData(section)
  useHolderListener(loader, next => {
    if (next.kind === 'SectionDataFailed') onFailure?.(next.error)
  })
  if (state.kind === 'SectionDataFailed') return null
  if (state.kind !== 'SectionDataLoaded')
    return (
      // What the owner sees below stays where it is: the browser must not hold on to this.
      <div className="[overflow-anchor:none]" style={{ height: usualHeightOf(components) }}>
        <LoadView />
      </div>
    )
  return (
    <section className="rounded-12 empty:hidden" style={{ background: colourOf(style?.bgColor) }}>
      <ReportComponents components={components} data={state.data} />
    </section>
  )
}

/** Pixels. */
const usualHeights = new Map<string | null, number>([
  ['usageDetails', 138],
  ['section', 28],
  ['eventCard', 712],
  ['itnCard', 440],
])

const usualHeightOf = (components: PageComponent[]) =>
  components.reduce(
    (height, { name, style }) => height + (usualHeights.get(name) ?? style?.height ?? 0),
    0,
  )
