/*
 * Serves the transactions of a ledger book: adding, changing, deleting, listing and totalling
 * them, with the proposals and the vehicle and place searches beside them. Transaction bodies and
 * filters pass through zod first, which turns rupee texts into paise and dd-MM-yyyy into
 * yyyy-MM-dd; recordOf turns both back on the way out. Creating and changing share `write`, which
 * makes its checks before it assigns, so a refused order leaves the entries as they were.
 */
import { Hono } from 'hono'
import { z } from 'zod'
import { type ServiceEnv, wholeNumber } from '../services/envelope'
import { trucks } from '../tracking/fleet'
import { roads } from '../tracking/roads'
import { byDay, type Entry, type LedgerBook, refuse, sum } from './book'
import { bookOf } from './bookOf'

/** Income and expenses. These answers carry their fields at the top level. */
export const entries = new Hono<ServiceEnv>()

entries.get('/rest/haulvek/book-keeper/is-active', c =>
  c.json({ is_expense_user: bookOf(c).entries.length === 0 }),
)

/**
 * "12.5" becomes 1250 paise. The rounding is needed because 1.15 * 100 is 114.99999999999999 in
 * floating point. A minus sign or a third decimal fails the pattern.
 */
const amount = z
  .string()
  .regex(/^\d+(\.\d{1,2})?$/, 'Not an amount')
  .transform(text => Math.round(Number(text) * 100))
/**
 * "05-03-2024" becomes "2024-03-05", a form in which days compare and sort correctly as plain
 * strings.
 */
const day = z
  .string()
  .regex(/^\d\d-\d\d-\d{4}$/, 'Not a date of the form dd-MM-yyyy')
  .transform(text => text.split('-').reverse().join('-'))
const maybeText = z.string().nullish()

/**
 * A missing field means that the old value stays. For the advance an empty text means 0, while
 * null keeps the old one. The category is not part of this, so an edit can't turn an income into
 * an expense.
 */
const change = z.object({
  type: maybeText,
  amount: amount.optional(),
  vehicle_id: maybeText,
  vehicle_no: maybeText,
  date: day.optional(),
  note: maybeText,
  trip: z
    .object({
      source: maybeText,
      destination: maybeText,
      advanceAmount: z
        .literal('')
        .transform(() => 0)
        .or(amount)
        .nullish(),
      partyId: maybeText,
    })
    .optional(),
})
/**
 * A new transaction has no old values to fall back on, so amount and date are mandatory here.
 * `promising_id` names the proposal that it takes over.
 */
const creation = change.required({ amount: true, date: true }).extend({
  category: z.enum(['Income', 'Expense']),
  promising_id: z.int().nullish(),
})

entries.post('/rest/haulvek/book-keeper/transaction', async c => {
  const book = bookOf(c)
  const order = creation.parse(await c.req.json())
  const isIncome = order.category === 'Income'
  const { source, destination } = order.trip ?? {}
  // The pattern of an amount lets "0" through, so zero has to be refused here.
  if (order.amount === 0) refuse('Please enter amount')
  if (isIncome && !(source && destination)) refuse('Please select source & destination both')
  // The trip starts blank and `write` fills it. Both ids come from one counter: in a fresh
  // LedgerBook, which counts from 5000, the entry gets 5001 and its trip 75002.
  const entry: Entry = {
    id: book.newId(),
    category: order.category,
    type: order.type ?? order.category,
    amount: order.amount,
    day: order.date,
    note: order.note ?? '',
    vehicle: { id: order.vehicle_id ?? null, number: order.vehicle_no ?? null },
    createdBy: 'USER',
    trip: isIncome
      ? { id: 70_000 + book.newId(), from: '', to: '', advance: 0, partyId: 0 }
      : undefined,
  }
  // Has to run before the push: if it refuses, the entry never gets into the book.
  write(book, entry, order)
  book.entries.push(entry)
  // Without a `promising_id` no proposal matches and the list keeps its contents.
  book.proposals = book.proposals.filter(({ id }) => id !== order.promising_id)
  return c.json(recordOf(entry))
})

