import { StateHolder } from '../../toolkit/stateHolder'
import type { TicketListQuery } from '../api/tickets'

/** Which tickets the owner wants to see. */
export type TicketFilter = Pick<TicketListQuery, 'service' | 'searchText'>
export const allTickets: TicketFilter = { service: 'ALL', searchText: '' }

/** The list loads anew for each state, also for one that says the same as the last. */
export class TicketFilterController extends StateHolder<Partial<TicketFilter>, TicketFilter> {
  constructor() {
    super(allTickets)
  }

  /** For tickets that may have changed. */
  refresh(): void {
    this.add({})
  }

  protected onEvent(change: Partial<TicketFilter>) {
    this.emit({ ...this.state, ...change })
  }
}
