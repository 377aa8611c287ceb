/*
 * Loads a page together with the component that draws its sections, so that whoever receives the
 * one has the other as well.
 */
import { dataOf } from '../../core/rest/apiResult'
import { CallFailure, loads } from '../../toolkit/requestHolder'
import type { ServerPage } from './api/reportPage'
import { PageRepository } from './api/reportService'

const emptyPage: ServerPage = { main: [], header: null, event: null }

/** The script that draws the sections comes while the service answers. */
async function loadPage(name: string, closed: AbortSignal) {
  const [result, { ReportSections }] = await Promise.all([
    PageRepository.fetchPage(name, { signal: closed }),
    import('./sections/ReportSections').catch(error => {
      // Wrapped so that a script that does not arrive fails the load as a CallFailure.
      throw new CallFailure(error)
    }),
  ])
  return { page: dataOf(result) ?? emptyPage, ReportSections }
}

export class ReportPageLoader extends loads('ReportPage', loadPage) {}
