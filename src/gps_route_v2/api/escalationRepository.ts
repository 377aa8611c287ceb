import { answerOf } from '../../core/rest/apiResult'
import type { EscalationOrderRequest } from './escalations'
import { TrackingRepository } from './trackingRepository'

/** Books an installer's visit. A call that fails throws its error. */
export const EscalationRepository = {
  createOrder: async (request: EscalationOrderRequest) =>
    answerOf(await TrackingRepository.createEscalationOrder(request)),

  fetchPaymentFlowDetails: async (signal?: AbortSignal) =>
    answerOf(await TrackingRepository.fetchPaymentFlowDetails(signal)),

  /** No state has the id 0. */
  searchAreas: async (stateId: number, text: string, signal?: AbortSignal) =>
    (stateId &&
      answerOf(await TrackingRepository.searchEscalationLocations(stateId, text, signal))) ||
    [],

  fetchKnownLocations: async (signal?: AbortSignal) =>
    answerOf(await TrackingRepository.fetchKnownLocations(signal)) ?? [],

  fetchCities: async (stateId: number, signal?: AbortSignal) =>
    (stateId && answerOf(await TrackingRepository.fetchEscalationCities(stateId, signal))) || [],

  fetchStates: async (signal?: AbortSignal) =>
    answerOf(await TrackingRepository.fetchEscalationStates(signal)) ?? [],

  fetchTimeSlots: async (day: number, signal?: AbortSignal) =>
    answerOf(await TrackingRepository.fetchVisitTimeSlots(day, signal)) ?? [],

  fetchDaySlots: async (signal?: AbortSignal) =>
    answerOf(await TrackingRepository.fetchVisitDaySlots(signal)) ?? [],
}