entries.put('/rest/haulvek/book-keeper/transaction/:id', async c => {
  const book = bookOf(c)
  const entry = book.entry(Number(c.req.param('id')))
  write(book, entry, change.parse(await c.req.json()))
  return c.json(recordOf(entry))
})

/** Takes over what is given, or nothing at all. */
function write(book: LedgerBook, entry: Entry, to: z.output<typeof change>) {
  const { trip } = entry
  const given = to.trip
  const amount = to.amount ?? entry.amount
  const advance = given?.advanceAmount ?? trip?.advance ?? 0
  // Checks the merged values, so a new advance alone is held against the stored amount. With an
  // income of ₹1000 and ₹300 received, an advance of ₹700 still passes and ₹701 doesn't.
  const objection = book.objection(entry, amount, advance)
  if (objection) refuse(objection)
  const partyId = Number(given?.partyId ?? trip?.partyId ?? 0)
  if (trip) {
    // Called only for its check: an unknown party throws a 404 before anything is assigned. Party
    // 0 is found as Other Trips.
    book.party(partyId)
    const places = { from: given?.source ?? trip.from, to: given?.destination ?? trip.to }
    Object.assign(trip, { ...places, advance, partyId })
  }
  // An empty note replaces the old one, since `??` falls back only on null and undefined. The
  // vehicle changes only when a number is given, and then id and number change together.
  Object.assign(entry, {
    amount,
    type: to.type ?? entry.type,
    day: to.date ?? entry.day,
    note: to.note ?? entry.note,
    vehicle: to.vehicle_no ? { id: to.vehicle_id ?? null, number: to.vehicle_no } : entry.vehicle,
  })
}

/** A trip that was paid for stays until its payments are deleted. */
entries.delete('/rest/haulvek/book-keeper/transaction/:id', c => {
  const book = bookOf(c)
  const entry = book.entry(Number(c.req.param('id')))
  // Only payments hold a trip back; an advance doesn't. The caller learns of it from `success`, as
  // the status is 200 either way.
  const isPaid = !!entry.trip && book.receivedFor(entry.trip.id) > 0
  if (!isPaid) book.entries = book.entries.filter(other => other !== entry)
  return c.json({ success: String(!isPaid) })
})

const filter = z.object({
  start_date: day.optional(),
  end_date: day.optional(),
  vehicle_ids: z.string().optional(),
  categories: z.string().optional(),
  types: z.string().optional(),
})
const paged = filter.extend({ page_no: wholeNumber.min(0), page_size: wholeNumber.min(1) })

function matching(book: LedgerBook, wanted: z.output<typeof filter>): Entry[] {
  const all = (word?: string) => !word || word === 'All'
  // Both end days are included. '9' serves as an open end because a day such as "2024-03-05" sorts
  // before it. Filtering makes a new array, so the sort and the reverse don't reorder the book's
  // own entries.
  return book.entries
    .filter(({ day }) => day >= (wanted.start_date ?? '') && day <= (wanted.end_date ?? '9'))
    .filter(({ vehicle }) => !wanted.vehicle_ids || vehicle.id === wanted.vehicle_ids)
    .filter(({ category }) => all(wanted.categories) || category === wanted.categories)
    .filter(({ type }) => all(wanted.types) || type === wanted.types)
    .sort(byDay)
    .reverse()
}

entries.get('/rest/haulvek/book-keeper/ledger', c => {
  const { page_no, page_size, ...wanted } = paged.parse(c.req.query())
  const found = matching(bookOf(c), wanted)
  // Pages count from 0: 25 entries in pages of 10 make 3 pages, and `page_no` 2 is the last. With
  // nothing found there are 0 pages and page 0 already counts as the last.
  const pages = Math.ceil(found.length / page_size)
  return c.json({
    count: found.length,
    data: found.slice(page_no * page_size, (page_no + 1) * page_size).map(entryOf),
    pagination: { is_last: page_no + 1 >= pages, page_no, page_size, total_pages: pages },
  })
})

