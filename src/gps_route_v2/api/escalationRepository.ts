/*
 * Wraps the escalation calls of TrackingRepository for callers that want plain data: dataOf
 * unwraps each result. The list calls give an empty array where the data is null, so callers can
 * loop without a check. The optional signal is passed on in the call's options, after the
 * endpoint's own arguments.
 */
import { dataOf } from '../../core/rest/apiResult'
import type { EscalationOrderRequest } from './escalations'
import { TrackingRepository } from './trackingRepository'

/** Books an installer's visit. A call that fails throws its error. */
export const EscalationRepository = {
  // Takes no signal, unlike the fetches: a booking can't be given up from here.
  createOrder: async (request: EscalationOrderRequest) =>
    dataOf(await TrackingRepository.createEscalationOrder(request)),

  fetchPaymentFlowDetails: async (signal?: AbortSignal) =>
    dataOf(await TrackingRepository.fetchPaymentFlowDetails({ signal })),

  /** No state has the id 0. */
  searchAreas: async (stateId: number, text: string, signal?: AbortSignal) =>
    (stateId &&
      dataOf(await TrackingRepository.searchEscalationLocations(stateId, text, { signal }))) ||
    [],

  fetchKnownLocations: async (signal?: AbortSignal) =>
    dataOf(await TrackingRepository.fetchKnownLocations({ signal })) ?? [],

  // With id 0 the left side is falsy, so the list is empty and no request goes out.
  fetchCities: async (stateId: number, signal?: AbortSignal) =>
    (stateId && dataOf(await TrackingRepository.fetchEscalationCities(stateId, { signal }))) || [],

  fetchStates: async (signal?: AbortSignal) =>
    dataOf(await TrackingRepository.fetchEscalationStates({ signal })) ?? [],

  fetchTimeSlots: async (day: number, signal?: AbortSignal) =>
    dataOf(await TrackingRepository.fetchVisitTimeSlots(day, { signal })) ?? [],

  fetchDaySlots: async (signal?: AbortSignal) =>
    dataOf(await TrackingRepository.fetchVisitDaySlots({ signal })) ?? [],
}
