import * as z from 'zod/mini'
import { del, get, path, post } from '../../core/rest/endpoints'
import { list, nested, real, text, whole } from '../../core/rest/kinds'
import { changeBook } from '../bookChanges'
import { askParties } from './ledgerClient'

/** Amounts of parties are rupees, days are written yyyy-MM-dd. */
export const PartyPendingEntry = z.object({
  /** 0 stands for the trips without a party. */
  partyId: whole,
  name: text,
  pendingAmount: real,
  phoneNo: text,
})
export type PartyPendingEntry = z.infer<typeof PartyPendingEntry>

export const PartyPendingList = z.object({
  totalPendingAmount: real,
  partyList: list(PartyPendingEntry),
})
export type PartyPendingList = z.infer<typeof PartyPendingList>

/** What looking up and adding a party answer. */
const PartyRecord = z.object({ message: text, partyId: whole, partyName: text, phoneNo: text })
export type PartyRecord = z.infer<typeof PartyRecord>

export const PendingTrip = z.object({
  tripId: whole,
  from: text,
  to: text,
  date: text,
  vehicleNo: text,
  pendingAmount: real,
})
export type PendingTrip = z.infer<typeof PendingTrip>

export const PartyTripsSummary = z.object({
  totalPendingAmount: real,
  unsettledTripList: list(PendingTrip),
  settledTripList: list(PendingTrip),
})
export type PartyTripsSummary = z.infer<typeof PartyTripsSummary>

const TripPaymentEntry = z.object({ amount: real, remarks: text, paymentId: whole, date: text })

export const TripBreakdown = z.object({
  partyName: text,
  tripIncome: real,
  advance: real,
  advDate: text,
  history: list(TripPaymentEntry),
  totalPending: real,
  /** The trip's income entry. */
  tripTransactionId: whole,
})
export type TripBreakdown = z.infer<typeof TripBreakdown>

export const TripBreakdownResponse = z.object({
  title_text: text,
  breakdown: nested(TripBreakdown),
})
export type TripBreakdownResponse = z.infer<typeof TripBreakdownResponse>

const LinkedPaymentTrip = z.object({ tripAmount: real, from: text, to: text, date: text })

/** A payment that would go with its trip. */
export const LinkedPayment = z.object({
  paymentAmount: real,
  paymentDate: text,
  trips: list(LinkedPaymentTrip),
})
export type LinkedPayment = z.infer<typeof LinkedPayment>

export const TripDeletionSummary = z.object({
  title: text,
  subtitle: text,
  payments: list(LinkedPayment),
})
export type TripDeletionSummary = z.infer<typeof TripDeletionSummary>

/** Only what the service says of it. */
const ReminderResponse = z.pipe(
  z.object({ message: text, partyId: whole }),
  z.transform(({ message }) => message),
)

const BOOK = '/rest/haulvek/book-keeper'

export const fetchPartyPendingAmounts = (closed?: AbortSignal): Promise<PartyPendingList> =>
  askParties(get(`${BOOK}/party-pending-amount`, PartyPendingList), closed)

export const fetchPartyTrips = (partyId: number, closed?: AbortSignal) =>
  askParties(
    get(path`/rest/haulvek/book-keeper/party-pending-amount/${partyId}`, PartyTripsSummary),
    closed,
  )

/** All trips without a party. */
export const fetchOtherTrips = (closed?: AbortSignal) =>
  askParties(get(`${BOOK}/other-trips`, PartyTripsSummary), closed)

/** Settled trips without a party, ten at a time. */
export const fetchOtherTripsPage = (page: number, closed?: AbortSignal) =>
  askParties(get(`${BOOK}/other-trips`, PartyTripsSummary, { query: { page, size: 10 } }), closed)

export const PartyApi = {
  fetchParty: (id: string, closed: AbortSignal): Promise<PartyRecord> =>
    askParties(get(`${BOOK}/party`, PartyRecord, { query: { id } }), closed),
  addParty: (party: { name: string; phoneNo: string }): Promise<PartyRecord> =>
    changeBook(askParties(post(`${BOOK}/party`, PartyRecord, { body: JSON.stringify(party) }))),
}

/** `field` is the one that the owner changes: trip income or advance. */
export type EditCheck = { id: string; amount: string; advance: string; field: 'ti' | 'adv' }

export const EditValidateApi = {
  /** What speaks against the change; nothing when it may be saved. */
  validateEdit: ({ id, amount, advance, field }: EditCheck, closed: AbortSignal) =>
    askParties(
      get(path`/rest/haulvek/book-keeper/edit-validate/${id}`, ReminderResponse, {
        query: { amount, adv: advance, input_field: field },
        patienceMs: 10_000, // the owner may be waiting to save
      }),
      closed,
    ),
}

export const TripSheetApi = {
  fetchTripBreakdown: (tripId: number, closed: AbortSignal): Promise<TripBreakdownResponse> =>
    askParties(get(`${BOOK}/bottom-sheet`, TripBreakdownResponse, { query: { tripId } }), closed),
  fetchTripDeletePreview: (tripId: number, closed: AbortSignal): Promise<TripDeletionSummary> =>
    askParties(get(`${BOOK}/delete-trip`, TripDeletionSummary, { query: { tripId } }), closed),
}

export const DeleteTripApi = {
  /** Takes its received payments along. */
  deleteTrip: (tripId: number): Promise<TripDeletionSummary> =>
    changeBook(askParties(del(`${BOOK}/delete-trip`, TripDeletionSummary, { query: { tripId } }))),
}

export const ReminderApi = {
  sendReminder: (partyId: number): Promise<string | null> =>
    askParties(post(`${BOOK}/remind`, ReminderResponse, { query: { partyId } })),
}

export const LedgerDownloadApi = {
  /** The address of the party's ledger. Who has it needs no other right. */
  async fetchDownloadLink(partyId: number, closed: AbortSignal): Promise<string> {
    const answer = z.object({ downloadLink: z.string() })
    const call = get(`${BOOK}/fetch-ledger`, answer, { query: { partyId }, hasSecretAnswer: true })
    return (await askParties(call, closed)).downloadLink
  },
}