/**
 * An expense of a type not listed here still counts in `total_expense` but gets no row of its own.
 */
const expenseTypes = ['Diesel', 'Toll', 'Kisht', 'Driver', 'Other']

entries.get('/rest/haulvek/book-keeper/pnl', c => {
  const query = c.req.query()
  const found = matching(bookOf(c), filter.parse(query))
  // Sums whole paise and leaves the conversion to the end, so no floating-point errors add up.
  const total = (what: (entry: Entry) => boolean) =>
    sum(found.filter(what).map(({ amount }) => amount))
  const income = total(({ category }) => category === 'Income')
  const expense = total(({ category }) => category === 'Expense')
  return c.json({
    start_date: query.start_date,
    end_date: query.end_date,
    total_income: rupees(income),
    total_expense: rupees(expense),
    expense: expenseTypes.map(type => ({
      expense_type: type,
      total_sum: rupees(total(entry => entry.category === 'Expense' && entry.type === type)),
    })),
    balance: rupees(income - expense),
    profit: income >= expense,
  })
})

/**
 * The ids become texts because an entry stores its vehicle's id as text and the ledger's filter
 * compares with `===`.
 */
const vehicles = trucks.map(({ id, number }) => ({ vehicle_no: number, vehicle_id: String(id) }))

entries.get('/rest/haulvek/vehicle/get-vehicle-list', c =>
  c.json({ count: vehicles.length, vehicles }),
)

entries.get('/rest/haulvek/vehicle/search', c => {
  const typed = (c.req.query('vehicle_no') ?? '').toUpperCase()
  const found = vehicles.filter(({ vehicle_no }) => vehicle_no.includes(typed))
  return c.json({ count: found.length, vehicles: found })
})

const towns = Object.values(roads).flatMap(({ towns }) => towns)
const states = [...new Set(towns.map(({ state }) => state))]
/**
 * A town that lies on several roads is listed once, as the Map keeps one value per name. The ids
 * are positions counted from 1, so they hold only as long as the order of the roads does.
 */
const places = [...new Map(towns.map(town => [town.name, town])).values()].map((town, i) => ({
  id: 1 + i,
  name: town.name,
  stateId: 1 + states.indexOf(town.state),
  stateName: town.state,
}))

entries.get('/rest/haulvek/place/search', c => {
  const typed = (c.req.query('key') ?? '').toLowerCase()
  return c.json({
    data: places.filter(({ name }) => name.toLowerCase().includes(typed)).slice(0, 10),
  })
})

entries.get('/rest/haulvek/possible/transactions', c =>
  c.json({ data: bookOf(c).proposals.map(entryOf) }),
)

entries.get('/rest/haulvek/possible/transaction/disable', c => {
  const book = bookOf(c)
  const id = wholeNumber.parse(c.req.query('id'))
  book.proposals = book.proposals.filter(proposal => proposal.id !== id)
  return c.json({ success: 'true' })
})

/**
 * An expense has no trip, and JSON then leaves the field out altogether.
 */
function recordOf({ id, type, category, amount, day, note, vehicle, trip }: Entry) {
  return {
    id,
    type,
    category,
    amount: rupees(amount),
    vehicle_id: vehicle.id,
    vehicle_no: vehicle.number,
    date: day.split('-').reverse().join('-'),
    user_id: '1',
    note,
    trip: trip && {
      source: trip.from,
      destination: trip.to,
      advanceAmount: rupees(trip.advance),
      partyId: String(trip.partyId),
    },
  }
}

function entryOf(entry: Entry) {
  const { type, note, trip, createdBy } = entry
  // An entry of type Other with a note is titled by that note, one without a note by "Other", and
  // a trip by its two places.
  const title = trip ? `${trip.from} - ${trip.to}` : type === 'Other' && note ? note : type
  return { ...recordOf(entry), created_by: createdBy, title_text: title }
}

/** A real always has a decimal in these texts: "1500.0". */
const rupees = (paise: number) => (paise % 100 ? String(paise / 100) : `${paise / 100}.0`)
