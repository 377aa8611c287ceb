/*
 * Makes loaders out of the repository's calls, each from a name and a function that takes a query
 * and an abort signal. An absent page is replaced by an empty one, while an absent section counts
 * as a failure.
 */
import { answerOf } from '../../core/rest/apiResult'
import { CallFailure, loads } from '../../toolkit/requestHolder'
import type { PageSection, SectionData, ServerPage } from './api/reportPage'
import { ReportRepository } from './api/reportService'
import type { ReportPeriod } from './reportDates'

const emptyPage: ServerPage = { main: [], header: null, event: null }

const fetchPage = async (name: string, closed: AbortSignal) =>
  answerOf(await ReportRepository.fetchPage(name, closed)) ?? emptyPage

export class ReportPageLoader extends loads('ReportPage', fetchPage) {}

/**
 * A header asks without a period, and undefined is then passed on.
 */
type SectionQuery = { section: PageSection; period?: ReportPeriod }

async function fetchSectionData(
  { section, period }: SectionQuery,
  closed: AbortSignal,
): Promise<SectionData> {
  const data = answerOf(await ReportRepository.fetchSectionData(section.api, period, closed))
  if (!data) throw new CallFailure('The section has no data')
  return data
}

/** What one section shows. The latest period wins. */
export class SectionDataLoader extends loads('SectionData', fetchSectionData) {}
