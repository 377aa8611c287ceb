/*
 * Lists, previews, stores, changes and deletes the payments of a ledger book. The GET routes for
 * settling and editing only try out the book's `spread` and report a refusal as `success: false`;
 * the POST and PUT routes run the same spread through `settle` and `changePayment`, where a
 * refusal is thrown. Rupees become paise while the input is parsed and are turned back in the
 * answers. Edits at trip level accept only payments of party 0.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { type ServiceEnv, wholeNumber } from '../services/envelope'
import { type LedgerBook, type Part, type Payment, refuse } from './book'
import { bookOf } from './bookOf'

/** What came in, for a party or for one trip. Amounts are rupees. */
export const payments = new Hono<ServiceEnv>()
const path = '/rest/haulvek/book-keeper'

/**
 * Rounds because 19.99 * 100 gives 1998.9999999999998 in floating point instead of 1999.
 */
const toPaise = (rupees: number) => Math.round(rupees * 100)
/**
 * Zero is allowed, so a preview of amount 0 succeeds with no trips.
 */
const paise = z.coerce.number().min(0).transform(toPaise)
const day = z.string().regex(/^\d{4}-\d\d-\d\d$/, 'Not a date of the form yyyy-MM-dd')
/** Reals and numbers of an edit are texts. */
const numberText = z.string().regex(/^\d+(\.\d+)?$/, 'Not a number')

payments.get(`${path}/payment-received`, c => {
  const book = bookOf(c)
  const { partyId, page, size } = z
    .object({ partyId: wholeNumber, page: wholeNumber.min(0), size: wholeNumber.min(1) })
    .parse(c.req.query())
  // The filter makes a copy, so the book's own list keeps its order. The newest day comes first,
  // and within a day the highest id.
  const received = book.payments
    .filter(payment => payment.partyId === partyId)
    .sort((a, b) => b.day.localeCompare(a.day) || b.id - a.id)
  return c.json({
    name: book.party(partyId).name,
    payments: received
      .slice(page * size, (page + 1) * size)
      .map(({ id, amount, day }) => ({ paymentId: id, amount: amount / 100, date: day })),
  })
})

payments.get(`${path}/party-level/settle-amount`, c => {
  const { partyId, amount, pageNo, size } = z
    .object({ partyId: wholeNumber, amount: paise, pageNo: wholeNumber, size: wholeNumber })
    .parse(c.req.query())
  // The whole amount is spread before the page is cut, so success and message don't depend on the
  // page. With ₹500 and ₹800 pending, oldest first, ₹700 settles 500 and 200, while ₹1400 is
  // refused.
  const { trips, ...answer } = preview(bookOf(c), book => book.spread({ partyId }, amount))
  return c.json({ ...answer, trips: trips.slice(pageNo * size, (pageNo + 1) * size) })
})

payments.get(`${path}/trip-level/settle-amount`, c => {
  const { tripId, amount } = z.object({ tripId: wholeNumber, amount: paise }).parse(c.req.query())
  // The book spreads over the trips of one party, so the trip's own party is needed as well as its
  // id.
  const { partyId } = bookOf(c).trip(tripId).trip
  return c.json(preview(bookOf(c), book => book.spread({ partyId, tripId }, amount)))
})

payments.get(`${path}/party-level/edit-payment`, c => {
  const { partyId, paymentId, amount } = z
    .object({ partyId: wholeNumber, amount: paise, paymentId: wholeNumber })
    .parse(c.req.query())
  const payment = paymentOf(bookOf(c), paymentId, partyId)
  // The payment is passed twice: first for its party and trip, then as the changed one, whose old
  // parts count as pending again. If it had settled ₹600 of a trip that still lacks ₹400, up to
  // ₹1000 fits.
  return c.json(preview(bookOf(c), book => book.spread(payment, amount, payment), payment))
})

payments.get(`${path}/trip-level/edit-payment`, c => {
  const { tripPaymentId, amount } = z
    .object({ amount: paise, tripPaymentId: wholeNumber })
    .parse(c.req.query())
  const payment = paymentOf(bookOf(c), tripPaymentId, 0)
  return c.json(preview(bookOf(c), book => book.spread(payment, amount, payment), payment))
})

