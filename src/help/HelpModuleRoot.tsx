import { useContext } from 'react'
import { registerActivityResultHandler } from '../core/hostMessageRouter'
import { ModulePages } from '../toolkit/ModulePages'
import { NavigatorContext } from '../toolkit/navigator'
import { Provide, useHolder } from '../toolkit/scope'
import { useOpened } from '../toolkit/useOpened'
import { ContactBlockModeController } from './contact/contactBlockModeController'
import { ContactModeController } from './contact/contactModeController'
import { HelpPageController } from './page/helpPageController'
import { type HelpRoutes, routePrefix } from './routes'
import { generateHelpRoute } from './routeTable'
import { TicketFilterController } from './tickets/ticketFilterController'
import { TicketLookupController } from './tickets/ticketLookupController'
import { useRefreshHelp } from './useRefreshHelp'

type HelpModuleRootProps = { first: keyof HelpRoutes }

export function HelpModuleRoot(props: HelpModuleRootProps) {
  return (
    <Provide
      holders={[
        [ContactBlockModeController, () => new ContactBlockModeController()],
        [ContactModeController, () => new ContactModeController()],
        [TicketFilterController, () => new TicketFilterController()],
        [TicketLookupController, () => new TicketLookupController()],
        [HelpPageController, () => new HelpPageController()],
      ]}
    >
      <HelpPages {...props} />
    </Provide>
  )
}

function HelpPages({ first }: HelpModuleRootProps) {
  const contactMode = useHolder(ContactModeController)
  useOpened(() => {
    contactMode.send(undefined)
    void import('./background').then(({ startInBackground }) => startInBackground())
  })
  useNewsOfHostScreens()
  return <ModulePages first={generateHelpRoute(routePrefix + first)} routes={generateHelpRoute} />
}

/** The owner has paid, or sent his papers: nothing may ask him again. Sheets close, and all else loads anew. */
function useNewsOfHostScreens() {
  const navigator = useContext(NavigatorContext)!
  const refresh = useRefreshHelp()
  useOpened(() =>
    registerActivityResultHandler(({ success }) => {
      if (!success) return
      for (const page of navigator.pages) if (page.route.sheet) page.close()
      refresh()
    }),
  )
}
