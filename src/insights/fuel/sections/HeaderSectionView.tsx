/*
 * Draws the title and subtitle of each component in a section that is loaded without a period.
 * While the data is loading or after a failure it draws nothing, so the page shows no gap or
 * message for it.
 */
import { isMap } from '../../../core/hostRequest'
import { ElementText, look, slotsOf } from '../components/elements'
import { shareOf } from '../components/ReportComponentView'
import { type SectionProps, useSectionData } from './sectionData'

/** The title of a page. */
export function HeaderSectionView({ section }: SectionProps) {
  const { state } = useSectionData(section)
  if (state.kind !== 'SectionDataLoaded') return null
  return [...section.components.entries()].map(([place, component]) => {
    const item = shareOf(component, state.data)
    // A share that is not a map is replaced by an empty one, so the lookup by name still has
    // something to work on.
    const slot = slotsOf(component, isMap(item) ? item : {})
    return (
      <div key={place}>
        <ElementText slot={slot('title')} look={look(500, 16)} />
        <ElementText slot={slot('subtitle')} look={look(400, 12, '#888888')} />
      </div>
    )
  })
}
