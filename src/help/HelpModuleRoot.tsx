import { registerActivityResultHandler } from '../core/hostMessageRouter'
import { ModulePages } from '../toolkit/ModulePages'
import { useNavigator } from '../toolkit/navigator'
import { Provide, useHolder } from '../toolkit/scope'
import { useOpened } from '../toolkit/useOpened'
import { ContactBlockModeController } from './contact/contactBlockModeController'
import { ContactModeController } from './contact/contactModeController'
import { HelpHostBridge } from './helpHostBridge'
import { HelpPageController } from './page/helpPageController'
import { type HelpRoutes, routePrefix } from './routes'
import { generateHelpRoute } from './routeTable'
import { TicketFilterController } from './tickets/ticketFilterController'
import { TicketLookupController } from './tickets/ticketLookupController'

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

/** Paid or uploaded, a ticket has changed: its sheet closes, and what lies below loads anew. */
function useNewsOfHostScreens() {
  const { backTo } = useNavigator()
  const tickets = useHolder(TicketFilterController)
  const helpPage = useHolder(HelpPageController)
  useOpened(() =>
    registerActivityResultHandler(({ success }) => {
      if (!success) return
      if (HelpHostBridge.currentHelpFlow === 'oldFlow') {
        backTo(`${routePrefix}ticket_status_revamp`)
        tickets.add('refresh')
      }
      if (HelpHostBridge.currentHelpFlow === 'newFlow') {
        backTo(`${routePrefix}ticket_status`)
        helpPage.send(undefined)
      }
    }),
  )
}
