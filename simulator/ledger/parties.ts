/*
 * Answers who owes how much, for which trips, and lets parties be added and trips be deleted.
 * Pending amounts are worked out by the book from its entries and payments at each call, so they
 * follow a change at once. The book counts in paise, so amounts are divided by 100 on the way out
 * and multiplied on the way in. Party 0 is Other Trips, which gathers the trips without a party. A
 * ledger is fetched in two steps: one route gives the link, another serves the PDF behind it.
 */
import { type Context, Hono } from 'hono'
import { z } from 'zod'
import { type ServiceEnv, wholeNumber } from '../services/envelope'
import { type LedgerBook, otherTrips, sum, type TripEntry } from './book'
import { bookOf } from './bookOf'
import { ledgerPdf } from './ledgerPdf'

/** Who owes money for which trips. Amounts are rupees. */
export const parties = new Hono<ServiceEnv>()
const path = '/rest/haulvek/book-keeper'

parties.get(`${path}/party-pending-amount`, c => {
  const book = bookOf(c)
  const partyList = [otherTrips, ...book.parties].map(({ id, name, phone }) => ({
    partyId: id,
    name,
    pendingAmount: book.pendingOfParty(id) / 100,
    phoneNo: phone || null,
  }))
  // Adds up all trips in paise and divides once, which avoids summing fractions of rupees.
  const totalPendingAmount = sum(book.trips().map(trip => book.pendingOf(trip))) / 100
  return c.json({ totalPendingAmount, partyList })
})

parties.get(`${path}/party-pending-amount/:id`, c => {
  const book = bookOf(c)
  // The lookup makes an unknown id a 404; the trips alone would just come out as an empty list.
  const { id } = book.party(Number(c.req.param('id')))
  return c.json(tripsOf(book, id))
})

/** Without a page all trips come at once; a page holds settled ones only. */
parties.get(`${path}/other-trips`, c => {
  const { page, size } = z
    .object({ page: wholeNumber.min(0).optional(), size: wholeNumber.min(1).default(10) })
    .parse(c.req.query())
  const trips = tripsOf(bookOf(c), 0)
  if (page === undefined) return c.json(trips)
  // Page 1 with a size of 10 holds the settled trips 11 to 20. The total in the answer still
  // covers all trips of party 0.
  const settledTripList = trips.settledTripList.slice(page * size, (page + 1) * size)
  return c.json({ ...trips, unsettledTripList: [], settledTripList })
})

function tripsOf(book: LedgerBook, partyId: number) {
  const trips = book.trips(partyId).map(entry => ({
    tripId: entry.trip.id,
    from: entry.trip.from,
    to: entry.trip.to,
    date: entry.day,
    vehicleNo: entry.vehicle.number,
    pendingAmount: book.pendingOf(entry) / 100,
  }))
  // Both lists keep the book's order, the latest trip first. A trip with exactly 0 pending counts
  // as settled.
  return {
    totalPendingAmount: book.pendingOfParty(partyId) / 100,
    unsettledTripList: trips.filter(({ pendingAmount }) => pendingAmount > 0),
    settledTripList: trips.filter(({ pendingAmount }) => pendingAmount <= 0),
  }
}

const newParty = z.object({
  name: z.string().trim().min(1, 'Please enter a name'),
  phoneNo: z.string().regex(/^\d{10}$/, 'Please enter a phone number of 10 digits'),
})

parties.post(`${path}/party`, async c => {
  const book = bookOf(c)
  const { name, phoneNo } = newParty.parse(await c.req.json())
  // The phone number identifies a party. Posting a known number adds nothing and answers with the
  // stored id and name, even if another name was sent.
  const known = book.parties.find(({ phone }) => phone === phoneNo)
  const party = known ?? { id: book.newId(), name, phone: phoneNo }
  if (!known) book.parties.push(party)
  return c.json({
    message: known ? 'Party with phone number already exists' : 'Party added',
    partyId: party.id,
    partyName: party.name,
    phoneNo,
  })
})

parties.get(`${path}/party`, c => {
  const { id, name, phone } = bookOf(c).party(wholeNumber.parse(c.req.query('id')))
  return c.json({ message: 'Success', partyId: id, partyName: name, phoneNo: phone })
})

/**
 * Query values are texts, so they are coerced first: "250.5" becomes 25050.
 */
const paise = z.coerce.number().transform(rupees => Math.round(rupees * 100))

