import { HTTPException } from 'hono/http-exception'

/** Amounts are whole paise, days are written yyyy-MM-dd. */
export interface Entry {
  id: number
  category: 'Income' | 'Expense'
  type: string
  amount: number
  day: string
  note: string
  vehicle: { id: string | null; number: string | null }
  createdBy: 'USER' | 'SYSTEM'
  /** Each income has one. */
  trip?: Trip
}

export interface Trip {
  id: number
  from: string
  to: string
  advance: number
  /** 0 without a party. */
  partyId: number
}

export type TripEntry = Entry & { trip: Trip }

export interface Party {
  id: number
  name: string
  phone: string
}

export interface Payment {
  id: number
  partyId: number
  /** Settles this trip only. */
  tripId?: number
  amount: number
  day: string
  remark: string
  parts: Part[]
}

/** What a payment settles of a trip. */
export interface Part {
  trip: TripEntry
  amount: number
}

export const otherTrips: Party = { id: 0, name: 'Other Trips', phone: '' }

/** The khata of one owner. A payment settles the oldest trips first. */
export class LedgerBook {
  entries: Entry[] = []
  parties: Party[] = []
  payments: Payment[] = []
  /** What the service has noticed and the owner has yet to accept. */
  proposals: Entry[] = []
  #ids = 5000

  newId = (): number => ++this.#ids

  party(id: number): Party {
    const party = [otherTrips, ...this.parties].find(party => party.id === id)
    return party ?? notFound('Party not found')
  }

  entry(id: number): Entry {
    return this.entries.find(entry => entry.id === id) ?? notFound('Transaction not found')
  }

  trip(tripId: number): TripEntry {
    const trip = this.trips().find(({ trip }) => trip.id === tripId)
    return trip ?? notFound('Trip not found')
  }

  payment(id: number): Payment {
    return this.payments.find(payment => payment.id === id) ?? notFound('Payment not found')
  }

  /** All trips, or those of one party, the latest first. */
  trips(partyId?: number): TripEntry[] {
    const trips = this.entries.filter((entry): entry is TripEntry => !!entry.trip)
    return trips
      .filter(({ trip }) => partyId === undefined || trip.partyId === partyId)
      .sort(byDay)
      .reverse()
  }

  partsOf(tripId: number): { payment: Payment; amount: number }[] {
    return this.payments.flatMap(payment =>
      payment.parts
        .filter(({ trip }) => trip.trip.id === tripId)
        .map(({ amount }) => ({ payment, amount })),
    )
  }

  receivedFor(tripId: number): number {
    return sum(this.partsOf(tripId).map(({ amount }) => amount))
  }

  pendingOf({ amount, trip }: TripEntry): number {
    return amount - trip.advance - this.receivedFor(trip.id)
  }

  pendingOfParty(partyId: number): number {
    return sum(this.trips(partyId).map(trip => this.pendingOf(trip)))
  }

  /** How an amount would settle trips; a changed payment first gives back what it had settled. */
  spread(of: { partyId: number; tripId?: number }, amount: number, changed?: Payment): Part[] {
    const parts: Part[] = []
    let left = amount
    for (const trip of this.trips(of.partyId).reverse()) {
      if (of.tripId !== undefined && trip.trip.id !== of.tripId) continue
      const share = Math.min(left, this.pendingWithout(trip, changed))
      if (share > 0) parts.push({ trip, amount: share })
      left -= Math.max(0, share)
    }
    if (left > 0) refuse('Settled amount cannot be more than pending amount')
    return parts
  }

  pendingWithout(trip: TripEntry, payment?: Payment): number {
    const own = payment?.parts.find(part => part.trip === trip)?.amount ?? 0
    return this.pendingOf(trip) + own
  }

  settle(payment: Omit<Payment, 'id' | 'parts'>): Payment {
    if (payment.amount <= 0) refuse('Please enter amount')
    const settled = { ...payment, id: this.newId(), parts: this.spread(payment, payment.amount) }
    this.payments.push(settled)
    return settled
  }

  changePayment(payment: Payment, change: Pick<Payment, 'amount' | 'day' | 'remark'>): void {
    if (change.amount <= 0) refuse('Please enter amount')
    const parts = this.spread(payment, change.amount, payment)
    Object.assign(payment, change, { parts })
  }

  deletePayment(payment: Payment): void {
    this.payments = this.payments.filter(other => other !== payment)
  }

  /** Its payments go with it, also where they settled other trips. */
  deleteTrip({ id, trip }: TripEntry): void {
    for (const { payment } of this.partsOf(trip.id)) this.deletePayment(payment)
    this.entries = this.entries.filter(entry => entry.id !== id)
  }

  /** Why a trip can't have this income and advance. */
  objection(entry: Entry, amount: number, advance: number): string | null {
    if (!entry.trip) return null
    if (advance > amount) return 'Advance amount cannot be more than trip income'
    const received = this.receivedFor(entry.trip.id)
    return advance + received > amount
      ? `₹${received / 100} of this trip is already received`
      : null
  }
}

export const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0)

/** Oldest first; of one day, what was written first. */
export const byDay = (a: Entry, b: Entry) => a.day.localeCompare(b.day) || a.id - b.id

export function refuse(message: string): never {
  throw new HTTPException(400, { message })
}

function notFound(message: string): never {
  throw new HTTPException(404, { message })
}