/** The trips that an amount settles, or why it can't. */
function preview(book: LedgerBook, spread: (book: LedgerBook) => Part[], changed?: Payment) {
  // The spread comes as a function so that its refusal is thrown inside this `try`. Lookups that
  // the routes make beforehand stay outside and still fail with their own status.
  try {
    // The pending amount is the one before this settlement: a trip with ₹500 pending that gets
    // ₹200 still shows 500.
    const trips = spread(book).map(({ trip: entry, amount }) => ({
      from: entry.trip.from,
      to: entry.trip.to,
      date: entry.day,
      settleAmount: amount / 100,
      pendingAmount: book.pendingWithout(entry, changed) / 100,
    }))
    return { trips, success: true, message: null }
  } catch (error) {
    return { trips: [], success: false, message: (error as Error).message }
  }
}

/**
 * Here the amount must be a JSON number. Zero or less passes the parsing and is refused by
 * `settle`.
 */
const settlement = z.object({
  date: day,
  amount: z.number().transform(toPaise),
  remark: z.string(),
})

payments.post(`${path}/party-level/settle-amount`, async c => {
  const { date, ...order } = settlement.extend({ partyId: z.int() }).parse(await c.req.json())
  return c.json({ paymentId: bookOf(c).settle({ ...order, day: date }).id })
})

payments.post(`${path}/trip-level/settle-amount`, async c => {
  const { date, ...order } = settlement.extend({ tripId: z.int() }).parse(await c.req.json())
  // The order keeps its `tripId`, which limits the payment to that trip; the party is read from
  // the book, not from the caller.
  const { partyId } = bookOf(c).trip(order.tripId).trip
  return c.json({ tripPaymentId: bookOf(c).settle({ ...order, partyId, day: date }).id })
})

const correction = z.object({
  date: day,
  amount: numberText.transform(rupees => toPaise(Number(rupees))),
  remark: z.string(),
})

payments.put(`${path}/party-level/edit-payment`, async c => {
  const { partyId, paymentId, date, ...to } = correction
    .extend({ partyId: numberText, paymentId: numberText })
    .parse(await c.req.json())
  const payment = paymentOf(bookOf(c), Number(paymentId), Number(partyId))
  // The new amount is spread before anything is assigned, so a refused change leaves the payment
  // as it was.
  bookOf(c).changePayment(payment, { ...to, day: date })
  return c.json(saved())
})

payments.put(`${path}/trip-level/edit-payment`, async c => {
  const { tripPaymentId, date, ...to } = correction
    .extend({ tripPaymentId: numberText })
    .parse(await c.req.json())
  bookOf(c).changePayment(paymentOf(bookOf(c), Number(tripPaymentId), 0), { ...to, day: date })
  return c.json(saved())
})

/**
 * A function rather than a constant, so that each answer carries the time at which it was made.
 */
const saved = () => ({
  message: 'Payment edited',
  errorCode: null,
  success: true,
  serverTime: Date.now(),
})

/** "Trip level" are the payments for trips without a party. */
payments.delete(`${path}/delete-payment`, c => {
  const { paymentId, isTripLevel } = z
    .object({ paymentId: wholeNumber, isTripLevel: z.enum(['true', 'false']) })
    .parse(c.req.query())
  const payment = bookOf(c).payment(paymentId)
  // Compares two booleans: a payment of party 0 needs "true" and one of another party "false". A
  // mismatch is refused before the deletion.
  if ((payment.partyId === 0) !== (isTripLevel === 'true')) refuse('Payment of the other level')
  bookOf(c).deletePayment(payment)
  return c.json({ paymentId, msg: 'Payment deleted' })
})

/**
 * An unknown id gives a 404, a payment that belongs to a different party a 400.
 */
function paymentOf(book: LedgerBook, id: number, partyId: number): Payment {
  const payment = book.payment(id)
  if (payment.partyId !== partyId) refuse('Payment of another party')
  return payment
}
