/*
 * Prepares a start of the help module: takes the host's wishes and its session side by side, then
 * picks the first page by the flow type.
 */
import { loadTranslations } from '../core/languages'
import { PerformancePageRecords } from '../core/performanceTraces'
import type { Navigator } from '../toolkit/navigator'
import { HelpModuleRoot } from './HelpModuleRoot'
import { fetchHelpSectionData, HelpModuleConfig } from './helpModuleConfig'
import { joinSession } from './helpSession'

/** Opens the help page, or the owner's tickets, whichever the host asks for. */
export default async function startHelpModule({ closed }: Navigator) {
  void loadTranslations(['ds'])
  // The flow type may be read only after this. If the page is closed meanwhile, both reject and no
  // page is returned.
  await Promise.all([fetchHelpSectionData(closed), joinSession(closed)])
  const isNewFlow = HelpModuleConfig.flowType === 'NEW_FLOW'
  PerformancePageRecords.start(isNewFlow ? 'helpSectionNewFlow' : 'helpSectionOldFlow')
  return <HelpModuleRoot first={isNewFlow ? 'ticket_status' : 'ticket_status_revamp'} />
}
