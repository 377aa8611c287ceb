/*
 * Fills a new ledger book with made-up trips, expenses and payments. The constructor hands the
 * book to fill, which enters the parties and then walks from the oldest day to today, writing each
 * day's entries before payments are taken against what is pending by then. The draws are keyed by
 * names, days and a word for their purpose, so that each decision has a draw of its own. Amounts
 * are in paise, and ids come from the book's own counter.
 */
import { chance, pick } from '../services/chance'
import { trucks } from '../tracking/fleet'
import { roads } from '../tracking/roads'
import { type Entry, LedgerBook, otherTrips, type Party } from './book'

/**
 * The loop counts down to 0 with both ends included, so 101 days are written.
 */
const DAYS = 100

const customers = [
  ['Sharma Roadlines', '9811045672'],
  ['Balaji Cement Agency', '9829113408'],
  ['Patel Timber Mart', '9824077315'],
  ['Krishna Steel Traders', '9890562214'],
  ['Annapurna Rice Mills', '9848031976'],
]

/** Three months of a small transporter, up to today. */
export class SampleBook extends LedgerBook {
  constructor() {
    super()
    fill(this)
  }
}

function fill(book: LedgerBook) {
  // The parties must be there before the first trip, because tripOf picks one of them.
  book.parties = customers.map(([name, phone]) => ({
    id: book.newId(),
    name: name!,
    phone: phone!,
  }))
  for (let ago = DAYS; ago >= 0; ago--) {
    const day = dayBefore(ago)
    for (const truck of trucks.slice(0, 6)) {
      const luck = (what: string) => chance(truck.number, ago, what)
      const write = (entry: Partial<Entry>) => book.entries.push(entryOf(book, truck, day, entry))
      if (luck('trip') < 0.12) {
        write(tripOf(book, `${truck.number} ${ago}`))
        write({ type: 'Diesel', amount: rupees(6000 + 9000 * luck('diesel')) })
        // The 50 is added after rupees has multiplied by 100, so it is 50 paise: a toll of 700
        // rupees becomes 70,050.
        write({ type: 'Toll', amount: rupees(700 + 2100 * luck('toll')) + 50, createdBy: 'SYSTEM' })
        if (luck('driver') < 0.5)
          write({ type: 'Driver', amount: rupees(2000 + 2000 * luck('pay')) })
      }
      if (luck('repair') < 0.02) write({ type: 'Other', amount: rupees(1800), note: 'Tyre repair' })
      if (day.endsWith('-05')) write({ type: 'Kisht', amount: rupees(21_500) })
    }
    // This comes after the trucks' entries, so a payment can already cover a trip of the same day.
    for (const party of [otherTrips, ...book.parties]) receivePayment(book, party, ago, day)
  }
  const [first, second, third] = trucks
  const yesterday = dayBefore(1)
  book.proposals = [
    entryOf(book, first!, yesterday, { type: 'Toll', amount: rupees(1245), createdBy: 'SYSTEM' }),
    entryOf(book, second!, yesterday, { ...tripOf(book, 'proposal'), createdBy: 'SYSTEM' }),
    entryOf(book, third!, dayBefore(2), { type: 'Diesel', amount: 874_050, createdBy: 'SYSTEM' }),
  ]
}

/** Some pay soon, some late; the last one is quits now and then. */
function receivePayment(book: LedgerBook, party: Party, ago: number, day: string) {
  const pending = book.pendingOfParty(party.id)
  // Nothing is paid today, nor by a party that owes nothing.
  if (pending <= 0 || ago === 0 || chance(party.name, ago, 'pays') > 0.16) return
  const share = 0.4 + 0.8 * chance(party.name, ago, 'share')
  // Rounds up to whole thousands of rupees, but never beyond the debt. With 4,530,000 paise
  // pending and a share of 0.6, 2,718,000 becomes 2,800,000; a share above 1 pays off everything.
  const amount = Math.min(pending, Math.ceil((pending * share) / 100_000) * 100_000)
  const remark = chance(party.name, ago, 'remark') < 0.3 ? 'By cheque' : ''
  book.settle({ partyId: party.id, amount, day, remark })
}

const entryOf = (
  book: LedgerBook,
  { id, number }: (typeof trucks)[number],
  day: string,
  entry: Partial<Entry>,
): Entry => ({
  id: book.newId(),
  category: 'Expense',
  type: 'Other',
  amount: 0,
  day,
  note: '',
  vehicle: { id: String(id), number },
  createdBy: 'USER',
  ...entry,
})

function tripOf(book: LedgerBook, name: string) {
  const { towns } = pick(Object.values(roads), name, 'road')
  // Between 18,000 and 58,000 rupees. The advance below is at most half of it, cut down to whole
  // thousands: 4,000,000 paise and a draw of 0.7 give 14 steps of 100,000, which is 14,000 rupees.
  const amount = rupees(18_000 + 40_000 * chance(name, 'amount'))
  return {
    category: 'Income',
    type: 'Income',
    amount,
    trip: {
      id: 70_000 + book.newId(),
      from: pick(towns.slice(0, 8), name, 'from').name,
      to: pick(towns.slice(8), name, 'to').name,
      advance: Math.floor((amount * chance(name, 'advance')) / 200_000) * 100_000,
      partyId: pick([otherTrips, otherTrips, ...book.parties], name, 'party').id,
    },
  } satisfies Partial<Entry>
}

/** Whole ones, in paise. */
const rupees = (amount: number) => Math.round(amount) * 100

export function dayBefore(days: number): string {
  // Moves the clock ahead by India's offset, so that the UTC date which toISOString writes is the
  // date in India. At 20:00 UTC on 4 March it is 01:30 there, and the day ends in -05.
  const indiaOffset = 5.5 * 3_600_000
  return new Date(Date.now() + indiaOffset - days * 86_400_000).toISOString().slice(0, 10)
}
