import { useHolder, useHolderState } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import type { PageSection } from '../api/reportPage'
import type { ReportPeriod } from '../reportDates'
import { SectionDataLoader } from '../reportLoaders'

export type SectionProps = {
  section: PageSection
  /** The page's name in events. */
  screen?: string | null
}

/** Loads what a section shows, at first and for each period that the owner chooses. */
export function useSectionData(section: PageSection, first?: ReportPeriod) {
  const loader = useHolder(SectionDataLoader)
  const state = useHolderState(loader)
  const load = (period?: ReportPeriod) => loader.send({ section, period })
  useOpened(() => load(first))
  return { state, load }
}