parties.get(`${path}/edit-validate/:id`, c => {
  const book = bookOf(c)
  const entry = book.entry(Number(c.req.param('id')))
  const { amount, adv } = z
    .object({ amount: paise, adv: paise, input_field: z.enum(['ti', 'adv']) })
    .parse(c.req.query())
  // A null message means that the values are acceptable; nothing is stored here. An expense has no
  // trip, so it gets null too, and `partyId` is left out of the JSON.
  return c.json({ message: book.objection(entry, amount, adv), partyId: entry.trip?.partyId })
})

parties.get(`${path}/bottom-sheet`, c => {
  const book = bookOf(c)
  const entry = tripOf(c)
  const { trip, vehicle, day } = entry
  return c.json({
    title_text: `${trip.from} - ${trip.to}${vehicle.number ? ` • ${vehicle.number}` : ''}`,
    breakdown: {
      partyName: book.party(trip.partyId).name,
      tripIncome: entry.amount / 100,
      advance: trip.advance / 100,
      advDate: day,
      history: book.partsOf(trip.id).map(({ payment, amount }) => ({
        amount: amount / 100,
        remarks: payment.remark,
        paymentId: payment.id,
        date: payment.day,
      })),
      totalPending: book.pendingOf(entry) / 100,
      tripTransactionId: entry.id,
    },
  })
})

/**
 * The handlers above may use this constant although it is defined below them, since they run only
 * when a request comes in, after the module has loaded.
 */
const tripOf = (c: Context<ServiceEnv>) => bookOf(c).trip(wholeNumber.parse(c.req.query('tripId')))

// Only tells what a deletion would touch and changes nothing; the DELETE route of the same path
// does the work.
parties.get(`${path}/delete-trip`, c => {
  const { trip } = tripOf(c)
  const payments = bookOf(c)
    .partsOf(trip.id)
    .map(({ payment }) => payment)
  // `spread` makes one part per trip, so a payment with two parts has settled this trip and one
  // other.
  const alsoSettle = payments.filter(({ parts }) => parts.length > 1)
  const title =
    payments.length === 0
      ? 'Delete this trip?'
      : alsoSettle.length === 0
        ? 'Delete this trip and it’s received payments?'
        : 'This trip cannot be deleted !'
  return c.json({
    title,
    subtitle: alsoSettle.length > 0 ? 'Its payments have settled other trips too' : null,
    payments: payments.map(({ amount, day, parts }) => ({
      paymentAmount: amount / 100,
      paymentDate: day,
      trips: parts.map(part => ({
        tripAmount: part.amount / 100,
        from: part.trip.trip.from,
        to: part.trip.trip.to,
        date: part.trip.day,
      })),
    })),
  })
})

parties.delete(`${path}/delete-trip`, c => {
  // An unknown trip throws a 404 in tripOf before anything is removed. The trip's payments are
  // deleted whole, so other trips they had settled become pending again.
  bookOf(c).deleteTrip(tripOf(c))
  return c.json({ title: 'Trip deleted', payments: [] })
})

/** The last word tells whether it went out. */
parties.post(`${path}/remind`, c => {
  const party = bookOf(c).party(wholeNumber.parse(c.req.query('partyId')))
  const message = party.phone ? 'Reminder sent successfully' : 'The party has no phone number'
  return c.json({ message, partyId: party.id })
})

parties.get(`${path}/fetch-ledger`, c => {
  const { id } = bookOf(c).party(wholeNumber.parse(c.req.query('partyId')))
  const { origin } = new URL(c.req.url)
  // The origin is taken from the request, so the link leads back to the address under which the
  // caller reached the service.
  return c.json({ downloadLink: `${origin}/services/${c.env.name}/presigned/ledger/${id}` })
})

/** A link that carries its own right. */
parties.get('/presigned/ledger/:id', c => {
  const book = bookOf(c)
  const { id, name, phone } = book.party(Number(c.req.param('id')))
  const line = (entry: TripEntry) =>
    `${entry.day}  ${entry.trip.from} - ${entry.trip.to}  Rs ${entry.amount / 100}, pending Rs ${book.pendingOf(entry) / 100}`
  const total = `Total pending: Rs ${book.pendingOfParty(id) / 100}`
  // Name and phone come first, then the total, a blank line and one line per trip, the latest on
  // top.
  const lines = [`${name} ${phone}`, total, '', ...book.trips(id).map(line)]
  return c.body(ledgerPdf(lines), 200, { 'Content-Type': 'application/pdf' })
})
