import { answerOf } from '../../core/rest/apiResult'
import type { Owner } from '../../core/rest/restClient'
import { BuyerRepository, MarketplaceRepository } from './repositories'

export const WishlistUseCases = {
  /** How many trucks are saved, as a text; empty when the service doesn't tell. */
  async fetchCount(closed?: AbortSignal): Promise<string> {
    const result = await BuyerRepository.fetchWishlistCount({ signal: closed })
    return result.kind === 'ApiSuccess' ? result.data.count : ''
  },

  /** Fails where the service says no, by its status or in words. What can't be read is no refusal. */
  async setSaved(orderId: string, isRemoval: boolean, owner?: Owner): Promise<void> {
    const result = await BuyerRepository.setWishlisted(orderId, isRemoval, { owner })
    if (result.kind === 'ApiFailure' && result.error.kind !== 'notJson') throw result.error
  },
}

export const SavedTrucksUseCase = {
  fetchPage: async (page: number, closed?: AbortSignal) =>
    answerOf(await MarketplaceRepository.fetchWishlist(page, { signal: closed })),
}
