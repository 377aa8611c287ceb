import { dataOf } from '../../../core/rest/apiResult'
import { CallFailure, loads } from '../../../toolkit/requestHolder'
import { useHolderState, useOwn } from '../../../toolkit/scope'
import { useOpened } from '../../../toolkit/useOpened'
import type { PageSection, SectionData } from '../api/reportPage'
import { PageRepository } from '../api/reportService'
import type { ReportPeriod } from '../reportDates'

type SectionQuery = { section: PageSection; period?: ReportPeriod }

async function fetchSectionData(
  { section, period }: SectionQuery,
  closed: AbortSignal,
): Promise<SectionData> {
  const data = dataOf(
    await PageRepository.fetchSectionData(section.api, period, { signal: closed }),
  )
  if (!data) throw new CallFailure('The section has no data')
  return data
}

/** What one section shows. The latest period wins. */
export class SectionDataLoader extends loads('SectionData', fetchSectionData) {}

export type SectionProps = {
  section: PageSection
  /** The page's name in events. */
  screen?: string | null
  /** Hears why a section hides. */
  onFailure?: (error: unknown) => void
}

/** Loads what a section shows, at first and for each period that the owner chooses. */
export function useSectionData(section: PageSection, first?: ReportPeriod) {
  const loader = useOwn(() => new SectionDataLoader())
  const state = useHolderState(loader)
  const load = (period?: ReportPeriod) => loader.send({ section, period })
  useOpened(() => load(first))
  return { loader, state, load }
}
