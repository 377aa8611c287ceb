import { useEffect, useState, useSyncExternalStore } from 'react'
import { dataOf } from '../../core/rest/apiResult'
import { useNavigator, useOnTop } from '../../toolkit/navigator'
import { useHolder, useHolderListener, useHolderState } from '../../toolkit/scope'
import { useOpened } from '../../toolkit/useOpened'
import { ApiPagedList } from '../../widgets/ApiPagedList'
import { PullToRefresh } from '../../widgets/PullToRefresh'
import { type PagingController, pageOf, usePagingController } from '../../widgets/pagingController'
import { FetchTicketListUseCase } from '../api/ticketService'
import type { TicketRecord } from '../api/tickets'
import { ContactBlockModeController } from '../contact/contactBlockModeController'
import { HelpFailedView, NoTicketsView } from '../contact/helpViews'
import { HelpModuleConfig } from '../helpModuleConfig'
import { openTicketDetailSheet } from './openTicketDetailSheet'
import { TicketStatusCard } from './TicketStatusCard'
import { type TicketFilter, TicketFilterController } from './ticketFilterController'
import { TicketLookupController } from './ticketLookupController'

/** The tickets that the filter lets through. */
export function TicketListView() {
  const filter = useHolder(TicketFilterController)
  const tickets = usePagingController(ticketsOf(filter), ({ tId }) => tId)
  const [isScrolled, setScrolled] = useState(false)
  useContactBlock(tickets, isScrolled)
  useTicketOfHost()
  useHolderListener(filter, (wanted, before) => {
    if (isSame(wanted, before)) void tickets.refreshAll(startAnew)
    else if (!isOnlyBegun(wanted, before)) startAnew()
  })
  /** Old tickets don't outlive a failure either: they may ask for what the owner has paid. */
  const startAnew = () => tickets.ask(ticketsOf(filter))

  return (
    <div
      className="absolute inset-0 overflow-y-auto"
      onScroll={({ currentTarget }) => setScrolled(currentTarget.scrollTop > 50)}
    >
      <PullToRefresh onRefresh={tickets.refresh}>
        <ApiPagedList
          controller={tickets}
          row={ticket => (
            <TicketStatusCard ticket={ticket} isOld={tickets.shown.next === 'refreshing'} />
          )}
          empty={<NoTicketsView />}
          failed={(failure, retry) => <HelpFailedView failure={failure} onRetry={retry} />}
          className="pb-72"
        />
      </PullToRefresh>
    </div>
  )
}

/** The first page takes the filter as it is by then, and the pages after it go on with that. */
function ticketsOf(filter: TicketFilterController) {
  let shown = filter.state
  return async (pageNo: number, signal: AbortSignal) => {
    const wanted = pageNo === 0 ? filter.state : shown
    const found = dataOf(await FetchTicketListUseCase.call({ ...wanted, pageNo }, { signal }))
    shown = wanted
    return pageOf(found?.list ?? [])
  }
}

const isSame = (wanted: TicketFilter, before: TicketFilter) =>
  wanted.service === before.service && wanted.searchText === before.searchText

const LEAST_LETTERS = 3

/** A text of one or two letters counts once the list loads for another reason. */
const isOnlyBegun = ({ searchText }: TicketFilter, before: TicketFilter) =>
  searchText !== before.searchText && searchText !== '' && searchText.length < LEAST_LETTERS

/** The button hides where the list itself offers a way to support. */
function useContactBlock(tickets: PagingController<TicketRecord>, isScrolled: boolean) {
  const block = useHolder(ContactBlockModeController)
  const { rows, next } = useSyncExternalStore(tickets.subscribe, () => tickets.shown)
  const isBare = rows.length === 0 && (next === 'none' || typeof next === 'object')
  useEffect(() => {
    const mode = isScrolled ? 'ContactBlockCompact' : 'ContactBlockFull'
    block.add(isBare ? 'ContactBlockHidden' : mode)
  }, [block, isBare, isScrolled])
  useOpened(() => () => block.add('ContactBlockFull'))
}

/** Opens the ticket that the host has named, once nothing covers the list. */
function useTicketOfHost() {
  const navigator = useNavigator()
  const lookup = useHolder(TicketLookupController)
  const found = useHolderState(lookup)
  const onTop = useOnTop()
  useOpened(() => {
    const { pendingTicketId } = HelpModuleConfig
    HelpModuleConfig.pendingTicketId = null
    if (pendingTicketId) lookup.send(pendingTicketId)
  })
  useEffect(() => {
    if (!onTop || found.kind !== 'TicketLookupLoaded' || !found.data) return
    openTicketDetailSheet(navigator, found.data)
    lookup.reset()
  }, [navigator, lookup, onTop, found])
}
