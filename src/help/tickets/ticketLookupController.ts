import { dataOf } from '../../core/rest/apiResult'
import { loads } from '../../toolkit/requestHolder'
import { FetchTicketListUseCase } from '../api/ticketService'
import type { TicketRecord } from '../api/tickets'
import { allTickets } from './ticketFilterController'

/** The search also finds trucks whose number holds the id, and ids that are written otherwise. */
async function findTicket(ticketId: string, closed: AbortSignal): Promise<TicketRecord | null> {
  const query = { ...allTickets, searchText: ticketId, pageNo: 0 }
  const found = dataOf(await FetchTicketListUseCase.call(query, { signal: closed }))
  return found?.list.find(({ tId }) => tId === ticketId) ?? found?.list[0] ?? null
}

/** The ticket that the host wants to see opened. */
export class TicketLookupController extends loads('TicketLookup', findTicket) {}
