/*
 * Holds the requests behind settling: three controllers that save and one that loads a preview.
 * For a changed payment, party 0 picks the trip calls and any other id the party calls, in saving
 * and preview alike. The preview for a whole party gathers its pages into one answer first.
 */
import { saves } from '../../core/rest/changes'
import { loads } from '../../toolkit/requestHolder'
import {
  fetchPartySettlePreview,
  fetchTripSettlePreview,
  PartyPaymentApi,
  PartySettleApi,
  type SettlementPreview,
  type SettlePreviewTrip,
  TripPaymentApi,
  TripSettleApi,
} from '../api/payments'
import type { SettleArgs } from '../routes'

export class PartySettleController extends saves(
  'PartySettle',
  'PartySettled',
  PartySettleApi.settleAmount,
) {}

export class TripSettleController extends saves(
  'TripSettle',
  'TripSettled',
  TripSettleApi.settleAmount,
) {}

type PaymentChange = {
  partyId: number
  paymentId: number
  date: string
  amount: string
  remark: string
}

/**
 * The numeric ids are split from the change and sent as text; for party 0 the payment id goes out
 * as tripPaymentId, without a party id.
 */
export class EditPaymentController extends saves(
  'EditPayment',
  'EditPaymentDone',
  ({ partyId, paymentId, ...change }: PaymentChange) =>
    partyId === 0
      ? TripPaymentApi.editPayment({ ...change, tripPaymentId: String(paymentId) })
      : PartyPaymentApi.editPayment({
          ...change,
          partyId: String(partyId),
          paymentId: String(paymentId),
        }),
) {}

/** Which trips an amount settles, or would settle in a payment that is changed. */
export class SettlementPreviewController extends loads(
  'SettlementPreview',
  ({ of, amount }: { of: SettleArgs; amount: string }, closed: AbortSignal) => {
    if (of.kind === 'trip') return fetchTripSettlePreview(amount, of.tripId, closed)
    if (of.kind === 'party') return fetchWholePartyPreview(amount, of.partyId, closed)
    return of.partyId === 0
      ? TripPaymentApi.previewEditPayment(amount, of.paymentId, closed)
      : PartyPaymentApi.previewEditPayment(amount, of.partyId, of.paymentId, closed)
  },
) {}

/** Ten trips a page. They have no ids; a service that knows no pages sends the same ones again. */
async function fetchWholePartyPreview(amount: string, partyId: number, closed: AbortSignal) {
  const trips: SettlePreviewTrip[] = []
  let answer: SettlementPreview
  let before = ''
  // With 23 trips the pages bring 10, 10 and 3, and the short page ends the loop. With exactly 20,
  // a third, empty page ends it.
  for (let page = 0; ; page++) {
    answer = await fetchPartySettlePreview(amount, page, partyId, closed)
    const shown = JSON.stringify(answer.trips)
    // Compared before the push, so a repeated page is not added twice.
    if (shown === before) break
    trips.push(...answer.trips)
    if (answer.trips.length < 10) break
    before = shown
  }
  // Fields other than the trips come from the last answer fetched.
  return { ...answer, trips }
}
