import { colourOf } from '../../../widgets/serverDriven'
import { ReportComponents } from '../components/ReportComponentView'
import { type SectionProps, useSectionData } from './sectionData'

/** How the sensor and the tank stand. Without data it takes no room. */
export function SensorInfoSectionView({ section }: SectionProps) {
  const { state } = useSectionData(section)
  if (state.kind !== 'SectionDataLoaded') return null
  return (
    <section className="rounded-12" style={{ background: colourOf(section.style?.bgColor) }}>
      <ReportComponents components={section.components} data={state.data} />
    </section>
  )
}
