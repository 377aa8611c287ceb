import { HTTPException } from 'hono/http-exception'
import { type Service, sampleTickets, type Ticket } from './tickets'

/** The tickets of one owner, with what he did about them. */
export class HelpDesk {
  readonly tickets = sampleTickets()

  find(service: Service | 'ALL', searchText: string): Ticket[] {
    const text = searchText.toUpperCase()
    return this.tickets
      .filter(ticket => service === 'ALL' || ticket.service === service)
      .filter(({ vNum, tId }) => vNum.includes(text) || tId.includes(text))
  }

  /** The owner has said how it went: nobody asks him again. */
  review(ticketId: string): void {
    this.#ticket(ticketId).reviewTxt = null
  }

  /** The owner has paid, or sent his papers. */
  proceed(ticketId: string): void {
    const ticket = this.#ticket(ticketId)
    const isUpload = ticket.am?.at === 'doc_upload'
    ticket.statusEnum = isUpload ? 'TICKET_DOC_UPLOADED' : 'IN_PROGRESS'
    ticket.status = isUpload ? 'Documents uploaded' : 'Payment received'
    ticket.remarks = 'Thank you. We go on with it.'
    ticket.am = null
  }

  #ticket(id: string): Ticket {
    const ticket = this.tickets.find(({ tId }) => tId === id)
    if (!ticket) throw new HTTPException(404, { message: 'Ticket not found' })
    return ticket
  }
}
