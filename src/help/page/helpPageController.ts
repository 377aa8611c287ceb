import { answerOf, RestError } from '../../core/rest/apiResult'
import { loads, type RequestState } from '../../toolkit/requestHolder'
import type { ServerPage } from '../api/helpPage'
import { FetchHelpPageUseCase } from '../api/ticketService'
import { HelpModuleConfig } from '../helpModuleConfig'

const HELP_PAGE = 'help_support_new_v1'

async function fetchHelpPage(_: undefined, closed: AbortSignal): Promise<ServerPage> {
  const page = answerOf(await FetchHelpPageUseCase.call(HelpModuleConfig.vehicleId, closed))
  if (!page) throw new RestError('status', 'The service has no help page')
  return page
}

/** The latest help page. A page of another kind doesn't take its place. */
export class HelpPageController extends loads('HelpPage', fetchHelpPage) {
  #kept?: ServerPage

  protected override emit(next: RequestState<'HelpPage', 'HelpPageLoaded', ServerPage>): void {
    if (next.kind === 'HelpPageLoaded') {
      if (!this.#kept || next.data.name === HELP_PAGE) this.#kept = next.data
      next = { ...next, data: this.#kept }
    }
    super.emit(next)
  }
}
