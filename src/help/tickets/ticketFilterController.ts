import { StateHolder } from '../../toolkit/stateHolder'
import type { TicketListQuery } from '../api/tickets'

/** Which tickets the owner wants to see. */
export type TicketFilter = Pick<TicketListQuery, 'service' | 'searchText'>
export const allTickets: TicketFilter = { service: 'ALL', searchText: '' }

type TicketFilterState = {
  /** After a refresh request the tickets may have changed, although the filter has not. */
  kind: 'TicketFilterInitial' | 'TicketFilterChanged' | 'TicketListRefreshRequested'
  filter: TicketFilter
}

/** What the list of tickets shows. */
export class TicketFilterController extends StateHolder<
  Partial<TicketFilter> | 'refresh',
  TicketFilterState
> {
  constructor() {
    super({ kind: 'TicketFilterInitial', filter: allTickets })
  }

  protected onEvent(event: Partial<TicketFilter> | 'refresh') {
    const { filter } = this.state
    if (event === 'refresh') this.emit({ kind: 'TicketListRefreshRequested', filter })
    else this.emit({ kind: 'TicketFilterChanged', filter: { ...filter, ...event } })
  }
}
