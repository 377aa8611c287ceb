/*
 * Turns what the buyer's calls bring back into plain values or thrown errors, by way of `answerOf`
 * and `filledDataOf`. The reading calls accept an `AbortSignal` and pass it on, so a caller that
 * closes can drop its request. The recording calls wait for their result but don't look at it.
 */
import { TruckSearchType, TruckViewedEventEnum } from '../../core/enums'
import { answerOf } from '../../core/rest/apiResult'
import { filledDataOf } from './answers'
import { BuyerRepository } from './repositories'
import type { SearchSuggestionsData } from './search'

export const BuyerActivityUseCases = {
  /** Counts what a buyer does with a listing. It may fail unseen. */
  async recordListingEvent(event: keyof typeof TruckViewedEventEnum, orderId: string) {
    // The service is sent numbers, so an id that isn't all digits is dropped without a call. "77"
    // goes out as [77]; "12/3" would become NaN, which JSON writes as null.
    if (!/^\d+$/.test(orderId)) return
    await BuyerRepository.increaseViews([Number(orderId)], TruckViewedEventEnum[event])
  },
}

export const CityFilterUseCase = {
  /** The cities where trucks stand. */
  fetchCities: async (closed?: AbortSignal) =>
    answerOf(await BuyerRepository.fetchFilterData({ signal: closed })).city_data,
}

export const TruckSearchUseCases = {
  /** Remembers what a buyer picked. It may fail unseen. */
  async saveSearchHistory(picked: SearchSuggestionsData, typed: string) {
    await BuyerRepository.saveSearchHistory({
      type: TruckSearchType.typeAhead,
      search_key: typed.trim(),
      search_suggestion: picked.autoSuggestionText,
      filter_query: picked.filterQuery,
    })
  },

  fetchTrending: async (closed?: AbortSignal) =>
    filledDataOf(await BuyerRepository.fetchTrendingSearches({ signal: closed })),
  fetchSuggestions: async (text: string, closed?: AbortSignal) =>
    filledDataOf(await BuyerRepository.fetchTypeAheadSuggestions(text, { signal: closed })),
}
