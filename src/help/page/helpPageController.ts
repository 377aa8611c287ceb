/*
 * Loads the help page and decides which page the screen gets to see. fetchHelpPage turns a missing
 * page into an error, and emit steps in before a loaded state goes out, swapping in the kept page
 * or a failure. Other states pass unchanged.
 */
import { WidgetTypeEnum } from '../../core/enums'
import { dataOf, RestError } from '../../core/rest/apiResult'
import { loads, type RequestState } from '../../toolkit/requestHolder'
import { type ComponentGroup, isComponentKind, type ServerPage } from '../api/helpPage'
import { FetchHelpPageUseCase } from '../api/ticketService'
import { HelpModuleConfig } from '../helpModuleConfig'

const HELP_PAGE = 'help_support_new_v1'

async function fetchHelpPage(_: undefined, closed: AbortSignal): Promise<ServerPage> {
  const page = dataOf(
    await FetchHelpPageUseCase.call(HelpModuleConfig.vehicleId, { signal: closed }),
  )
  if (!page) throw nothing
  return page
}

const nothing = new RestError('status', 'The service has no help page')

const { issuesListWidget, unknown } = WidgetTypeEnum
const sectionKinds: (string | null)[] = Object.values(WidgetTypeEnum)

/**
 * Issue lists count whatever their components are called, since IssuesListSection reads the
 * elements directly; other sections need a component of a known kind. Either way some element must
 * have a name that isn't empty.
 */
const isInSight = ({ type, components }: ComponentGroup) =>
  type !== unknown &&
  sectionKinds.includes(type) &&
  components
    .filter(({ name }) => type === issuesListWidget || isComponentKind(name))
    .some(({ elements }) => elements.some(({ name }) => name))

/** The latest help page that shows something. A page of another kind doesn't take its place. */
export class HelpPageController extends loads('HelpPage', fetchHelpPage) {
  #kept?: ServerPage

  protected override emit(next: RequestState<'HelpPage', 'HelpPageLoaded', ServerPage>): void {
    if (next.kind === 'HelpPageLoaded') {
      const { name, main } = next.data
      // The first visible page is kept whatever its name; from then on only a visible HELP_PAGE
      // replaces it. After 'a', a visible 'b' still emits 'a', and so does an empty HELP_PAGE.
      if (main.some(isInSight) && (!this.#kept || name === HELP_PAGE)) this.#kept = next.data
      next = this.#kept ? { ...next, data: this.#kept } : { kind: 'HelpPageFailed', error: nothing }
    }
    super.emit(next)
  }
}
