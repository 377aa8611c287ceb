/*
 * Lists, previews, records, edits and deletes the payments received from parties. A payment
 * belongs to the party level or the trip level, and `settle` and `edit` build the matching path
 * from that level. Previews go through `askPreview` and bring their own `success` and `message`.
 * Changes go through `askParties` inside `changeBook` or `updateBook`, so that whatever shows the
 * khata reloads.
 */
import * as z from 'zod/mini'
import { del, get, post, put } from '../../core/rest/endpoints'
import { flag, list, real, text, whole } from '../../core/rest/kinds'
import { changeBook, updateBook } from '../bookChanges'
import { askParties, askPreview, partyOwner } from './ledgerClient'

export const ReceivedPayment = z.object({ amount: real, paymentId: whole, date: text })
export type ReceivedPayment = z.infer<typeof ReceivedPayment>

const PaymentsReceivedAnswer = z.object({ name: text, payments: list(ReceivedPayment) })

export const SettlePreviewTrip = z.object({
  from: text,
  to: text,
  date: text,
  settleAmount: real,
  pendingAmount: real,
})
export type SettlePreviewTrip = z.infer<typeof SettlePreviewTrip>

/** The trips that an amount would settle, or why it can't. */
export const SettlementPreview = z.object({
  trips: list(SettlePreviewTrip),
  success: flag,
  message: text,
})
export type SettlementPreview = z.infer<typeof SettlementPreview>

const PaymentEditResult = z.object({
  message: text,
  errorCode: text,
  success: flag,
  serverTime: whole,
})
const DeletePaymentAnswer = z.object({ paymentId: whole, msg: text })

const BOOK = '/rest/haulvek/book-keeper'

/** Ten payments a page. */
export async function fetchPaymentsReceived(partyId: number, page: number, closed?: AbortSignal) {
  const query = { partyId, page, size: 10 }
  const call = get(`${BOOK}/payment-received`, PaymentsReceivedAnswer, { query })
  // The answer also carries a name, which is dropped here.
  return (await askParties(call, closed)).payments
}

/** `amount` is a number in text form, "0" for none. */
export const fetchPartySettlePreview = (
  amount: string,
  pageNo: number,
  partyId: number,
  closed?: AbortSignal,
): Promise<SettlementPreview> =>
  askPreview(
    get(`${BOOK}/party-level/settle-amount`, SettlementPreview, {
      query: { partyId, amount, pageNo, size: 10 },
    }),
    closed,
  )

/**
 * Takes no page, unlike the preview for a party, so the trips come in a single answer.
 */
export const fetchTripSettlePreview = (
  amount: string,
  tripId: number,
  closed?: AbortSignal,
): Promise<SettlementPreview> =>
  askPreview(
    get(`${BOOK}/trip-level/settle-amount`, SettlementPreview, { query: { tripId, amount } }),
    closed,
  )

/** What came in, and when. The day is written yyyy-MM-dd. */
export type Settlement = { date: string; amount: number; remark: string }

/**
 * Callers bring their own answer schema because the new payment's id is called `paymentId` for a
 * party and `tripPaymentId` for a trip. With 'trip' the path ends in `trip-level/settle-amount`.
 * This uses `changeBook` because `updateBook` may send a call twice: that suits an edit, which
 * sets the same values again, but could record a new payment twice.
 */
const settle = <Answer>(level: 'party' | 'trip', answer: z.ZodMiniType<Answer>, order: object) =>
  changeBook(
    askParties(
      post(`${BOOK}/${level}-level/settle-amount`, answer, { body: JSON.stringify(order) }),
    ),
  )

export const PartySettleApi = {
  settleAmount: (order: Settlement & { partyId: number }) =>
    settle('party', z.object({ paymentId: whole }), order),
}

export const TripSettleApi = {
  settleAmount: (order: Settlement & { tripId: number }) =>
    settle('trip', z.object({ tripPaymentId: whole }), order),
}

/** All values of an edit are texts. */
type PaymentEdit = { date: string; amount: string; remark: string }

/**
 * The whole `change` becomes the body, its ids included; `paymentId` is passed separately just to
 * build the key.
 */
function edit(level: 'party' | 'trip', paymentId: string, change: PaymentEdit) {
  const call = put(`${BOOK}/${level}-level/edit-payment`, PaymentEditResult, {
    body: JSON.stringify(change),
  })
  // Fetched before the first send, so that a repeat still goes out for the owner who made the
  // edit.
  const owner = partyOwner()
  // The level is part of the key, so 'party payment 12' and 'trip payment 12' are tracked apart
  // even though their numbers are equal.
  const what = `${level} payment ${paymentId}`
  return updateBook(what, owner, () => askParties(call, undefined, owner))
}

export const PartyPaymentApi = {
  previewEditPayment: (amount: string, partyId: number, paymentId: number, closed?: AbortSignal) =>
    askPreview(
      get(`${BOOK}/party-level/edit-payment`, SettlementPreview, {
        query: { partyId, amount, paymentId },
      }),
      closed,
    ),
  editPayment: (change: PaymentEdit & { partyId: string; paymentId: string }) =>
    edit('party', change.paymentId, change),
}

/** For the payments of trips without a party. */
export const TripPaymentApi = {
  previewEditPayment: (amount: string, tripPaymentId: number, closed?: AbortSignal) =>
    askPreview(
      get(`${BOOK}/trip-level/edit-payment`, SettlementPreview, {
        query: { amount, tripPaymentId },
      }),
      closed,
    ),
  editPayment: (change: PaymentEdit & { tripPaymentId: string }) =>
    edit('trip', change.tripPaymentId, change),
}

export const DeletePaymentApi = {
  // Both levels share one path here, unlike for settling and editing, so `isTripLevel` has to say
  // which kind of payment the id belongs to.
  deletePayment: (paymentId: number, isTripLevel: boolean) =>
    changeBook(
      askParties(
        del(`${BOOK}/delete-payment`, DeletePaymentAnswer, { query: { paymentId, isTripLevel } }),
      ),
    ),
}
