import { formatAmountWithCommas } from '../../core/formats'
import type {
  EntryTrip,
  LedgerEntry,
  LedgerVehicle,
  TransactionCreateRequest,
  TransactionUpdateRequest,
} from '../api/entries'
import { LedgerDates } from '../calendar/ledgerDates'

/** What the owner has written into an entry form so far. */
export type EntryDraft = {
  category: string | null
  type: string | null
  amount: string
  advance: string
  source: string | null
  destination: string | null
  party: { id: string; name: string | null } | null
  vehicle: LedgerVehicle | null
  /** Without one, an edited entry keeps its own. */
  date: Date | null
  note: string | null
}

export const newDraft = (): EntryDraft => ({
  category: null,
  type: null,
  amount: '',
  advance: '',
  source: null,
  destination: null,
  party: null,
  vehicle: null,
  date: new Date(),
  note: null,
})

export function draftOf(entry: LedgerEntry): EntryDraft {
  const { category, type, trip, vehicle_no, vehicle_id, date, note } = entry
  return {
    category,
    type,
    amount: amountIn(entry.amount),
    advance: amountIn(trip?.advanceAmount),
    source: trip?.source ?? null,
    destination: trip?.destination ?? null,
    party: trip?.partyId ? { id: trip.partyId, name: null } : null,
    vehicle: vehicle_no === null ? null : { vehicle_no, vehicle_id },
    date: LedgerDates.parseDate(date) ?? null,
    note,
  }
}

/** As the book has it, or nothing where that is no amount. */
const amountIn = (text: string | null | undefined) =>
  text && Number.isFinite(Number(text)) ? text : ''

/** In whole rupees where the owner has not touched it; it still goes out with its paise. */
export const shownAmount = (
  amount: string,
  untouched: string | null | undefined,
  inRupees: (amount: number) => string = formatAmountWithCommas,
): string => (amount && amount === untouched ? inRupees(Number(amount)) : amount)

/** `proposal` is what the service has noticed and this entry confirms. */
export function createRequestOf(
  draft: EntryDraft,
  proposal?: LedgerEntry,
): TransactionCreateRequest {
  return {
    type: draft.type,
    category: draft.category,
    amount: draft.amount,
    vehicle_id: draft.vehicle?.vehicle_id ?? null,
    date: LedgerDates.formatDate(draft.date ?? new Date()),
    note: draft.note,
    vehicle_no: draft.vehicle?.vehicle_no ?? null,
    user_id: null,
    promising_id: proposal?.id ?? null,
    trip: draft.category === 'Expense' ? noTrip : tripOf(draft),
  }
}

/** What a hidden field of the trip's form holds is no part of an expense. */
const noTrip: EntryTrip = { source: null, destination: null, advanceAmount: '', partyId: null }

export function updateRequestOf(draft: EntryDraft, entry: LedgerEntry): TransactionUpdateRequest {
  return {
    id: entry.id!,
    type: draft.type ?? undefined,
    amount: draft.amount,
    vehicle_id: draft.vehicle?.vehicle_id ?? undefined,
    vehicle_no: draft.vehicle?.vehicle_no ?? undefined,
    date: draft.date ? LedgerDates.formatDate(draft.date) : undefined,
    note: draft.note ?? undefined,
    trip: draft.category === 'Expense' ? undefined : tripOf(draft),
  }
}

const tripOf = (draft: EntryDraft): EntryTrip => ({
  source: draft.source,
  destination: draft.destination,
  advanceAmount: draft.advance,
  partyId: draft.party?.id ?? null,
})

/** What the party still owes of a trip; below 0 the advance is too high. */
export const pendingAmount = ({ amount, advance }: EntryDraft): number =>
  Number(amount) - Number(advance)
