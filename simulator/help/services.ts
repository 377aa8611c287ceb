/*
 * Connects the help module's requests to the HelpDesk that c.env.of gives: some routes read its
 * tickets, as a list or as the help page, and others change a single one.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { type ServiceEnv, succeed, wholeNumber } from '../services/envelope'
import { HelpDesk } from './helpDesk'
import { helpPage } from './helpPage'

export const services = new Hono<ServiceEnv>()

services.get('/escalations/v4', c => {
  const { pageNo, size, service, searchText } = ticketQuery.parse(c.req.query())
  const found = c.env.of(HelpDesk).find(service, searchText)
  // Pages count from 0. Of 26 tickets with size 10, page 2 holds the last six, and page 3 is empty
  // rather than an error.
  const list = found.slice(pageNo * size, (pageNo + 1) * size)
  const totalPages = Math.ceil(found.length / size)
  return succeed(c, { pageNo, pageSize: size, totalPages, totalCount: found.length, list })
})

services.put('/escalations/feedback/:ticketId', c => {
  // Parsed before the ticket is touched, so any other word changes nothing.
  const review = z.enum(['Yes', 'No']).parse(c.req.query('review'))
  c.env.of(HelpDesk).review(c.req.param('ticketId'))
  const feedbackTxt =
    review === 'Yes'
      ? 'Thank you for your feedback'
      : 'Sorry. We will call you soon, or call 90000 12345'
  return succeed(c, { feedbackTxt })
})

services.get('/palvex/pages/help_support_new_v1', c => {
  return succeed(c, helpPage(c.env.of(HelpDesk).tickets, c.req.query('vId')))
})

/** The host's own word that the owner has paid, or sent his papers. */
services.post('/presigned/tickets/:ticketId', c => {
  c.env.of(HelpDesk).proceed(c.req.param('ticketId'))
  return succeed(c, null)
})

/**
 * A size of at least 1 keeps the page count from dividing by zero.
 */
const ticketQuery = z.object({
  pageNo: wholeNumber.min(0),
  size: wholeNumber.min(1),
  service: z.enum(['ALL', 'FASTAG', 'GPS']).default('ALL'),
  searchText: z.string().default(''),
})
