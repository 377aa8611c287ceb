/*
 * Frames the ticket list with a search field, service tabs and the contact block. Neither the tabs
 * nor the search field talks to the list: both change TicketFilterController, and TicketListView
 * listens to it and decides whether to load anew. Only isSearching is kept here, because it hides
 * the app bar above the field.
 */
import { useState } from 'react'
import { PerformancePageRecords } from '../../core/performanceTraces'
import { usePage } from '../../toolkit/navigator'
import { useHolder, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { AppBar } from '../../widgets/AppBar'
import { ConnectivityGate } from '../../widgets/ConnectivityGate'
import { PageFrame } from '../../widgets/PageFrame'
import { Tabs } from '../../widgets/Tabs'
import { ContactBlock } from '../contact/ContactBlock'
import { LanguageButton, useFirstLanguageChoice } from '../language/LanguageButton'
import { ServerEventTracker } from '../serverEventTracker'
import { TicketListView } from './TicketListView'
import { TicketSearchField } from './TicketSearchField'
import { allTickets, type TicketFilter, TicketFilterController } from './ticketFilterController'

/**
 * The keys must cover the service values of TicketFilter: choose looks the tab up with a non-null
 * assertion, so a service without a tab would throw.
 */
const tabs = [
  { key: 'ALL', label: 'All', track: ServerEventTracker.trackAllTab },
  { key: 'FASTAG', label: 'FASTag', track: ServerEventTracker.trackFastagTab },
  { key: 'GPS', label: 'GPS', track: ServerEventTracker.trackGpsTab },
] as const

/** The owner's tickets, which he can search and sort by what they are about. */
export function TicketStatusScreen() {
  const page = usePage()
  const controller = useHolder(TicketFilterController)
  const { service } = useHolderState(controller)
  const [isSearching, setSearching] = useState(false)
  useOpened(() => {
    PerformancePageRecords.stop('helpSectionOldFlow')
    // Replaces whatever filter the controller holds, as the search field starts with an empty text
    // too.
    controller.add(allTickets)
    ServerEventTracker.trackTicketStatusView()
  })
  useFirstLanguageChoice()

  function goBack() {
    ServerEventTracker.trackBackClick()
    page.close()
  }

  // Sends the service alone; the search text is left to TicketSearchField, which sends nothing but
  // that.
  function choose(service: TicketFilter['service']) {
    tabs.find(({ key }) => key === service)!.track()
    controller.add({ service })
  }

  // While the owner searches, the app bar's slot holds false, so TicketSearchField keeps its place
  // among the children and with it its text and focus.
  return (
    <PageFrame
      className="bg-page"
      appBar={
        <div className="bg-white">
          {!isSearching && (
            <AppBar title={<span className="medium-16">Ticket Status</span>} onBack={goBack}>
              <LanguageButton />
            </AppBar>
          )}
          <TicketSearchField isSearching={isSearching} onSearching={setSearching} />
        </div>
      }
    >
      <div className="flex h-full flex-col">
        <Tabs label="Tickets" tabs={tabs} selected={service} onSelect={choose} className="bg-white">
          <ConnectivityGate>
            <TicketListView />
          </ConnectivityGate>
          <ContactBlock />
        </Tabs>
      </div>
    </PageFrame>
  )
}
